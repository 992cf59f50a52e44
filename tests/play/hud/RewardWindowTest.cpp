/*
 * Follows rewards from the moment they are credited until they have landed and their flow calls
 * back. The fixture appends rewards and shows the window, taps it through with or without a box,
 * and counts the completions, which have to come to exactly one. The tests vary the types and
 * counts, cover or replace the window, and let the book, card packages and new levels join in.
 * Credit comes before the window, while the counters on the panel wait for the flight.
 */
#include "framework/wiring/MessageCenter.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "game/events/cards/windows/UICardPackage.h"
#include "game/hud/rewards/UILevelUp.h"
#include "game/hud/rewards/UINewItem.h"
#include "game/hud/settings/UISetting.h"
#include "play/hud/HudGame.h"

namespace fernhill::tests {

class Rewards : public HudGame {
protected:
    // Rewards of these types can be given in a test even if nothing else handles them.
    Rewards()
    {
        // Absent features credit nothing.
        for (const char* type : {"CardPackage", "LittleGameHeart", "LittleGameItem", "Puzzle", "PetPuzzle",
                                 "AccelerateCar", "MapMaterialPhoto", "MaterialCarNum"}) {
            // A handler that is already there stays, so the tests use the real one where it
            // exists.
            if (!RewardHub::Instance->credit[type].IsFilled())
                RewardHub::Instance->credit.Fill(type, [](MergeReward&, const std::string&) {});
        }
    }

    // Credits them and opens the window.
    void Give(const std::vector<MergeReward>& rewards, int boxId = 0)
    {
        // Starts from zero for each round, so a second completion would show as 2 and a missing
        // one as 0.
        completed = 0;
        for (const MergeReward& reward : rewards)
            GameRewardManager::Instance->Append(reward, "Test");
        // The box and the callback belong to this flow and are set before it is shown.
        GameRewardManager::Instance->BoxId(boxId).OnAllComplete([this] { ++completed; }).Show(WindowMode::Pop);
        game.Run(1.1); // it has come by itself and takes no click at first
    }

    // Must agree with the box id passed to Give. With a box there are two taps, one to open it and
    // one to collect, and without a box the first tap collects.
    void Collect(bool hasBox)
    {
        if (hasBox) {
            Tap("UINewItem/Board");
            EXPECT_TRUE(Windows().IsActive<UINewItem>()) << "the first tap only opens the box";
            game.Run(1); // the player sees what was in it
        }
        Tap("UINewItem/Board");
        ExpectAtRest();
        // Looked at only once everything is at rest, so that late calls are counted as well.
        EXPECT_EQ(completed, 1);
    }

    // Takes the first four levels of one group after another, so no item comes twice. For 13 items
    // that is three whole groups and one item of the fourth. If the groups run out, the list is
    // shorter than asked.
    static std::vector<MergeReward> DifferentItems(size_t count)
    {
        std::vector<MergeReward> items;
        for (const int group : MergeDataManager::Instance->GetNormalGroups()) {
            for (int level = 0; level < 4 && items.size() < count; ++level)
                items.emplace_back(RewardType::MergeItem, 1, MergeDataManager::GetMergeId(group, level));
        }
        return items;
    }

    int completed = 0;
};

// The parameter tells whether the rewards come in a box.
class RewardsInBoxOrNot : public Rewards, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Hud, RewardsInBoxOrNot, testing::Bool());

TEST_P(RewardsInBoxOrNot, EveryTypeCompletesOnce)
{
    using enum MergeReward::RewardType;
    for (const RewardType type :
         {Star, Diamond, Heart, Exp, MergeItem, CardPackage, LittleGameHeart, LittleGameItem, Puzzle, PetPuzzle, Skin,
          TileCoin, AccelerateCar, MapMaterialPhoto, HeadSkin, HeadFrameSkin, MaterialCarNum}) {
        SCOPED_TRACE(EnumName(type));
        // The reward carries an item, a skin and a photo whatever its type, so the same lines
        // serve the whole list.
        MergeReward reward(type, 2, DifferentItems(1).front().mergeId);
        reward.skinId = type == Skin ? 2 : 7;
        reward.photoId = 1;
        // The bool turns into the box id: true is box 1 and false is 0, which means no box.
        Give({reward}, GetParam());
        Collect(GetParam());
    }
}

