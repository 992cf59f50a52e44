/*
 * Runs a window's life from binding its node through showing and hiding to its destruction. Show
 * and Hide each begin a turn, call hooks and callbacks and start an animation, whose end comes
 * back through OnPlayOver and completes the state; without animation the state is completed
 * directly. A hook may itself show, hide or destroy the window, so the code after it compares turn
 * numbers and stops when a newer turn has taken over. m_due holds the hook, OnShowOver or
 * OnHideOver, that a turn still owes.
 */
#include "ui/windows/UIWindow.h"

#include "bundles/GameObjectPool.h"
#include "bundles/VariantAtlasUtils.h"
#include "engine/base/time/FrameTime.h"
#include "framework/helpers/GameDebug.h"
#include "ui/screen/WideWindow.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill {

namespace {

void FitToScreen(const Node& window)
{
    if (const Ref<WideWindow> band = window.Get<WideWindow>())
        band->Fit();
}

} // namespace

UIWindow::UIWindow() = default;
UIWindow::~UIWindow() = default;

float UIWindow::ActiveDuration() const
{
    const double end = Activite() ? FrameTime() : m_endActiveTime;
    return float(end - m_startActiveTime);
}

bool UIWindow::IsTestMode() const
{
    return m_windowAnimation && m_windowAnimation->IsTestMode();
}

void UIWindow::Bind(Ref<Node> windowObject, std::string windowName, Ref<Camera> camera)
{
    m_camera = GetRenderCamera() ? GetRenderCamera() : camera;
    transform = windowObject;
    transform->SetActive(true);
    m_id = transform->Id();
    m_name = std::move(windowName);
    m_windowAnimation = transform->Get<UIWindowAnimation>();
    if (!m_windowAnimation)
        throw GameError("Please Add script UIWindowAnimation!");

    const std::string path = GetPrefabRenderNodePath();
    Log("<color=green>RenderNode:" + path + "</color>");
    transform->SetParent(UIWindowManager::Instance->RenderNode(path), Keep::Local);
    transform->SetActive(false);
    if (path != "UI/Normal") // those places have layouts of their own for landscape screens
        transform->GetOrAdd<WideWindow>();

    for (const std::string& child : FindChildren(transform))
        LogError("cloud not found " + child);
    for (const Ref<Button>& button : NamedChildren<Button>())
        GuardClicks(*button);
    Hook([&] { OnCreate(); });

    m_windowAnimation->BindWindow();
    m_windowAnimation->OnWindowPlayOver.Add({this, &UIWindow::OnPlayOver});
    m_windowAnimation->OnAllComplete({this, [this] { OnRootAnimationOver(); }});
    LockEvent();
}

// ---- Turns

int UIWindow::BeginTurn(UIWindowState state)
{
    m_state = state;
    m_isPreparing = false;
    // A higher number makes the older turns stale: if Show is turn 4 and its OnPreShow calls Hide,
    // that begins turn 5, and Show sees the mismatch and returns without touching the state.
    return ++m_turn;
}

bool UIWindow::Hook(int turn, const std::function<void()>& work)
{
    try {
        work();
    } catch (const std::exception& error) {
        GameDebug::LogError("UIWindowManager", m_name + error.what());
    }
    // A logged exception doesn't count as an interruption: the result is still true unless the
    // turn has changed.
    return m_turn == turn;
}

void UIWindow::SetStateCallBack(UIWindowState state, Callback<> callback)
{
    Callback<>& stored = m_customerCallBacks[state];
    if (stored)
        GameDebug::LogError("UIWindowManager", m_name + "  state:" + std::string(EnumName(state)) +
                                                   "callback add more than one times, only the last one available");
    stored = std::move(callback);
}

bool UIWindow::RunStateCallBack(int turn)
{
    return Hook(turn, [&] { SafeCall(m_customerCallBacks[m_state]); });
}

bool UIWindow::TellState(int turn)
{
    return Hook(turn, [&] { UIWindowManager::Instance->WindowStateChange(*this); });
}

bool UIWindow::SettleOver()
{
    // Cleared before the hook runs, so a Show or Hide called from inside it can't run it a second
    // time.
    const Over due = std::exchange(m_due, Over::None);
    if (due == Over::Show)
        return Hook([&] { OnShowOver(); });
    if (due == Over::Hide) {
        if (!Hook([&] { OnHideOver(); }))
            return false;
        if (m_state == UIWindowState::Hide) // otherwise it is shown again, and has its new mode already
            m_showMode = WindowMode::None;
    }
    return true;
}

