/*
 * Plays the little games' boards the way a player does, by clicks and drags, and compares what is
 * on screen with the board's data and the saved archive. LittleBoards repeats one visit for each
 * week of its range, the plain LittleGamePlay tests cover the bubble, the order card and the item
 * bar, and LateEnds covers gifts and layouts that outlive a settlement, a kill or a restart. Much
 * of it turns on Live().AreaArchive.m_queuePlayItems, the queue behind the bubble. Live() is the
 * game running now, so whatever must survive a change of game is copied before that change.
 */
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/board_ui/view/BoardView.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/shop/purchase/ShopManager.h"
#include "game/shop/store/RewardGive.h"
#include "play/little_games/LittleGamePlay.h"
#include "support/Customer.h"

namespace fernhill::tests {
namespace {

// By week of the rotation.
class LittleBoards : public LittleGamePlay, public testing::WithParamInterface<int> {
protected:
    // GetParam() works here although its base is constructed after LittleGamePlay, because
    // googletest keeps the parameter in a static that is set before the fixture is built.
    LittleBoards() : LittleGamePlay(GetParam()) {}

    static BoardView& View() { return static_cast<BoardView&>(Board().View()); }
    static UIMergeItemBarLittleGame& Bar() { return *Windows().Get<UIMergeItemBarLittleGame>(); }

    // Every item on the board has a tile at rest, and holes have nothing.
    static void ExpectTilesAtRest()
    {
        // The comparison goes both ways: a tile over a hole fails just like an item without a
        // tile. An EmptyGrid item is a hole too, so the item's existence alone doesn't call for a
        // tile.
        for (const Position cell : BoardCells) {
            const MergeBoard::Item* const item = Board().GetMergeItem(cell);
            const bool isShown = item && item->GetLockType() != UserMergeData::LockType::EmptyGrid;
            const BlockView* const tile = View().GetBlock(cell);
            EXPECT_EQ(tile != nullptr, isShown) << cell.x << ", " << cell.y;
            EXPECT_FALSE(tile && tile->IsMoving()) << cell.x << ", " << cell.y;
        }
    }

    // Floor and rim are drawn into a texture when the board opens.
    static bool HasFloor()
    {
        // This is asked both with the board open and after it was left. The area and its floor
        // node must exist each time, while a missing sprite or a texture of another kind simply
        // means that there is no floor.
        const Ref<Node> area = GlobalVars::mergeRoot->FindDeep(Live().Theme().GetAreaName());
        const Sprite floor = area->FindPath("PlayArea/Floor")->Get<SpriteRenderer>()->GetSprite();
        const auto texture = floor ? std::dynamic_pointer_cast<RenderTexture>(floor->texture) : nullptr;
        // One byte other than zero is enough to count as drawn. A texture that exists but was
        // never painted reads as all zeros and gives false.
        return texture && texture->Read().find_first_not_of('\0') != std::string::npos;
    }

