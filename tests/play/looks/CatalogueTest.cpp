/*
 * Plays the catalogue in which a player previews, buys, orders and claims looks for the buildings
 * of the town. The fixture gives each unlocked group its first look, sets prices on the other two,
 * saves this and restarts, so that the tests work on loaded data. A test then opens the window,
 * picks an area and a group in its two lists, taps a card to preview a look and a button to pay
 * for it. Results are read in two places: Standing asks the map, while ExpectAfterAKill asks the
 * saved data after a new start.
 */
#include "engine/device/Device.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/catalogue/UIMoreSkinNew2.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/missions/MissionTest.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/routing/IsoGrid.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Localization.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/messages/UIMessageBox.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {
namespace {

using State = MapBuildingState;

// The first three are building groups, Baguette is an item of the merge board. The bread cart's
// third look is paid with baguettes, the bakery's with diamonds.
constexpr int Bakery = 12, BreadCart = 15, LaneLamp = 401, Baguette = 104;
// Rows of the area list, counted from 0.
constexpr int LaneArea = 0, BakeryArea = 2;

BuildingManager& Buildings()
{
    return *BuildingManager::Instance;
}

// A player in chapter 3 who chose the first look of everything so far; the second costs stars, the third the group's
// other kind of price.
class Catalogue : public testing::Test {
protected:
    explicit Catalogue(Game::Pictures pictures = Game::NoPictures) : game(pictures)
    {
        game.RunToMap();
        BuildUpTo(3, 1);
    }

    // The order matters: the mission is set first, since it decides which groups are unlocked;
    // then later buildings are removed, the remaining ones get their states, and saving comes
    // before the restart that loads them.
    void BuildUpTo(int chapter, int step)
    {
        MissionTest::m_bEditByDev = true; // so that later buildings are taken down
        MissionManager::Instance->SetDataTest(chapter, step);
        MissionTest::m_bEditByDev = false;
        Buildings().DeleteBuildingFromMapBuidingInfos();
        for (const auto& [id, group] : Buildings().BuildingGroups) {
            if (!Buildings().IsBuildingGroupUnlock(id))
                continue;
            Buildings().ChangeBuilding(id, 0);
            // The place in the list is the variant: 0 is owned, 1 costs stars, 2 costs diamonds or
            // items, whichever the group asks for. The states have to agree with the group's
            // configuration, because a differing kind of price is replaced on loading.
            Buildings().m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData[id].m_listItemInfos = {
                State::Unlock, State::BuyByStar, group.m_needDiamond ? State::BuyByDiamond : State::BuyByItem};
        }
        Buildings().SaveMapBuildingInfos();
        Restart();
    }

    void Restart()
    {
        game.Restart();
        game.RunToMap();
        game.Run(1);
    }

    void Open()
    {
        game.Click("UIHud/m_buttonMoreSkin");
        game.Run(1);
    }

    // A name that isn't found gives an empty Ref, which some tests use to ask whether the cards
    // have been built.
    static Ref<Node> Part(const std::string& name)
    {
        return Windows().Get<UIMoreSkinNew2>()->transform->FindDeep(name);
    }
    // Every card has parts of the same names, such as Card or ButtonUnlock, so the search starts
    // inside the card of the variant.
    static Ref<Node> Part(int variant, const std::string& name)
    {
        return Part("Item" + ToText(variant))->FindDeep(name);
    }

    void Tap(Ref<Node> node, double wait = 0.6)
    {
        game->TapAt(*node);
        game.Run(wait);
    }

    // The list keeps cells only for rows in sight. It has to scroll first and then run for a
    // moment before the cell can be fetched; fetch it anew for each use, since a later scroll may
    // give it to another row.
    Ref<Node> Row(const std::string& listName, int index)
    {
        RecyclingList& list = *Part(listName)->Get<RecyclingList>();
        list.ScrollToIndex(index);
        game.Run(0.1);
        return list.VisibleCell(index);
    }
    Ref<Node> AreaCell(int area) { return Row("GroupListView0", area); }

    // The groups of the bakery's area are numbered from 11. The first stands on the other map.
    void GoTo(int group)
    {
        Tap(AreaCell(BakeryArea));
        // Rows count from 0, so the bakery, group 12, is row 1 and the bread cart, group 15, is
        // row 4.
        Tap(Row("GroupListView1", group - 11));
    }

