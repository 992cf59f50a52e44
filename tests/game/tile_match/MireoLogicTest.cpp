/*
 * Plays whole stages through MireoLogic without any windows: tapping tiles, filling the tray,
 * boosters, the paid continue, the eighth slot and saving. Start and Resume both send the stage
 * through its JSON text, so every test also covers the save format. After that, Tap, Pass and the
 * calls on logic drive the flow, which moves on in ProcessState. LocalUser holds the coins and
 * diamonds that the tests count.
 */
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/Parts.h"
#include "game/tile_match/rules/MireoViews.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/stages/StageDifficultyManager.h"
#include "support/SessionTest.h"

namespace fernhill::tests {
namespace {

using enum MireoLogic::TGameFlow;
using enum MireoLogic::TapResult;
using enum GameItem;
using Colors = std::vector<int>;
constexpr int A = 1, B = 2, C = 3, D = 4, E = 5, F = 6, G = 7, H = 8;

class MireoLogicTest : public SessionTest {
protected:
    MireoLogicTest()
    {
        SetTables<DynamicDifficulty>();
        // The values are set before LocalUser and the managers are created. Tests rely on a
        // balance of 100 coins, one coin for a tap and ten diamonds for a continue.
        TileMatchConfig::Instance->tileCoin = 100;
        TileMatchConfig::Instance->clickCost = 1;
        TileMatchConfig::Instance->continueCost = {10};
        session->Create<LocalUser>();
        session->Create<TileMatchManager>(nullptr);
        session->Create<StageDifficultyManager>(Always(1));
    }

    void Start(std::vector<StagePart> parts, Colors tray = {})
    {
        Resume({.stageData = StageData{.stageParts = std::move(parts)}, .collectColor = std::move(tray)});
    }

    // Through the saved text.
    void Resume(const StageArchive& stage)
    {
        // The old logic is gone before the new one is created, so two never live side by side in a
        // session.
        logic.reset();
        logic = MireoLogic::Create(FromRecordJson<StageArchive>(ToRecordJson(stage)).value(), {});
        logic->ProcessState();
    }

    void Pass(double seconds)
    {
        run->Run(seconds);
        logic->ProcessState();
    }

    MireoLogic::TapResult Tap(int index) { return logic->Tap(FlatPlace(index)); }

    std::unique_ptr<MireoLogic> logic;
};

TEST_F(MireoLogicTest, ATripleLeavesBeforeTheTrayCountsAsFull)
{
    // The third A is the seventh tile in a tray of seven. If fullness were checked before triples,
    // the stage would be lost here.
    Start({FlatPart({A, G})}, {A, A, B, C, D, E});
    Tap(0);
    EXPECT_EQ(logic->CollectColor(), (Colors{B, C, D, E}));
    EXPECT_TRUE(logic->IsPlaying());
}

TEST_F(MireoLogicTest, AFullTrayBringsTheOfferAndAPaidContinueIsInTheSave)
{
    const int diamonds = LocalUser::Current()->Diamond();
    Start({FlatPart({G, H})}, {A, B, A, C, D, E});
    Tap(0);
    // Between the full tray and the offer there is a pause. After 0.4 seconds taps, paying and
    // giving up are all refused; after 0.8 the offer stands.
    Pass(0.4);
    EXPECT_EQ(Tap(1), Ignored);
    EXPECT_FALSE(logic->PayContinue());
    EXPECT_FALSE(logic->GiveUp());
    Pass(0.4);
    EXPECT_TRUE(logic->PayContinue());
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds - 10);