TEST_P(RewardsInBoxOrNot, EveryCountCompletesOnceAndReachesTheCounter)
{
    int announced = 0;
    // Adds up what the messages announce during the flight, to compare it with the expected number
    // below.
    MessageCenter::AddListener(MessageName::ON_STAR_ADD, MessageCenter::Message(User(), [&](const MessageValue& value) {
                                   announced += value.Get<int>(0);
                               }));
    // The stars given and the sum announced for them. Up to 26 the two are equal, above that fewer
    // are announced: 31 stars give 25 and 121 give 50. The player still gets the full number. With
    // 0 the window has to complete too.
    const std::pair<int, int> flyers[] = {{0, 0}, {1, 1}, {13, 13}, {25, 25}, {26, 26}, {31, 25}, {51, 30}, {121, 50}};
    for (const auto& [count, icons] : flyers) {
        SCOPED_TRACE(count);
        // Read before Give, which credits the stars at once.
        const int before = User().Star();
        announced = 0;
        Give({{RewardType::Star, count}}, GetParam());
        // A refresh in the middle must not show the new total early.
        Panel().RefreshAll(); // as any window may
        EXPECT_EQ(Shown("TextStarCount"), before) << "the counter waits for the flight";
        Collect(GetParam());
        EXPECT_EQ(User().Star(), before + count);
        EXPECT_EQ(announced, icons);
    }
}

TEST_P(RewardsInBoxOrNot, ManyCardsStayOnTheScreen)
{
    // With four levels to a group, 26 items are six whole groups and two of the seventh.
    for (const size_t count : {13u, 25u, 26u}) {
        SCOPED_TRACE(count);
        Give(DifferentItems(count), GetParam());
        size_t cards = 0;
        for (const Node* row : Part("UINewItem", "Items")->Children()) {
            for (const Node* card : row->Children()) {
                const Box box = Canvas::OnScreen(*card), screen{0, 0, 1080, 2400};
                // Adds 1 for a card whose two opposite corners are on the screen, so a card that
                // sticks out is missing from the sum.
                cards += screen.Contains({box.x, box.y}) && screen.Contains({box.x + box.width, box.y + box.height});
            }
        }
        EXPECT_EQ(cards, count);
        Collect(GetParam());
    }
}

TEST_F(Rewards, AHeadHasACardUnlessTheChapterPanelShowsIt)
{
    MergeReward head(RewardType::HeadSkin, 1);
    head.skinId = 5;
    // A head and a star make two cards. Under the chapter title the head gets none, and one card
    // is left.
    for (const auto& [title, cards] : {std::pair(RewardTitle::Reward, 2u), {RewardTitle::MapChapter, 1u}}) {
        GameRewardManager::Instance->SetTitle(title);
        Give({head, {RewardType::Star, 1}}, 1);
        EXPECT_EQ(std::ranges::distance(Part("UINewItem", "HorLayOut_0")->Children()), cards);
        Collect(true);
        // The second round gives another head, 6 after 5.
        ++head.skinId;
    }
}

TEST_F(Rewards, WhoeverTapsOnSeesWhatWasInTheBox)
{
    Give({{RewardType::Diamond, 5}}, 4);
    // Six taps within 1.2 seconds: the first opens the box, and the others must not collect at
    // once.
    for (int taps = 0; taps < 6; ++taps) {
        game.Click("UINewItem/Board");
        game.Run(0.2);
    }
    EXPECT_TRUE(Windows().IsActive<UINewItem>());
    game.Run(1);
    // The box is open by now, so a single tap is enough.
    Collect(false);
}

TEST_F(Rewards, AWindowThatIsReplacedEndsItsFlowAndOneThatIsCoveredComesBack)
{
    Give({{RewardType::Diamond, 5}}, 1);
    // Opens on top of the reward window, which waits below and still needs both of its taps
    // afterwards.
    Windows().PopSub<UISetting>();
    game.Run(0.5);
    Tap("UISetting/m_buttonClose");
    EXPECT_EQ(completed, 0);
    Collect(true);

    Give({{RewardType::Diamond, 5}});
    // Takes the place of the reward window instead. Nobody can tap that one any more, so its flow
    // has to complete by itself.
    Windows().Pop<UISetting>();
    game.Run(0.5);
    Tap("UISetting/m_buttonClose");
    ExpectAtRest();
    EXPECT_EQ(completed, 1);
}

