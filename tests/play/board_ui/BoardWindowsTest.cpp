/*
 * Plays through the board's pop-up windows by clicking in a running game, then compares what they
 * show with the state of the managers behind them. Every test first calls OpenBoard, then prepares
 * items or progress directly through the managers or the board, because reaching that state by
 * play would take long. Clicks name a part by a path from its window, while Part and TextOf search
 * the pop-up in front, so the right window has to be open before a test reads from it. An empty
 * Game::Pop() after a click shows that the click closed the last window.
 */
#include "engine/canvas/Canvas.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "game/core/text/Localization.h"
#include "support/Game.h"

namespace fernhill::tests {

namespace {

// The first three are group ids, the last is a level counted from zero. A merge id joins the two
// as group * 100 + level, so FernPot at TopLevel is 303.
constexpr int Bakery = 1, BakersBasket = 2, FernPot = 3, TopLevel = 3;
constexpr Position Left{2, 5}, Right{3, 5}; // empty in a new game

// googletest builds the fixture anew for each test, so the game member exists before the body runs
// and goes after it. The static helpers work on global instances; those that click or wait need
// the member.
class BoardWindows : public testing::Test {
protected:
    static MergeLogic& Board() { return *MergeLogic::Instance; }

    // The level is stored once the map is reached and before the board opens, so the board finds
    // it in place when it is set up.
    void OpenBoard(int playerLevel = 1)
    {
        game.RunToMap();
        DB::SetInt("MergeLevel", playerLevel);
        game.OpenBoard();
    }

    // Waits until the window takes the next click.
    void Click(const std::string& part)
    {
        game.Click(part);
        game.Run(0.6);
    }

    // The same path leads to another node once a different pop-up is in front. A path must exist
    // even where a test expects the part to be hidden, because the result is used at once.
    static Ref<Node> Part(std::string_view path) { return FindTransform(Windows().CurrentPop()->transform, path); }
    static std::string TextOf(std::string_view path) { return Part(path)->Get<Label>()->Text(); }

    // For parts whose name isn't unique in the pop-up.
    void ClickIn(std::string_view parent, std::string_view name)
    {
        // The name is searched below the parent alone, which is how ItemCell_0 and ItemCell_1 can
        // both have an m_imageIcon.
        game->TapAt(*FindTransform(Part(parent), name));
        game.Run(0.6);
    }

    // Levels count from zero: Bakery with level 4 gives merge id 104.
    void Put(Position cell, int groupId, int level)
    {
        Board().SetMergeItem(cell, MergeDataManager::GetMergeId(groupId, level));
    }

    // NewGrid is the state from which a press on ButtonIn takes FernPot to InStore in the bag's
    // store test.
    void Retire(int groupId) { ContainerStoreManager::Instance->SetItemState(groupId, ItemState::NewGrid); }