    // Takes pairs from GetAutoItems and drags them until no pair is left, so chains of merges are
    // played to their end. A failed ASSERT leaves only this helper, and the calling test goes on.
    void MergeAll()
    {
        for (Position from, to; Board().GetAutoItems(from, to); CloseOffers()) { // new producers are presented
            // The mark is taken before the drag because it stands for the item, not for the cell.
            // If it can't be found afterwards, the item was used up by a merge and did not just
            // slide back or swap places.
            const MergeBoard::ItemMark dragged = Board().Mark(from);
            game.Drag(from, to);
            ASSERT_FALSE(Board().FindMarked(dragged).IsAvailable()) << from.x << ", " << from.y;
        }
    }
};

TEST_P(LittleBoards, AreEnteredPlayedAndLeft)
{
    EnterFromTown();
    EXPECT_FALSE(MapState::IsMapRunning());
    EXPECT_TRUE(HasFloor());
    ExpectTilesAtRest();

    // Each tap must release exactly one item: with 10 waiting, 6 remain after four taps. The queue
    // has to start with at least four, since the subtraction is unsigned and would wrap.
    const size_t waiting = Live().AreaArchive.m_queuePlayItems.size();
    for (int tap = 0; tap < 4; ++tap) {
        game.Click(Menu() + "/m_buttonBubble");
        game.Run(1);
    }
    EXPECT_EQ(Live().AreaArchive.m_queuePlayItems.size(), waiting - 4);
    ExpectTilesAtRest();
    MergeAll();
    ExpectTilesAtRest();
    game.Picture("Little_" + Live().Name);

    game.Click(Menu() + "/m_buttonBack");
    // Leaving takes time, so the map is awaited first, and a further second passes before the bar
    // and the floor texture are expected to be gone.
    game.RunUntil([] { return MapState::IsMapRunning(); });
    game.Run(1);
    EXPECT_FALSE(Bar().Activite());
    EXPECT_FALSE(HasFloor()) << "memory for a board that nobody sees";
}

// The end of Range is excluded, so the weeks are 0 to 8.
INSTANTIATE_TEST_SUITE_P(Weeks, LittleBoards, testing::Range(0, 9));

// The bubble is empty: the town's window sends the player to the main board's orders, and its panel leads back.
TEST_F(LittleGamePlay, AnEmptyBubbleLeadsToTheOrdersAndBack)
{
    EnterFromTown();
    // The queue is emptied only after entering, so the board itself opens as usual and just the
    // tap on the bubble finds nothing.
    Live().AreaArchive.m_queuePlayItems.clear();
    game.Click(Menu() + "/m_buttonBubble");
    game.Run(0.6);
    ASSERT_EQ(Game::Pop(), "UINoStar");
    game.Picture("LittleGame_EmptyBubble");
    game.Click("UINoStar/PlayBtn");
    // Waiting for the end of the opening animation as well makes sure that the main board has
    // really taken over before the little board is asked whether it still plays.
    game.RunUntil([] { return MergeLogic::Instance->IsPlaying() && !MergeLogic::Instance->IsPlayingAnim(); });
    EXPECT_FALSE(Board().IsPlaying());

    CloseOffers();
    EnterFromOrders();
    EXPECT_FALSE(MergeLogic::Instance->IsPlaying());
}

TEST_F(LittleGamePlay, ALockedOrderShowsItsLevelWhereOthersPromisePlayItems)
{
    game.OpenBoard();
    CloseOffers();
    UIMergeTop::UITaskItem& card = *UIMergeTop::Existing()->TaskItems().front();
    const Ref<Node> strip = card.GetObject()->FindDeep("Strip");
    // The order is first made to promise an item, and the strip must show. Without that, the
    // hidden strip at the end would prove nothing about the lock.
    card.TaskItem()->SetLittleItem({MergeReward::RewardType::LittleGameItem, 1, Live().Config.m_nItemGroupID * 100});
    card.RefreshView();
    EXPECT_TRUE(strip->IsActive());
    // One level above the player's own is the lowest that locks: a player at level 7 gets an order
    // for level 8. The card has to be refreshed after each change to its order.
    card.TaskItem()->level = LocalUser::Current()->MergeLevel() + 1;
    card.RefreshView();
    EXPECT_FALSE(strip->IsActive());
}

TEST_F(LittleGamePlay, TheBarShowsItsItemOnEveryVisit)
{
    // The second round is the point: a picture left inactive or faded by the first visit would
    // show up there. Alpha is compared as well, because an active node can still be transparent.
    for (int visit = 0; visit < 2; ++visit) {
        EnterFromTown();
        game.Click(Menu() + "/m_buttonBubble");
        game.Run(1);
        // The item is looked up by its id and selected directly, so the test doesn't depend on the
        // cell where the bubble dropped it.
        Board().SetSelectPos(Board().FindItemPos(Live().Config.m_nItemGroupID * 100), false);
        game.Run(0.5);
        const Ref<Node> picture = Windows().Get<UIMergeItemBarLittleGame>()->transform->FindDeep("FrontImage");
        EXPECT_TRUE(picture->IsActiveInTree());
        EXPECT_EQ(picture->Get<Image>()->GetColor().a, 1) << visit;
        game.Click(Menu() + "/m_buttonBack");
        game.RunUntil([] { return MapState::IsMapRunning(); });
        game.Run(1);
        CloseOffers();
    }
}

TEST_F(LittleGamePlay, AFullBoardSaysSoAndLeavesTheBubbleAsItIs)
{
    EnterFromTown();
    const int item = Live().AreaArchive.m_queuePlayItems.front();
    // The board is filled through its data with copies of the item next in line. The queue isn't
    // tapped for this, so what it holds stays as it was on entering.
    while (Board().HasEmptyPos())
        Board().SetMergeItem(Board().GetEmptyAreaPos(), item);
    // This is a copy of the whole queue, so the last check also notices an item that was swapped
    // or moved to another place while the size stayed the same.
    const auto waiting = Live().AreaArchive.m_queuePlayItems;
    game.Click(Menu() + "/m_buttonBubble");
    game.Run(0.6);
    EXPECT_EQ(Game::Pop(), "UINoStar");
    game.Picture("LittleGame_FullBoard");
    EXPECT_EQ(Live().AreaArchive.m_queuePlayItems, waiting);
}

class LateEnds : public LittleGamePlay {
protected:
    static int Holes()
    {
        return int(std::ranges::count_if(BoardCells, [](Position cell) { return !Board().HasGridDatas(cell); }));
    }
    // Kinds other than these three count as 0, so a caller must not expect such a reward to raise
    // the result. Play items are counted in the queue of the current game, whatever their id.
    static int Owned(const MergeReward& reward) // of its kind
    {
        using enum MergeReward::RewardType;
        return reward.type == Heart            ? HeartManager::Instance->HeartCount()
               : reward.type == Diamond        ? LocalUser::Current()->Diamond()
               : reward.type == LittleGameItem ? int(Live().AreaArchive.m_queuePlayItems.size())
                                               : 0;
    }
};

// The board is open, and the store still asks for the gift that was ordered there.
TEST_F(LateEnds, AGiftIsPaidAfterItsGameWasSettledOverItsBoard)
{
    EnterFromTown();
    // Copied, because after the settlement Live() may be another game with a gift of its own.
    const std::vector<MergeReward> goods = Live().GetGift().buyRewards;
    Live().gameArchive().endTicks = GameApp::ProtectLocalTime().ticks; // Monday comes
    SetPocketMoney();
    // The purchase is started before the settlement and completed only by TakePurchase below, so
    // the payment arrives when its game is already over.
    Live().BuyGift();
    game.Run(1);
    LittleGameManager::Instance->Settlement({});
    game.Run(1);
    EXPECT_FALSE(Windows().IsActive<UIMergeItemBarLittleGame>());
    EXPECT_TRUE(MapState::IsMapRunning());

    std::vector<int> before;
    // Counted after the settlement, so that nothing it hands out is mistaken for the gift.
    std::ranges::transform(goods, std::back_inserter(before), &Owned);
    TakePurchase(game);
    for (size_t i = 0; i < goods.size(); ++i)
        EXPECT_GE(Owned(goods[i]), before[i] + goods[i].count) << i;
    EXPECT_FALSE(Live().HasBuyGift()) << "the next game's gift";
    game.Run(1);
    game.Picture("Little_Late_Gift");
}

TEST_F(LateEnds, AGiftThatWasPaidBeforeAKillCountsAsBought)
{
    EnterFromTown();
    SetPocketMoney();
    Live().BuyGift();
    game.Run(1);
    TakePurchaseAndCrash(game);
    game.RunToMap();
    // The payment is awaited rather than checked once, because it may come through some time after
    // the map is up. Only the paid half is settled by it; the free one must still be open.
    game.RunUntil([] { return Live().HasBuyGift(); });
    EXPECT_FALSE(Live().HasClaimFreeGift());
}

TEST_F(LateEnds, AGiftOfAnotherGameGivesBothPartsWhenItsPaymentComesAfterAKill)
{
    const auto& games = LittleGameSettingData::Instance->configs;
    // Finds a ball game that isn't the one running now. The pointer is checked before the table
    // below reads its rewards.
    const auto* const other = [&]() -> const LittleGameConfig_Ball* {
        for (const auto& config : games) {
            const auto* const ball = dynamic_cast<const LittleGameConfig_Ball*>(&*config);
            if (ball && ball->name != Live().Name)
                return ball;
        }
        return nullptr;
    }();
    ASSERT_TRUE(other);
    const LittleGameSettingData& table = *LittleGameSettingData::Instance;
    const std::tuple<std::string, LittleGameCtrl::Rewards, LittleGameCtrl::Rewards> gifts[] = {
        {"BallGift_", other->buyRewards, other->freeRewards},
        {"LittleGameEnergyGift_", table.energyBuyRewards, table.energyFreeRewards}};
    for (const auto& [name, paid, free] : gifts) {
        std::vector<MergeReward> both = paid;
        std::ranges::copy(free, std::back_inserter(both));
        // Owned has no count for board items, so they are left out of the comparison.
        std::erase_if(both, [](const MergeReward& one) { return one.type == MergeReward::RewardType::MergeItem; });
        std::vector<int> expected;
        for (const MergeReward& reward : both) {
            expected.push_back(Owned(reward));
            // Rewards of one kind are added up. With 50 hearts owned and a gift of 20 paid and 10
            // free, both heart entries expect 80. The counts are read anew for each gift, so the
            // second starts from what the first gave.
            for (const MergeReward& one : both)
                expected.back() += one.type == reward.type ? one.count : 0;
        }
        // Only the paid half is listed in gives. The free half has to be found through
        // purchaseSource, which is the prefix followed by the game's name.
        ShopManager::OnSupplement({.purchaseId = "gift", .gives = GivesOf(paid), .purchaseSource = name + other->name});
        for (size_t i = 0; i < both.size(); ++i)
            EXPECT_EQ(Owned(both[i]), expected[i]) << name << i;
    }
    EXPECT_FALSE(Live().HasBuyGift() || Live().HasBuyEnergyGift());
}

// It was bought where diamonds ran short, on a Tuesday.
TEST_F(LateEnds, TheFreeHalfOfAGiftWaitsUnderTheRewards)
{
    EnterFromTown();
    LittleGameScreens::Current().Pop(LittleGameScreens::Window::Gift);
    game.Run(1);
    // The window's name is kept, since rewards come up over it and the same window must be on top
    // again once they are collected.
    const std::string gift = Game::Pop();
    // Looks into whichever window is on top, so it is only meaningful while that is the gift
    // window.
    const auto canClaim = [] { return Windows().CurrentPop()->transform->FindDeep("m_buttonFree")->IsActive(); };
    EXPECT_FALSE(canClaim()) << "a pale button stands there";
    SetPocketMoney();
    Live().BuyGift();
    game.Run(1);
    TakePurchase(game);
    game.Run(1);
    CollectRewards();
    EXPECT_EQ(Game::Pop(), gift);
    EXPECT_TRUE(canClaim());
    game.Picture("LittleGame_Gift_FreeHalf");
    game.Click(gift + "/m_buttonFree");
    game.Run(1);
    EXPECT_TRUE(Live().HasClaimFreeGift());
}

// As after a damaged save: at the start, the bundle with the first layout isn't there yet.
TEST_F(LateEnds, ABoardWithoutLayoutGetsItWhenItIsEntered)
{
    EnterFromTown();
    const int holes = Holes();
    EXPECT_GT(holes, 0);
    Log::SetSink(nullptr); // it is reported
    const size_t waiting = Live().AreaArchive.m_queuePlayItems.size();
    // Replaces the layout with a blank one of the full board size, while the queue stays
    // untouched.
    Live().AreaArchive.mergeItems = {Position::BlockCountX, Position::BlockCountY};
    // Two starts, because items handed out again at each start would make the queue longer every
    // time.
    for (int start = 0; start < 2; ++start) {
        game.Restart();
        game.RunToMap();
        EXPECT_EQ(Live().AreaArchive.m_queuePlayItems.size(), waiting);
    }
    CloseOffers();
    EnterFromTown();
    // The same number of holes as on the first visit shows that the layout came back on entering,
    // and not just a board without holes.
    EXPECT_EQ(Holes(), holes);
}

} // namespace
} // namespace fernhill::tests
