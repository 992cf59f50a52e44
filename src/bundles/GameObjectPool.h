#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

#include <deque>
#include <memory>
#include <unordered_map>

namespace fernhill {

// Keeps copies of nodes for reuse, so that effects, list cells and windows aren't built again and again. A copy is
// taken from its source and returned with BackToPool; one that was only deactivated is reclaimed automatically.
// Every state has a pool of its own; windows share `Instance`.
class GameObjectPool {
public:
    enum class CacheLevel {
        NoCache,   // a plain copy that the pool forgets
        Cache5min, // these all stay until the pool ends
        Cache10min,
        Cache30min,
        NoRelease, // is not reclaimed when it is deactivated
        NoRefrence,
    };
    enum class BackPoolMode {
        None, // stays switched on
        Hide,
        Active,      // stays switched on
        HideReset,   // its children are reset to the source's when it is next taken
        ActiveReset, // the same at once, and it stays switched on
    };

    static const std::unique_ptr<GameObjectPool> Instance;

    GameObjectPool() = default;
    ~GameObjectPool() { DisposeAll(); }
    GameObjectPool(const GameObjectPool&) = delete;
    GameObjectPool& operator=(const GameObjectPool&) = delete;

    // A copy beside the source and placed like it, switched on. A copy of a copy belongs to the first source.
    Ref<Node> CreateObject(Ref<Node> source, CacheLevel level);
    // A copy of a template from the bundles; none when there is no such template.
    Ref<Node> CreatePrefab(std::string_view name, Ref<Node> parent = {}, CacheLevel level = CacheLevel::NoRelease,
                           bool logError = true);

    void BackToPool(Ref<Node> copy, BackPoolMode mode = BackPoolMode::Hide); // destroys a node from elsewhere
    void FreeToDispose(Ref<Node> copy);                                      // destroys a copy of this pool only
    bool IsCacheObject(Ref<Node> node) const;

    // Call once a frame. Every half second it reclaims deactivated copies that were taken at least a second ago,
    // and forgets destroyed ones.
    void PoolUpdate();
    void DisposeAll();

    size_t Size() const { return m_copies.size(); } // copies it keeps, in use and free

    // --- Nobody uses these yet: for a list that must not stutter when it first opens.
    void PreLoadGameObject(Ref<Node> source, int count, Ref<Node> parent, CacheLevel level, BackPoolMode mode);
    void PreLoadPrefab(std::string_view name, Ref<Node> parent, int count);

private:
    struct Source {
        Ref<Node> node;
        std::deque<int> free; // ids of copies, oldest first
    };
    struct CacheObject {
        Ref<Node> node;
        int source; // its id
        CacheLevel level;
        double usingStartTime;
        bool inUse = true;
        BackPoolMode lastFreeMode = BackPoolMode::None;
    };

    Ref<Node> Take(Node& source, Ref<Node> parent, CacheLevel level);
    CacheObject* Find(const Ref<Node>& node);
    void Forget(int copy);

    std::unordered_map<int, Source> m_sources;     // by id
    std::unordered_map<int, CacheObject> m_copies; // by id
    double m_lastSweep = 0;
    std::vector<int> m_dead; // used within a sweep
    std::vector<Ref<Node>> m_idle;
};

} // namespace fernhill
