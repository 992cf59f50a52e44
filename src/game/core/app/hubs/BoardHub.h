#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

#include <memory>
#include <span>

namespace fernhill {

class BoardSpace;
class MergePanels;
class MergeView;
class TutorialGate;
struct MergeReward;

// What the rules of the merge boards tell features and ask of them.
struct BoardHub : Hub, Single<BoardHub> {
    BoardHub() : Hub("BoardHub") {}

    Hooks<const BoardSpace*> space{
        this, "space", {"MergeLogic", "LittleMergeLogic"}}; // the first that is playing counts

    // --- The interfaces of game/board/play. Without an answer the board uses their null versions.
    Hook<std::unique_ptr<MergeView>()> CreateView{this, "CreateView"}; // once, for the main board
    Hook<MergePanels*()> Panels{this, "Panels"};                       // asked at every use
    Hook<TutorialGate*()> Tutorial{this, "Tutorial"};                  // asked at every use

    // --- Showing the main board
    Slots<> beforeShow{this, "beforeShow", {"TaskNpcIDManager"}};
    Slots<> afterShow{this, "afterShow", {"HotAirBalloonManager"}}; // its animation has ended

    // --- The board's windows
    // UINewContainer, or UINewContainerFirst when the level below is no producer.
    Hook<void(int groupId, int level, bool isFirst)> ShowNewContainer{this, "ShowNewContainer"};
    // The two questions count as confirmed while there is no window to ask them.
    Hook<void(int cardId, int targetId, Callback<> confirm)> AskUniversalCard{
        this, "AskUniversalCard", [](int, int, Callback<> confirm) { confirm(); }};
    Hook<void(const std::string& textKey, Callback<> cancel, Callback<> confirm)> AskMessageBox{
        this, "AskMessageBox", [](const std::string&, Callback<>, Callback<> confirm) { confirm(); }};
    Hook<void()> OpenGetMoreHeart{this, "OpenGetMoreHeart"}; // the energy window

    // --- What happens on the board
    Signal<> OnMerge;                                        // two items have become one
    Signal<int> OnOrderStars;                                // an order has paid so many
    Hook<void(int taskId)> OnOrderPaid{this, "OnOrderPaid"}; // appends the order's daily reward, if any
    Hook<void()> OnDiamondsShort{this, "OnDiamondsShort"};   // the piggy bank may offer itself again
    Hook<bool()> HasInsertAds{this, "HasInsertAds"};         // interstitial adverts are in force

    // --- Battle pass
    Hook<int(int itemValue)> DrawPassItem{this, "DrawPassItem"}; // what a merge of this value drops; 0 for nothing
    Hook<bool(int exp)> AddPassExp{this, "AddPassExp"};          // true when the pass is unfinished afterwards

    // --- Card season
    Hook<bool()> IsCardSeasonActive{this, "IsCardSeasonActive"};
    Hook<bool(const MergeReward&)> IsFtuePackage{this, "IsFtuePackage"};
    // Opens a package from the gift area. False: nobody takes it, and it goes onto the board.
    Hook<bool(int mergeId, const std::vector<int>& products)> SendCardPackage{this, "SendCardPackage"};

    // --- Little games
    Hook<std::string(int lockLevel)> LittleGameLockIcon{this, "LittleGameLockIcon"}; // empty unless one is played

    // --- Material car
    Hook<std::span<const MergeReward>()> CarNeeds{this, "CarNeeds"}; // items, while its order waits for them
    Signal<> OnCarSent;                                              // a trip has started
    Hook<bool()> IsCarWindowOpen{this, "IsCarWindowOpen"};           // its order window or its speed-up window
};

} // namespace fernhill