// ---- Showing

void UIWindow::Show(bool withAnim)
{
    if (Activite() || m_state == UIWindowState::Destory)
        return;
    transform->SetAsLastSibling();
    transform->GetOrAdd<CanvasGroup>().SetBlocksTouches(true);
    // A hide that was cut short still owes OnHideOver, which has to run before the new show
    // begins.
    if (!SettleOver())
        return;

    const int turn = BeginTurn(UIWindowState::Showing);
    // Set before the first hook: if that hook hides the window, Hide still runs OnShowOver first,
    // so the two hooks stay paired.
    m_due = Over::Show;
    if (!RunStateCallBack(turn) || !Hook(turn, [&] { OnPreShow(); }))
        return;
    ClearParticles();
    if (!TellState(turn))
        return;
    LockEvent();
    if (transform->IsActive()) // it was still hiding, so switching it on doesn't start them
        EachParticles([](Particles& particles) {
            if (particles.PlaysOnEnable())
                particles.Play();
        });
    transform->SetActive(true);
    VariantAtlasUtils::PrefetchSprites(*transform);
    FitToScreen(*transform);
    if (m_turn == turn)
        Start(GoOnShowing(turn, withAnim));
}

Task<> UIWindow::GoOnShowing(int turn, bool withAnim)
{
    Task<> prepared;
    Hook([&] { prepared = OnPreShowAsync(); });
    // While this is set, OnPlayOver and OnRootAnimationOver ignore the ends of animations, so the
    // state can't become Show before the content is ready.
    if (m_turn == turn && prepared && !prepared.IsDone())
        m_isPreparing = true;
    if (prepared)
        co_await Until([&] { return prepared.IsDone(); }); // also when it was cancelled
    // Tested before the flag is cleared, since a newer turn may be preparing and the flag is then
    // its own.
    if (m_turn != turn)
        co_return;
    m_isPreparing = false;
    if (prepared) {
        // If Result throws, Hook logs the error and the window is shown all the same.
        Hook([&] { prepared.Result(); });
        FitToScreen(*transform);
    }
    if (withAnim) {
        Hook([&] { m_windowAnimation->Play(UIWindowAnimationType::Show); });
        co_return;
    }
    m_state = UIWindowState::Show;
    Hook([&] { m_windowAnimation->JumpTo(UIWindowAnimationType::Show); }); // it may still stand as its hide left it
    UnLockEvent();
    if (!SettleOver())
        co_return;
    EachParticles([](Particles& particles) { particles.Play(); });
    TellState(turn);
}

// ---- Hiding

void UIWindow::Hide(bool withAnim)
{
    // Comes first, so that a mismatch throws while nothing has changed yet.
    CheckModes();
    if (m_state == UIWindowState::Hide || m_state == UIWindowState::Hiding || m_state == UIWindowState::Destory)
        return;
    if (!SettleOver())
        return;

    const int turn = BeginTurn(UIWindowState::Hiding);
    m_due = Over::Hide;
    transform->GetOrAdd<CanvasGroup>().SetBlocksTouches(false);
    if (!RunStateCallBack(turn))
        return;
    EachParticles([](Particles& particles) { particles.Stop(true); });
    if (!Hook(turn, [&] { OnPreHide(); }) || !TellState(turn))
        return;
    LockEvent();
    if (withAnim) {
        Hook([&] { m_windowAnimation->Play(UIWindowAnimationType::Hide); });
        return;
    }
    m_state = UIWindowState::Hide;
    if (SettleOver())
        TellState(turn);
}

void UIWindow::CheckModes() const
{
    const bool wasNormal = m_showMode == WindowMode::Normal;
    const bool isNormal = m_hideMode == WindowMode::Normal;
    // What was shown as Normal must be hidden as Normal, and what was shown in another mode must
    // not be; a window without a show mode passes. The message names the matching call: Hide for
    // Normal, ClosePop for the rest.
    if (m_showMode == WindowMode::None || wasNormal == isNormal)
        return;
    throw GameError(m_name + " 的显示和隐藏不匹配 ShowMode:" + std::string(EnumName(m_showMode)) +
                    " HideMode:" + std::string(EnumName(m_hideMode)) + " 应调用GameApp.Instance.CurentState.UI." +
                    (wasNormal ? "Hide" : "ClosePop"));
}

