#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/Math.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/text/TimeLeft.h"

#include <optional>

namespace fernhill {

namespace engine {
class Node;
}
struct MergeReward;

// What one button of the map's HUD is like at this moment.
struct HudButton {
    bool visible = false;
    int dot = 0;                         // a red dot from 1 on, with this number where the layout has one
    float progress = 0;                  // 0 to 1, for a button with a bar
    std::string icon;                    // empty: the layout's
    std::function<TimeLeft()> countdown; // asked every frame
    std::function<void()> tap;
    std::function<void(Node&)> refresh, tick; // for parts of its own: now, and every frame
};

// Where features join the heads-up display and the common windows.
struct HudHub : Hub, Single<HudHub> {
    HudHub() : Hub("HudHub") {}

    // The buttons over the map by their nodes in the layout UIHud, asked at every refresh.
    //
    //     HudHub::Instance->buttons["m_buttonBingo"] = [] {
    //         return HudButton{.visible = BingoManager::Instance->IsActive(), .tap = [] { Windows().Pop<UIBingo>(); }};
    //     };
    std::map<std::string, std::function<HudButton()>> buttons;
    std::map<std::string, std::vector<std::string_view>> refreshOn; // the messages that refresh a button

    // Pops a window of a higher room. While its place is empty, a button is hidden and a counter's tap does nothing.
    Slots<> open{this,
                 "open",
                 {"UIItemBook", "UIShop", "UIUserInfo", "UIGetMorePuzzle", "UINoTileCoin", "UIContactUs", "UISupport",
                  "UIChangeLanguage", "UIDevelop"}};

    // Ways to a feature's window from another one's, like the map's buttons.
    Hooks<HudButton> links{this, "links", {"UIWeekChallenge", "UIBattlePass"}};

    Hook<bool()> IsPlaying{this, "IsPlaying"}; // the HUD slides in or out; boards are not switched meanwhile
    Hook<void(Callback<> confirmed)> AskToSkipDownload{this, "AskToSkipDownload"}; // above the map's loading view

    // --- The resource panel. Puzzle blocks are counted by BoardScreenHub::GetJigsaw.
    Hook<bool()> IsJigsawPlaying{this, "IsJigsawPlaying"};
    Hook<bool()> IsTileMatchPlaying{this, "IsTileMatchPlaying"};
    Hook<int()> ShopDotCount{this, "ShopDotCount"};       // daily deals that can be claimed
    Hook<std::string()> ShopTipIcon{this, "ShopTipIcon"}; // of the flash sale; empty for no tip
    Hook<void()> HideUI{this, "HideUI"};                  // the story hides HUD and resource panel

    // --- The panel above the board, where rewards land while the board is played. Points are in the world.
    Hook<Vec3()> GetGiftBtnPos{this, "GetGiftBtnPos"};
    Hook<void(bool hideImage)> RefreshGiftBtn{this, "RefreshGiftBtn"};
    Hook<Ref<Node>()> RefreshSkinBtn{this, "RefreshSkinBtn"}; // gives the button; none while the panel isn't shown
    Hook<void()> RefreshPiggyBank{this, "RefreshPiggyBank"};

    // --- Rewards of features
    Hook<void(const MergeReward&, Node& slot, Vec2 offset)> ShowRewardTip{this, "ShowRewardTip"};
    // Opens the waiting card packages, as a pop-up or not, and takes the completion. False: it has done neither.
    Hook<bool(bool asPop, Completion&)> TryPopPackageWindow{this, "TryPopPackageWindow"};
    Hook<std::string(int photoId)> GetPhotoImage{this, "GetPhotoImage"};
    Hook<Vec3()> GetLittleGameBubblePos{this, "GetLittleGameBubblePos"}; // both while the little board is played
    Hook<void()> RefreshLittleGameRewardItem{this, "RefreshLittleGameRewardItem"};

    // --- The battle pass in the energy window; none while it isn't on sale
    struct PassOffer {
        std::string heartText; // the energy among its rewards, "x500"
        std::function<void()> open;
    };
    Hook<std::optional<PassOffer>()> GetPassOffer{this, "GetPassOffer"};
};

} // namespace fernhill
