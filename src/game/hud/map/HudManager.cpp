/*
 * Runs the HUD: it builds the button views from HudHub, slides the panels in and out, and filters
 * input. Show and Hide lead to Request, which locks input, starts a slide for each panel that has
 * to move and counts them. Update sees when all have ended and calls FinishRequest, which unlocks
 * input and runs the completion. A new request may interrupt an old one, so requests and slides
 * are numbered and late callbacks are ignored. Messages from MessageCenter refresh single buttons.
 */
#include "game/hud/map/HudManager.h"

#include "bundles/GameObjectPool.h"
#include "engine/base/time/FrameTime.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/items/ItemManualManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudButtonView.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "HUD";

bool IsUILocked()
{
    return EventStateManager::Instance->HasState(EventStateManager::EventState::LockUIEvent);
}

} // namespace

// ---- Life

HudManager::HudManager()
    : Single("重复的单例：HudManager"),
      m_transform(GameObjectPool::Instance->CreatePrefab("UIHud", GlobalVars::uiHudRenderNode,
                                                         GameObjectPool::CacheLevel::NoCache))
{
    if (const std::vector<std::string> missing = FindChildren(m_transform); !missing.empty())
        throw GameError("The layout UIHud lacks " + Join(missing, ", "));

    // Slide appends "_Show" or "_Hide" to the motion, as in "HUD_Left_Show". The middle and bottom
    // panels share one motion.
    m_panels = {{m_left, "HUD_Left"},
                {m_right, "HUD_Right"},
                {m_top, "HUD_TopLeft"},
                {m_mid, "HUD_BottomLeft"},
                {m_bottom, "HUD_BottomLeft"}};
    // Slide takes scale 0 to mean that a panel is away, so the first Show has something to slide
    // in.
    for (const Panel& panel : m_panels)
        panel.node->SetScale(0);
    CreateButtons();
    Listen();
    SetActive(false);
}

HudManager::~HudManager()
{
    // A completion still waiting is dropped here, not run.
    m_onRequestOver.Drop();
    if (m_transform)
        m_transform->Destroy();
}

void HudManager::CreateButtons()
{
    for (const Ref<Button>& button : m_transform->GetAllInChildren<Button>(Inactive::Include))
        button->GetNode().SetActive(false); // until its feature shows it, which may be absent
    for (const auto& [name, source] : HudHub::Instance->buttons) {
        const Ref<Node> node = Find(name, m_transform);
        if (!node)
            throw GameError("The layout UIHud lacks " + name);
        // Each view has its own unique_ptr, so the reference captured for the tap stays valid
        // while m_buttons grows. The view also keeps a reference to source, so the entries of
        // HudHub::buttons must outlive it.
        HudButtonView& view = *m_buttons.emplace_back(std::make_unique<HudButtonView>(node, source));
        view.SetName(name);
        AddClickEvent(node->Get<Button>(), {view, [&view] { view.Tap(); }});
    }
}

void HudManager::Listen()
{
    for (const auto& [button, messages] : HudHub::Instance->refreshOn) {
        for (const std::string_view message : messages)
            MessageCenter::AddListener(message, Callback<>(*this, [this, button] { RefreshButton(button); }));
    }
    ScreenAdaption::Instance->AddListener({this, &HudManager::RefreshLeftMenu});
    m_claimDataChange =
        ItemManualManager::Instance->OnClaimDataChange.Subscribe([this] { RefreshButton("m_buttonBook"); });
}

void HudManager::Update()
{
    // Slides only raise the count; the request itself ends here, so its completion doesn't run
    // inside an animation callback.
    if (IsPlaying() && m_finishedAgileCount >= m_playingAgileCount)
        FinishRequest();
    if (!IsActive())
        return;
    for (const auto& button : m_buttons)
        button->OnUpdate();
}

// ---- Showing