    using ItemState = ContainerStoreManager::ItemState;
    Game game{Game::WithPictures};
};

} // namespace

TEST_F(BoardWindows, TheChainWindowLeadsToTheProducerAndBack)
{
    OpenBoard();
    // Levels 0 to 5 are obtained and level 6 is merely seen, so the picture has both states in one
    // chain.
    for (int level = 0; level < 7; ++level)
        Board().SetUserMergedInfo(Bakery, level, level < 6 ? UserMergeData::Obtained : UserMergeData::Seen);
    Click("UIMergeTop/CollectItem1");
    ASSERT_EQ(Game::Pop(), "UIMergeItemInfo");
    game.Picture("UIMergeItemInfo");
    EXPECT_EQ(TextOf("Title"), Localization::Get("ItemBakery"));
    EXPECT_FALSE(Part("ButtonBack")->IsActive());

    // The producer appears under the same window name, so the paths below still begin with
    // UIMergeItemInfo. ButtonBack, hidden until now, has a step to return to.
    Click("UIMergeItemInfo/From1");
    game.Picture("UIMergeItemInfo_Producer");
    EXPECT_EQ(TextOf("Contain1/TextPercent"), "90%");
    Click("UIMergeItemInfo/ButtonBack");
    EXPECT_EQ(TextOf("Title"), Localization::Get("ItemBakery"));
    Click("UIMergeItemInfo/BtnTips");
    EXPECT_EQ(Game::Pop(), "");

    game.CloseBoard();
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    // With the board closed there is no item to click, so the window is filled and popped by hand.
    // SetItem goes first, so that the window knows its item when it opens.
    info->SetItem(Bakery, 3, false, true);
    Windows().Pop(info);
    EXPECT_FALSE(Part("BtnTips")->IsActiveInTree()) << "there is nothing to point at";
}

TEST_F(BoardWindows, TheChainWindowTellsWhatAHelperDoes)
{
    constexpr int Scissors = 31, MagicHat = 53, Joker = 78;
    OpenBoard();
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    // One window object serves all three helpers, so each round closes it before the next SetItem
    // fills it again.
    for (const int helper : {Scissors, MagicHat, Joker}) {
        info->SetItem(helper, 0, true, false);
        Windows().Pop(info);
        game.Run(1);
        game.Picture("UIMergeItemInfo_" + ToText(helper));
        EXPECT_NE(TextOf("TextMerge"), Localization::Get("UIMergeItemInfo_Single")) << helper;
        Click("UIMergeItemInfo/ButtonClose");
    }
}

TEST_F(BoardWindows, TheChainWindowShowsAPathOnlyForAnItemWithOneSource)
{
    constexpr int Lunchbox = 41, MarketBag = 47, Popper = 56, LuckyJar = 59;
    OpenBoard();
    // No shipped producer makes another one.
    const auto make = [](int producer, int product) {
        // The configuration is handed out as const, hence the cast. The product is given at level
        // 0: make(LuckyJar, MarketBag) adds merge id 4700 to the products of group 59.
        const_cast<MergeData::ContainerItem*>(MergeDataManager::Instance->GetContainerConfig(producer, 0))
            ->products.push_back({.mergeId = product * 100, .value = 1});
    };
    // Together these give one unbranched line, 59 to 47 to 41, in which the bag and the lunchbox
    // have a single source each.
    make(LuckyJar, MarketBag);
    make(MarketBag, Lunchbox);
    Put(Left, Lunchbox, 0);
    game.Tap(Left);
    Click("UIMergeBottom/ButtonInfo");
    game.Picture("UIMergeItemInfo_Path");
    EXPECT_TRUE(Part("ChainItem3")->IsActiveInTree());
    EXPECT_FALSE(Part("ChainItem4")->IsActiveInTree());

    Click("UIMergeItemInfo/ButtonClose");
    // A second source for the lunchbox means there is no single path left, so the whole list must
    // go. The item is still selected, which lets ButtonInfo work without another tap.
    make(Popper, Lunchbox);
    Click("UIMergeBottom/ButtonInfo");
    EXPECT_FALSE(Part("ChainListView")->IsActive());
}

TEST_F(BoardWindows, MergingTwoProducersShowsHowTheSharesChange)
{
    OpenBoard();
    Put(Left, BakersBasket, 1);
    Put(Right, BakersBasket, 1);
    // Two baskets of level 1 become one of level 2 in the right cell, where the drag ends. The
    // taps on Right further down are aimed at it.
    game.Drag(Left, Right);
    // Eight rounds of 0.4 seconds keep tapping an empty corner for 3.2 seconds while the window is
    // still due. Checking before each tap stops the test if it opens earlier than that.
    for (int tap = 0; tap < 8; ++tap) {
        game.Run(0.4);
        ASSERT_EQ(Game::Pop(), "") << "it would take the taps away";
        game.Tap({0, 0});
    }
    game.RunUntil([] { return Game::Pop() == "UINewContainer"; });
    // Read once the window is up, so that a tap getting through to the producer underneath would
    // show as spent energy.
    const int energy = HeartManager::Instance->HeartCount();
    for (int tap = 0; tap < 8; ++tap) {
        game.Run(0.13);
        game.Tap(Right);
    }
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy) << "the producer can't be seen any more";
    EXPECT_EQ(Game::Pop(), "UINewContainer");

