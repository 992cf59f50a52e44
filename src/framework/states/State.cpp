/*
 * Drives a state from its bundle requests to its running updates. Load resets the counts and calls
 * a start hook; each request then raises m_targetCount, and each arrival m_loadedCount. One of the
 * three update methods, chosen by GameApp's m_mainUpdate, tests whether the state may finish.
 * Update then hands Complete to the app's loader, which takes the flow through the hooks to
 * Complete, where the normal updates begin.
 */
#include "framework/states/State.h"

#include "engine/base/errors/PlayerError.h"
#include "engine/base/time/FrameTime.h"
#include "framework/app/AppLoader.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"

namespace fernhill {

namespace {

// Indexed by the number of a StateFlow, so the order must match the enum.
constexpr const char* FlowNames[] = {"None", "Loading", "Completing", "Complete", "ReLoad", "ReLoading"};

BundleService& Bundles()
{
    return GameApp::Instance->Bundles();
}

void FailWithBundle(const std::string& bundle)
{
    GameApp::Instance->Fail(ContentError(bundle + ".bundle"));
}

} // namespace

State::State(std::string className)
    : m_name(std::move(className)), m_ui(std::make_unique<StateUI>()), m_pool(std::make_unique<StateObjectPool>())
{
}

State::~State() = default;

GameObjectPool& State::StateObjectPool::Current()
{
    const Ref<State> state = GameApp::Instance ? GameApp::Instance->CurentState() : nullptr;
    if (state)
        return state->Pool();
    return *Instance;
}

Task<> State::OnReloadComplete()
{
    co_await NextFrame();
}
Task<> State::OnLoadComplete()
{
    co_await NextFrame();
}
Task<> State::OnAfterComplete()
{
    co_return;
}
Task<> State::OnUnLoad()
{
    co_await NextFrame();
}
void State::OnSubscribeBundleLoadComplete(const std::string&, int, int) {}

// Rounds up to fixed steps, where a limit itself belongs to the next one: 1.9 seconds give 1, 2
// give 5, 5 give 10, and 20 or more give 30. While Complete runs, the end isn't known yet and the
// present time stands in for it.
int State::TotalLoadTime() const
{
    const double seconds = (m_asyncCompleting ? FrameTime() : m_endLoadTime) - m_startLoadTime;
    if (seconds < 2)
        return 1;
    for (const int limit : {5, 10, 15, 20}) {
        if (seconds < limit)
            return limit;
    }
    return 30;
}

void State::ChangeFlow(StateFlow flow)
{
    m_flow = flow;
    GameDebug::DebugTrace(m_name, std::string("ChangeFlow:") + FlowNames[int(flow)]);
}

// ---- What it waits for

void State::SubscribeBundle(std::string bundle, bool autoLoadAtlas)
{
    SubscribeBundleWitchCondition(std::move(bundle), nullptr, autoLoadAtlas);
}

// Without a condition the bundle is always wanted. A condition is asked anew in each
// LoadSubscribeBundles.
void State::SubscribeBundleWitchCondition(std::string bundle, std::function<bool()> loadCondition, bool autoLoadAtlas)
{
    if (!IsSubscribed(bundle))
        m_subscribeBundles.push_back({autoLoadAtlas, std::move(bundle), std::move(loadCondition)});
}

bool State::IsSubscribed(std::string_view bundle) const
{
    return std::ranges::find(m_subscribeBundles, bundle, &StateBundle::bundle) != m_subscribeBundles.end();
}

void State::UnSubscribeBundle(std::string_view bundle)
{
    if (std::erase_if(m_subscribeBundles, [&](const StateBundle& entry) { return entry.bundle == bundle; }))
        GameDebug::Log(m_name, "cut subscribe bundle:" + std::string(bundle));
}

void State::UnLoadSubscribeBundle(std::string_view bundle, bool unSubscribe)
{
    if (!IsSubscribed(bundle))
        return;
    const std::string name(bundle); // may be the entry's own
    if (unSubscribe)
        UnSubscribeBundle(name);
    Bundles().UnLoad(name);
}

void State::UnLoadAllSubscribeBundle(bool unSubscribe)
{
    for (const StateBundle& entry : m_subscribeBundles)
        Bundles().UnLoad(entry.bundle);
    if (unSubscribe)
        m_subscribeBundles.clear();
}

void State::AddWaitBundleQueue(std::string needLoad, std::string needwait)
{
    // MustWait looks only at the first rule of a name, so a second one would be ignored without
    // notice.
    if (std::ranges::find(m_waitRules, needLoad, &WaitRule::bundle) != m_waitRules.end())
        throw GameError(m_name + ": " + needLoad + " already waits for another bundle");
    m_waitRules.push_back({std::move(needLoad), std::move(needwait)});
}

void State::CleanWaitBundleQueue()
{
    m_waitRules.clear();
    m_heldBack.clear();
}

void State::SetMinLoadTime(float time)
{
    m_waitTime = time;
    // The time counts from this call, not from the start of the load. Zero or less means no wait.
    m_waitEndTime = FrameTime() + time;
}

void State::SetLoadingFinishedCondition(std::function<bool()> condition)
{
    // A condition is dropped once it was true, so a later load has to set it again.
    m_loadingFinishedCondition.push_back(std::move(condition));
}

// ---- Bundles

int State::LoadSubscribeBundles()
{
    if (m_subscribeBundles.empty())
        GameDebug::Log(m_name, "当前没有订阅任何Bundle.");

    int onTheirWay = 0;
    for (const StateBundle& entry : m_subscribeBundles) {
        // A bundle that isn't wanted counts as done for the wait rules; otherwise those behind it
        // would be held back until something else loads it.
        if (entry.loadCondition && !entry.loadCondition()) {
            GameDebug::Log(m_name, "bundle:<color=yellow>" + entry.bundle + "</color> not need to load!");
            Release(entry.bundle);
        } else if (!Bundles().HasLoaded(entry.bundle)) {
            ++onTheirWay;
            if (MustWait(entry.bundle)) {
                // Counted now, because its later request passes no onStart. Without it the two
                // counts could match while it is still held back.
                m_heldBack.push_back(entry);
                ++m_targetCount;
            } else {
                Request(entry, {this, &State::CountPreLoad});
            }
        }
    }

    if (onTheirWay == 0) {
        // TestBlockLoading demands a target of at least 1, so an empty load counts one arrival
        // without a name.
        ++m_targetCount;
        GameApp::ExecNextFrame({*this, [this] { CountLoaded({}); }});
    }
    return onTheirWay;
}

void State::Request(const StateBundle& entry, Callback<const std::string&> onStart)
{
    Bundles().Load({.bundle = entry.bundle,
                    .autoLoadAtlas = entry.autoLoadAtlas,
                    .group = m_name,
                    .onStart = std::move(onStart),
                    .onLoaded = {this, &State::CountLoaded},
                    .onFailed = &FailWithBundle});
}

void State::CountPreLoad(const std::string&)
{
    ++m_targetCount;
}

// Only marks the followers as free; RequestReleased asks for them in a later Update.
void State::CountLoaded(const std::string& bundle)
{
    Release(bundle);
    ++m_loadedCount;
    OnSubscribeBundleLoadComplete(bundle, m_targetCount, m_loadedCount);
}

void State::Release(std::string_view bundle)
{
    // The mark stays until the rules are cleared, so it also holds for a bundle that was skipped
    // and never loads.
    for (WaitRule& rule : m_waitRules)
        rule.isReleased |= rule.waitsFor == bundle;
}

bool State::MustWait(std::string_view bundle) const
{
    const auto rule = std::ranges::find(m_waitRules, bundle, &WaitRule::bundle);
    // The last test covers a bundle that was there before this load and so never comes through
    // CountLoaded.
    return rule != m_waitRules.end() && !rule->isReleased && !Bundles().HasLoaded(rule->waitsFor);
}

void State::RequestReleased()
{
    const auto free =
        std::ranges::find_if(m_heldBack, [this](const StateBundle& entry) { return !MustWait(entry.bundle); });
    if (free == m_heldBack.end())
        return;
    // Moved out first, since the erase destroys the entry that Request still has to read.
    const StateBundle entry = std::move(*free);
    m_heldBack.erase(free);
    Request(entry, {}); // it was counted when it was held back
}

// ---- Loading and updates

void State::Load(bool isFirstLoad)
{
    // Reset ahead of the start hook, so that what is requested there counts from zero.
    m_loadedCount = m_targetCount = 0;
    m_startLoadTime = FrameTime();
    ChangeFlow(StateFlow::Loading);
    m_isStateLoadingComplete = false;
    m_isFirstLoad = isFirstLoad;
    isFirstLoad ? OnFirstLoadStart() : OnSecondLoadStart();
}

// Keeps the bundle counts, unlike Load. Those of a finished load are equal, so a reload that
// requests nothing waits only for the least time and the conditions; new requests add to the
// counts.
void State::ReLoad()
{
    m_startLoadTime = FrameTime();
    ChangeFlow(StateFlow::ReLoading);
    m_isStateLoadingComplete = false;
    OnSecondLoadStart();
    m_isFirstLoad = false;
}

void State::Update()
{
    RequestReleased();
    if (m_isStateLoadingComplete) {
        const bool isLoading = m_flow == StateFlow::Loading || m_flow == StateFlow::ReLoading;
        // Complete takes several frames, and the flow may still be Loading in the first of them;
        // m_asyncCompleting keeps a second one from starting. A state that has loaded but isn't
        // the current one waits here.
        if (isLoading && !m_asyncCompleting && GameApp::Instance->CurentState() == this)
            GameApp::m_loader->Need(Complete());
        if (IsComplete())
            OnUpdate();
    } else {
        if (GameApp::Instance->m_mainUpdate == GameApp::MainUpdate::Update)
            TestBlockLoading();
        OnLoadingUpdate();
    }
    m_pool->Update();
}

void State::FixUpdate()
{
    // Unlike Update, this goes on with the loading hook while the completion hooks run, until the
    // flow is Complete. LateUpdate does the same.
    if (IsComplete())
        return OnFixUpdate();
    if (GameApp::Instance->m_mainUpdate == GameApp::MainUpdate::FixUpdate)
        TestBlockLoading();
    OnLoadingFixUpdate();
}

void State::LateUpdate()
{
    if (IsComplete())
        return OnLateUpdate();
    if (GameApp::Instance->m_mainUpdate == GameApp::MainUpdate::LateUpdate)
        TestBlockLoading();
    OnLoadingLateUpdate();
}

// All counted bundles are there, the least time has passed, and each condition was true once.
void State::TestBlockLoading()
{
    // Zero of zero doesn't count, as it also holds right after Load, before anything was
    // requested. With 3 requested and 2 loaded the state waits; with 3 and 3 it goes on.
    const bool isLoaded = m_targetCount >= 1 && m_targetCount == m_loadedCount;
    const bool hasWaited = m_waitTime <= 0 || FrameTime() > m_waitEndTime;
    if (!isLoaded || !hasWaited)
        return;
    auto& conditions = m_loadingFinishedCondition;
    // Stops at the first condition that is false. Of true, false, true the first is dropped, and
    // the third isn't asked before the second holds.
    while (!conditions.empty() && conditions.front()())
        conditions.erase(conditions.begin());
    m_isStateLoadingComplete = conditions.empty();
}

Task<> State::Complete()
{
    GameApp& app = *GameApp::Instance;
    m_asyncCompleting = true;
    if (dynamic_cast<IEnterState*>(this))
        co_await Until([&app] { return app.IsCoreLoaded(); });
    // Has to be asked before ChangeFlow below overwrites the flow.
    if (m_flow == StateFlow::ReLoading)
        co_await OnReloadComplete();
    co_await app.UnLoadPreState();

    ChangeFlow(StateFlow::Completing);
    co_await OnLoadComplete();
    ChangeFlow(StateFlow::Complete);
    if (GameApp::Net() == GameApp::NetState::Wifi)
        Bundles().StartPreDownload(m_name);
    co_await OnAfterComplete();

    // No await lies between this line and the next, so TotalLoadTime can't meet a cleared flag
    // with the old end time.
    m_asyncCompleting = false;
    m_endLoadTime = FrameTime();
    GameDebug::DebugTrace(m_name, "LoadComplete:" + ToText(m_endLoadTime - m_startLoadTime));
}

} // namespace fernhill
