#pragma once

#include "game/ranking/windows/RaceWindow.h"

namespace fernhill {

// Explains a race in three pictures of its skin, over the main window.
class RankingHelp : public RaceWindow {
protected:
    void OnCreate() override;
    void ShowRace() override;
    bool TakesBackKey() const override { return true; }
    virtual void ShowPicture(Image& image, const std::string& name);

private:
    Child<Button> ButtonMask{this, "ButtonMask"};
    Children<Image> m_icons{this, "icon", 1, 3};
    Children<Label> m_captions{this, "Caption", 1, 3};
    Child<Label> Desc1{this, "Desc1", Optional}; // how points are earned; A1 has none
};

// Its pictures may move: the template PICTURE_prefab, if there is one, shows in place of a picture.
struct UILocalRankingHelpA1 final : RankingHelp {
    std::string GetUIName() const override { return "UILocalRankingHelpA1"; }
    void ShowPicture(Image& image, const std::string& name) override;
};
struct UILocalRankingHelpA2 final : RankingHelp {
    std::string GetUIName() const override { return "UILocalRankingHelpA2"; }
};
struct UILocalRankingHelpB1 final : RankingHelp {
    std::string GetUIName() const override { return "UILocalRankingHelpB1"; }
};
struct UILocalRankingHelpB2 final : RankingHelp {
    std::string GetUIName() const override { return "UILocalRankingHelpB2"; }
};
struct UILocalRankingHelpB3 final : RankingHelp {
    std::string GetUIName() const override { return "UILocalRankingHelpB3"; }
};

} // namespace fernhill