    game.Run(1.5);
    // Kept from before the first press of UpBtn. That press changes the shares and hides the hint;
    // the second one closes the window. stoi stops at the percent sign, so a text of 90% compares
    // as 90.
    const std::string before = TextOf("Item_0/DownPart/Percent");
    EXPECT_TRUE(Part("Hint")->IsActive());
    Click("UINewContainer/UpBtn");
    EXPECT_FALSE(Part("Hint")->IsActive()) << "it asks for the tap that has been";
    game.Picture("UINewContainer");
    EXPECT_LT(std::stoi(TextOf("Item_0/DownPart/Percent")), std::stoi(before));
    Click("UINewContainer/UpBtn");
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, EachNewProducerAndANewChainArePresented)
{
    OpenBoard();
    // Both requests are made at once, yet the windows have to come one after the other: the level
    // 1 basket as UINewContainer, then the level 0 fern pot as UINewContainerFirst when the former
    // has closed.
    MergeLogic::ShowNewContainerUI(BakersBasket, 1);
    MergeLogic::ShowNewContainerUI(FernPot, 0);
    game.RunUntil([] { return Game::Pop() == "UINewContainer"; });
    Windows().ClosePop();
    game.RunUntil([] { return Game::Pop() == "UINewContainerFirst"; });
    game.Run(1.5);
    game.Picture("UINewContainerFirst");
    Click("UINewContainerFirst/UpBtn");
    EXPECT_EQ(Game::Pop(), "");

    // The data has to be set before the pop. UpBtn then leads on to UINewChain, and its ClaimBtn
    // ends the sequence.
    Windows().Get<UIMaxContainer>()->SetData(FernPot, TopLevel);
    Windows().Pop<UIMaxContainer>();
    game.Run(0.6);
    Click("UIMaxContainer/UpBtn");
    game.Picture("UINewChain");
    EXPECT_EQ(TextOf("ItemName"), Localization::Get("ItemFlowers0"));
    Click("UINewChain/ClaimBtn");
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, ChoosingASkinClosesTheList)
{
    OpenBoard();
    SkinManager::Instance->AddMergeSkin(2);
    Click("UIMergeTop/ButtonSkin");
    game.Picture("UIChangeSkin");
    EXPECT_FALSE(Part("SkinCell_0/m_buttonSelect")->IsActive());
    // Cells are numbered in the order of GetMergeSkins, so cell 1 is compared with index 1 there
    // and not with the id 2 added above.
    ClickIn("SkinCell_1", "m_buttonSelect");
    EXPECT_EQ(SkinManager::Instance->GetCurSkinId(), SkinManager::Instance->GetMergeSkins()[1]);
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, TheBagGivesItemsBackAndSellsSlots)
{
    OpenBoard(3);
    // The same cell can be used each time because the drag has moved the previous item into the
    // bag. Cells 0 to 2 of the bag then hold 104, 105 and 109.
    for (const int level : {4, 5, 9}) {
        Put(Left, Bakery, level);
        game.Drag(Left, "UIMergeBottom/m_buttonBag");
        game.Run(0.5);
    }
    Click("UIMergeBottom/m_buttonBag");
    // Cells count from zero, so the number of owned slots is also the index of the next one for
    // sale: with five slots, cells 0 to 4 are owned and cell 5 has the unlock button. Count,
    // diamonds and price are all read before the purchase changes them.
    const int slots = ItemBagManager::Instance->GetGridCount(), diamonds = LocalUser::Current()->Diamond();
    const int price = ItemBagManager::Instance->GetGridPrice();
    ClickIn("ItemCell_" + ToText(slots), "m_buttonUnlock");
    EXPECT_EQ(ItemBagManager::Instance->GetGridCount(), slots + 1);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds - price);
    game.Picture("UIItemBag");

    ClickIn("ItemCell_0", "m_buttonTip");
    Click("UIMergeItemInfo/ButtonClose");
    ClickIn("ItemCell_0", "m_imageIcon");
    EXPECT_TRUE(Board().HasItem(104));
    EXPECT_FALSE(Part("ItemCell_0/m_panelUnlock/m_imageIcon")->IsActive());
    // Cell 0 stays empty instead of being filled from the right, so the other items are still in
    // cells 1 and 2. With one item left the hint asks for a tap; it changes once the last is out.
    ClickIn("ItemCell_1", "m_imageIcon");
    EXPECT_EQ(TextOf("m_panelItem/Hint"), Localization::Get("UIItemBag_Tap"));
    ClickIn("ItemCell_2", "m_imageIcon");
    EXPECT_EQ(TextOf("m_panelItem/Hint"), Localization::Get("UIItemBag_Empty"));
    Click("UIItemBag/m_buttonClose");
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, TheBagsOtherTabsStoreProducersAndCountMaterials)
{
    OpenBoard(30);
    // Two groups are retired, but the test puts an item on the board for FernPot alone, and that
    // one is stored through ContainerCell_1.
    Retire(FernPot);
    Retire(6);
    Put(Left, FernPot, TopLevel);
    MaterialItemManager::Instance->AddMaterialByDev(3);
    Click("UIMergeBottom/m_buttonBag");
    Click("UIItemBag/m_buttonContainer");
    ClickIn("ContainerCell_1", "ButtonIn");
    EXPECT_EQ(ContainerStoreManager::Instance->GetItemState(FernPot), ItemState::InStore);
    game.Picture("UIItemBag_Store");

    // Read after the producer was stored, so the rise comes from ButtonReward. The next click, on
    // the cell itself, brings the producer back to the board as 303.
    const int diamonds = LocalUser::Current()->Diamond();
    ClickIn("ContainerCell_1", "ButtonReward");
    EXPECT_GT(LocalUser::Current()->Diamond(), diamonds);
    ClickIn("ContainerCell_1", "ImageBg");
    EXPECT_TRUE(Board().HasItem(FernPot * 100 + TopLevel));

    Click("UIItemBag/m_buttonMaterial");
    game.Picture("UIItemBag_Materials");
    ClickIn("MaterialCell_0", "m_buttonTip");
    game.Picture("UIItemBag_MaterialDetail");
    // The detail is a part of the bag's own pop-up and not a window above it, so it is closed by a
    // button found inside the bag.
    ClickIn("MaterialDetailRoot", "ButtonClose");
    Click("UIItemBag/m_buttonClose");
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, ABasketShowsItsProducersItsHelpAndTheStore)
{
    OpenBoard();
    Retire(6);
    // The reference is kept to read curSelectIndex after the click below, so no further bag may be
    // added that could move this one in memory.
    UserMergeData::ContainerBag& basket = Board().userMergeData.containerBag.emplace_back();
    basket.bagGroupId = FernPot;
    // Producers 302, 301 and 300 get a state each: a product ready, two refill products, and a
    // wait that ends 45 seconds from now.
    basket.mergeItemList = {{FernPot, 2}, {FernPot, 1}, {FernPot, 0}};
    basket.mergeItemList[0].products = {400};
    basket.mergeItemList[1].refillProducts = {400, 400};
    basket.mergeItemList[2].containerCdPart = {GameApp::ProtectUTCTime().AddSeconds(45).ticks};
    UserMergeData::MergeItem item(ItemGroups::Basket, 0);
    // The item on the board carries just this id. It has to equal bagGroupId above, which ties the
    // item to its contents.
    item.containerBagGroupId = FernPot;
    Board().SetMergeItem(Left, item);

    game.Tap(Left);
    game.Run(0.5);
    Click("UIMergeBottom/ButtonInfo");
    ASSERT_EQ(Game::Pop(), "UIContainerBag");
    ClickIn("ContainerObject_1", "ContainerIcon");
    EXPECT_EQ(basket.curSelectIndex, 1);
    game.Picture("UIContainerBag");
    // Taking out the first producer puts 302 on the board and leaves two, so the third place has
    // nothing to show.
    ClickIn("ContainerObject_0", "OutBtn");
    EXPECT_TRUE(Board().HasItem(FernPot * 100 + 2));
    EXPECT_FALSE(Part("ContainerObject_2")->IsActive());

    Click("UIContainerBag/InfoBtn");
    game.Picture("UIContainerBagInfo");
    Click("UIContainerBagInfo/UIContainerBagInfo_Mask");
    Click("UIContainerBag/StoreBtn");
    game.Picture("UIContainerStore");
    Click("UIContainerStore/ButtonClose");
    Click("UIContainerBag/CloseBtn");
    EXPECT_EQ(Game::Pop(), "");
}

