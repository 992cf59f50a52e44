/*
 * Passes the board's calls on to what surrounds the cells: the item bar, the orders panel, the
 * cloth behind them and the shared feature hub. BoardView does the work on the cells themselves,
 * and some overrides here add to it or fall back on it. The bar is reached through Bar(), which
 * binds it to this board first. The orders panel is looked up before each use and may be absent;
 * those calls then do less or nothing. Tiles that ask about orders or baskets get a plain no while
 * the board isn't being played.
 */
#include "game/board_ui/view/MergeViewNormal.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

// Longer than the 0.2 seconds that the cloth takes to fade, so the attempt to unlock cells comes
// after the fade.
constexpr float UnlockDelay = 0.3f; // seconds after showing or hiding
constexpr float BagReach = 200;     // design pixels to each side of the bag button

} // namespace

MergeViewNormal::MergeViewNormal(MergeLogic& board)
    : BoardView(board, {.area = "MergeArea", .tile = "MergeBlock"}), m_logic(board), m_hints(board)
{
}

UIMergeBottom& MergeViewNormal::Bar() const
{
    // The board is set on every call, so no caller gets a bar that is still bound to another one.
    // ShowView relies on this too: the bar has its board before it appears.
    UIMergeBottom& bar = *Windows().Get<UIMergeBottom>();
    bar.SetBoard(m_logic);
    return bar;
}

// ---- Coming and going

void MergeViewNormal::ShowView(Completion onShown)
{
    Windows().Show(Ref(&Bar()));
    Windows().Show<UIMergeTop>();
    BoardScreenHub::Instance->RebackBalloon();
    RefreshSkin();
    ShowArea(std::move(onShown));
    FollowSwitch(true);
}

void MergeViewNormal::HideView(bool showHud, Completion onHidden)
{
    HideArea(showHud, std::move(onHidden));
    BoardScreenHub::Instance->HideBalloon();
    Windows().Hide<UIMergeTop>();
    Windows().Hide<UIMergeBottom>();
    FollowSwitch(false);
}

void MergeViewNormal::FollowSwitch(bool show)
{
    m_gameAreaBG.Fade(show);
    // Runs after hiding as well as after showing; `show` only steers the cloth.
    Timer::AddDelayFunc(UnlockDelay, {this, [this] { m_logic.TryUnlockGrid(); }});
}

Vec3 MergeViewNormal::GetAreaPosition() const
{
    return GlobalVars::mergeRoot->Find("MergeAreaLocator")->Position();
}

void MergeViewNormal::RefreshSkin()
{
    m_gameAreaBG.SetSkin(SkinManager::Instance->GetCurSkinId());
}

// ---- Flights

void MergeViewNormal::AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded)
{
    // Without an orders panel to play the flight, or outside play, the item appears at once by a
    // redraw of its cell.
    const Ref<UIMergeTop> orders = UIMergeTop::Existing();
    if (!orders || !m_logic.IsPlaying())
        return RefreshItem(toPos);

    orders->OnAddRewardToMergeArea(MergeDataManager::Instance->GetItemIcon(mergeId), GetGridPos(toPos),
                                   AwaitArrival(toPos, std::move(onLanded)));
}

void MergeViewNormal::PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count,
                                           Completion onComplete, Completion onEffectStart)
{
    using enum fernhill::MergeReward::RewardType;
    const BoardScreenHub& features = *BoardScreenHub::Instance;
    // These three go to the feature hub or the item bar. Any other type keeps BoardView's effect
    // and gets both completions unwrapped.
    if (type != BP && type != MissionScore && type != Material)
        return BoardView::PlayCollectResEffect(cell, type, count, std::move(onComplete), std::move(onEffectStart));

    Frame::Current().Queue(std::move(onEffectStart)); // every flight starts in this frame
    onComplete = Queued(std::move(onComplete));
    if (type == BP)
        features.OnCollectBP(GetGridTrans(cell), cell);
    else if (type == MissionScore)
        features.OnCollectMission(cell, std::move(onComplete), {});
    else
        Bar().OnCollectMaterial(cell, std::move(onComplete));
}