    // A hidden building gives -1, which equals no variant, so a comparison with any look fails.
    static int Standing(int group) // the variant that the map shows
    {
        const Ref<Building> building = BuildingObjectManager::Instance->GetBuildingObject(group);
        return building->GetNode().IsActive() ? building->variant : -1;
    }

    // Checks both halves of a purchase in the data loaded after the kill: the look is owned, and
    // it is the chosen one. Stars, items and the map are left to the caller.
    void ExpectAfterAKill(int group, int variant)
    {
        game.Kill();
        game.RunToMap();
        EXPECT_EQ(Buildings().LooksOf(group).StateOf(variant), State::Unlock);
        EXPECT_EQ(Buildings().SelectionOf(group), variant);
    }

    // Two are enough for one payment of the bread cart's third look, which leaves none behind. The
    // board is told of the change after both are placed.
    static void PutBaguettesOnTheBoard()
    {
        MergeLogic& board = *MergeLogic::Instance;
        for (int i = 0; i < 2; ++i)
            board.SetMergeItem(board.GetEmptyAreaPos(), Baguette);
        board.OnItemCountChange();
    }

    bool HasBaguettes() // items that were paid leave the board when it opens
    {
        game.OpenBoard();
        game.Run(3);
        return MergeLogic::Instance->HasMergeItem(Baguette);
    }

