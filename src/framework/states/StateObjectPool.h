#pragma once

#include "bundles/GameObjectPool.h"
#include "framework/states/State.h"

namespace fernhill {

// A state's own copies of templates: effects, flying things, whatever is made again and again.
class State::StateObjectPool : public GameObjectPool {
public:
    static GameObjectPool& Current(); // of the state that the game is in; the windows' one while there is none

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
