/*
 * Climbs the ladder of packs, in which two free ones are followed by a paid one. GotRewardCount is
 * the number of packs taken, and the window shows the next pack as Reward0. The tests go through
 * the climb, purchases that end late or after a crash, the days on which a period is open and the
 * order of the price tiers. Expected sums are read from the packs themselves, so a change of the
 * reward table doesn't break them.
 */
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/ladder/LadderCheck.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

using Pack = InfiniteRewardManager::InfiniteRewardItem;

int DiamondsIn(int position)
{
    const std::vector<MergeReward> rewards = Pack(position).rewards;
    const auto found = std::ranges::find(rewards, MergeReward::RewardType::Diamond, &MergeReward::type);
    // A pack without diamonds counts as 0, so sums over several packs need no special case.
    return found == rewards.end() ? 0 : found->count;
}

class LadderGame : public ExtrasGame {
public:
    explicit LadderGame(Pictures pictures = NoPictures) : ExtrasGame(10, pictures)
    {
        CloseOthers();
        PressHud("UIHud/InfiniteRewardBtn");
    }
};

TEST(Ladder, TwoFreePacksAndAPaidOneAreClimbedAndStayClimbed)
{
    LadderGame game(Game::WithPictures);
    ASSERT_EQ(game.Pop(), "UIInfiniteReward");
    game.Picture("Ladder");
    const int diamonds = game.User().Diamond();
    const Box front = Canvas::OnScreen(*game.Part("Reward0")), second = Canvas::OnScreen(*game.Part("Reward1"));

    // Only the front pack may be taken. The two behind it are pressed first, while they are still
    // locked.
    game.Press("Reward1/GetButton");
    game.Press("Reward2/PayBtn");
    EXPECT_EQ(game.Ladder().GotRewardCount(), 0) << "locked packs only shake";

    game.Touch("Reward0/GetButton");
    WaitUntilClickable(game, "UINewItem");
    game.Picture("Ladder_Reward");
    // The pack counts as soon as its reward is shown, before the player has collected anything.
    EXPECT_EQ(game.Ladder().GotRewardCount(), 1);
    game.CollectRewards();
    game.Picture("Ladder_Taken");
    EXPECT_FALSE(game.Part("Reward0/GetButton")->IsActive());
    // Waits until the second board is nearer to the front place than to its own, which puts the
    // picture in the middle of the slide.
    game.RunUntil([&] {
        const float y = Canvas::OnScreen(*game.Part("Reward1")).y;
        return std::abs(y - front.y) < std::abs(y - second.y);
    });
    game.Picture("Ladder_Slide");
    game.FinishSlide();
    // After the slide the names start at the front again: the next pack is now Reward0 and stands
    // exactly where the first one stood.
    EXPECT_EQ(Canvas::OnScreen(*game.Part("Reward0")), front);
    EXPECT_EQ(Canvas::OnScreen(*game.Part("Reward1")), second);
    game.TakeFreePack();
    game.Picture("Ladder_Paid");

    game.Touch("Reward0/PayBtn");
    // A cancelled purchase leaves the count at 2 and the pack can still be bought.
    CancelPurchase(game);
    WaitUntilClickable(game, "UIInfiniteReward");
    game.Run(0.5);
    EXPECT_EQ(game.Ladder().GotRewardCount(), 2);
    game.Touch("Reward0/PayBtn");
    TakePurchase(game);
    game.CollectRewards();
    EXPECT_FALSE(game.Part("Reward0/PayBtn")->IsActive()); // the sold board is on its way out
    game.FinishSlide();
    game.ExpectNoFlow();

    game.Kill();
    game.Enter();
    EXPECT_EQ(game.Ladder().GotRewardCount(), 3);
    EXPECT_EQ(game.User().Diamond(), diamonds + DiamondsIn(0) + DiamondsIn(1) + DiamondsIn(2));
}

TEST(Ladder, WhoGoesOnPressingWhereAFreePackWasBuysNothing)
{
    for (const auto& [width, height] : {std::pair(540, 1200), {1366, 768}}) {
        for (const double pause : {0.35, 0.9}) {
            SCOPED_TRACE(Format("{0} x {1}, every {2} s", width, height, pause));
            LadderGame game;
            game.GetProgram().GetWindow().Resize(width, height);
            game.Run(0.3);
            game.TakeFreePack();
            // The place is fixed now and does not follow the boards. The taps take the second free
            // pack there, and then the paid pack slides to the same spot.
            const Vec2 place = Canvas::OnScreen(*game.Part("Reward0/GetButton")).Center();
            for (double time = 0; time < 10; time += pause) {
                game->TapAt(place);
                game.Run(pause);
            }
            // One pack from TakeFreePack and one from the taps; a third would have been paid for
            // and the balance would be below its limit.
            EXPECT_EQ(game.Ladder().GotRewardCount(), 2);
            EXPECT_EQ(PocketMoney::Balance(), PocketMoney::Limit);
        }
    }
}

