/*
 * Brings about windows that ordinary play seldom shows, and reports those that nobody opened. The
 * tests start from the save of day 120, move the calendar and let a PlannedPlayer act, then ask
 * which windows Life has seen. FinishedGames also fills a little game's collection directly, to
 * reach its celebration at once. The names in Life::seenWindows outlast a single Life, so the
 * environment at the end can judge the whole run.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"
#include "life/PlannedPlayer.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>
#include <ranges>

namespace fernhill::tests {
namespace {

// Windows that a life meets too seldom to wait for.
class RareWindows : public testing::Test {
protected:
    // The player refers to this life, so the life has to be declared first.
    Life life{1, 121, SaveOf(120)};
    PlannedPlayer player{life};
};

TEST_F(RareWindows, WhoComesBackAfterWeeksGetsAGift)
{
    life.game.RunToMap();
    life.Leave(TimeSpan::Days(20));
    player.Sit(12);
    life.ExpectSeen({"UIReturnGift"});
    life.CheckBalances();
}

// Each kind of little game, on a Friday so many weeks after the old town was saved.
class FinishedGames : public testing::TestWithParam<int> {
protected:
    // All that a long week would make or catch, at once.
    static void MakeEverything(LittleGameCtrl& game)
    {
        // An item id holds both group and level. The item is reported to the game as added,
        // without being produced on the board first.
        const auto make = [&](int itemId) {
            MergeBoard::Item item;
            std::tie(item.groupId, item.mergeLevel) = MergeDataManager::ParseMergeId(itemId);
            game.OnAddItem({3, 3}, item);
        };
        // A chain gets each of its targets once, a ball game just the highest level of its group.
        // Everything else must be a collecting game, or the cast to a reference throws.
        if (const auto* const chain = dynamic_cast<LittleGameCtrl_MergeChain*>(&game)) {
            for (const auto& target : chain->GetConfig().collectItems)
                make(target.itemId);
        } else if (const auto* const ball = dynamic_cast<LittleGameCtrl_Ball*>(&game)) {
            const int group = ball->GetConfig().collectGroupId;
            make(MergeDataManager::GetMergeId(group, MergeDataManager::Instance->GetGroupMaxLevel(group)));
        } else {
            auto& collection = dynamic_cast<LittleGameCtrl_CollectItem&>(game);
            const auto& targets = collection.GetCollectConfigs();
            // The first target is kept for the end, when the others have all their stars.
            const int last = targets.front().itemId;
            for (const auto& target : targets | std::views::drop(1)) {
                // An item that was never collected has no state yet, so that is asked before its
                // stars are read.
                while (!collection.GetCollectState(target.itemId) ||
                       collection.GetCollectState(target.itemId)->star < collection.GetMaxStar())
                    collection.CollectItem(target.itemId);
            }
            // The last target is caught on a cell instead, again and again until the collection is
            // complete.
            while (!collection.IsCollectAll())
                collection.TryCatch({3, 3}, last);
        }
    }
};

TEST_P(FinishedGames, CelebrateAndOfferEnergy)
{
    // The parameters 0, 2 and 4 give the days 124, 138 and 152.
    Life life(1, 124 + 7 * GetParam(), SaveOf(120));
    life.game.RunToMap();
    MissionManager& missions = *MissionManager::Instance;
    while (!missions.CurrentMissions().empty()) // else the player would rather build
        missions.FinishMission(*missions.CurrentMissions().front());
    PlannedPlayer player(life);
    player.Sit(15);
    // A reference to the manager's pointer, not a copy: the loop sees when a new game takes the
    // place of the old one. A missing game is tested before its archive is read.
    const auto& live = LittleGameManager::Instance->GameCtrl;
    while (!live || live->gameArchive().endTicks < GameApp::ProtectLocalTime().ticks) // until the last game is settled
        player.Sit(5);
    LittleGameCtrl& game = *LittleGameManager::Instance->GameCtrl;
    game.EnterGame();
    player.Sit(6);
    if (const Ref<UIWindow> menu = UIWindowManager::Instance->TryGetWindow("UIBallMenu"); menu && menu->Activite()) {
        for (const char* const button : {"UIBallMenu/m_buttonLevel", "UIBallMenu/m_buttonGift"}) {
            // Waits a second, closes whatever is open and looks again, so that the click below
            // meets the menu itself.
            for (life.Pass(1); Windows().CurrentPop(); life.Pass(1)) // one may have opened by itself
                life.PressBack();
            life.game.Click(button);
            life.Pass(1);
            life.PressBack();
        }
        life.ExpectSeen({"UIBallRewardTip", "UIBallGift"});
    }
    MakeEverything(game);
    player.Sit(40);
    if (!game.Board()->IsPlaying())
        game.EnterGame();
    using enum LittleGameTheme::Kind;
    const LittleGameTheme::Kind kind = game.Theme().GetKind();
    const char* const finish = kind == Ball ? "UIBallFinish" : "UICollectItemFinish";
    // At most five tries, and none for a merge chain, whose end is checked further down.
    for (int tries = 0; kind != MergeChain && tries < 5 && !Life::seenWindows.contains(finish); ++tries) {
        if (!game.Board()->IsPlaying())
            game.EnterGame();
        life.Pass(3);   // it opens when the hand rests,
        player.Sit(40); // after all that was caught
    }
    if (kind != MergeChain) // the player leaves a finished game for the town, where gifts bring energy
        return life.ExpectSeen({finish});
    // Uses up every heart, so that playing on has to lead to the offer of more.
    game.Heart->UseHeart("Test", game.Heart->HeartCount(), false);
    for (int tries = 0; tries < 5 && !Life::seenWindows.contains("UIGetMoreHeartLittleGame"); ++tries)
        player.Sit(40);
    life.ExpectSeen({"UIMergeChainFinish", "UIGetMoreHeartLittleGame"});
}

INSTANTIATE_TEST_SUITE_P(Weeks, FinishedGames, testing::Values(0, 2, 4));

// ---- What nobody has opened

// No code opens these; they belong to phones, or to features that the content has switched off.
constexpr std::string_view WithoutOpener[] = {"UIBattlePassTicket", "UIDialog",
                                              "UIGameNotice",       "UIIOSGoToTracking",
                                              "MapUIMessageBox",    "UILittleGameEnergyGift",
                                              "UIMaxContainer",     "UIMergeLevel",
                                              "UINewChain",         "UINoviceGift",
                                              "UIPinataEventOver",  "UIPinataHelp",
                                              "UIPrivacyPolicy",    "UIRestaurantChangeName"};

// After whole lives: README.md tells how to play them.
class UnseenWindows : public testing::Environment {
public:
    // Runs once, after the last test of the program. With fewer than 100 windows seen it stays
    // silent, since a short run says nothing about the rest. Otherwise it prints each unseen
    // window that isn't excused above, and fails for each excused one that was seen after all.
    void TearDown() override
    {
        constexpr size_t SeenInWholeLives = 100;
        if (Life::seenWindows.size() < SeenInWholeLives)
            return;
        std::cout << "Windows that nobody has opened:";
        for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
            if (!Life::seenWindows.contains(type.name) && std::ranges::count(WithoutOpener, type.name) == 0)
                std::cout << " " << type.name;
        }
        std::cout << "\n";
        for (const std::string_view name : WithoutOpener)
            EXPECT_FALSE(Life::seenWindows.contains(std::string(name))) << name << " has an opener now";
    }
};

// Registered while statics are initialised, before the tests run. GoogleTest owns the environment
// and deletes it.
const testing::Environment* const s_unseenWindows = testing::AddGlobalTestEnvironment(new UnseenWindows);

} // namespace
} // namespace fernhill::tests
