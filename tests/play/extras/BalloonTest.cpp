/*
 * Plays the balloon's flight over the board, the taps on its small balloons and its basket, and
 * the offer that is paid with diamonds or an advert. BalloonGame prepares one order and waits for
 * its balloon; the tests that need other orders or levels start from ExtrasGame. The last two
 * tests ask the rules directly: which items are offered, how long the interval is and which order
 * is served next.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/balloon/BalloonOffer.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/settings/UISetting.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

int ValueOf(int mergeId)
{
    return MergeDataManager::Instance->GetItemSellValue(mergeId);
}

// On the board, with one order and a balloon for it in the middle of the screen.
class BalloonGame : public ExtrasGame {
public:
    explicit BalloonGame(const std::vector<int>& wants, Pictures pictures = NoPictures) : ExtrasGame(6, pictures)
    {
        // The orders the game came with go first, so that the balloon is made for 7001.
        RemoveOrders();
        AddOrder(7001, wants);
        CloseOthers();
        OpenBoard();
        CloseOthers();
        // Asked for at once, the balloon must be refused; AwaitBalloon then lets the time pass
        // until one comes by itself.
        Balloon().GenerateBalloon();
        EXPECT_FALSE(Balloon().IsPlaying()) << "not in the first two minutes";
        AwaitBalloon();
    }
};

TEST(Balloon, ItsBasketOpensTheOfferWhichIsTakenOnce)
{
    BalloonGame game({ExtrasGame::Loaf, ExtrasGame::Tulip}, Game::WithPictures);
    game.User().AddDiamond(100, "Test");
    EXPECT_EQ(game.Panel().GetBallTaskItem(), game.Balloon().TaskItem());
    game.Picture("Balloon_Flying");
    game.OpenBalloon();
    game.Picture("Balloon");
    EXPECT_TRUE(game.Part("TaskItem")->IsActive());

    const int diamonds = game.User().Diamond(), cost = std::stoi(game.TextOf("BuyBtn/Text"));
    const Ref<Node> buy = game.Part("BuyBtn");
    game->TapAt(*buy);
    // The second tap follows at once and must not buy again: below, the cost is taken off once and
    // the total is 1.
    game->TapAt(*buy);
    WaitUntilClickable(game, "UINewItem");
    game.Picture("Balloon_Reward");
    game.CollectRewards();
    game.ExpectNoFlow();
    EXPECT_EQ(game.Pop(), "");

    // The checks come after a kill and a new start, so they see what was saved and not just what
    // was in memory.
    game.Kill();
    game.Enter();
    EXPECT_EQ(game.User().Diamond(), diamonds - cost);
    EXPECT_TRUE(game.Board().HasRewardItem(game.Loaf) && game.Board().HasRewardItem(game.Tulip));
    EXPECT_EQ(DB::GetInt("TotalHotAirBalloon"), 1);
}

TEST(Balloon, TwoSmallBalloonsSlowItAndTheThirdBringsItDown)
{
    BalloonGame game({ExtrasGame::Loaf}, Game::WithPictures);
    // How far the balloon moves sideways in the given time, whichever way it flies.
    const auto way = [&](double seconds) {
        const float from = game.Balloon().GetBalloonPos().x;
        game.Run(seconds);
        return std::abs(game.Balloon().GetBalloonPos().x - from);
    };
    const float unhurt = way(1);
    // Each popped balloon divides the speed by 1.3. Had it flown 100 a second, it would make about
    // 77 after the first and 59 after the second, give or take 5.
    for (const float slower : {1.3f, 1.3f * 1.3f}) {
        game->TapAt(game.PartOfBalloon("Button"));
        EXPECT_NEAR(way(1), unhurt / slower, unhurt * 0.05f);
    }
    game.Picture("Balloon_TwoPopped");
    // After the third tap the offer opens without a tap on the basket.
    game->TapAt(game.PartOfBalloon("Button"));
    game.Run(0.1);
    game.Picture("Balloon_Falls");
    game.Run(1.5);
    ASSERT_EQ(game.Pop(), "UIHotAirBalloon");
    game.Press("ButtonClose");
    game.RunUntil([&] { return game.Balloon().IsPlaying(); }); // the next one
}

TEST(Balloon, CoversNothingThatCanBeTapped)
{
    for (const auto& [width, height] : {std::pair(540, 1200), {1366, 768}, {1280, 1000}}) {
        SCOPED_TRACE(Format("{0} x {1}", width, height));
        ExtrasGame game(25);
        game->GetProgram().GetWindow().Resize(width, height);
        game.OpenBoard();
        game.CloseOthers();
        game.AwaitBalloon();
        const Node& balloon = *Windows().Get<UIMergeBottom>()->transform->FindPath("BalloonPrefab");
        // The two parts of the balloon that the tests tap; they are what must keep clear of other
        // buttons.
        const Node* const parts[] = {&game.PartOfBalloon("Button"), &game.PartOfBalloon("a_balloon_7")};
        int moments = 0;
        for (; game.Balloon().IsPlaying(); ++moments) {
            for (const Ref<Button>& button : World::Current().FindComponents<Button>()) {
                // Hidden buttons can't be covered, and those on the balloon's own canvas are its
                // own.
                if (!button->GetNode().IsActiveInTree() ||
                    button->GetNode().GetInParents<Canvas>() == balloon.Get<Canvas>())
                    continue;
                const Box other = Canvas::OnScreen(button->GetNode());
                for (const Node* const part : parts) {
                    const Box box = Canvas::OnScreen(*part);
                    // Two boxes are apart if one lies wholly to the right, left, above or below
                    // the other, so one true comparison is enough. Boxes that just touch count as
                    // overlapping.
                    EXPECT_TRUE(box.x > other.Right() || box.Right() < other.x || box.y > other.Top() ||
                                box.Top() < other.y)
                        << button->GetNode().Parent()->Name() << "/" << button->GetNode().Name();
                }
            }
            game.Skip(1);
        }
        // Makes sure that the loop has looked at a real flight; without it, a balloon that was
        // already gone would pass.
        EXPECT_GT(moments, 5);
        game.Run(1);
        EXPECT_FALSE(balloon.IsActive());
    }
}

TEST(Balloon, TakesNoTapOnceItFliesOff)
{
    BalloonGame game({ExtrasGame::Loaf});
    game->GetProgram().GetWindow().Resize(1366, 768); // it leaves in view
    game.RunUntil([&] { return !game.Balloon().IsPlaying(); });
    for (const char* part : {"Button", "a_balloon_7"})
        game->TapAt(game.PartOfBalloon(part));
    // The balloon is still shown after the taps, so they were refused and did not merely come too
    // late to find it.
    EXPECT_TRUE(game.PartOfBalloon("Balloon1").IsActiveInTree());
    EXPECT_EQ(game.Pop(), "");
}

TEST(Balloon, StaysHiddenWhileATipPasses)
{
    BalloonGame game({ExtrasGame::Loaf});
    const Node& balloon = game.PartOfBalloon("Balloon1");
    game.Balloon().HideBalloon(); // as a lesson does
    Windows().Get<UIGameTips>()->ShowTextTips("Well done!", 1);
    // Three seconds outlast the tip, so its end is covered as well as its start.
    game.Run(3);
    EXPECT_FALSE(balloon.IsActiveInTree());
    // A window that opens and closes does bring the balloon back, unlike the tip.
    Windows().Pop<UISetting>();
    game.Run(1);
    game.CloseOthers();
    EXPECT_TRUE(balloon.IsActiveInTree());
}

TEST(Balloon, WaitsInTownFliesOnAfterANoAndPaysOnlyAWatchedAdvert)
{
    BalloonGame game({ExtrasGame::Loaf});
    game.CloseBoard();
    const Vec3 place = game.Balloon().GetBalloonPos();
    // Half a minute in town must not move it, or the flight would be used up while the board is
    // closed.
    game.Skip(30);
    EXPECT_EQ(game.Balloon().GetBalloonPos(), place);
    game.CloseOthers();
    game.OpenBoard();

    game.OpenBalloon();
    game.Touch("AdsBtn");
    // A skipped advert gives no item and leaves the offer standing, so the balloon can be opened
    // once more below.
    SkipAdvert(game);
    EXPECT_FALSE(game.Board().HasRewardItem(game.Loaf));
    game.Run(0.5); // it has just come back and takes no click yet
    game.Press("ButtonClose");
    game.Run(0.5);
    game.OpenBalloon();
    game.Touch("AdsBtn");
    WatchAdvert(game);
    game.CollectRewards();
    game.Run(1);
    EXPECT_TRUE(game.Board().HasRewardItem(game.Loaf));
    EXPECT_EQ(game.Pop(), "");
}

TEST(Balloon, ADearOfferHasNoAdvertAndLeadsToTheShopWithoutDiamonds)
{
    BalloonGame game({ExtrasGame::Loaf});
    HotAirBloonSettingData& table = *HotAirBloonSettingData::Instance;
    for (const int cost : {20, 21}) {
        // The price is the item's value times diamondTime, so this sets it to exactly 20 and then
        // 21. At 20 the advert is still offered, at 21 no longer.
        table.diamondTime = float(cost) / float(ValueOf(game.Loaf));
        // The offer from the first round is still open and has to be closed before the balloon can
        // be tapped again.
        if (cost == 21) {
            game.Press("ButtonClose");
            game.Run(0.5);
        }
        game.OpenBalloon();
        EXPECT_EQ(game.TextOf("BuyBtn/Text"), ToText(cost));
        EXPECT_EQ(game.Part("AdsBtn")->IsActive(), cost == 20);
    }
    // With no diamonds left, the buy button leads to another window. The offer stays beneath it
    // with its price and has given nothing.
    game.User().UseDiamond(game.User().Diamond(), "Test");
    game.Press("BuyBtn");
    EXPECT_NE(game.Pop(), "UIHotAirBalloon");
    game.CloseOthers("UIHotAirBalloon");
    EXPECT_EQ(game.TextOf("BuyBtn/Text"), "21");
    EXPECT_FALSE(game.Board().HasRewardItem(game.Loaf));
}

TEST(Balloon, ItemsComeLowerTheFurtherTheyAreAboveTheValueLine)
{
    ExtrasGame game(6);
    game.RemoveOrders();
    constexpr int Pretzel = 106, Dough = 101;
    const int dear = ValueOf(Pretzel), cheap = ValueOf(game.Loaf);
    const struct {
        std::vector<int> wants;
        // An item worth no more than the line stays as it is. Up to twice the line it comes one
        // level lower, beyond that two. If a Pretzel were worth 9, a line of 4 would give 104,
        // lines of 5 and 8 would give 105, and 9 would give 106 itself.
        int line;
        // The dearer item goes first and the Loaf joins it only when the line covers both. Two
        // items are the most, so the Tulip is left out even at 999. Dough stays Dough at a line of
        // 0.
        std::vector<int> offered;
    } cases[] = {
        {{game.Loaf, Pretzel}, (dear - 1) / 2, {Pretzel - 2}},
        {{game.Loaf, Pretzel}, (dear + 1) / 2, {Pretzel - 1}},
        {{game.Loaf, Pretzel}, dear - 1, {Pretzel - 1}},
        {{game.Loaf, Pretzel}, dear, {Pretzel}},
        {{game.Loaf, Pretzel}, dear + cheap, {game.Loaf, Pretzel}},
        {{game.Loaf, Pretzel, game.Tulip}, 999, {game.Loaf, Pretzel}},
        {{Dough}, 0, {Dough}},
    };
    for (int id = 7000; const auto& [wants, line, offered] : cases) {
        HotAirBloonSettingData::Instance->valueLine = line;
        EXPECT_EQ(BalloonOffer::ItemsFor(*game.AddOrder(++id, wants)), offered) << line;
    }

    // Thirty seconds less for each level above 6, down to 240: level 12 gives 420 - 6 * 30 = 240,
    // and level 30 gives no less.
    for (const auto [level, seconds] : {std::pair(6, 420), {7, 390}, {12, 240}, {30, 240}}) {
        DB::SetInt("MergeLevel", level);
        EXPECT_EQ(HotAirBalloonManager::GetInterval(), seconds);
    }
}

TEST(Balloon, AnOrderGetsTwoADayAndNotTwoInARow)
{
    ExtrasGame game(6);
    game.RemoveOrders();
    game.AddOrder(7001, {game.Loaf});
    game.AddOrder(7002, {game.Baguette});
    game.AddOrder(7003, {game.Baguette}); // as valuable, and later
    game.AddOrder(7004, {106}, MergeTask::TaskType::Sub);
    GiveWanted(*game.AddOrder(7005, {107}));
    // GetItemId also picks the order, which TaskItem then tells, so each turn of the loop uses up
    // one balloon. It returns an empty list when no order may have another.
    const auto served = [&] {
        std::vector<int> ids;
        while (!game.Balloon().GetItemId().empty())
            ids.push_back(game.Balloon().TaskItem()->id);
        return ids;
    };
    // 7002 and 7003 are the dearest and take turns, the earlier one first, until each has had two.
    // 7001 then gets one, as a second would be two in a row. The Sub order 7004 and 7005, which
    // has been given its items, don't come up.
    EXPECT_EQ(served(), (std::vector{7002, 7003, 7002, 7003, 7001}));
    HotAirBalloonManager::PerDayLogic();
    // The daily logic clears the counts, so the same five balloons are due again.
    EXPECT_EQ(served().size(), 5u);
}

} // namespace
} // namespace fernhill::tests
