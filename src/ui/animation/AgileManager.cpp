/*
 * Prepares the layer for flying things, makes the builders and drives what waits for its time. The
 * state is static: m_list holds modes waiting for their delay, m_agileTimeActions the timed
 * callbacks, and Update has to keep running to serve both. The factories start nothing; that takes
 * a Play on the builder.
 */
#include "ui/animation/AgileGroups.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "ui/animation/AgileDB.h"

namespace fernhill {

namespace {

constexpr int BandSize = 1000;
constexpr double QuietTime = 1; // seconds, after which a band begins anew

} // namespace

// --- Set-up

Task<> AgileManager::Init()
{
    co_await AgileDB::Load();
    // Looked at only after the wait, so that of two overlapping calls the later one finds the
    // panel of the first. The panel is set after all checks, so a failed set-up can be tried
    // again.
    if (m_agileGamePanel)
        co_return;

    World& world = World::Current();
    const Ref<Node> layer = world.Find("Agile");
    if (!layer)
        throw GameError("Agile node not found!");
    const Ref<Node> eye = world.Find("AgileCamera");
    agileCamera = eye ? eye->Get<Camera>() : nullptr;
    if (!agileCamera)
        throw GameError("AgileCamera not found!");
    const Ref<Node> panel = GameBundleManager::GetPrefab("TweenAnimationPanel");
    if (!panel)
        throw GameError("TweenAnimationPanel not found!");

    Node& copy = panel->Copy(layer);
    copy.SetActive(true);
    SetLayer(layer, world.LayerIndex("Agile"));
    if (const Ref<Canvas> canvas = copy.Get<Canvas>())
        canvas->SetCamera(agileCamera);
    m_agileGamePanel = copy;
    m_lastOrderChangeTime = -HUGE_VAL;
}

void AgileManager::PreloadAgileObjects()
{
    if (!m_agileGamePanel)
        return;
    for (const char* source : {"AgileSprite", "AgileObject"})
        State::StateObjectPool::Current().PreLoadGameObject(m_agileGamePanel->FindPath(source), 5, m_agileGamePanel,
                                                            GameObjectPool::CacheLevel::NoRelease,
                                                            GameObjectPool::BackPoolMode::Hide);
}

// --- What can be played

std::shared_ptr<AgileManager::Mode1Agile> AgileManager::Mode1(std::string agile)
{
    return std::make_shared<Mode1Agile>(std::move(agile));
}

std::shared_ptr<AgileManager::Mode2Agile> AgileManager::Mode2(std::string agile, Ref<Node> target)
{
    return std::make_shared<Mode2Agile>(std::move(agile), target);
}

std::shared_ptr<AgileManager::Mode3Agile> AgileManager::Mode3(std::string agile, Ref<Node> target)
{
    return std::make_shared<Mode3Agile>(std::move(agile), target);
}

std::shared_ptr<AgileManager::Mode1Group> AgileManager::Mode1s(std::string agile, int count)
{
    return std::make_shared<Mode1Group>(std::move(agile), count);
}

std::shared_ptr<AgileManager::Mode2Group> AgileManager::Mode2s(std::string agile, std::vector<Ref<Node>> targets)
{
    return std::make_shared<Mode2Group>(std::move(agile), std::move(targets));
}

// --- Every frame

void AgileManager::Update()
{
    const double now = FrameTime();
    // A mode made at 10 with a delay of 0.5 starts in the first frame later than 10.5.
    const auto isOver = [now](const auto& mode) { return now > mode->m_startTime + mode->m_delay; };
    for (const auto& mode : TakeIf(m_list, isOver))
        mode->PlayAfterDelay();

    for (size_t i = 0; i < m_agileTimeActions.size();) { // actions may add new ones and end all
        if (!IsDue(m_agileTimeActions[i])) {
            ++i;
            continue;
        }
        // Taken out before the call, since the action may grow or clear the list and so invalidate
        // references into it. The index stays, as the next action has moved up to it; new ones
        // stand at the end and are still looked at in this pass.
        const TimeAction due = std::move(m_agileTimeActions[i]);
        m_agileTimeActions.erase(m_agileTimeActions.begin() + ptrdiff_t(i));
        Guarded("Agile", [&] { due.action(due.obj); });
    }
}

// A dead callback counts as due even before its time, so that Update removes it. A condition is
// asked only once the time has come.
bool AgileManager::IsDue(const TimeAction& action)
{
    if (!action.action.Alive())
        return true; // nobody waits for it any more
    bool isDue = FrameTime() >= action.execTime;
    if (isDue && action.condition)
        Guarded("Agile", [&] { isDue = action.condition(); });
    return isDue;
}

// Each round starts what waits and ends what moves. If each arrival starts one more flight, a
// chain of three takes three rounds; after ten rounds the rest is left as it is. Timed actions
// stay in their list.
void AgileManager::FinishAll()
{
    // What arrives may start the next one; some never rest.
    for (int round = 0; round < 10 && (!m_list.empty() || IsPlaying()); ++round) {
        for (const auto& mode : std::exchange(m_list, {}))
            mode->PlayAfterDelay();
        UIAgileObject::StopAll();
    }
}

void AgileManager::StopAll()
{
    // Unlike in FinishAll, waiting modes are discarded unplayed, and the timed actions go with
    // them.
    for (const auto& mode : std::exchange(m_list, {}))
        mode->m_orders.onAll.Drop();
    m_agileTimeActions.clear();
    UIAgileObject::StopAll();
}

int AgileManager::GetDefaultAgileOrder(AgileOrder band)
{
    const int index = std::clamp(int(band), 0, int(AgileOrder::Max) - 1), first = index * BandSize;
    int& order = m_orders[size_t(index)];
    const double now = FrameTime();
    // After more than a second of quiet Top gives 2000, and calls that follow closely give 2001,
    // 2002 and so on. Each call restarts the quiet time. A count that has reached 3000 goes on
    // with 2001.
    if (now - m_lastOrderChangeTime > QuietTime)
        order = first;
    else
        order = (order >= first + BandSize ? first : order) + 1;
    m_lastOrderChangeTime = now;
    return order;
}

} // namespace fernhill