TEST_F(BoardWindows, TheBagFitsALandscapeWindowOnEveryPageAndAfterSlotsWereBought)
{
    OpenBoard(30);
    Retire(FernPot);
    // The panel is measured in screen coordinates with y as its lower edge and Top() as its upper
    // one, so it fits when both lie between 0 and the window's height.
    const auto expectFits = [this](const std::string& page, int width, int height) {
        Click("UIItemBag/" + page);
        game.Picture(Format("UIItemBag_{0}_{1}", page, width));
        const Box panel = Canvas::OnScreen(*Part("Board"));
        EXPECT_GE(panel.y, 0) << page << " at " << width;
        EXPECT_LE(panel.Top(), height) << page << " at " << width;
    };
    for (const auto [width, height] : {std::pair(1280, 1000), {1366, 768}}) {
        // Resized while the bag is closed, so each round opens it at the new size.
        game->GetProgram().GetWindow().Resize(width, height);
        game.Run(0.5);
        Click("UIMergeBottom/m_buttonBag");
        expectFits("m_buttonContainer", width, height);
        // The slots are unlocked while the bag is open, so the item page has to cope with its full
        // length at once. In the second round all are unlocked already and the loop does nothing.
        while (!ItemBagManager::Instance->IsUnlockAllGrid())
            ItemBagManager::Instance->UnlockGrid();
        expectFits("m_buttonItem", width, height);
        Click("UIItemBag/m_buttonClose");
    }
}