TEST_F(Rewards, CardPackagesHandTheCompletionToTheirOwnWindow)
{
    // The level has to be there before the season looks whether it is active, and both before the
    // package is given.
    DB::SetInt("MergeLevel", CardSettingData::Instance->openLevel);
    CardSeasonManager::Instance->DetectActive();
    MergeReward package(RewardType::CardPackage, 1);
    package.cardPackageId = 1;
    Give({package});
    Tap("UINewItem/Board");
    ASSERT_TRUE(UIWindowManager::Instance->IsActive<UICardPackage>());
    for (int tap = 0; tap < 2; ++tap) { // it opens, and its cards are collected
        game.Run(3);
        // The reward window is gone, but the flow is not over until the cards have been collected.
        EXPECT_EQ(completed, 0);
        Tap("UICardPackage/m_buttonMask");
    }
    game.Run(3);
    EXPECT_EQ(completed, 1);
}

TEST_F(Rewards, TheBookCountsWaitingRewardsAndClaimsThemInOneWindow)
{
    ItemManualManager& book = *ItemManualManager::Instance;
    // The book may have entries already, so the checks below compare with these numbers.
    const int waiting = book.TotalCount(), collected = book.CollectCount();
    const int group = book.Groups(ItemManualManager::Tab::Normal).back();
    // An item that was only seen brings no reward, so these three changes add two.
    MergeLogic::Instance->SetUserMergedInfo(group, 1, UserMergeData::Seen);
    for (const int level : {2, 3})
        MergeLogic::Instance->SetUserMergedInfo(group, level, UserMergeData::Obtained);
    EXPECT_EQ(book.TotalCount(), waiting + 2);
    // Loading again must not count the same rewards twice.
    book.LoadData();
    EXPECT_EQ(book.TotalCount(), waiting + 2);

    book.ClaimAllRewards();
    game.Run(1);
    Tap("UINewItem/Board");
    ExpectAtRest();
    EXPECT_EQ(book.TotalCount(), 0);
    EXPECT_EQ(book.CollectCount(), collected + 2);
    // Nothing is waiting any more, so no window may open.
    book.ClaimAllRewards();
    EXPECT_FALSE(Windows().IsActive<UINewItem>());
}

TEST_F(Rewards, AFlightCompletesOnceAlsoWhenThePanelIsHiddenMeanwhile)
{
    for (const bool simpleMode : {false, true}) {
        // Give is not used here, so the count is reset by hand.
        completed = 0;
        User().AddStar(40, "Test", false);
        Panel().PlayCollectEffect(
            HudManager::Instance->GetMergeButton(), RewardType::Star, 40, [this] { ++completed; }, simpleMode);
        // Takes away the goal of the flight while the stars are in the air.
        Windows().HideWithoutAnim<UIResPanel>();
        game.Run(2);
        EXPECT_EQ(completed, 1) << simpleMode;
        Windows().Show<UIResPanel>();
        ExpectAtRest();
    }
}

TEST_F(Rewards, TheTownsButtonsWaitUntilTheyHaveLanded)
{
    Give({{RewardType::Star, 40}});
    game.Click("UINewItem/Board");
    // By then the window is gone but the stars still fly, so the tap below must open nothing. The
    // same tap works once they have landed.
    game.Run(0.5); // until the window has faded
    Tap("UIHud/m_buttonSetting");
    EXPECT_EQ(Game::Pop(), "");
    ExpectAtRest();
    Tap("UIHud/m_buttonSetting");
    EXPECT_EQ(Game::Pop(), "UISetting");
}

TEST_F(Rewards, AHighlightThatBeginsWhileTheLastOneEndsStaysUp)
{
    Panel().HightLightStar(true);
    Panel().HightLightStar(false);
    // Short enough for the lowering to be still under way. Its end must not take down the
    // highlight that follows.
    game.Run(0.1);
    Panel().HightLightStar(true);
    game.Run(0.5);
    EXPECT_TRUE(IsRaised("ButtonStar"));
}

