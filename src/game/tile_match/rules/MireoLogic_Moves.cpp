/*
 * Carries out the moves of a stage. Taps and most boosters end in one of the Eat methods, which
 * take a tile out of the data, tell its view and hand it to AddCollectColor. There the tray grows,
 * the undo is recorded or dropped, and the end of the part and the offer of the extra slot are
 * checked. Remove3 and undo go the other way and take tiles out of the tray. The data is changed
 * at once, while the views catch up with their animations.
 */
#include "framework/time/Timer.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/rules/MireoViews.h"

// Taps, the eighth slot and the boosters.

namespace fernhill {

using enum MireoLogic::TGameFlow;

namespace {

constexpr int TilesForAdsOffer = TileTray::Slots - 1;
constexpr double AdsOfferDelay = 1; // seconds

PassStacks::Place TopOf(const PassStacks& stacks, int stack)
{
    // An empty stack gives entry -1, so callers first make sure that the stack holds a tile.
    return {stack, int(stacks[stack].size()) - 1};
}

} // namespace

// ---- Taps

MireoLogic::TapResult MireoLogic::Tap(TilePosition pos)
{
    // All checks come before the payment, so an ignored tap costs nothing and a paid one always
    // takes its tile.
    if (!IsPlaying() || !IsClickAbleBlock(pos))
        return TapResult::Ignored;
    if (!TileCostCoin())
        return TapResult::NoCoins;
    EatBlock(pos, true);
    return TapResult::Taken;
}

MireoLogic::TapResult MireoLogic::TapPassBlock(int index)
{
    // A colour of zero or less means that there is no tile to take.
    if (!IsPlaying() || m_runningData.GetPassBlockColor(index) <= 0)
        return TapResult::Ignored;
    if (!TileCostCoin())
        return TapResult::NoCoins;
    EatPassBlock(TopOf(m_runningData.PassBlocks(), index), true);
    return TapResult::Taken;
}

bool MireoLogic::TileCostCoin()
{
    const int price = TileMatchConfig::Instance->clickCost;
    if (!LocalUser::Current()->UseTileCoin(price, "ClickTile"))
        return false;
    // Sums what was really charged; the total is saved with the stage.
    m_costCoins += price;
    return true;
}

MireoLogic::Block MireoLogic::BlockAt(TilePosition pos) const
{
    Block block{.birthPos = pos, .color = Part().GetBlockColor(pos), .viewPos = m_view->GetTilePosition(pos)};
    if (const BlindBlockGroup* stack = Part().GetBlindBlockGroup(pos)) {
        block.source = BlockSource::Blind;
        block.blindDirection = stack->dir;
    }
    return block;
}

// With `isSetBlock`, the move can be undone.
void MireoLogic::EatBlock(TilePosition pos, bool isSetBlock)
{
    // Read before Take, since the colour, the stack and its direction come from the part as it is
    // now.
    const Block block = BlockAt(pos);
    m_runningData.CurrentData().Take(pos);
    if (block.source == BlockSource::Blind)
        m_view->OnClickBlindBlock(pos);
    else
        m_view->OnClickBlock(pos);
    AddCollectColor(block, isSetBlock);
}

void MireoLogic::EatBlindBlock(TilePosition pos, int color)
{
    Block block = BlockAt(pos);
    // BlockAt reads the colour the part reports for this place, but the tile wanted may be another
    // one in the stack.
    block.color = color;
    m_runningData.CurrentData().OnClickBlindBlock(pos, color);
    m_view->OnClickBlindBlock(pos);
    AddCollectColor(block, false);
}

void MireoLogic::EatPassBlock(PassStacks::Place place, bool isSetBlock)
{
    PassStacks& stacks = m_runningData.PassBlocks();
    // Colour and position are read while the entry still exists; Take removes it.
    const Block block{.source = BlockSource::AddStep,
                      .stepIndex = place.stack,
                      .color = stacks[place.stack][size_t(place.entry)],
                      .viewPos = m_trayView->GetPassPosition(place)};
    stacks.Take(place);
    m_trayView->RefreshPassBlocks(place.stack);
    AddCollectColor(block, isSetBlock);
}

void MireoLogic::AddCollectColor(const Block& block, bool isSetBlock)
{
    // Asked before Add, because the answer depends on the tiles already in the tray.
    const int slot = m_tray.SlotFor(block.color);
    const bool completesTriple = m_tray.Add(block.color);
    // A tile that completes a triple can't be undone, as its partners leave with it. Such a move
    // also drops the record of the one before.
    SetCurrentClickBlock(isSetBlock && !completesTriple ? std::optional(block) : std::nullopt);
    m_trayView->CreateMovingObject(block, slot, completesTriple);
    // While Match3 fetches its tiles the tray may be overfull for a moment; OnUseMatch3Item checks
    // once at its end.
    if (!m_processingMatch3Item)
        CheckStageFinish();
    CheckAdsGridState();
}

void MireoLogic::SetCurrentClickBlock(std::optional<Block> block)
{
    m_currentClickBlock = block;
    m_trayView->RefreshUndoBtn(block.has_value());
}

// ---- The eighth slot

void MireoLogic::CheckAdsGridState()
{
    const bool isHidden = !m_enableAdsCell && m_maxCollectCount == TileTray::Slots;
    // Starts when one slot is left. A delay that is already running is not restarted.
    if (EnableGiveUpAds() && isHidden && m_tray.Size() == TilesForAdsOffer && !m_checkAdsGridTime)
        m_checkAdsGridTime = Timer::GetGameTimeSinceStartUp() + AdsOfferDelay;
}

void MireoLogic::OfferAdsGrid()
{
    m_checkAdsGridTime.reset();
    // The tray or the state may have changed during the delay, so the conditions are asked again.
    if (m_enableAdsCell || m_tray.Size() != TilesForAdsOffer || !IsPlaying())
        return;
    m_enableAdsCell = ServicesHub::Instance->IsAdvertReady(AdsPoint);
    if (m_enableAdsCell)
        m_trayView->UnlockAdsGrid();
}

void MireoLogic::OpenAdsGrid(bool addstep)
{
    if (IsSettled())
        return;
    // Raised before the comparison below, so a tray that was full under the old limit has room
    // again.
    m_maxCollectCount = TileTray::SlotsWithExtra;
    if (addstep)
        OnUseBoosters(GameItem::ItemInGame_Remove3);
    // Only the failure by a full tray is undone. Other states end by themselves, and a cleared part must not be played
    // on.
    if (m_failReason == TGameFailReason::Full && m_tray.Size() < m_maxCollectCount)
        SetGameFlow(EGameState_Playing);
    // Tells the view whether the slot was already shown, and marks it as shown from now on.
    m_trayView->OpenAdsGrid(std::exchange(m_enableAdsCell, true));
    ++m_used.all;
    ++m_used.addGrid;
}

// ---- Boosters

bool MireoLogic::OnUseBoosters(GameItem booster)
{
    bool isUsed = false;
    switch (booster) {
    // The one booster without a check for play: Continue and OpenAdsGrid also apply it while the
    // stage stands still.
    case GameItem::ItemInGame_Remove3: isUsed = OnUseAddStepItem(); break;
    case GameItem::ItemInGame_Match3: isUsed = IsPlaying() && OnUseMatch3Item(); break;
    case GameItem::ItemInGame_Resort: isUsed = IsPlaying() && UseResortItem(); break;
    case GameItem::ItemInGame_UnDo: isUsed = IsPlaying() && UseUndoItem(); break;
    default: break;
    }
    if (isUsed) {
        // The remembered move belongs to the board before the booster, so it can't be undone any
        // more.
        CurrentClickBlockNull();
        ++m_used.all;
    }
    return isUsed;
}

bool MireoLogic::OnUseAddStepItem()
{
    if (m_boosterRemoveTiles <= 0 || m_tray.Size() == 0)
        return false;
    // The count serves one use and is then zero, so it must be set again for the next. A refusal
    // above keeps it.
    const int count = std::min(std::exchange(m_boosterRemoveTiles, 0), PassStacks::StackCount);
    const std::vector<int> colors = m_tray.RemoveFirstVisible(count);
    m_runningData.PassBlocks().AddPassBlockData(colors);
    m_trayView->RemoveThreeColor(colors);
    ++m_addStepTime;
    return true;
}

bool MireoLogic::OnUseMatch3Item()
{
    m_processingMatch3Item = true; // the tray may overflow until the triple has left
    const bool hasColor = m_tray.Size() > 0 || TakeAnyTile();
    if (hasColor) {
        const int color = m_tray.ColorToComplete();
        // The number is worked out once: with one tile of the colour in the tray two are fetched,
        // with two just one. Counting again in each round would go wrong, since the completed
        // triple leaves the tray and the count drops.
        for (int missing = TileTray::Triple - m_tray.Count(color); missing > 0; --missing)
            FetchFromBottom(color);
        ++m_used.match;
    }
    m_processingMatch3Item = false;
    CheckStageFinish();
    return hasColor;
}

// The topmost open tile, else the first stack's, else the first pass stack's.
bool MireoLogic::TakeAnyTile()
{
    std::vector<RunningStage::Tile> open;
    Part().GetOpenTiles(open);
    const PassStacks& stacks = m_runningData.PassBlocks();
    if (!open.empty())
        EatBlock(open.front().pos, false);
    else if (stacks.HasPassBlock())
        EatPassBlock(TopOf(stacks, stacks.FirstFilledStack()), false);
    // False when there was nothing to take anywhere; the booster is then refused.
    return m_tray.Size() > 0;
}

// The lowest tile of the colour, open or not; else one from a stack; else one from a pass stack.
void MireoLogic::FetchFromBottom(int color)
{
    for (const RunningStage::Tile& tile : Part().Tiles()) {
        // Returns at once, because taking the tile changes the list that the loop walks through.
        if (tile.color == color)
            return EatBlock(tile.pos, false);
    }
    for (const BlindBlockGroup& stack : Part().BlindBlockGroups()) {
        if (Contains(stack.blocks, color))
            return EatBlindBlock(stack.viewPos, color);
    }
    // A negative stack means that the colour is nowhere left, and nothing is fetched.
    if (const PassStacks::Place place = m_runningData.PassBlocks().Find(color); place.stack >= 0)
        EatPassBlock(place, false);
}

bool MireoLogic::UseResortItem()
{
    // A single tile has nothing to change places with.
    if (Part().GetBlockCount() < 2)
        return false;
    // A copy, so that the effect can show the way from the old arrangement to the new one.
    const RunningStage before = Part();
    m_runningData.CurrentData().ResortGameArea();
    m_view->PlayResortEffect(before, Part());
    ++m_used.resort;
    return true;
}

bool MireoLogic::UseUndoItem()
{
    if (!m_currentClickBlock)
        return false;
    // A copy, because OnUseBoosters clears the record while the animation still needs the tile.
    const Block block = *m_currentClickBlock;
    // SlotFor gives the place behind the last tile of this colour, so the tile itself is one
    // before: 3 means it lies in 2. This must be read before UnBlock removes it.
    const int slot = m_tray.SlotFor(block.color) - 1;
    UnBlock(block);
    // ProcessState does nothing in this state; play resumes when the animation calls UnBlockView.
    // It is set before the animation starts, since that method ignores any other state.
    SetGameFlow(EGameState_UnDoAnim);
    m_trayView->UndoMovingObject(block, slot, {this, [this, block] { UnBlockView(block); }});
    ++m_used.undo;
    return true;
}

void MireoLogic::UnBlock(const Block& block)
{
    RunningStage& part = m_runningData.CurrentData();
    switch (block.source) {
    case BlockSource::Layer: part.UndoLayerBlock(block.birthPos, block.color); break;
    case BlockSource::Blind: part.UndoBlindBlock(block.birthPos, block.color, block.blindDirection); break;
    case BlockSource::AddStep: m_runningData.PassBlocks().Push(block.stepIndex, block.color); break;
    }
    // The tile to undo is the last one added, since every later one replaces or clears the record.
    m_tray.RemoveLast();
}

void MireoLogic::UnBlockView(const Block& block)
{
    if (m_gameFlow != EGameState_UnDoAnim) // the stage was changed or left meanwhile
        return;
    // The data was already put back by UnBlock; only now, with the flight over, does the tile
    // appear in its old place.
    switch (block.source) {
    case BlockSource::Layer: m_view->CreatLayerBlock(block.birthPos); break;
    case BlockSource::Blind: m_view->CreatBlindBlock(block.birthPos, block.viewPos); break;
    case BlockSource::AddStep: m_trayView->RefreshPassBlocks(block.stepIndex); break;
    }
    SetGameFlow(EGameState_Playing);
}

} // namespace fernhill
