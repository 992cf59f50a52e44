#pragma once

#include "bundles/GameObjectPool.h"
#include "framework/states/State.h"

namespace fernhill {

// A state's pool of template copies: effects, flying icons and other short-lived nodes.
class State::StateObjectPool : public GameObjectPool {
public:
    static GameObjectPool& Current(); // the current state's pool; the global one without a state

    using GameObjectPool::CreatePrefab;
    Ref<Node> CreatePrefab(std::string_view prefabName, CacheLevel level, bool logError = true)
    {
        return CreatePrefab(prefabName, {}, level, logError);
    }

    void Dispose(Ref<Node> copy) { FreeToDispose(copy); }
    void Dispose() { DisposeAll(); }
    void Update() { PoolUpdate(); }
};

} // namespace fernhill