    // Saved after paying but before Continue. The two archives must be equal, or closing the game
    // in between would lose what was paid for.
    const StageArchive whileWindowHides = logic->CreateStageArchive();
    logic->Continue();
    EXPECT_EQ(ToRecordJson(logic->CreateStageArchive()), ToRecordJson(whileWindowHides));
    // The tray shows A, A, B, C, D, E, G. The first three move to the pass stacks, one to each, so
    // the B lies on stack 2.
    EXPECT_EQ(logic->CollectColor(), (Colors{C, D, E, G}));
    EXPECT_EQ(logic->TapPassBlock(2), Taken);
    EXPECT_EQ(logic->CollectColor().back(), B);
}

TEST_F(MireoLogicTest, ATapWithoutCoinsOrOnACoveredTileChangesNothing)
{
    Start({HeldPart({{{0, 0, 0}, A}, {{1, 1, 1}, B}})});
    // The tile is covered, so the tap is ignored and costs nothing. The next one hits an open
    // tile, and there only the missing coin stops it.
    EXPECT_EQ(logic->Tap({0, 0, 0}), Ignored);
    ASSERT_TRUE(LocalUser::Current()->UseTileCoin(100, "Test"));
    EXPECT_EQ(logic->Tap({1, 1, 1}), NoCoins);
    EXPECT_EQ(logic->Part().GetBlockCount(), 2);
    EXPECT_EQ(logic->GetCostCoins(), 0);
}

TEST_F(MireoLogicTest, OnlyTheLastTappedTileCanBeUndoneOnce)
{
    Start({FlatPart({A, B, A, A, C})});
    Tap(0);
    Tap(1);
    EXPECT_TRUE(logic->OnUseBoosters(ItemInGame_UnDo));
    EXPECT_EQ(Tap(1), Ignored); // it is still flying back
    Step();
    // The A from the first tap is still in the tray, but an undo reaches back one tap only.
    EXPECT_FALSE(logic->OnUseBoosters(ItemInGame_UnDo));
    EXPECT_EQ(logic->CollectColor(), Colors{A});
    EXPECT_EQ(logic->Part().GetBlockColor(FlatPlace(1)), B);

    Tap(2);
    Tap(3);
    // Tiles 2 and 3 completed the triple of A, so there is no tile left to put back.
    EXPECT_FALSE(logic->OnUseBoosters(ItemInGame_UnDo)) << "the tile has vanished";
    Tap(1);
    EXPECT_FALSE(logic->OnUseBoosters(ItemInGame_Resort)) << "one tile is left";
    // The three refused boosters aren't counted.
    EXPECT_EQ(logic->UsedBoosters().all, 1);
}

TEST_F(MireoLogicTest, Match3CompletesTheLatestPairOrTheFirstTileForFree)
{
    const struct {
        Colors tray, after;
        // {A, B, B, A} has two pairs; A's was completed last, so one A is fetched and {B, B}
        // stays. Without a pair the first tile's colour gets the two it lacks, and an empty tray
        // gets a whole triple. In the last case 6 + 2 tiles pass the limit of seven, but the
        // triple leaves and play goes on.
        int fetched;
    } cases[] = {{{A, B, B, A}, {B, B}, 1},
                 {{A, B}, {B}, 2},
                 {{B}, {}, 2},
                 {{}, {}, 3},
                 {{A, B, C, D, E, F}, {B, C, D, E, F}, 2}};
    for (const auto& [tray, after, fetched] : cases) {
        Start({FlatPart({B, A, B, A, B, A})}, tray);
        EXPECT_TRUE(logic->OnUseBoosters(ItemInGame_Match3));
        EXPECT_EQ(logic->CollectColor(), after);
        EXPECT_EQ(logic->Part().GetBlockCount(), 6 - fetched);
        EXPECT_TRUE(logic->IsPlaying());
    }
    EXPECT_EQ(LocalUser::Current()->TileCoin(), 100);
}

TEST_F(MireoLogicTest, Match3FetchesFromTheBottomThenFromStacksThenFromPassStacks)
{
    const TilePosition covered{0, 0, 0}, top{1, 1, 1}, stack{8, 0, 0};
    Start({HeldPart({{covered, A}, {top, A}}, {{stack, 2, {C, B}}})}, {B, A, A});
    logic->OnUseBoosters(ItemInGame_Match3);
    // Only one A is needed for {B, A, A}. It comes from the lowest layer, although a tile covers
    // it and the one on top is open.
    EXPECT_FALSE(logic->Part().HasBlock(covered));
    EXPECT_TRUE(logic->Part().HasBlock(top));

    StageArchive stage = logic->CreateStageArchive();
    stage.passBlockList[1].blocks = {B, D};
    Resume(stage);
    // The tray holds one B and needs two. The heap has none, so one comes from the stack, leaving
    // C, and one from under the D in pass stack 1, leaving a hole.
    logic->OnUseBoosters(ItemInGame_Match3);
    EXPECT_EQ(logic->CollectColor(), Colors{});
    EXPECT_EQ(logic->Part().GetBlindBlockGroup(stack)->blocks, Colors{C});
    EXPECT_EQ(logic->RunningData().PassBlocks()[1], (Colors{0, D}));
}

TEST_F(MireoLogicTest, TheEighthSlotIsOfferedWhenSixTilesStayForASecond)
{
    bool hasAdvert = false;
    ServicesHub::Instance->IsAdvertReady.Fill(
        [&](const std::string& point) { return hasAdvert && point == "LevelAddGrid"; });
    for (const bool atStart : {false, true}) {
        // The advert is ready at the start only in the second round and in both soon after. The
        // offer follows the first answer, so an advert that loads later doesn't bring it.
        hasAdvert = atStart;
        Start({FlatPart({F, G, H})}, {A, B, C, D, E});
        hasAdvert = true;
        Tap(0);
        Pass(0.8);
        EXPECT_FALSE(logic->EnableAdsCell());
        Pass(0.4);
        EXPECT_EQ(logic->EnableAdsCell(), atStart);
    }
    // The seventh tile fills the tray even while the slot is on offer. Opening the slot afterwards
    // brings the stage back, and the eighth tile can be taken.
    Tap(1);
    EXPECT_EQ(logic->GetGameFlow(), EGameState_GameFaile);
    logic->OpenAdsGrid(false);
    EXPECT_EQ(Tap(2), Taken);
}

TEST_F(MireoLogicTest, ASavedStageDealsLaterPartsWhenReachedAndResumesInTheLastHeldOne)
{
    Start({FlatPart({A, A, A}), UndealtPart(12, 4)});
    Tap(0);
    Resume(logic->CreateStageArchive());
    Tap(1);
    Tap(2);
    Resume(logic->CreateStageArchive()); // on the empty first part
    // Resume has processed the state once; this second pass comes before the check that the next
    // part is reached.
    logic->ProcessState();
    ASSERT_EQ(logic->RunningData().CurrentPart(), 1);
    // Twelve undealt tiles in four colours make one triple of each.
    EXPECT_EQ(logic->Part().GetClockCountByColor(D), 3);

    Tap(5);
    const std::string saved = ToRecordJson(logic->CreateStageArchive());
    Resume(logic->CreateStageArchive());
    EXPECT_TRUE(logic->IsPlaying());
    // Four taps at one coin each, counted across three resumes.
    EXPECT_EQ(logic->GetCostCoins(), 4);
    EXPECT_EQ(ToRecordJson(logic->CreateStageArchive()), saved);
}

TEST_F(MireoLogicTest, TheEighthSlotIsOpenInAResumedStageWhenItWasBefore)
{
    StageArchive stage{.stageData = StageData{.stageParts = {FlatPart({A})}},
                       .collectColor = {A, B, C, D, E, F, G},
                       .hasExtraSlot = true};
    Resume(stage);
    Resume(logic->CreateStageArchive());
    // Seven tiles would fill the usual tray. That play goes on shows that the eighth slot came
    // through both saves.
    EXPECT_TRUE(logic->IsPlaying());
    EXPECT_EQ(logic->MaxCollectCount(), 8);
    stage.hasExtraSlot = false;
    Resume(stage);
    EXPECT_EQ(logic->MaxCollectCount(), 7);
    Pass(0.7);
    EXPECT_TRUE(logic->IsContinueOffered());
}

TEST_F(MireoLogicTest, AClearedStageCannotBeGivenUpOrPlayedOn)
{
    Start({FlatPart({A})}, {A, A});
    Tap(0);
    // The last triple has cleared the stage, so neither giving up nor a late slot may pull it out
    // of its closing animation.
    EXPECT_FALSE(logic->GiveUp());
    logic->OpenAdsGrid(false); // an advert that ends late
    EXPECT_EQ(logic->GetGameFlow(), EGameState_SugarCrushAnim);
}

} // namespace
} // namespace fernhill::tests
