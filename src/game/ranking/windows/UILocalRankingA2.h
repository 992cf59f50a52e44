#pragma once

#include "game/ranking/windows/RankingBinder.h"
#include "game/ranking/windows/SoloRankingWindow.h"

namespace fernhill {

class LocalRankingUI_A2;

// The player dresses somebody: each level that is reached lets them choose one of two things to wear. A level pays only
// when its choice is claimed.
class UILocalRankingA2 final : public SoloRankingWindow {
public:
    static constexpr int Levels = 8; // on the ladder, and layers of clothes

private:
    enum class ClothSelect { None, Left, Right };

    // A prize on the ladder.
    struct LevelUI final : UIBase {
        using UIBase::UIBase;
        Child<Button> RankingBoxBtn{this, "BoxBg"};
        Child<Image> RankingBox{this, "Box"}, ProgressBg{this, "ProgressBg"}, Progress{this, "Progress"};
        Child<Node> Checked{this, "Checked"};
    };
    // One of the two things to choose from.
    struct ClothUI final : UIBase {
        using UIBase::UIBase;
        Child<Button> ClothBtn{this, "ClothBg"};
        Child<Image> ClothImg{this, "ClothImg"};
        Child<Node> Checked{this, "Checked"};
    };

    std::string GetUIName() const override { return "UILocalRankingA2"; }
    void OnCreate() override;
    void ShowRace() override;
    void CheckStateChange() override {} // only a claim settles a level

    LocalRankingUI_A2& Clothes() const;
    void RefreshLevels();
    void RefreshSelectClothes();
    void CreateRole();
    void RefreshRole();
    void ShowLayer(int level, int cloth);
    void OnClickSelectCloth(int cloth);
    void OnClaim();
    void OnClickRankingReward(int level);

    Child<Button> BtnClaim{this, "BtnClaim"};
    Child<Node> BtnClaimGrey{this, "BtnClaimGrey"}, RoleRoot{this, "RoleRoot"}, m_close{this, "ButtonClose"};
    Child<Label> TextTips{this, "TextTips"};
    Children<Node> m_levelCells{this, "RewardCell_", 1, Levels};
    Child<Node> m_leftCell{this, "ClothRootLeft"}, m_rightCell{this, "ClothRootRight"};

    std::deque<LevelUI> m_Levels;
    std::deque<ClothUI> m_clothes;    // left and right
    std::vector<Ref<Image>> m_images; // the character's layers
    ClothSelect m_currentCloth = ClothSelect::None;
};

} // namespace fernhill