    Game game;
};

struct CataloguePictures : Catalogue {
    CataloguePictures() : Catalogue(Game::WithPictures) {}
};

TEST_F(CataloguePictures, APreviewLeavesTheTownAsItWas)
{
    // Enough stars to buy the bakery's second look, so an unchanged total shows that a preview
    // takes nothing, not that the player was too poor.
    LocalUser::Current()->AddStar(60, "Test", true);
    const int stars = LocalUser::Current()->Star();
    Open();
    game.Picture("catalogue_open");
    Tap(Part(2, "Card"), 1);
    game.Picture("catalogue_cafe");
    GoTo(BreadCart);
    Tap(Part(2, "Card"));
    game.Picture("catalogue_order");
    GoTo(Bakery);
    Tap(Part(1, "Card"), 1);
    game.Picture("catalogue");
    // The preview is a building object of its own beside the standing one, which is why Standing
    // can return to 0 without any purchase being undone.
    EXPECT_TRUE(BuildingObjectManager::Instance->GetChangingBuildingObject(Bakery, 1)->GetNode().IsActive());
    EXPECT_FALSE(HudManager::Instance->IsActive());

    Tap(Part("CloseBtn"), 1);
    EXPECT_EQ(Standing(Bakery), 0);
    EXPECT_EQ(Standing(BreadCart), 0);
    EXPECT_EQ(Buildings().SelectionOf(Bakery), 0);
    EXPECT_EQ(LocalUser::Current()->Star(), stars);
    EXPECT_TRUE(HudManager::Instance->IsActive());
    game.Picture("catalogue_closed");

    Windows().Pop<UIMoreSkinNew2>(); // and closed before its delayed steps
    Windows().ClosePop();
    game.Run(1);
    // The window was closed before its delayed steps ran, so none of them may build cards
    // afterwards.
    EXPECT_FALSE(Part("Item0"));
}

TEST_F(Catalogue, ATapOnTheTownClosesItButADragDoesNot)
{
    Open();
    Input& input = game.GetProgram().GetInput();
    const Vec2 start = game->ScreenPointOf("UIMoreSkinNew2/m_buttonMask");
    // The drag of 100 comes first because it must leave the window open; the second pass, with no
    // movement, is a tap and closes it.
    for (const float way : {100.f, 0.f}) {
        const Vec2 end = start + Vec2{0, way};
        for (const auto& [phase, place] : {std::pair(Finger::Phase::Began, start), std::pair(Finger::Phase::Moved, end),
                                           std::pair(Finger::Phase::Ended, end)}) {
            input.PushFinger(0, phase, place);
            // Each phase gets its own frames, so that the finger is seen to go down, move and lift
            // one after another.
            game.Run(0.05);
        }
        game.Run(1);
        EXPECT_EQ(Windows().IsActive<UIMoreSkinNew2>(), way > 0);
    }
}

// With pictures: new_look_TENTHS.
TEST_F(CataloguePictures, NobodyStaysBeforeABuildingThatGetsANewLook)
{
    // Both people are put 120 below the building's mark, at 20 to the left and 40 to the right.
    // That is within the half width of 135, so each has to walk sideways to pass the check.
    constexpr float HalfWall = 135, ToTheRoad = 120;
    LocalUser::Current()->AddStar(60, "Test", true);
    Open();
    GoTo(Bakery);
    Tap(Part(1, "Card"));
    const Vec2 step(BuildingObjectManager::Instance->GetBuildingMark(Bakery)->GetNode().WorldPosition());
    const char* const before[] = {"Baker", "MainRole"};
    for (const char* name : before) {
        RoleController3D& role = *MapGlobal::Roles.at(name);
        // Idle behaviour is off so that they stay where they are put. The check at the end expects
        // it to be on again, which the change of look has to bring about.
        role.SetIdleFsmEnable(false);
        role.SetActive(true);
        role.pos = IsoGrid::ToGrid(step + Vec2{role.RoleName == "Baker" ? -20.f : 40.f, -ToTheRoad});
    }
    Tap(Part(1, "ButtonUnlock"), 0.1);
    // Takes seven pictures, 0.3 seconds apart, at 1, 4, 7 and so on up to 19 tenths. The tap above
    // waited 0.1 seconds, so the first name, new_look_101, fits its time. Adding 100 keeps the
    // names equally long and in order.
    for (int tenths = 1; tenths < 20; tenths += 3) {
        game.Picture(Format("new_look_{0}", 100 + tenths));
        MissionPlayer(game).Wait(0.3);
    }
    for (const char* name : before)
        EXPECT_GT(std::abs(MapGlobal::Roles.at(name)->GetNode().WorldPosition().x - step.x), HalfWall) << name;
    game.Run(2);
    for (const char* name : before)
        EXPECT_TRUE(MapGlobal::Roles.at(name)->IdleFsmEnable()) << name;
}

TEST_F(Catalogue, EachKindOfPriceIsPaidOnceAndAnOwnedLookAppliesAtOnce)
{
    LocalUser& user = *LocalUser::Current();
    user.AddStar(60, "Test", true);
    user.AddDiamond(25, "Test");
    PutBaguettesOnTheBoard();
    const int stars = user.Star(), diamonds = user.Diamond();
    Open();
    // One purchase per kind of price: baguettes for the cart, 25 diamonds and then 60 stars for
    // the bakery. The totals at the end therefore show any payment that is missing or taken twice.
    for (const auto& [group, variant] : {std::pair(BreadCart, 2), {Bakery, 2}, {Bakery, 1}}) {
        GoTo(group);
        Tap(Part(variant, "Card"));
        Tap(Part(variant, "ButtonUnlock"));
        EXPECT_EQ(Standing(group), variant);
    }
    // The star look was bought last, so look 2 is owned but not standing. Tapping its card alone
    // must put it up, without the unlock button.
    Tap(Part(2, "Card"));
    EXPECT_EQ(Standing(Bakery), 2);

    ExpectAfterAKill(Bakery, 2);
    EXPECT_EQ(Standing(Bakery), 2);
    EXPECT_EQ(Standing(BreadCart), 2);
    EXPECT_EQ(LocalUser::Current()->Star(), stars - 60);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds - 25);
    EXPECT_FALSE(HasBaguettes());
}

TEST_F(Catalogue, ALookWhoseKindOfPriceHasChangedIsNotFree)
{
    // The cart's third look is saved with a diamond price, though its group asks for an item.
    // Loading has to turn it into the item price and not into an owned look.
    Buildings().m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData[BreadCart].m_listItemInfos = {
        State::Unlock, State::BuyByStar, State::BuyByDiamond};
    Buildings().SaveMapBuildingInfos();
    Restart();
    EXPECT_EQ(Buildings().LooksOf(BreadCart).StateOf(2), State::BuyByItem);
}