void HudManager::Show(Completion callBack)
{
    // Comes before the slides, because Slide snaps a panel that is inactive in the tree instead of
    // animating it.
    SetActive(true);
    // No new slide is needed here, so the completion runs at once.
    if (IsActive()) {
        RefreshData();
        return callBack();
    }
    if (!ScreenAdaption::Instance->IsWide())
        m_scrollRectContent->Rect()->SetAnchoredPosition({});
    Request(HudState::Show, std::move(callBack));
}

void HudManager::Hide(Completion callBack)
{
    if (IsActive())
        return Request(HudState::Hide, std::move(callBack));
    // Ends a hide that is still sliding, so its completion runs before the new one.
    FinishRequest();
    callBack();
    RefreshData();
}

void HudManager::Request(HudState state, Completion callBack)
{
    Completion interrupted = std::exchange(m_onRequestOver, std::move(callBack));
    hudState = state;
    m_playingAgileCount = m_finishedAgileCount = 0;
    LockEvent();
    // Counts only for the request that made it: if a Hide numbered 5 interrupts a Show numbered 4,
    // late callbacks of 4 add nothing.
    const auto count = [this, request = ++m_request] { m_finishedAgileCount += request == m_request; };
    for (Panel& panel : m_panels)
        m_playingAgileCount += Slide(panel, state, {*this, count});
    RefreshData();
    // When no panel had to move, no callback will come to end the request.
    if (!IsPlaying())
        FinishRequest();
    interrupted(); // last, since it may ask again
}

void HudManager::FinishRequest()
{
    // The new number makes callbacks of slides still running count for nothing. The completion is
    // moved out and called last, so it can ask for another Show or Hide without being overwritten.
    ++m_request;
    m_playingAgileCount = m_finishedAgileCount = 0;
    UnLockEvent();
    SetActive(IsActive());
    Completion(std::move(m_onRequestOver))();
}

bool HudManager::Slide(Panel& panel, HudState state, Completion done)
{
    // Settling first makes the scale reliable. A panel caught while leaving drops to 0, so a Show
    // slides it in again; one caught while arriving is at 1, so a Hide slides it out.
    Settle(panel);
    const bool show = state == HudState::Show, isThere = panel.node->Scale().x > 0;
    // Returns false when nothing will play, so the caller doesn't wait for a done that never
    // comes.
    if (show == isThere || !panel.node->IsActiveInTree()) {
        panel.node->SetScale(show ? 1 : 0);
        done.Drop();
        return false;
    }

    // Stays at 1 while leaving too, so the motion can be seen; Settle sets it to 0 at the end.
    panel.node->SetScale(1);
    panel.isLeaving = !show;
    panel.node->GetOrAdd<UIAgileObject>()
        .ResetOriginal()
        .OnAllComplete({*this,
                        [&panel, slide = ++panel.slides, done = std::move(done)]() mutable {
                            // A later slide or Settle has raised panel.slides, so an outdated
                            // callback can't end the newer slide. The captured panel reference
                            // needs m_panels to keep its elements in place.
                            if (slide == panel.slides)
                                Settle(panel);
                            done();
                        }})
        .Play(panel.motion + (show ? "_Show" : "_Hide"));
    return true;
}

// Ends a panel's slide at its target.
void HudManager::Settle(Panel& panel)
{
    // Raised before Stop, so a completion set off by stopping would find its number outdated.
    ++panel.slides;
    panel.node->GetOrAdd<UIAgileObject>().Stop();
    if (std::exchange(panel.isLeaving, false))
        panel.node->SetScale(0);
}

void HudManager::SetLeftMenuSeen(bool isSeen)
{
    m_scrollRectContent->GetOrAdd<CanvasGroup>().SetAlpha(isSeen ? 1 : 0);
}

void HudManager::SetActive(bool active)
{
    m_transform->SetActive(active);
}

void HudManager::HideAllItem()
{
    HudHub::Instance->HideUI();
}

bool HudManager::IsShowOver() const
{
    return IsActive() && !IsPlaying() && !m_lockEvent && !RewardHub::Instance->IsPlaying();
}

// ---- Buttons

