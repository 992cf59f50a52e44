#pragma once

#include "engine/base/calls/Signal.h"
#include "game/core/items/Position.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/little_games/windows/ThemedWindow.h"

#include <optional>

namespace fernhill {

class LevelTrack;

// What lies over the little board in all kinds of games: the way back to town, the bubble with the waiting items, the
// offer, and a prize box that tells what it holds.
class UICommonMenu : public ThemedWindow {
public:
    bool IsHud() const override { return true; }
    bool TakesBackKey() const override { return !Windows().CurrentPop(); }
    virtual void Refresh(); // all that it shows
    Vec3 GetBubblePos() const;
    void ShowBubbleTip() const; // the board is full

    // An item's picture flies between the bubble and a cell.
    void OnAddRewardToMergeArea(const std::string& itemIcon, Vec3 to, Completion onComplete);
    void MoveItemToBallBubble(const std::string& itemIcon, Vec3 from, Completion onComplete);

protected:
    struct Parts : UIBase {
        explicit Parts(Ref<Node> content) : UIBase(content) {}

        Child<Button> back{this, "m_buttonBack"}, help{this, "m_buttonHelp"}, gift{this, "m_buttonGift"},
            energyGift{this, "m_buttonEnergyGift"};
        Child<Button> bubble{this, "m_buttonBubble"};
        Child<Image> bubblePicture{this, "m_imageBubble"}, bubbleIcon{this, "m_imageBubbleIcon"};
        Child<Label> itemNum{this, "TextItemNum"};
        Child<Button> energy{this, "m_buttonEnergy"}; // only for a game with its own
        Child<Label> energyCount{energy, "Text"};
        Child<Node> energyTime{energy, "Time"};
        Child<Label> energyTimeText{energyTime, "Text"};
        Child<Button> reward{this, "m_buttonReward"};
        Child<Node> boxTip{reward, "m_panelBoxTip"};
        Children<UIRewardItemModule> rewardItems{this, "Item_", 1, 5};
    };

    UICommonMenu() : ThemedWindow(&LittleGameTheme::GetMenuWindow) {}

    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnTemplate(Ref<Node> content) override;
    void OnBackKey() override;

    // What the box holds, and its picture; nothing once all was won.
    struct Prize {
        int boxId = 0;
        std::vector<MergeReward> rewards;
    };
    virtual Prize GetPrize() const = 0;

    static Prize PrizeOf(const LevelTrack& levels);
    // Opens the reward window for what was credited. Completes at once when there is nothing to show.
    static void ShowRewards(int boxId, Completion onShown);

    // Shows of what was won: one at a time, and before the window of a new player level, which ends the reward flow.
    static void AddShow(Callback<> begin);
    static bool IsShowing();
    static void EndShow();

    std::optional<Parts> m_common;

private:
    void RefreshBubble();
    void RefreshEnergy();
    void OnClickBubble();
    static void ShowWhatHelps(std::string_view heading);
    void ShowRewardTip();
    void Fly(const std::string& itemIcon, Vec3 from, Vec3 to, Completion onComplete);

    Subscription m_touches; // any touch hides the tip
};

// The bar of a level with its star.
struct LevelStrip : UIBase {
    explicit LevelStrip(Ref<Node> content) : UIBase(content) {}

    void Fill(const LevelTrack& levels) const;
    // Moves the bar; one that would go back fills up first.
    void MoveTo(float amount, Completion onComplete);

    Child<Image> progress{this, "m_imageProgress"};
    Child<Label> progressText{this, "m_textProgress"}, levelText{this, "m_textLevel"};
    Child<Node> star{this, "m_imageStar"}; // where points fly
};

} // namespace fernhill
