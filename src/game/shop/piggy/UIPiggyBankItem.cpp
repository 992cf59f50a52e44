/*
 * Shows the piggy bank as an entry of the orders panel and moves its bar once stars have been
 * counted in. Refresh builds the view on first need and sets it to the bank's state at once, while
 * RefreshWithAnim moves the bar there and ends in Refresh. For a pig that has become full,
 * OnCollectPiggyStart queues a pop-up that visits the entry, plays an effect on it and opens
 * UIPiggyBankFull.
 */
#include "game/shop/piggy/UIPiggyBankItem.h"

#include "engine/canvas/Canvas.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board/play/TutorialGate.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/attention/MapPopManager.h"
#include "game/hud/Places.h"
#include "game/hud/widgets/NamePlate.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "game/shop/piggy/PiggyWindows.h"
#include "game/shop/purchase/Rounding.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

PiggyBankManager& Bank()
{
    return *PiggyBankManager::Instance;
}

} // namespace

void UIPiggyBankItem::Build()
{
    const Ref<Node> root = State::StateObjectPool::Current().CreatePrefab("PiggyBankTaskItem", m_window.Content());
    // Stays hidden until Refresh passes it to ShowEntry.
    root->SetActive(false);
    m_view.emplace(root);
    for (Button* button : {m_view->btn.Get(), m_view->pigBtn.Get()})
        button->SetListener({this, [] { Windows().Pop<UIPiggyBank>(); }});
}

void UIPiggyBankItem::Refresh()
{
    const bool isShown = PiggyBankManager::CanShow();
    if (isShown && !m_view)
        Build();
    if (m_view)
        m_window.ShowEntry(*m_view->GetObject(), isShown);
    if (!isShown)
        return;

    // Stops a running fill, which would otherwise overwrite the values set below.
    m_fill.Drop();
    SetSprite(m_view->pigImg, PiggyBankManager::GetPigIcon(Bank().CurrentLevel()));
    ShowProgress(Bank().CurProgress());
}

void UIPiggyBankItem::ShowProgress(float progress)
{
    // Rounding down keeps a nearly full pig below 100: 599 of 600 diamonds show as 99 percent.
    m_view->progressText->SetText(ToText(RoundToWhole(double(progress) * 100, Rounding::Down)) + "%");
    m_view->progress->SetFillAmount(progress);
    SetActive(m_view->btn, progress >= 1);
}

void UIPiggyBankItem::Update()
{
    if (m_view && m_view->IsVisible())
        ShowTimeLeft(*m_view->textTime, Bank().GetTimeLeft());
}

bool UIPiggyBankItem::IsVisiable() const
{
    if (!m_view)
        return false;
    return Canvas::OnScreen(*m_window.transform).Contains(Canvas::OnScreen(*m_view->bg).Center());
}

void UIPiggyBankItem::ResetPosition()
{
    if (m_view)
        m_view->bg->Rect()->SetAnchoredPosition({0, m_view->bg->Rect()->AnchoredPosition().y});
}

void UIPiggyBankItem::OnCollectPiggyStart(Completion onComplete)
{
    // Without a view there is nothing to animate, but the caller still gets its completion.
    if (!m_view)
        return onComplete();
    RefreshWithAnim();
    if (Bank().NeedPopFullWindow()) {
        MapPopManager::Instance->Add("UIPiggyBankFull")
            .SetPriority(MapPopManager::PopPriority::High)
            .SetPlace(MapPopManager::PopPlace::OnlyMerge)
            .SetCondition([] {
                // Tested again, because the pig may be sold or shown before the pop-up gets its
                // turn.
                return Bank().NeedPopFullWindow() && IsMainBoardPlaying() && !TutorialGate::Current().IsRunning();
            })
            .SetPop({this, [this] { PlayEffect({this, [this] { PopFullWindow(); }}); }});
    }
    onComplete();
}

void UIPiggyBankItem::PopFullWindow()
{
    const Ref<UIPiggyBankFull> window = Windows().Get<UIPiggyBankFull>();
    // Set before the pop, so that the visit begun in PlayEffect ends however the windows are
    // closed.
    window->SetNextWindowHideOver({this, [this] { m_window.EndVisit(); }});
    Windows().Pop<UIPiggyBankFull>();
}

void UIPiggyBankItem::RefreshWithAnim()
{
    constexpr float Pause = 0.5f, Seconds = 0.2f;
    m_fill.Drop();
    // Starts from the fill on display, so an order that comes in during the movement carries on
    // from where the bar stands.
    m_fill = Tween::Value(
        this, [this] { return m_view->progress->FillAmount(); }, [this](float progress) { ShowProgress(progress); },
        Bank().CurProgress(), Seconds);
    m_fill.SetDelay(Pause).OnComplete({this, [this] { Refresh(); }});
}

void UIPiggyBankItem::PlayEffect(Completion onComplete)
{
    m_window.VisitEntry(GetTransform()->Parent(),
                        {this, [this, done = std::move(onComplete)]() mutable {
                             RefreshWithAnim();
                             EffectManager::CreateEffect<ParticleEffect>("Effect_GMPigg_DiamondCollectFull")
                                 ->SetTarget(m_view->bg)
                                 .SetScale({100, 100, 1})
                                 .SetAudio("sound_piggycollect")
                                 .Play();
                             // Runs as soon as the effect has been started, without waiting for
                             // its end.
                             done();
                         }});
}

} // namespace fernhill
