#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/Math.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"
#include "game/core/items/Position.h"
#include "game/core/text/TimeLeft.h"

#include <memory>
#include <optional>

namespace fernhill::engine {
class Node;
}

namespace fernhill {

class OrderCellEntry;
class OrdersPanelEntry;
class UIMergeTop;

// Where features join the screens of the board: the orders panel, the item bar and their windows.
struct BoardScreenHub : Hub, Single<BoardScreenHub> {
    BoardScreenHub() : Hub("BoardScreenHub") {}

    // --- Widgets that features bring (board_ui/orders/OrdersPanelEntry.h). The panel creates each once, in this order.
    using PanelEntries = Hooks<std::shared_ptr<OrdersPanelEntry>, UIMergeTop&>;
    PanelEntries sideEntries{this, // in the button columns, after the panel's own buttons
                             "sideEntries",
                             {"PiggyBank", "BattlePass", "LocalRankingA1", "LocalRankingA2", "LocalRankingB1",
                              "LocalRankingB2", "LocalRankingB3", "WeekChallenge"}};
    PanelEntries entriesBeforeOrders{this, "entriesBeforeOrders", {"Pet", "Bingo", "MaterialCarBoard", "MaterialCar"}};
    PanelEntries entriesAfterOrders{this, "entriesAfterOrders", {"CollectMission"}};
    PanelEntries overlayEntries{this, "overlayEntries", {"DailyRewardTip"}}; // they place themselves
    // One for every order cell; the node is the cell's child that has the name of the place.
    Hooks<std::shared_ptr<OrderCellEntry>, UIMergeTop&, Node&> cellEntries{this, "cellEntries", {"TaskDailyReward"}};

    // --- What the panel passes on to those entries. Points are in the world.
    Hook<bool()> IsPiggyBankActive{this, "IsPiggyBankActive"};
    Hook<void(Completion)> FillPiggyBank{this, "FillPiggyBank"}; // after a hand-in; includes its "full" window
    Hook<void(Ref<Node> from, Position cell)> OnCollectBP{this, "OnCollectBP"};
    Hook<void(Position cell, Completion onComplete, Callback<> onStart)> OnCollectMission{this, "OnCollectMission"};
    Hook<Vec3(int collectIndex)> GetCarCollectPos{this, "GetCarCollectPos"};
    Hook<Vec3()> GetMaterialCarPos{this, "GetMaterialCarPos"};
    Hook<bool()> IsCarCanSend{this, "IsCarCanSend"};

    // --- Buttons that the panel draws itself. An empty answer means that the feature isn't running.
    struct Jigsaw {
        int pieces = 0;
        bool needShowTip = false;
    };
    Hook<std::optional<Jigsaw>()> GetJigsaw{this, "GetJigsaw"};
    Hook<void()> OpenJigsaw{this, "OpenJigsaw"};

    struct LittleGame {
        std::string_view icon; // asked every frame
        TimeLeft countdown;
        int energy = 0; // its own, or the player's
        std::string_view energyIcon;
        int waitingItems = 0;
    };
    Hook<std::optional<LittleGame>()> GetLittleGame{this, "GetLittleGame"};
    Hook<void()> EnterLittleGame{this, "EnterLittleGame"};

    Hook<void()> OpenEnergyBooster{this, "OpenEnergyBooster"};
    Hook<bool()> IsAdsCardOffered{this, "IsAdsCardOffered"};
    Hook<void()> OpenAdsCard{this, "OpenAdsCard"};

    // --- Marks on an order cell
    struct RaceScore {
        std::string taskIcon, icon; // the mark on the cell; the points
        int score = 0;
    };
    Hook<std::optional<RaceScore>(const MergeTask::TaskItem&)> GetRaceScore{this, "GetRaceScore"};
    Hook<Completion(const MergeTask::TaskItem&)> TakeRaceScore{this, "TakeRaceScore"}; // run when they have flown
    Hook<bool(const MergeTask::TaskItem&)> IsBalloonOrder{this, "IsBalloonOrder"};     // while the balloon flies

    // --- Marks on a tile
    Hook<bool(int groupId, int level)> IsBingoItem{this, "IsBingoItem"};

    // --- The hot-air balloon. It comes and goes with the board; the item bar's BalloonFlight moves it.
    Hook<void()> RebackBalloon{this, "RebackBalloon"}, HideBalloon{this, "HideBalloon"};
    Hook<Vec3()> GetBalloonPos{this, "GetBalloonPos"};
    Hook<void(Vec3)> SetBalloonPos{this, "SetBalloonPos"};
    Hook<void()> BalloonVanish{this, "BalloonVanish"};   // its flight is over
    Hook<void()> OnClickBalloon{this, "OnClickBalloon"}; // after a crash: opens its window

    // --- The flash sale, while it is active. All take a merge id.
    Hook<std::optional<int>(int)> FlashSalePrice{this, "FlashSalePrice"}; // of a slot with this item and stock left
    Hook<bool(int)> FlashSaleHasGroupItem{this, "FlashSaleHasGroupItem"}; // a lower level of its chain is in stock
    Hook<bool(int, int price)> SellFlashItem{this, "SellFlashItem"};      // false: gone, repriced or too dear
};

} // namespace fernhill
