#include "game/board_ui/view/MergeViewNormal.h"

#include "framework/platform/GameAudioManager.h"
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
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"

namespace fernhill {

namespace {

constexpr float UnlockDelay = 0.3f; // seconds after showing or hiding
constexpr float BagReach = 200;     // design pixels to each side of the bag button

} // namespace

MergeViewNormal::MergeViewNormal(MergeLogic& board)
    : BoardView(board, {.area = "MergeArea", .tile = "MergeBlock", .floorSprite = "grid_floor"}),
      m_logic(board),
      m_hints(board)
{
}

UIMergeBottom& MergeViewNormal::Bar() const
{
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
    if (HudManager::Instance)
        HudManager::Instance->Hide();
    RefreshSkin();
    Util::PlayMusic("BoardMusic");
    Animate(true, std::move(onShown));
}

void MergeViewNormal::HideView(bool showHud, Completion onHidden)
{
    Animate(false, std::move(onHidden));
    HideHelp();
    BoardScreenHub::Instance->HideBalloon();
    Windows().Hide<UIMergeTop>();
    Windows().Hide<UIMergeBottom>();
    if (showHud && HudManager::Instance)
        HudManager::Instance->Show();
    Util::PlayMusic("MapMusic");
}

void MergeViewNormal::Animate(bool show, Completion onComplete)
{
    m_gameAreaBG.Fade(show);
    SetGameAreaActive(show, std::move(onComplete));
    Timer::AddDelayFunc(UnlockDelay, {this, [this] { m_logic.TryUnlockGrid(); }});
}

void MergeViewNormal::RefreshSkin()
{
    m_gameAreaBG.SetSkin(SkinManager::Instance->GetCurSkinId());
}

// ---- Flights

void MergeViewNormal::AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded)
{
    const Ref<UIMergeTop> orders = UIMergeTop::Existing();
    if (!orders || !m_logic.IsPlaying())
        return RefreshItem(toPos);

    AwaitArrival(toPos);
    orders->OnAddRewardToMergeArea(MergeDataManager::Instance->GetItemIcon(mergeId), GetGridPos(toPos),
                                   {this, [this, item = m_logic.Mark(toPos), done = std::move(onLanded)]() mutable {
                                        LandArrival(item.serial, std::move(done));
                                    }});
}

void MergeViewNormal::PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count,
                                           Completion onComplete, Completion onEffectStart)
{
    using enum fernhill::MergeReward::RewardType;
    const BoardScreenHub& features = *BoardScreenHub::Instance;
    Frame::Current().Queue(std::move(onEffectStart)); // every flight starts in this frame
    onComplete = Queued(std::move(onComplete));
    if (type == BP)
        features.OnCollectBP(GetGridTrans(cell), cell);
    else if (type == MissionScore)
        features.OnCollectMission(cell, std::move(onComplete), {});
    else if (type == Material)
        Bar().OnCollectMaterial(cell, std::move(onComplete));
    else
        Windows().Get<UIResPanel>()->PlayCollectEffect(GetGridTrans(cell), type, count, std::move(onComplete), false,
                                                       cell.y);
}

// ---- The item bar and the orders panel

void MergeViewNormal::OnSelect(Position cell, bool hideFrame)
{
    Bar().SetSelectPos(cell, hideFrame);
}

bool MergeViewNormal::IsInBagBtnArea(Vec2 screenPoint) const
{
    const Vec3 way = GlobalVars::cameraUI->ScreenToWorld(screenPoint) - Bar().GetBagPosition();
    return std::abs(way.x) < BagReach && std::abs(way.y) < BagReach;
}

void MergeViewNormal::ShowTranslatorTip(Position cell, int materialMergeId)
{
    Bar().ShowTranslatorTip(GetBlock(cell), materialMergeId);
}

void MergeViewNormal::OnPushToBag(bool success)
{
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
        orders->TrySortItem(true);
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
    if (!m_logic.IsPlaying() || !m_logic.userMergeData.GetContainerBag(groupId))
        return false;
    return std::ranges::any_of(BoardCells, [&](Position cell) {
        const MergeBoard::Item* const item = m_logic.GetMergeItem(cell);
        return item && item->groupId == UserMergeData::BasketGroup && item->containerBagGroupId == groupId;
    });
}

bool MergeViewNormal::IsBoosted(const UserMergeData::MergeItem& producer) const
{
    const auto* const config = MergeDataManager::Instance->GetContainerConfig(producer.groupId, producer.mergeLevel);
    return config && !config->isAuto && EnergyBoosterManager::Instance->IsBoosterOpen() &&
           ChainSettingData::Instance->IsBaseContainer(producer.groupId);
}

bool MergeViewNormal::IsBingoItem(int groupId, int level) const
{
    return BoardScreenHub::Instance->IsBingoItem(groupId, level);
}

} // namespace fernhill
