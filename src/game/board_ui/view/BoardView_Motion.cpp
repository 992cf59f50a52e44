/*
 * Turns what the board reports into motion, sound, effects and tips on its tiles. Many calls look
 * up the cell's tile with GetBlock and pass the work to it; without a tile that part is skipped,
 * though some sounds and effects still play. A merge stamps m_mergeTime, by which EndCelebrations
 * tells the selection made by the merge itself from the player's next touch. Tips share one
 * remembered cell and time through BeginTip, and a new item's tag waits until its tile has stopped
 * moving.
 */
#include "game/board_ui/view/BoardView.h"

#include "bundles/GameBundleManager.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board_ui/BlockTip.h"
#include "game/board_ui/ItemFlight.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

constexpr int HighestMergeSound = 7;
// In seconds. FlightTime also moves the tip time in ShowNewItem, so a change here shifts both.
constexpr float FlightTime = 0.55f, ReadyEffectDelay = 1.25f, SameTipPause = 0.5f;
constexpr Vec3 Unscaled = Vec3::All(1);

const NameFamily MergeSounds{NameFamily::Sound, "sound_merge{0}", NameFamily::Numbers(1, HighestMergeSound)};

MergeStrength StrengthOf(const UserMergeData::MergeItem& merged)
{
    constexpr int FirstMiddle = 4; // the fifth step
    // The top level is tested first, so in a short chain that ends at level 2 a merge to 2 is
    // Last, not Low. In a chain up to 10, level 3 is Low and 4 is Middle.
    if (merged.mergeLevel == MergeDataManager::Instance->GetGroupMaxLevel(merged.groupId))
        return MergeStrength::Last;
    return merged.mergeLevel < FirstMiddle ? MergeStrength::Low : MergeStrength::Middle;
}

std::string MergeSound(const UserMergeData::MergeItem& merged)
{
    if (merged.mergeLevel == MergeDataManager::Instance->GetGroupMaxLevel(merged.groupId))
        return "sound_mergemax";
    // Level 0 borrows the sound of number 1, and level 9 of a longer chain that of number 7.
    return MergeSounds(std::clamp(merged.mergeLevel, 1, HighestMergeSound));
}

} // namespace

// ---- Dragging

void BoardView::MoveSelectBlock(Position cell, Vec2 screenPoint)
{
    BlockView* const block = GetBlock(cell);
    if (!block)
        return;
    // Asked before the tile is moved, so the sound marks the pickup and isn't repeated while the
    // tile is carried.
    if (!block->IsCarried())
        GameAudioManager::PlaySound("sound_pickup");
    block->MoveByTouch(Vec2(m_blockPanel->ToLocal(GlobalVars::cameraGame->ScreenToWorld(screenPoint))));
}

void BoardView::ResetSelectBlock(Position cell, bool refresh)
{
    BlockView* const block = GetBlock(cell);
    if (!block)
        return;
    if (block->IsCarried())
        GameAudioManager::PlaySound("sound_putback");
    // The redraw waits until the tile is home; without refresh an empty completion goes along.
    block->MoveHome(refresh ? Completion(block, [block] { block->Refresh(); }) : Completion());
}

void BoardView::PlayMergeTipEffect(Position cell)
{
    // There is one such effect for the board, so a call for another cell moves it there.
    m_mergeTipEffect->SetPosition(MergeBoard::GetPos(cell));
    m_mergeTipEffect->SetActive(true);
}

void BoardView::StopMergeTipEffect()
{
    m_mergeTipEffect->SetActive(false);
}

void BoardView::FlyBlock(Position from, Position to, Completion onComplete)
{
    SlideBlock(from, to, FlightTime, std::move(onComplete));
}

void BoardView::SlideBlock(Position from, Position to, float seconds, Completion onComplete)
{
    // Only the tile's picture moves; m_blocks isn't changed here. Without a tile at the start,
    // onComplete isn't passed on.
    if (BlockView* const block = GetBlock(from))
        block->SlideTo(MergeBoard::GetPos(to), seconds, std::move(onComplete));
}

// ---- New items

void BoardView::ClickProducer(Position cell)
{
    BlockView* const producer = GetBlock(cell);
    if (!producer)
        return;
    producer->Refresh();
    // Stopped first, so that quick clicks each start the animation afresh.
    producer->StopAnimation();
    producer->PlayAnimation("Ani_ContainerClick");
    GameVibrationManager::Haptic();
}

