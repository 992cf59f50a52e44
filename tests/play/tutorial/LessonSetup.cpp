/*
 * Brings a new player's game to the point where the triggers of one chosen lesson hold. A table
 * gives each lesson id a starting place and, where the place alone isn't enough, a function that
 * changes levels, items, energy or windows. Of finds the row, and Arrange opens the board if the
 * row asks for it before it calls the function, since many of the functions work on the board or
 * its panel. They change live managers and stored values, so the game must have reached the map
 * first.
 */
#include "play/tutorial/LessonSetup.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/ShopTables.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "game/little_games/game/LittleGameManager.h"
#include "play/board_ui/BoardGame.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {

namespace {

constexpr int Loaf = 103, Present = 2200, Parcel = 2300, Scissors = 3100, Trolley = 5400, Popper = 5600;
constexpr int BagLevel = 3;

void SetLevel(int level)
{
    DB::SetInt("MergeLevel", level);
}

// Uses one fixed cell, so a setup that needs several items has to place them itself, as LoadCar
// does.
void Put(int mergeId)
{
    BoardGame::Put({2, 6}, mergeId);
    BoardGame::Board().OnItemCountChange();
}

void Give(int mergeId)
{
    MergeReward gift;
    gift.type = MergeReward::RewardType::MergeItem;
    gift.mergeId = mergeId;
    gift.count = 1;
    BoardGame::Board().AddRewardItem(gift, true, "Test");
}

// The panel must exist already, so a row with this function has to be OnBoard.
void AffordMission(Game&)
{
    MissionPlayer::Afford(MissionPlayer::Next());
    UIMergeTop::Existing()->RefreshActiveButtons();
}

void OpenMission(Game& game)
{
    MissionPlayer::Afford(MissionPlayer::Next());
    MissionPlayer(game).Open();
}

void CrowdBoard(Game&)
{
    constexpr int LeftEmpty = 2;
    SetLevel(BagLevel);
    for (const Position cell : BoardCells) {
        // The count is asked again for each cell: with five empty ones, the first three met get a
        // loaf and the last two stay free.
        if (!BoardGame::Board().GetMergeItem(cell) && BoardGame::Board().GetEmptyAreaCount() > LeftEmpty)
            BoardGame::Put(cell, Loaf);
    }
}

void OpenBag(Game& game)
{
    SetLevel(BagLevel);
    // The item goes in before the window opens, because the lesson does not start over an empty
    // bag.
    BoardGame::Board().DragToBag({2, 4});
    game.Click("UIMergeBottom/m_buttonBag");
}

void RunOutOfEnergy(Game& game)
{
    HeartManager::Instance->SetBuyTimes(5); // the free refills are used up
    HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);
    // The first tap selects the producer, the second asks it for an item when no energy is left.
    game.Tap({3, 3});
    game.Tap({3, 3});
}

void RetireFirstChain(Game&)
{
    const int group = ChainSettingData::Instance->chainTree.front().containerGroupId;
    // Set before Put, which ends by telling the board that its items have changed; by then the
    // chain is already in this state.
    ContainerStoreManager::Instance->SetItemState(group, ContainerStoreManager::ItemState::NewGrid);
    Put(MergeDataManager::GetMergeId(group, MergeDataManager::Instance->GetGroupMaxLevel(group)));
}

void ReachBooster(Game&)
{
    SetLevel(EnergyBoosterSettingData::Instance->openLevel);
    UIMergeTop::Existing()->RefreshEnergyBooster();
}

void LoadCar(Game&)
{
    MapMaterialManager::Instance->SetOpen();
    // One cell for each need, side by side from 2, 6 on: three needs take 2, 6 to 4, 6. The board
    // is told once, when all of them lie there.
    for (int column = 2; const MergeReward& need : CarData().m_orderData.value().m_listNeedItems)
        BoardGame::Put({column++, 6}, need.mergeId);
    BoardGame::Board().OnItemCountChange();
}

void OpenPass(Game&)
{
    SetLevel(BattlePassSettingData::Instance->OpenLevelB);
    MapState::TryLoadBundle();
}

void GiveFirstCardPack(Game&)
{
    SetLevel(CardSettingData::Instance->openLevel);
    CardSeasonManager& cards = *CardSeasonManager::Instance;
    cards.DetectActive();
    cards.SetPopUnlock(true);
    cards.SetPopOpen(true);
    Give(cards.GetConfig()->ftuePackage.packageItemId);
}

// By the window that greets its player
void EnterLittleGame(Game& game, std::string_view name)
{
    for (const auto& one : LittleGameSettingData::Instance->configs) {
        // Switches off every game but the named one, so that no other is active when the game is
        // created.
        one->active = one->name == name;
        SetLevel(one->openLevel);
    }
    LittleGameManager::Instance->TryCreateGameCtrl();
    game.RunUntil([] { return Windows().CurrentPop() != nullptr; }); // its bundle was loaded first
    game.Run(1.1);
    game.Click(Windows().CurrentPop()->Name() + "/m_buttonOk");
}

using enum LessonSetup::Place;

// Rows are found by id, so their order and the gaps don't matter. Where the function is left out,
// `prepare` is null and the place alone has to do. The lambdas must stay without captures to fit a
// plain function pointer.
const LessonSetup Setups[] = {
    {1, InTown},
    {2, OnBoard},
    {3, OnBoard, [](Game& game) { game.Drag({2, 4}, Position(3, 4)); }},
    {4, OnBoard},
    {5, OnBoard, [](Game&) { Put(Loaf); }},
    {6, OnBoard, AffordMission},
    {7, InTown, OpenMission},
    {8, OnBoard, [](Game&) { Give(Present); }},
    {9, OnBoard, [](Game&) { SetLevel(2); }},
    {10, OnBoard, CrowdBoard},
    {11, OnBoard, OpenBag},
    {12, OnBoard, RunOutOfEnergy},
    {13, OnBoard, [](Game&) { Give(Trolley); }},
    {14, OnBoard, RetireFirstChain},
    {15, OnBoard, [](Game&) { Put(Popper); }},
    {16, OnBoard, [](Game&) { Put(Scissors); }},
    {17, OnBoard, [](Game&) { Put(Parcel); }},
    {20, OnBoard, [](Game&) { SetLevel(ShopSettingData::Instance->dailyReward.openLevel); }},
    {22, OnBoard, ReachBooster},
    {24, OnBoard, LoadCar},
    {28, OnBoard, OpenPass},
    {30, OnBoard, GiveFirstCardPack},
    {40, InTown, [](Game& game) { EnterLittleGame(game, "Forest"); }},
    {41, InTown, [](Game& game) { EnterLittleGame(game, "Football"); }},
    {42, InTown, [](Game& game) { EnterLittleGame(game, "Fishing"); }},
};

} // namespace

// The reference points into the static table, so it stays valid. An id without a row throws
// instead of running a lesson that nothing was arranged for.
const LessonSetup& LessonSetup::Of(int id)
{
    const auto found = std::ranges::find(Setups, id, &LessonSetup::id);
    if (found == std::end(Setups))
        throw GameError(Format("Lesson {0} has no row in LessonSetup.cpp", id));
    return *found;
}

// A test whose board is open already may call `prepare` directly, but only for a row that has one:
// null is checked only here.
void LessonSetup::Arrange(Game& game) const
{
    if (place == OnBoard)
        game.OpenBoard();
    if (prepare)
        prepare(game);
}

} // namespace fernhill::tests
