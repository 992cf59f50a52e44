#pragma once

#include "game/ranking/windows/RaceWindow.h"

namespace fernhill {

// Announces a race, or a level that was won or lost.
class RankingNotice : public RaceWindow {
public:
    void SetType(int noticeType) { m_noticeType = noticeType; }

protected:
    void OnCreate() override;
    void ShowRace() override;

    Child<Button> BtnOK{this, "BtnOK"};

private:
    Child<Label> TextTip{this, "TextTip"};
    int m_noticeType = 0; // NoticeBinder::ENoticeType
};

class UILocalRankingB2_Notice final : public RankingNotice {
    std::string GetUIName() const override { return "UILocalRankingB2_Notice"; }
    void OnCreate() override;

    Child<Button> ButtonMask{this, "ButtonMask"};
};

// The round starts only with the player's word; every other way out leaves it waiting.
class UILocalRankingB3_Notice final : public RankingNotice {
public:
    void SetOnConfirm(Callback<> action) { m_OnConfirm = std::move(action); }

private:
    std::string GetUIName() const override { return "UILocalRankingB3_Notice"; }
    void OnCreate() override;
    void OnConfirm();

    Child<Button> ButtonClose{this, "ButtonClose"}, ButtonMask{this, "ButtonMask"};
    Callback<> m_OnConfirm;
};

} // namespace fernhill