void BoardView::RefreshProduce(Position containerPos, Position producePos, Completion onFlyComplete,
                               Completion onFirstComplete)
{
    ClickProducer(containerPos);

    // The producer is looked up through the held item, as the two can differ, and it may be null.
    // Boost and trail depend on the producer.
    MergeBoard::Item* const held = m_board.GetMergeItem(containerPos);
    const MergeBoard::Item* const producer = held ? m_board.GetProducer(*held) : nullptr;
    const bool isBoosted = producer && IsBoosted(*producer);
    // The hat is tested before the boost: a boosted hat keeps its own trail but still gets the
    // boost sound below.
    const std::string_view trail = producer && producer->groupId == ItemGroups::MagicHat ? "Effect_TailMagichat"
                                   : isBoosted                                           ? "Effect_TailViolet"
                                                                                         : "";
    // The new item must already have its tile here. Without one there is no flight and no sound,
    // and neither completion is passed on.
    BlockView* const product = GetBlock(producePos);
    if (!product)
        return;
    product->Refresh(isBoosted);
    product->FlyFrom(containerPos, std::move(onFlyComplete), std::move(onFirstComplete), trail);
    GameAudioManager::PlaySound(isBoosted ? "sound_energyboostdrop" : "sound_create");
}

void BoardView::MergeItem(Position cell, const UserMergeData::MergeItem& merged)
{
    // Stamped before the rest, because selecting cells in this same frame calls for
    // EndCelebrations, which must find the equal time and leave this merge alone.
    m_mergeTime = Frame::Current().Time().UnscaledTime();
    RefreshItem(cell);
    // Fetched only after the refresh, so that it is the tile that now stands in the cell.
    if (BlockView* const block = GetBlock(cell)) {
        const ChainSettingData::ChainTree* const chain = ChainSettingData::Instance->TreeWith(merged.groupId);
        const MergeStrength strength = StrengthOf(merged);
        block->PlayMerge(strength, chain ? std::span(chain->colors) : std::span<const Color>());
        GiveWay(cell, strength);
    }
    GameAudioManager::PlaySound(MergeSound(merged));
    GameVibrationManager::Haptic();
}

void BoardView::GiveWay(Position cell, MergeStrength strength)
{
    constexpr float Middle = 5, Last = 9;
    if (strength == MergeStrength::Low)
        return;
    // An empty cell leaves a zero way, so the test for a distance above 0 skips it together with
    // the merged tile itself. Dividing by the distance gives each push the same length: for a way
    // of (100, 0) and Middle, 5 / 100 makes it (5, 0).
    for (BlockView* const block : m_blocks) {
        const Vec3 way = block ? MergeBoard::GetPos(block->Cell()) - MergeBoard::GetPos(cell) : Vec3();
        if (const float distance = way.Length(); distance > 0 && distance < 2 * MergeBoard::BLOCKWIDTH)
            block->PlayNudge(way * ((strength == MergeStrength::Last ? Last : Middle) / distance));
    }
    if (strength == MergeStrength::Last)
        m_playArea->Get<UIAgileObject>()->Play("MergeJolt");
}

// Nothing that celebrates a merge stays once the player goes on. The merge itself selects cells, too.
void BoardView::EndCelebrations(Position touched)
{
    // Both times come from the frame's clock, so equal values mean that the merge happened in this
    // very frame.
    if (Frame::Current().Time().UnscaledTime() == m_mergeTime)
        return;
    for (BlockView* const block : m_blocks) {
        // The touched tile may finish its own celebration, but the tag below goes wherever it
        // stands.
        if (block && block->Cell() != touched)
            block->EndMerge();
    }
    RemoveNewTag();
}

void BoardView::MergeReward(Position fromPos, Position rewardPos)
{
    if (BlockView* const block = GetBlock(rewardPos))
        block->FlyFrom(fromPos, {}, {}, {});
}

void BoardView::PlayCollect(Position cell, Vec3 to, Completion onComplete)
{
    // The picture is chosen from the item on the board, so this has to be called before the item
    // is taken out of its cell.
    if (const MergeBoard::Item* const item = m_board.GetMergeItem(cell))
        FlyItem(item->MergeId(), GetGridPos(cell), to, std::move(onComplete));
}

void BoardView::PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count,
                                     Completion onComplete, Completion onEffectStart)
{
    Frame::Current().Queue(std::move(onEffectStart)); // every flight starts in this frame
    Windows().Get<UIResPanel>()->PlayCollectEffect(GetGridTrans(cell), type, count, Queued(std::move(onComplete)),
                                                   false, cell.y);
}

// ---- Locks and timers

void BoardView::PlayUnlockGrid(Position cell)
{
    // Level 1 bursts the carton, and 0 or less shows the web. From level 2 on, or without an item,
    // the cell is only redrawn.
    if (const MergeBoard::Item* const item = m_board.GetMergeItem(cell); item && item->lockLevel <= 1) {
        PlayEffect(item->lockLevel == 1 ? "Effect_CartonExplode" : "Effect_SpiderWeb_1", cell, Unscaled, 0);
        GameAudioManager::PlaySound("sound_unlockcell");
    }
    RefreshItem(cell);
}