// ---- The item bar and the orders panel

void MergeViewNormal::OnSelect(Position cell, bool hideFrame)
{
    Bar().SetSelectPos(cell, hideFrame);
}

void MergeViewNormal::ShowNewTag(Position cell)
{
    // The bar glows only if the tagged cell is the selected one; a new tag elsewhere doesn't
    // concern it.
    BoardView::ShowNewTag(cell);
    if (m_logic.SelectPos() == cell)
        Bar().Glow();
}

bool MergeViewNormal::IsInBagBtnArea(Vec2 screenPoint) const
{
    // Both points are compared in the UI camera's world, so the reach is a square of 400 by 400
    // around the button. An offset of (150, -199) is inside; (200, 0) is outside, because the
    // border itself doesn't count.
    const Vec3 way = GlobalVars::cameraUI->ScreenToWorld(screenPoint) - Bar().GetBagPosition();
    return std::abs(way.x) < BagReach && std::abs(way.y) < BagReach;
}

void MergeViewNormal::ShowTranslatorTip(Position cell, int materialMergeId)
{
    Bar().ShowTranslatorTip(GetBlock(cell), materialMergeId);
}

void MergeViewNormal::OnPushToBag(bool success)
{
    // A failed push gets a tip only while the bag feature is open. The button's position is
    // converted from the UI camera to the game camera before the tip is placed there.
    if (success)
        Bar().BumpBag();
    else if (ItemBagManager::Instance->IsItemBagOpen())
        ShowTipAt("tip_boardisfull", GlobalVars::cameraUI->ToOther(Bar().GetBagPosition(), *GlobalVars::cameraGame),
                  true);
}

void MergeViewNormal::OnAreaFull()
{
    Bar().OnAreaFull();
}

void MergeViewNormal::RefreshRewardItems()
{
    if (const Ref<UIMergeTop> orders = UIMergeTop::Existing())
        orders->RefreshGiftBtn(false);
}

void MergeViewNormal::OnItemCountChange()
{
    if (const Ref<UIMergeTop> orders = UIMergeTop::Existing())
        orders->TrySortItem();
}

// ---- What the tiles ask

bool MergeViewNormal::CanCollect(int mergeId) const
{
    return m_logic.IsPlaying() && m_logic.CanCollect(mergeId);
}

bool MergeViewNormal::CanFinishTask(int mergeId) const
{
    return m_logic.IsPlaying() && m_logic.CanFinishTask(mergeId);
}

bool MergeViewNormal::HasContainerBag(int groupId) const
{
    // The group needs a stored bag as well as a basket on the board; the lookup comes first and
    // often saves the scan of the cells.
    if (!m_logic.IsPlaying() || !m_logic.userMergeData.GetContainerBag(groupId))
        return false;
    return std::ranges::any_of(BoardCells, [&](Position cell) {
        const MergeBoard::Item* const item = m_logic.GetMergeItem(cell);
        return item && item->groupId == ItemGroups::Basket && item->containerBagGroupId == groupId;
    });
}

bool MergeViewNormal::IsBoosted(const UserMergeData::MergeItem& producer) const
{
    // An item without a producer's config is never boosted, and neither is an automatic producer.
    const auto* const config = MergeDataManager::Instance->GetContainerConfig(producer.groupId, producer.mergeLevel);
    return config && !config->isAuto && EnergyBoosterManager::Instance->IsBoosterOpen() &&
           ChainSettingData::Instance->IsBaseContainer(producer.groupId);
}

bool MergeViewNormal::IsBingoItem(int groupId, int level) const
{
    return BoardScreenHub::Instance->IsBingoItem(groupId, level);
}

} // namespace fernhill