TEST(Ladder, APurchaseIsAlwaysDeliveredAndClimbsWithinItsPeriod)
{
    LadderGame game;
    game.TakeFreePack();
    game.TakeFreePack();
    int diamonds = game.User().Diamond();
    game.Touch("Reward0/PayBtn");
    // The purchase begins in Monday's period and ends in Friday's. The diamonds are still
    // delivered, but the new period's ladder stays at 0.
    game.Pass(TimeSpan::Days(4)); // Friday
    TakePurchase(game);
    game.CollectRewards();
    EXPECT_EQ(game.User().Diamond(), diamonds + DiamondsIn(2));
    EXPECT_EQ(game.Ladder().GotRewardCount(), 0);

    // On the same day the late delivery still counts as the third step. A week later that period
    // is over, so only the diamonds come.
    for (const auto& [away, climb] : {std::pair(0, 3), {7, 0}}) { // days after a kill
        SCOPED_TRACE(away);
        game.Ladder().Reset();
        game.Ladder().OnInit();
        game.CloseOthers();
        game.Open("UIInfiniteReward");
        game.TakeFreePack();
        game.TakeFreePack();
        diamonds = game.User().Diamond();
        game.Touch("Reward0/PayBtn");
        // The crash comes between the payment and the delivery, so the diamonds must arrive by
        // themselves after the next start.
        TakePurchaseAndCrash(game);
        game.Kill(TimeSpan::Days(away));
        game.Enter();
        game.RunUntil([&] { return game.User().Diamond() != diamonds; });
        EXPECT_EQ(game.User().Diamond(), diamonds + DiamondsIn(2));
        EXPECT_EQ(game.Ladder().GotRewardCount(), climb);
        game.CollectRewards();
    }
}

TEST(Ladder, AnOpenWindowFollowsThePeriod)
{
    LadderGame game;
    game.TakeFreePack();
    game.TakeFreePack();
    // A week on, it is Monday in a new period, and the open window has to show the first free pack
    // in place of the paid one. Three days later, on Thursday, the ladder is closed: window,
    // button and free pack are gone.
    game.Pass(TimeSpan::Days(7));
    EXPECT_TRUE(game.Part("Reward0/GetButton")->IsActive());
    game.Pass(TimeSpan::Days(3));
    EXPECT_NE(game.Pop(), "UIInfiniteReward");
    EXPECT_FALSE(game.HasHudButton("InfiniteRewardBtn"));
    EXPECT_FALSE(game.Ladder().TakeFreePack());
}

TEST(Ladder, APeriodIsOpenFromItsFirstInstantAndSundayIsZeroOrSeven)
{
    ExtrasGame game(10);
    const DateTime monday = GameApp::ProtectLocalTime().Midnight().AddDays(7);
    const auto openDays = [&] {
        std::string days;
        // Two signs a day: N if OnInit has begun a new period, which shows as a changed end date,
        // else a dot; then + if the ladder is open one step after midnight, else -.
        for (int day = 0; day < 7; ++day) {
            game.GetProgram().GetFrame().Time().SetVirtualUtc(monday.AddDays(day));
            const int64_t before = game.Ladder().LastEndDate();
            game.Ladder().OnInit();
            days += game.Ladder().LastEndDate() != before ? 'N' : '.'; // a new period
            game.GetProgram().Step(1. / 60);
            days += game.Ladder().IsOpenAble() ? "+ " : "- ";
        }
        return days;
    };
    // Monday to Wednesday is one period, Friday and Saturday the other.
    EXPECT_EQ(openDays(), "N+ .+ .+ .- N+ .+ .- ");
    for (const int sunday : {0, 7}) {
        // Two days from Sunday, written either way. Monday is the second day of the period begun
        // the day before, and Sunday starts the next.
        InfiniteRewardSettingData::Instance->durations = {{sunday, 2}};
        EXPECT_EQ(openDays(), "N+ .- .- .- .- .- N+ ");
    }
}

TEST(Ladder, APlayerWhoDoesNotPayIsSetBackOnceAndTheLastTierRepeats)
{
    ExtrasGame game(10);
    const auto tiers = [] {
        std::vector<int> codes;
        // Every third pack is a paid one: 2, 5, 8 and so on up to 23, eight in all.
        for (int position = 2; position < 24; position += 3) {
            EXPECT_TRUE(Pack(position - 2).IsFreeItem && Pack(position - 1).IsFreeItem && !Pack(position).IsFreeItem);
            codes.push_back(Pack(position).purchaseId);
        }
        return codes;
    };
    EXPECT_EQ(tiers(), (std::vector{100, 101, 102, 103, 104, 104, 104, 104}));
    GlobalVars::SetIsPurchaseUser(false);
    // Without a purchase, the third group goes back to the first tier and the climb then runs
    // through to 104 with no second setback.
    EXPECT_EQ(tiers(), (std::vector{100, 101, 100, 101, 102, 103, 104, 104}));
    for (const int position : {0, 1, 2})
        EXPECT_EQ(ToRecordJson(Pack(position + 6).rewards), ToRecordJson(Pack(position).rewards));

    InfiniteRewardSettingData& table = *InfiniteRewardSettingData::Instance;
    // Four faults for four findings: a Sunday period that runs into Monday's, a pack with four
    // rewards, a group that lacks a pack, and a purchase id outside the tiers 100 to 104.
    table.durations.push_back({7, 2});
    table.purchaseConfigs[0].config[0].rewards.resize(4);
    table.purchaseConfigs[1].config.pop_back();
    table.purchaseConfigs[2].purchaseId = 199;
    EXPECT_EQ(CheckLadder(table).size(), 4u);
}

} // namespace
} // namespace fernhill::tests