void BoardView::PlayUnlockLevel(Position cell)
{
    if (BlockView* const block = GetBlock(cell)) {
        // The burst and its sound wait for the tile's own animation. The cell is captured by
        // value, as the callback outlives this call.
        block->PlayUnlockGrid({this, [this, cell] {
                                   PlayEffect("Effect_CartonExplode", cell, Unscaled, 0);
                                   GameAudioManager::PlaySound("sound_unlockcell");
                               }});
    }
}

void BoardView::PlayLockAnim(Position cell, int lockLevel)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayLockAnimation(lockLevel);
}

void BoardView::PlayContainerCdStart(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayContainerCdStart();
    GameAudioManager::PlaySound("sound_entercd");
}

void BoardView::PlayContainerCdEnd(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayContainerCdEnd();
    // Sound and effect don't depend on a tile. The sound comes at once, the effect 1.25 seconds
    // later.
    PlayEffect("Effect_ContainerToGenerate", cell, Unscaled, ReadyEffectDelay);
    GameAudioManager::PlaySound("sound_cdfinish");
}

void BoardView::PlayGiftOpenEnd(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayGiftOpenEnd();
    GameAudioManager::PlaySound("sound_cdfinish");
}

// ---- Effects and animations

void BoardView::PlayEffect(std::string_view effectName, Position cell, Vec3 scale, float delay)
{
    // The effect of a used-up item is named after its picture. Few items have one; the others share "Effect_ItemGone".
    const bool exists = bool(GameBundleManager::GetPrefab(effectName));
    const auto effect = EffectManager::CreateEffect<ParticleEffect>(exists ? effectName : "Effect_ItemGone");
    // Even the shared effect may come without an object, and then nothing is played.
    if (!effect->EffectObj())
        return;
    effect->EffectObj()->GetOrAdd<SortingGroup>().SetOrder(int(BlockView::BlockOrder::Medium)); // over the tiles
    // Bound to the cell's grid node and not to the item's tile, so it can go on after the item has
    // left.
    effect->SetTarget(GetGridTrans(cell)).SetScale(scale).SetDelay(delay).Play();
}

void BoardView::PlayBlockEffect(Position cell, std::string_view effectName, bool uperBlock, bool animationEffect,
                                Completion onComplete)
{
    using enum BlockView::BlockOrder;
    // The tile's flag has the opposite sense, hence the negation. With uperBlock set the effect
    // gets the Low order, otherwise High.
    if (BlockView* const block = GetBlock(cell))
        block->PlayEffect(effectName, !animationEffect, uperBlock ? Low : High, std::move(onComplete));
}

void BoardView::HideBlockEffect(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->StopEffect();
}

void BoardView::PlayBlockClickAnim(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayClickAnimation();
}

void BoardView::PlayBlockAnimation(Position cell, std::string_view name)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayAnimation(name);
}

void BoardView::PlayChangeContainerBagItem(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayChangeContainerBagItem();
}

void BoardView::PlayContainerHelp(Position cell, bool loop)
{
    if (BlockView* const block = GetBlock(cell))
        block->PlayHelpContainer(loop);
}

void BoardView::StopBlockAgile(Position cell)
{
    if (BlockView* const block = GetBlock(cell))
        block->StopAgile();
}

void BoardView::PlayContainerIdleEffect()
{
    for (BlockView* const block : m_blocks) {
        // The item must be tested here, since PlayIdleHint dereferences it. Moving tiles are left
        // out.
        if (block && block->GetItem() && !block->IsMoving() && block->NeedPlayContainerIdle())
            PlayIdleHint(*block);
    }
}

void BoardView::PlayIdleHint(BlockView& block)
{
    const MergeBoard::Item* const producer = m_board.GetProducer(*block.GetItem()); // none in an empty basket
    block.PlayIdleHint(producer);
}

// ---- Tips

void BoardView::ShowTips(std::string_view textKey)
{
    Tip::Show(textKey);
}

bool BoardView::BeginTip(Position cell)
{
    const double now = Frame::Current().Time().UnscaledTime();
    // After a tip at 10.0, one for the same cell at 10.3 is refused and one at 10.5 is shown. A
    // refusal doesn't renew the time, so steady tapping still brings tips. Only the last cell is
    // remembered.
    if (cell == m_lastTextPos && now - m_lastTextTime < SameTipPause)
        return false;
    m_lastTextTime = now;
    m_lastTextPos = cell;
    return true;
}

