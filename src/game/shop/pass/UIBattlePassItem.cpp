/*
 * Keeps the entry of the pass in the panel above the board and flies collected items into it. A
 * collection runs as a chain: PlayCollect asks the panel for a visit to the entry, Fly moves the
 * icon, OnArrived plays the impact, and PlayProgress fills the bar from the old standing in the
 * manager's tmp values to the current one. After that the pass may be queued to open, Refresh sets
 * the final values and the visit ends.
 */
#include "game/shop/pass/UIBattlePassItem.h"

#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/attention/MapPopManager.h"
#include "game/hud/Places.h"
#include "game/hud/widgets/NamePlate.h"
#include "game/hud/widgets/RedDot.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/UIBattlePass.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

constexpr float FlightTimeScale = 0.5f, SecondsPerBar = 0.8f;

// Asked twice, before queueing and again as the condition of the queued window, because the player
// may have left the board in between.
bool ShouldOpenPass()
{
    return BattlePassManager::Instance->NeedPopTipWindow() && IsMainBoardPlaying();
}

} // namespace

void UIBattlePassItem::Build()
{
    const Ref<Node> root = State::StateObjectPool::Current().CreatePrefab("UIBattlePassItem", m_window.Content());
    root->SetName("UIBattlePassItem"); // its lesson lights it by this name
    // Stays hidden until Refresh hands it to ShowEntry together with the state of the season.
    root->SetActive(false);
    Button& button = *root->Get<Button>();
    UIWindowManager::GuardClicks(button);
    button.SetListener({this, [] { Windows().Pop<UIBattlePass>(); }});
    m_view.emplace(root);
}

void UIBattlePassItem::Refresh()
{
    const bool isActive = BattlePassManager::IsActive();
    if (isActive && !m_view)
        Build();
    // Also runs when the season is over, so that an entry built earlier gets hidden. The pass data
    // below is read only while the season is active.
    if (m_view)
        m_window.ShowEntry(*m_view->GetObject(), isActive);
    if (!isActive)
        return;

    const BattlePassManager& pass = *BattlePassManager::Instance;
    m_view->levelText->SetText(ToText(pass.CurrentData->level));
    m_view->progress->SetFillAmount(pass.FinishPass() ? 1 : pass.GetLevelProgress());
    ShowRedDot(m_view->redDot, pass.WaittingCollectRewardCount());
}

void UIBattlePassItem::Update()
{
    if (m_view && m_view->IsVisible())
        ShowTimeLeft(*m_view->textTime, BattlePassManager::Instance->GetTimeLeft());
}

void UIBattlePassItem::PlayCollect(Ref<Node> fromTrans, Position logicPos)
{
    const MergeBoard::Item* const item = MergeLogic::Instance->GetMergeItem(logicPos);
    if (!m_view || !item || !fromTrans)
        return;
    // Icon and position are read now and copied, because the visit calls back later, when the item
    // may have left its cell.
    m_window.VisitEntry(GetTransform()->Parent(),
                        {this, [this, icon = MergeDataManager::Instance->GetItemIcon(item->MergeId()),
                                from = fromTrans->WorldPosition()] { Fly(icon, from); }});
}

// The item lifts off its cell, then flies.
void UIBattlePassItem::Fly(const std::string& icon, Vec3 from)
{
    // The capture copies the text of icon, although the parameter is a reference, so it outlives
    // this call. The end point is asked for when the second leg starts, and so takes in a move of
    // the entry during the first.
    const auto fly = [=, this] {
        AgileManager::Mode1("CollectElement_Fly")
            ->Image(icon)
            .MoveFromTo(from, m_window.GetFlightEnd(*m_view->iconTrans))
            .SetTimeScale(FlightTimeScale)
            .Sound("sound_bpcollect")
            .OnAllComplete({this, [this] { OnArrived(); }})
            .Play();
    };
    AgileManager::Mode1("CollectElement_Before")
        ->Image(icon)
        .SetStartPos(from)
        .SetTimeScale(FlightTimeScale)
        .OnAllComplete({this, fly})
        .Play();
}

void UIBattlePassItem::OnArrived()
{
    if (!BattlePassManager::IsActive() || BattlePassManager::Instance->tmp_level < 0) // the season ended meanwhile
        return;
    AgileManager::Mode2("BpCollect", m_view->iconTrans)->Play();
    EffectManager::CreateEffect<ParticleEffect>("Effect_Plane_Collect")
        ->SetTarget(m_view->iconTrans)
        .SetScale({100, 100, 1})
        .Play();
    // Refresh has to wait for the fill, because PlayProgress leaves the old level on the label
    // until then.
    PlayProgress({this, [this] {
                      TryOpenPass();
                      Refresh();
                      m_window.EndVisit();
                  }});
}

void UIBattlePassItem::TryOpenPass()
{
    if (!ShouldOpenPass())
        return;
    MapPopManager::Instance->Add("UIBattlePass")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetPlace(MapPopManager::PopPlace::OnlyMerge)
        .SetCondition(&ShouldOpenPass)
        .SetPop({this, [] { Windows().Pop<UIBattlePass>(); }});
}

// The bar wraps once, however many levels were gained.
void UIBattlePassItem::PlayProgress(Completion onComplete)
{
    const BattlePassManager& pass = *BattlePassManager::Instance;
    // When items arrive in quick succession, an animation still playing is not restarted.
    if (const Ref<ClipPlayer> anim = GetTransform()->Get<ClipPlayer>(); !anim->IsPlaying())
        anim->Play("Ani_Pass_collect");
    m_view->levelText->SetText(ToText(pass.tmp_level));

    const float from = pass.GetTmpProgress();
    // The added 1 stands for the level boundary. From 0.8 at level 3 to 0.25 at level 4, the
    // target is 1.25: the bar runs to 1, then from 0 to 0.25, in 0.45 * 0.8 = 0.36 seconds.
    // Gaining three levels still adds just 1.
    const float to = pass.GetLevelProgress() + (pass.tmp_level < pass.CurrentData->level ? 1.0f : 0.0f);
    // Exactly 1 stays a full bar; values above it wrap.
    const auto fill = [this](float amount) { m_view->progress->SetFillAmount(amount > 1 ? amount - 1 : amount); };
    m_fill.Drop();
    m_fill = Tween::Value(this, [from] { return from; }, fill, to, std::abs(to - from) * SecondsPerBar);
    m_fill.OnComplete(std::move(onComplete));
}

} // namespace fernhill