// ---- The ends of animations

void UIWindow::OnPlayOver()
{
    if (m_isPreparing)
        return;
    const int turn = m_turn;
    const double now = FrameTime();
    switch (m_state) {
    case UIWindowState::Showing:
        ++m_showCount;
        m_startActiveTime = now;
        // Set before RunStateCallBack, which picks the callback by the current state, here the one
        // for Show.
        m_state = UIWindowState::Show;
        UnLockEvent();
        if (!Hook(turn, [&] { m_windowAnimation->Play(UIWindowAnimationType::Idle); }) || !RunStateCallBack(turn))
            return;
        if (SettleOver())
            TellState(turn);
        break;
    case UIWindowState::Hiding:
        m_state = UIWindowState::Hide;
        m_endActiveTime = now;
        if (!RunStateCallBack(turn))
            return;
        // The origin is kept when a hook has begun a new turn, as it may belong to that one.
        if (SettleOver() && TellState(turn))
            m_popFrom = nullptr;
        break;
    case UIWindowState::Show: Hook([&] { OnIdleOver(); }); break;
    default: break;
    }
}

void UIWindow::OnRootAnimationOver()
{
    if (m_state == UIWindowState::Hiding)
        Hook([&] { OnWindowHideOver(); });
    else if (m_state == UIWindowState::Showing && !m_isPreparing)
        Hook([&] { OnWindowShowOver(); });
}

// ---- Frames and the end

void UIWindow::Update()
{
    if (Activite())
        Hook([&] { OnUpdate(); });
    // The second half of DestoryWindow: the node is freed here and not there, so a destroyed
    // window needs one more Update. Once transform is empty, later updates skip this.
    if (m_state == UIWindowState::Destory && transform) {
        GameObjectPool::Instance->FreeToDispose(transform);
        if (transform) // a node that was given to this window
            transform->Destroy();
    }
}

void UIWindow::DestoryWindow()
{
    if (m_state == UIWindowState::Destory)
        return;
    // Also stops a show that still waits for its preparation, as GoOnShowing then finds a newer
    // turn.
    const int turn = BeginTurn(UIWindowState::Destory);
    if (transform)
        transform->SetActive(false);
    RunStateCallBack(turn);
    Hook([&] { OnDestroy(); });
}

// ---- Particles

// The window's effects start with its content, not with what is left of the last time.
void UIWindow::ClearParticles()
{
    const bool hasLost = std::any_of(m_uiParticles.begin(), m_uiParticles.end(), [](const auto& p) { return !p; });
    if (!m_knowsParticles || hasLost) {
        m_knowsParticles = true;
        // Inactive nodes are included because Show calls this before it switches the window on.
        // Effects whose own node is off are then dropped, and the list is reused until one of its
        // entries is lost.
        m_uiParticles = transform->GetAllInChildren<Particles>(Inactive::Include);
        std::erase_if(m_uiParticles, [](const Ref<Particles>& p) { return !p->GetNode().IsActive(); });
    }
    EachParticles([](Particles& particles) { particles.Stop(true); });
}

void UIWindow::EachParticles(void (*use)(Particles&))
{
    for (const Ref<Particles>& particles : m_uiParticles) {
        if (particles && particles->GetNode().IsActive())
            use(*particles);
    }
}

// ---- Modes

std::shared_ptr<UIWindowManager::IMode>& UIWindow::ModeSlot() const
{
    // typeid gives the dynamic type, so all windows of one class share a slot, which is created
    // empty on first use. In a constructor it would yield the class under construction instead.
    return UIWindowManager::Instance->m_uiModes[typeid(*this)];
}

bool UIWindow::IsPopFrom(std::string_view name) const
{
    // Two windows that replace each other again and again come from each other.
    std::set<const UIWindow*> seen;
    // Starts with the window itself, so its own name counts. If A came from B and B from A, the
    // search visits A and B and ends with false when it meets A again.
    for (const UIWindow* window = this; window && seen.insert(window).second; window = window->m_popFrom.Get()) {
        if (window->m_name == name)
            return true;
    }
    return false;
}

} // namespace fernhill
