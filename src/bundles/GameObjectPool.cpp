/*
 * Hands out copies of nodes and takes them back for reuse. m_sources maps a source's id to its
 * node and its queue of free copies; m_copies maps a copy's id to its state. Take reuses the copy
 * that has been free longest or makes a new one, BackToPool queues it again, and PoolUpdate
 * collects copies that their users dropped. A copy stands in a queue only while it is not in use.
 * Switching a node off can run code that calls the pool again, so the order of steps matters.
 */
#include "bundles/GameObjectPool.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/time/FrameTime.h"
#include "engine/scene/RectTransform.h"

namespace fernhill {

namespace {

constexpr double SweepEvery = 0.5; // seconds
constexpr double LeastUse = 1;     // after its take, a copy that is off was given up by its user

bool StaysOn(GameObjectPool::BackPoolMode mode)
{
    return mode != GameObjectPool::BackPoolMode::Hide && mode != GameObjectPool::BackPoolMode::HideReset;
}

void PlaceLike(Node& node, const Node& other)
{
    node.SetScale(other.Scale());
    node.SetAngles(other.Angles());
    node.SetPosition(other.Position());
    if (node.Rect() && other.Rect()) // what hangs on its parent keeps its offset, not its place
        node.Rect()->SetAnchoredPosition(other.Rect()->AnchoredPosition());
}

void PlaceAtOrigin(Node& node)
{
    node.SetScale(1);
    node.SetAngles({});
    node.SetPosition({});
}

// Children are matched by their index; the root's own place comes with the take.
void ResetBelow(Node& copy, const Node& source)
{
    for (size_t i = 0; i < source.ChildCount(); ++i) {
        const Ref<Node> from = source.Child(i), to = copy.Child(i);
        // A copy that has lost children keeps the rest as it is; children beyond the source's
        // count are not touched.
        if (!to)
            return;
        PlaceLike(*to, *from);
        to->SetActive(from->IsActive());
        ResetBelow(*to, *from);
    }
}

} // namespace

const std::unique_ptr<GameObjectPool> GameObjectPool::Instance = std::make_unique<GameObjectPool>();

Ref<Node> GameObjectPool::CreateObject(Ref<Node> source, CacheLevel level)
{
    // Templates lie below an inactive node, so their copies become roots instead of siblings.
    const Ref<Node> copy = Take(*source, GameBundleManager::IsTemplate(*source) ? nullptr : source->Parent(), level);
    copy->SetActive(true);
    return copy;
}

Ref<Node> GameObjectPool::CreatePrefab(std::string_view name, Ref<Node> parent, CacheLevel level, bool logError)
{
    const Ref<Node> source = GameBundleManager::GetPrefab(name);
    if (!source) {
        if (logError)
            Log::Error("Pool", " res " + std::string(name) + " not exist!");
        return {};
    }
    const Ref<Node> copy = Take(*source, parent, level);
    if (parent)
        PlaceAtOrigin(*copy);
    copy->SetActive(true);
    return copy;
}

// A copy that is placed like its source, but perhaps not switched on.
Ref<Node> GameObjectPool::Take(Node& source, Ref<Node> parent, CacheLevel level)
{
    if (level == CacheLevel::NoCache)
        return source.Copy(parent);

    // A copy of a copy in use is filed under the first source: if B was made from A, a request for
    // B takes a free copy of A, placed like B, and it later returns to A's queue.
    const CacheObject* const copied = Find(source);
    const int key = copied && copied->inUse ? copied->source : source.Id();
    Source& home = m_sources.try_emplace(key, Source{source, {}}).first->second;
    while (!home.free.empty()) {
        const int id = home.free.front();
        home.free.pop_front();
        CacheObject& free = m_copies.at(id);
        const Ref<Node> copy = free.node;
        // The node was destroyed outside the pool; drop its entry and try the next free one.
        if (!copy) {
            m_copies.erase(id);
            continue;
        }
        free.inUse = true;
        free.usingStartTime = FrameTime();
        const bool isReset = free.lastFreeMode == BackPoolMode::HideReset;
        // Without a parent a reused copy stays below the one it had.
        if (parent && copy->Parent() != parent)
            copy->SetParent(parent, Keep::Local);
        PlaceLike(*copy, source);
        // HideReset left the children as they were, so they are reset now; ActiveReset did it on
        // return, as such a copy stays switched on.
        if (isReset && home.node)
            ResetBelow(*copy, *home.node);
        return copy;
    }

    const Ref<Node> copy = source.Copy(parent);
    m_copies[copy->Id()] = {copy, key, level, FrameTime()};
    return copy;
}

void GameObjectPool::BackToPool(Ref<Node> copy, BackPoolMode mode)
{
    CacheObject* const known = Find(copy);
    if (!known) {
        if (copy)
            copy->Destroy();
        return;
    }
    // Cleared before SetActive, so that a return from inside the hooks stops at the test below and
    // the id enters the queue once.
    const bool wasInUse = std::exchange(known->inUse, false);
    copy->SetActive(StaysOn(mode)); // its hooks may return, dispose or destroy it as well
    if (!wasInUse || Find(copy) != known)
        return;
    known->lastFreeMode = mode;
    const auto home = m_sources.find(known->source);
    if (home == m_sources.end())
        return; // its source is gone, so PoolUpdate will destroy it
    home->second.free.push_back(copy->Id());
    if (const Ref<Node> source = home->second.node; source && mode == BackPoolMode::ActiveReset)
        ResetBelow(*copy, *source);
}

void GameObjectPool::FreeToDispose(Ref<Node> copy)
{
    if (!Find(copy))
        return;
    Forget(copy->Id());
    copy->Destroy();
}

bool GameObjectPool::IsCacheObject(Ref<Node> node) const
{
    return node && m_copies.contains(node->Id());
}

GameObjectPool::CacheObject* GameObjectPool::Find(const Ref<Node>& node)
{
    const auto found = node ? m_copies.find(node->Id()) : m_copies.end();
    return found == m_copies.end() ? nullptr : &found->second;
}

void GameObjectPool::Forget(int copy)
{
    const auto known = m_copies.find(copy);
    // The copy must be known here. Only a free one can stand in its source's queue, so one in use
    // needs no search.
    if (const auto home = m_sources.find(known->second.source); home != m_sources.end() && !known->second.inUse)
        std::erase(home->second.free, copy);
    m_copies.erase(known);
}

void GameObjectPool::PreLoadPrefab(std::string_view name, Ref<Node> parent, int count)
{
    std::vector<Ref<Node>> copies;
    for (int i = 0; i < count; ++i)
        copies.push_back(CreatePrefab(name, parent));
    // Returned only after the last was taken: returned one by one, the same copy would be taken
    // again each time. With two already free, a count of 3 makes one new copy.
    for (const Ref<Node>& copy : copies)
        BackToPool(copy);
}

void GameObjectPool::PreLoadGameObject(Ref<Node> source, int count, Ref<Node> parent, CacheLevel level,
                                       BackPoolMode mode)
{
    std::vector<Ref<Node>> copies;
    for (int i = 0; i < count; ++i) {
        copies.push_back(Take(*source, parent, level));
        copies.back()->SetActive(true);
    }
    for (const Ref<Node>& copy : copies)
        BackToPool(copy, mode);
}

void GameObjectPool::PoolUpdate()
{
    const double now = FrameTime();
    if (m_copies.empty() || std::abs(now - m_lastSweep) <= SweepEvery)
        return;
    m_lastSweep = now;

    // Copies without their source will never be taken again.
    std::erase_if(m_sources, [](const auto& source) { return !source.second.node; });
    // Only collects, as returning or disposing would change m_copies during the loop. A copy in
    // use counts as given up after more than LeastUse: taken at 10.0 and switched off, it is left
    // alone at 10.6 and returned at 11.2. A free one goes when it is off and its source has left
    // the pool.
    for (const auto& [id, copy] : m_copies) {
        if (!copy.node)
            m_dead.push_back(id);
        else if (copy.inUse ? copy.level != CacheLevel::NoRelease && now - copy.usingStartTime > LeastUse &&
                                  !copy.node->IsActiveInTree()
                            : !copy.node->IsActive() && !m_sources.contains(copy.source))
            m_idle.push_back(copy.node);
    }
    for (const int id : m_dead)
        Forget(id);
    m_dead.clear();
    for (const Ref<Node>& copy : m_idle) {
        const CacheObject* const known = Find(copy);
        // Asked anew, since handling an earlier copy may have changed this one; FreeToDispose
        // ignores a copy that is no longer known.
        if (known && known->inUse)
            BackToPool(copy);
        else
            FreeToDispose(copy);
    }
    m_idle.clear();
}

void GameObjectPool::DisposeAll()
{
    m_sources.clear();
    // The map is moved out first, so that code run by Destroy finds an empty pool and cannot
    // change the map under this loop.
    for (const auto& [id, copy] : std::exchange(m_copies, {})) {
        if (copy.node)
            copy.node->Destroy();
    }
}

} // namespace fernhill