TEST_F(Rewards, TwoLevelsAtOnceBringOneWindowAfterTheRewardWindow)
{
    const MergeLevelManager& levels = *MergeLevelManager::Instance;
    // What levels 1 and 2 need and one point more, which takes a new player to level 3 in one
    // step.
    Give({{RewardType::Exp, levels.GetLevelExp(1) + levels.GetLevelExp(2) + 1}});
    EXPECT_TRUE(Windows().IsActive<UINewItem>());
    EXPECT_EQ(std::ranges::distance(Part("UINewItem", "HorLayOut_0")->Children()), 1) << "the level's own come later";
    Tap("UINewItem/Board");
    // The level window comes by itself once the reward window is done.
    game.RunUntil([] { return Windows().IsActive<UILevelUp>(); });
    game.Run(1);
    EXPECT_EQ(Part("UILevelUp", "TextLevel")->Get<Label>()->Text(), "3");
    Tap("UILevelUp/ClaimText");
    ExpectAtRest();
    EXPECT_EQ(completed, 1);
}

TEST_F(Rewards, ANewLevelOpensItsCellsWhileTheBoardIsShown)
{
    constexpr Position OpensAtLevel6{5, 8};
    MergeLogic::Instance->ShowMergeArea();
    game.Run(1);
    // Adds what each of the levels 1 to 5 needs, which ends at level 6.
    for (int level = 1; level < 6; ++level)
        User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(level), "Test", true);
    game.RunUntil([] { return Windows().IsActive<UILevelUp>(); });
    game.Run(1);
    // The cell still waits for level 6 while the window is up. After the claim it gives 0, which
    // means that it is open.
    EXPECT_EQ(MergeLogic::Instance->GetGridOpenLevel(OpensAtLevel6), 6);
    Tap("UILevelUp/ClaimText");
    EXPECT_EQ(MergeLogic::Instance->GetGridOpenLevel(OpensAtLevel6), 0);
}

TEST_F(Rewards, ARewardThatComesDuringTheLastOnesFlightsKeepsItsWindow)
{
    Give({{RewardType::Star, 1}});
    game.Click("UINewItem/Board");
    // The star is still flying when the next reward is appended.
    game.Run(0.3);
    int next = 0;
    GameRewardManager::Instance->Append(RewardType::Diamond, 1, "Test").OnAllComplete([&] { ++next; });
    game.Run(2);
    // The end of the first flight calls only the callback of its own flow. The diamond stays
    // waiting until it is shown.
    EXPECT_EQ(std::pair(completed, next), std::pair(1, 0));
    GameRewardManager::Instance->Show(WindowMode::Pop);
    game.Run(1.1);
    Tap("UINewItem/Board");
    ExpectAtRest();
    EXPECT_EQ(std::pair(completed, next), std::pair(1, 1));
}

TEST_F(Rewards, ALevelWaitsForARewardWindowThatIsAboutToOpen)
{
    // Appended but not yet shown. That alone has to hold back the level window, here for two
    // seconds.
    GameRewardManager::Instance->Append(RewardType::Star, 1, "Test");
    User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(1), "Test", true);
    game.Run(2);
    EXPECT_FALSE(Windows().IsActive<UILevelUp>());
    GameRewardManager::Instance->Show(WindowMode::Pop);
    game.Run(1.1);
    Tap("UINewItem/Board");
    game.RunUntil([] { return Windows().IsActive<UILevelUp>(); });
    game.Run(1);
    Tap("UILevelUp/ClaimText");
    ExpectAtRest();
}

TEST_F(Rewards, ALevelWindowIgnoresTheLastTapsOfADialogue)
{
    User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(1), "Test", true);
    game.RunUntil([] { return Windows().IsActive<UILevelUp>(); });
    for (int tap = 0; tap < 2; ++tap) {
        game.Run(0.1);
        // These taps come 0.1 and 0.2 seconds after the window and go straight to the board.
        game->TapAt(*Part("UILevelUp", "Board"));
    }
    game.Run(0.5);
    EXPECT_TRUE(Windows().IsActive<UILevelUp>());
    // After 0.7 seconds in all the same place takes a tap and closes the window.
    Tap("UILevelUp/Board");
    ExpectAtRest();
}

TEST_F(Rewards, ALevelWindowThatIsReplacedEndsItsPerformance)
{
    User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(1), "Test", true);
    game.RunUntil([] { return Windows().IsActive<UILevelUp>(); });
    // The level window is never claimed here. The game must come to rest all the same.
    Windows().Pop<UISetting>();
    game.Run(0.5);
    Tap("UISetting/m_buttonClose");
    ExpectAtRest();
}

} // namespace fernhill::tests