TEST_F(BoardWindows, TheBookPaysForEachDiscoveryOnce)
{
    OpenBoard(10);
    for (int level = 0; level < 6; ++level)
        Board().SetUserMergedInfo(Bakery, level, UserMergeData::Obtained);
    const ItemManualManager& book = *ItemManualManager::Instance;
    // Taken from the book and not assumed to be six, since it counts the whole book; the checks
    // below are relative to it.
    const int waiting = book.TotalCount();
    // The dot belongs to the bar below the board, which Part can't reach while the book is in
    // front.
    const Ref<Node> dot = Windows().Get<UIMergeBottom>()->transform->FindDeep("m_buttonBook")->Find("Dot");
    EXPECT_EQ(dot->GetInChildren<Label>()->Text(), ToText(waiting));
    Click("UIMergeBottom/m_buttonBook");
    for (const char* step : {"Item1", "Item2", "Item3"})
        ClickIn("ManualItem_1", step);
    game.Run(1.5);
    game.Picture("UIItemBook");
    ClickIn("ManualItem_1", "Item1"); // again
    // Four clicks make three claims, as the second one on Item1 must not lower the count again.
    EXPECT_EQ(book.TotalCount(), waiting - 3);

    Part("ManualScroll")->Get<ScrollView>()->SetNormalizedPosition({0, 0});
    game.Run(0.2);
    EXPECT_TRUE(Part("ManualItem_" + ToText(book.Groups(ItemManualManager::Tab::Normal).back()))->IsActive());
    Click("UIItemBook/ButtonRoom");
    game.Picture("UIItemBook_Places");
    game->TapAt(*Part("RoomScroll")->Get<RecyclingList>()->VisibleCell(0)->Find("Selected"));
    game.Run(0.6);
    ASSERT_EQ(Game::Pop(), "") << "the present place closes the book";
    Click("UIMergeBottom/m_buttonBook");
    Click("UIItemBook/ButtonContainer");
    game.Picture("UIItemBook_Makers");

    Click("UIItemBook/ButtonClaimAll");
    EXPECT_EQ(book.TotalCount(), 0);
    EXPECT_FALSE(dot->IsActive());
    // The rewards are on show while Game::Pop() still names the book, so the key must leave the
    // book open. After the click on UINewItem the same key closes it.
    Windows().CurrentPop()->TriggerBackKey();
    ASSERT_EQ(Game::Pop(), "UIItemBook") << "it doesn't close behind the rewards";
    game.Run(1);
    Click("UINewItem/Board");
    Windows().CurrentPop()->TriggerBackKey();
    EXPECT_EQ(Game::Pop(), "");
}

} // namespace fernhill::tests
