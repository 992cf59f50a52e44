/*
 * Connects the little games with the rest of the program by filling the slots of its hubs.
 * InstallLittleGameRules is the way in and calls the other functions here, one for each area. The
 * functions put into the slots look up the board, the manager or the game when they are called and
 * not when they are installed, because these come and go while the slots stay filled.
 */
#include "game/little_games/game/Install.h"

#include "game/board/rewards/KeptRewards.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"

namespace fernhill {

namespace {

using Board = LittleMergeLogic;
using Manager = LittleGameManager;

// Null without a manager or without a game, so each caller has to test it. The manager keeps
// ownership; fetch the pointer anew for each call instead of storing it.
LittleGameCtrl* Live()
{
    return Manager::Instance ? Manager::Instance->GameCtrl.get() : nullptr;
}

void InstallBoardPlaces(GameHubs& hubs)
{
    hubs.mapTick.Fill("LittleGameManager", IfThere(&Manager::Update)); // its energy also refills in town
    hubs.boardTick.Fill("LittleMergeLogic", IfThere(&Board::Update));
    hubs.boardPlaying.Fill("LittleMergeLogic", [] { return Board::Instance && Board::Instance->IsPlaying(); });
    hubs.boardTouched.Fill("LittleMergeLogic", [] { return Board::Instance && Board::Instance->IsTouched(); });
    BoardHub::Instance->space.Fill("LittleMergeLogic", [] { return Board::Instance.Get(); });
    // The theme is asked only while the little board is being played; otherwise the icon name is
    // empty.
    BoardHub::Instance->LittleGameLockIcon.Fill([](int lockLevel) {
        return Board::Instance && Board::Instance->IsPlaying()
                   ? Board::Instance->GameCtrl.Theme().GetLockIcon(lockLevel)
                   : std::string();
    });
    TownHub::Instance->HideLittleBoard.Fill([](Completion hidden) {
        if (Board::Instance)
            Board::Instance->HideMergeArea(false, std::move(hidden));
    });
}

// Rewards that come between two games wait for the next one, and so do items for a game that is over.
void InstallRewards()
{
    RewardHub::Instance->credit.Fill("LittleGameItem", [](MergeReward& reward, const std::string& source) {
        // Live() can still return a game that is over, hence the second test. Both cases end in
        // KeptRewards with the source unchanged.
        if (LittleGameCtrl* game = Live(); game && !game->IsOver())
            game->AddPlayItem(reward, false, source, true);
        else
            KeptRewards::Keep(reward, source);
    });
    RewardHub::Instance->credit.Fill("LittleGameHeart", [](MergeReward& reward, const std::string& source) {
        if (LittleGameCtrl* game = Live(); game && !game->IsOver())
            game->Heart->AddHeart(reward.count, source, false);
        else
            KeptRewards::Keep(reward, source);
    });
    OrderHub::Instance->GetPlayItems.Fill([](const MergeTask::TaskItem& order) {
        // Without a manager the answer is nullopt, as opposed to a list of items.
        return Manager::Instance ? Manager::Instance->GetOrderItems(order) : std::nullopt;
    });
}

void InstallEntries(GameHubs& hubs)
{
    BoardScreenHub::Instance->GetLittleGame.Fill([]() -> std::optional<BoardScreenHub::LittleGame> {
        LittleGameCtrl* game = Live();
        if (!game)
            return {};
        BoardScreenHub::LittleGame entry{.icon = game->Theme().GetLittleGameIcon(), .countdown = game->GetTimeLeft()};
        entry.energy = game->Heart->HeartCount();
        // Only the icon depends on this. The count comes from the game's Heart in both cases.
        const bool hasOwnEnergy = game->Config.heartType == HeartType::Local;
        entry.energyIcon = hasOwnEnergy ? game->Theme().GetHeartIcon() : "Icon_Energy";
        entry.waitingItems = int(game->AreaArchive.m_queuePlayItems.size());
        return entry;
    });
    BoardScreenHub::Instance->EnterLittleGame.Fill([] {
        if (LittleGameCtrl* game = Live())
            game->EnterGame();
    });
    HudHub::Instance->GetLittleGameBubblePos.Fill([] { return LittleGameScreens::Current().GetBubblePos(); });
    HudHub::Instance->RefreshLittleGameRewardItem.Fill([] { LittleGameScreens::Current().RefreshMenuWindow(); });
    for (const std::string gift : {"BallGift", "CollectItemGift", "LittleGameEnergyGift"}) {
        // The name is captured by value, because the loop variable is gone by the time a purchase
        // calls this.
        ShopHub::Instance->supplementBySource[gift] = [gift](const std::string& source, int64_t endTicks) {
            // The part after the prefix and its underscore is passed on: "BallGift" has 8 letters,
            // so substr(9) leaves "Brook". A source shorter than that start would make substr
            // throw.
            LittleGameCtrl::OnGiftPaid(gift, source.substr(gift.size() + 1), endTicks); // "BallGift_Brook"
        };
    }
    hubs.offers.Fill("LittleGame", [](bool popSub, auto canPay) {
        LittleGameCtrl* game = Live();
        // A free gift that is still owed is offered without asking canPay, which is called only
        // for a gift that has to be bought. The result tells the caller whether a window was
        // opened.
        if (!game || !game->CanShowGift() || !(game->OwesFreeGift() || canPay(game->GetGift().code)))
            return false;
        LittleGameScreens& screens = LittleGameScreens::Current();
        popSub ? screens.PopSub(LittleGameScreens::Window::Gift) : screens.Pop(LittleGameScreens::Window::Gift);
        return true;
    });
}

void AddDevRows()
{
    // The switch in DebugSwitch is the only state; the row reads it and writes it directly.
    DevelopHub::Instance->Add(
        DevelopHub::Section::Features,
        {.control = "ToggleCollectItem",
         .label = "Little games: every catch is a target",
         .kind = DevRow::Kind::Toggle,
         .isOn = [] { return DebugSwitch::Instance->littleGameForceTarget; },
         .command = [](auto& input) { DebugSwitch::Instance->littleGameForceTarget = input.isOn; }});
}

} // namespace

// Needs the hubs to exist already, since their instances are used without a test. The manager
// isn't built here: startManagers only receives the function that does it.
void InstallLittleGameRules(GameHubs& hubs)
{
    hubs.startManagers.Fill("LittleGameManager", &Build<Manager>);
    hubs.save.Fill("LittleGameManager", IfThere(&Manager::SaveUserData));
    hubs.newDay.Fill("LittleGameManager", [](int) {
        // Between two games a new day has nothing to do here.
        if (LittleGameCtrl* game = Live())
            game->PerDayLogic();
    });
    // The new level isn't passed on. Each level-up simply gives the manager, if there is one,
    // another chance to create a game.
    hubs.levelUp.Fill("LittleGameManager", [](int) { IfThere (&Manager::TryCreateGameCtrl)(); });

    InstallBoardPlaces(hubs);
    InstallRewards();
    InstallEntries(hubs);
    AddDevRows();
}

} // namespace fernhill
