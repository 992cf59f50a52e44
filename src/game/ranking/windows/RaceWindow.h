#pragma once

#include "game/ranking/race/LocalRankingManager.h"
#include "game/ranking/windows/RankingBinder.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Base of all windows of the races: its binder, its skin and the time left. A window object serves every race of its
// variant, so the binder gives itself before each opening. When that race has ended, the window closes.
class RaceWindow : public UIWindow {
public:
    void SetUIManager(RankingBinder& uiManager) { m_uiManager = uiManager; }
    void CloseIfOpen(); // when it is open

protected:
    void OnPreShow() override; // shows title and skin, then ShowRace
    void OnUpdate() override;  // call it when overriding it
    void OnBackKey() override { CloseThis(); }

    virtual void ShowRace() = 0; // only with a race
    virtual TimeSpan TimeLeft() const { return Race().GetLeftTime(); }

    bool HasRace() const { return m_uiManager && Race().IsActive(); }
    RankingBinder& Binder() const { return *m_uiManager; }
    LocalRankingManager& Race() const { return m_uiManager->Manager; }
    void SetSkinImage(Image& image, const std::string& name) const; // of the running race's skin
    int ScoreType() const { return Race().CurrentSettingData.rankingSkinConfig.scoreType; }

    Child<Label> TitleTxt{this, "TitleTxt", Optional}, TextRefreshCd{this, "TextRefreshCd", Optional};

private:
    Ref<RankingBinder> m_uiManager;
    bool m_hasShownRace = false;
    double m_time = 0; // of the next countdown
};

} // namespace fernhill