TEST_F(Catalogue, LooksAreOrderedForItemsOfChainsThatNeverRetire)
{
    for (const auto& [id, group] : Buildings().BuildingGroups) {
        const auto gives = [&](const ChainSettingData::ChainTree& chain) {
            // A disuseLevel below 1 marks a chain that stays. Groups that need no item have the id
            // 0 and pass without a search.
            return chain.disuseLevel < 1 && Contains(chain.coverGroupId, group.m_needItemBigID);
        };
        EXPECT_TRUE(group.m_needItemBigID == 0 || std::ranges::any_of(ChainSettingData::Instance->chainTree, gives))
            << group.name;
    }
}

TEST_F(Catalogue, AnOrderedLookIsClaimedWithoutPayment)
{
    Open();
    GoTo(BreadCart);
    Tap(Part(2, "Card"));
    Tap(Part(2, "ButtonSendTask"));
    EXPECT_FALSE(Part(2, "ButtonSendTask")->IsActive());
    Tap(Part(2, "ButtonTip"));
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UIMergeItemInfo");

    // These two serve the order. The restart comes before the board opens, and the order is then
    // looked up among the current tasks.
    PutBaguettesOnTheBoard();
    Restart();
    game.OpenBoard();
    const std::vector<TaskItemPtr> orders = MergeTaskManager::Instance->GetCurrentTasks();
    const auto order = std::ranges::find(orders, MergeTask::TaskType::UnLockBuildingNeed, &MergeTask::TaskItem::type);
    ASSERT_NE(order, orders.end());
    ASSERT_TRUE(MergeLogic::Instance->FinishTask(*order));
    game.Run(3);
    // A second pair, placed after the order was served. It must still be there at the end, which
    // shows that claiming the look costs nothing more.
    PutBaguettesOnTheBoard();
    Restart();

    Open();
    EXPECT_TRUE(AreaCell(BakeryArea)->FindDeep("ImageNew")->IsActive());
    GoTo(BreadCart);
    EXPECT_TRUE(Part(2, "ImageNew")->IsActive());
    // Tapping the card is the whole claim: it removes the new mark from the area and makes the
    // look owned and chosen, with no button in between.
    Tap(Part(2, "Card"));
    EXPECT_FALSE(AreaCell(BakeryArea)->FindDeep("ImageNew")->IsActive());
    ExpectAfterAKill(BreadCart, 2);
    EXPECT_TRUE(HasBaguettes());
}

TEST_F(CataloguePictures, ABuildingOnTheOtherMapAsksFirst)
{
    LocalUser::Current()->AddStar(15, "Test", true);
    const int home = MultiMapManager::Instance->GetCurrentMapIndex();
    Open();
    const std::string chosen = Part("TextTitle")->Get<Label>()->Text();
    Tap(AreaCell(LaneArea));
    game.Picture("catalogue_question");
    // The left answer stays: map and chosen building are as before. The right one travels, and the
    // catalogue opens again on the other map.
    game.Click("UIMessageBox/ButtonLeft");
    game.Run(3);
    EXPECT_EQ(MultiMapManager::Instance->GetCurrentMapIndex(), home);
    EXPECT_EQ(Part("TextTitle")->Get<Label>()->Text(), chosen);
    game.Picture("catalogue_stays");

    Tap(Row("GroupListView1", 0));
    game.Click("UIMessageBox/ButtonRight");
    game.RunUntil([home] { return MultiMapManager::Instance->GetCurrentMapIndex() != home; });
    // The map index changes before the catalogue has its cards, so the test waits for a card and
    // not only for the map.
    game.RunUntil([] { return bool(Part("Item1")); });
    EXPECT_FALSE(HudManager::Instance->IsActive());
    Tap(Part(1, "Card"));
    Tap(Part(1, "ButtonUnlock"), 2);
    game.Picture("catalogue_other_map");
    EXPECT_EQ(Standing(LaneLamp), 1);
    ExpectAfterAKill(LaneLamp, 1);
}