void HudManager::RefreshData()
{
    Windows().Get<UIResPanel>()->RefreshAll();
    for (const auto& button : m_buttons)
        Guarded(button->GetName(), [&] { button->Refresh(); });
    RefreshLeftMenu();
}

void HudManager::RefreshButton(std::string_view name)
{
    ViewOf(name).Refresh();
    // The button may have appeared or gone, which changes the count that decides about scrolling.
    RefreshLeftMenu();
}

Ref<Node> HudManager::GetButton(std::string_view name) const
{
    return ViewOf(name).GetObject();
}

HudButtonView& HudManager::ViewOf(std::string_view name) const
{
    const auto found = std::ranges::find(m_buttons, name, &HudButtonView::GetName);
    // An unknown name throws, so names in HudHub::refreshOn must match buttons that were created.
    if (found == m_buttons.end())
        throw GameError("The HUD has no button " + std::string(name));
    return **found;
}

// A short menu doesn't scroll and has no background, so touches between its buttons reach the map.
void HudManager::RefreshLeftMenu()
{
    constexpr int MostWithoutScrolling = 4;
    // Four active children stay fixed and a fifth turns scrolling on; a wide screen doesn't scroll
    // at any count.
    const bool scrolls = !ScreenAdaption::Instance->IsWide() &&
                         std::ranges::count_if(m_scrollRectContent->Children(), &Node::IsActive) > MostWithoutScrolling;
    m_srLeft->SetEnabled(scrolls);
    m_srLeft->GetNode().Get<Mask>()->SetEnabled(scrolls);
    m_srLeft->GetNode().Get<Image>()->SetEnabled(scrolls);
    AppExtensions::SetActive(m_imageLeftMenuBase, scrolls);
    AppExtensions::SetActive(m_imageLeftMenuOver, scrolls);
    // Brings a menu that was scrolled before it got shorter back to its start.
    if (!scrolls && !ScreenAdaption::Instance->IsWide())
        m_scrollRectContent->Rect()->SetAnchoredPosition({});
}

// ---- Input

bool HudManager::RefusesTaps() const
{
    // The click time is shared by the buttons added through AddClickEvent, so a tap on one also
    // holds off the others for FastClickSpace.
    return IsUILocked() || IsPlaying() || m_lockEvent || RewardHub::Instance->IsPlaying() || m_lockFtueEvent ||
           FrameTime() - m_clickTime < UIWindowManager::FastClickSpace;
}

void HudManager::AddClickEvent(Ref<Button> bt, Callback<> action, bool playSound)
{
    if (!bt)
        return GameDebug::LogError(Tag, "bt is null!");
    bt->OnClick({*this, [this, action, playSound] {
                     if (RefusesTaps())
                         return;
                     // Set only for accepted taps, so refused ones don't prolong the wait.
                     m_clickTime = FrameTime();
                     if (playSound)
                         GameAudioManager::PlaySound("sound_button1");
                     action();
                 }});
}

void HudManager::AddToggleEvent(Ref<Toggle> toggle, Callback<bool> clickFunction, bool playSound)
{
    if (!toggle)
        return GameDebug::LogError(Tag, "try append click event with null object!");
    toggle->OnChange.Add({*this, [this, clickFunction, playSound](bool on) {
                              // Toggles check fewer conditions than buttons and neither read nor
                              // set the click time.
                              if (IsUILocked() || m_lockEvent)
                                  return;
                              if (playSound)
                                  GameAudioManager::PlaySound("sound_button1");
                              Guarded(Tag, [&] { clickFunction(on); });
                          }});
}

void HudManager::LockEvent()
{
    lockObj->SetActive(m_lockEvent = true);
}

void HudManager::UnLockEvent()
{
    // Runs while m_lockEvent is still set, and only if the HUD ends up shown.
    if (IsActive())
        MergeApp::RealInstance().ExecUpExceptFlow();
    lockObj->SetActive(m_lockEvent = false);
}

} // namespace fernhill