void BoardView::ShowBlockTips(std::string_view icon, Position cell, std::string_view blockAnim, std::string_view sound)
{
    // A refused tip drops its animation and sound as well.
    if (!BeginTip(cell))
        return;
    if (!blockAnim.empty())
        PlayBlockAnimation(cell, blockAnim);
    if (!sound.empty())
        GameAudioManager::PlaySound(sound);
    ShowTipAt(icon, GetGridPos(cell), false);
}

// Said while the item is being placed.
void BoardView::ShowNewItem(Position cell)
{
    if (!BeginTip(cell))
        return;
    // Must follow BeginTip, which sets the time. For an item placed at 20.0 it becomes 20.55, so
    // other tips on this cell are refused until 21.05.
    m_lastTextTime += FlightTime; // the tag comes with the landing, and no praise beside it
    // The mark is taken now, but the look at the tile is queued, since the placing isn't finished
    // yet.
    Frame::Current().Queue({this, [this, item = m_board.Mark(cell)] { TagWhenLanded(item); }});
}

void BoardView::TagWhenLanded(MergeBoard::ItemMark item)
{
    constexpr float LookAgain = 0.1f;
    // The waiting ends here once the marked item is gone. A missing tile, by contrast, counts as
    // not landed and is looked for again.
    if (!m_board.GetMarked(item))
        return;
    if (const BlockView* const tile = GetBlock(item.cell); tile && !tile->IsMoving())
        return ShowNewTag(item.cell);
    Tween::Wait(this, LookAgain).OnComplete({this, [this, item] { TagWhenLanded(item); }});
}

// Two tags never meet: the player's own item keeps it, and a prize that drops beside it goes without.
void BoardView::ShowNewTag(Position cell)
{
    // A tag whose object is gone counts as none. A live one gives way only to the selected cell.
    if (m_newTag && m_newTag->EffectObj()) {
        if (m_board.SelectPos() != cell)
            return;
        m_newTag->ForceRecovery();
    }
    m_newTag = CreateNewTag();
    // Placed on the panel, not on the tile, so it doesn't follow the tile; m_taggedCell records
    // where it was put.
    m_newTag->SetTarget(m_blockPanel).SetScale(MergeBoard::BLOCK_SCALE).SetLocalPosition(MergeBoard::GetPos(cell));
    m_newTag->Play();
    m_taggedCell = cell;
}

void BoardView::RemoveNewTag()
{
    // The member is emptied first, so a second call does nothing. m_taggedCell keeps its old value
    // and has meaning only while there is a tag.
    if (const auto tag = std::exchange(m_newTag, nullptr))
        tag->ForceRecovery();
}

// The whole tip stays on the board. On a landscape screen, where that reaches to the upper edge, it stands below a cell
// of the upper row.
Vec2 BoardView::PlaceOfTip(Vec2 cell, float width) const
{
    constexpr float Upright = 525, Rise = 200, ToOtherSide = 220; // from the board's or the cell's middle
    // Without a tray column, a tip 300 wide may stand up to 525 - 150 = 375 from the middle. One
    // wider than the board gets room 0 and is centred.
    const float column = TrayColumn(), room = std::max((column > 0 ? column / 2 : Upright) - width / 2, 0.f);
    // Zero unless a board's own view overrides GetAreaMaskOffset, which otherwise equals the
    // area's position.
    const Vec2 middle = GetAreaMaskOffset() - GetAreaPosition();
    const Camera& camera = *GlobalVars::cameraGame;
    const float top = m_blockPanel->ToLocal(camera.GetNode().WorldPosition()).y + camera.HalfHeight();
    // With the upper edge at 600, a cell at 450 would reach 650, so its tip goes to 230; a cell at
    // 400 reaches just 600 and keeps its height.
    const bool isHigh = column > 0 && cell.y + Rise > top;
    return {middle.x + std::clamp(cell.x - middle.x, -room, room), isHigh ? cell.y - ToOtherSide : cell.y};
}

void BoardView::ShowTipAt(std::string_view name, Vec3 world, bool overWindows)
{
    const auto [tip, width] = CreateTip(name);
    tip->SetTarget(m_blockPanel).SetScale(MergeBoard::BLOCK_SCALE);
    // The width is scaled like the tip, because PlaceOfTip measures in the space of the cells.
    tip->SetLocalPosition(PlaceOfTip(m_blockPanel->ToLocal(world), width * MergeBoard::BLOCK_SCALE.x));
    if (overWindows)
        tip->SetLayer(World::Current().LayerIndex("Drag"));
    tip->Play();
}

} // namespace fernhill