// The area's first row is a signpost on the other map. Opening must pass over it to the bakery,
// without a question; only a tap on that row asks, and the back key then leaves the bakery chosen.
TEST_F(Catalogue, AnAreaOnTwoMapsOpensAtABuildingOfTheLoadedOne)
{
    BuildUpTo(2, 1); // the bakery's area is the last
    ASSERT_FALSE(Buildings().IsBuildingGroupUnlock(BuildingManager::RestaurantGroup));
    Open();
    EXPECT_FALSE(Windows().IsActive<UIMessageBox>());
    const std::string bakery = Localization::Get("BuildingName12");
    EXPECT_EQ(Part("TextTitle")->Get<Label>()->Text(), bakery);
    EXPECT_TRUE(Part("Item0"));

    Tap(Row("GroupListView1", 0)); // the signpost on the other map
    ASSERT_TRUE(Windows().IsActive<UIMessageBox>());
    game.PressKey(Key::Back);
    game.Run(3);
    EXPECT_FALSE(Windows().IsActive<UIMessageBox>());
    EXPECT_EQ(Part("TextTitle")->Get<Label>()->Text(), bakery);
    EXPECT_TRUE(Part("Item0"));
}

// Unlike in the test above, the last area has no building on the loaded map to open at, so the
// question comes without a tap.
TEST_F(Catalogue, WhereNothingIsBuiltYetItAsksToTravelAtOnce)
{
    BuildUpTo(1, 2); // of the last area only the signpost stands, on the other map
    Open();
    EXPECT_TRUE(Windows().IsActive<UIMessageBox>());
}

TEST_F(CataloguePictures, OnlyTheEditSwitchShowsAndCopiesTheInternalName)
{
    Device::SetClipboard("the player's");
    // The pass without the switch runs first, while the clipboard still holds the player's text;
    // the other pass overwrites it.
    for (const bool isEditing : {false, true}) {
        DebugSwitch::Instance->SkinNewUIWithEdit = isEditing;
        Open();
        EXPECT_EQ(Device::Clipboard(), isEditing ? "Cafe" : "the player's");
        EXPECT_EQ(Part("TextBuildName")->IsActive(), isEditing);
        EXPECT_EQ(Part("m_buttonMask")->IsActive(), !isEditing);
        Tap(Part("CloseBtn"), 1);
    }
}

TEST_F(Catalogue, ItsDotsTellThatALookCanBeBought)
{
    LocalUser& user = *LocalUser::Current();
    const auto hasDot = [] { return HudManager::Instance->GetButton("m_buttonMoreSkin")->FindDeep("Dot")->IsActive(); };
    // Diamonds are spent first, because they too can buy looks and would light the dot before any
    // stars are added.
    user.UseDiamond(user.Diamond(), "Test");
    EXPECT_FALSE(hasDot());
    user.AddStar(5000, "Test", true);
    EXPECT_TRUE(hasDot());

    Open();
    const auto isRed = [](Ref<Node> cell) { return cell->FindDeep("ImageRed")->IsActive(); };
    EXPECT_TRUE(isRed(AreaCell(BakeryArea)));
    EXPECT_TRUE(isRed(Row("GroupListView1", 1)));
    user.UseStar(user.Star(), "Test");
    // The stars are gone, and this tap makes the open window show it; after that the bakery's area
    // may no longer be marked.
    Tap(AreaCell(LaneArea));
    EXPECT_FALSE(isRed(AreaCell(BakeryArea)));
}

TEST_F(Catalogue, AnAreaWithoutABuiltGroupIsEmptyAndTooFewStarsLeadOn)
{
    std::set<int> elsewhere;
    for (const auto& [id, group] : Buildings().BuildingGroups) {
        // Collects the unlocked groups that don't belong to the lane. Passing only these to
        // UpdateData leaves the lane an area without any built group.
        const auto& lane = Buildings().m_dicRoomWithBuildingData.at(LaneArea).m_dicMapBuildingConfigData;
        if (Buildings().IsBuildingGroupUnlock(id) && !lane.Contains(id))
            elsewhere.insert(id);
    }
    Buildings().UpdateData(elsewhere, {}, {});
    Open();
    Tap(AreaCell(LaneArea));
    EXPECT_TRUE(Part("TextEmpty")->IsActive());
    EXPECT_FALSE(Part("Looks")->IsActive());

    GoTo(Bakery);
    Tap(Part(1, "Card"));
    // Without enough stars the card offers ButtonTip, which leads to the window for missing stars
    // and leaves the first look standing.
    Tap(Part(1, "ButtonTip"));
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UINoStar");
    EXPECT_EQ(Standing(Bakery), 0);
}

} // namespace
} // namespace fernhill::tests
