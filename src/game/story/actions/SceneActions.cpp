#include "game/story/actions/Actions.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/SceneItemManager.h"
#include "game/city/map/effects/MapEffectTargets.h"
#include "game/core/util/Util.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

namespace {

// ---- Objects and effects

class FsmMapAnimation final : public InstantAction {
    int group = 0;
    Var<Ref<Node>> prefab, storeObject;
    DESCRIBED(FsmMapAnimation, void, group, prefab, storeObject)

    void Run() override
    {
        Node& building = BuildingObjectManager::Instance->GetBuildingObject(group)->GetNode();
        storeObject.Set(Util::CopyObject(prefab.Get(), building));
    }
};

// Particles on the map are always on.
class FsmMapParticleEnable final : public InstantAction {
    bool open = false;
    DESCRIBED(FsmMapParticleEnable, void, open)

    void Run() override {}
};

class SceneItemVisible final : public InstantAction {
    std::string name;
    bool visible = false;
    DESCRIBED(SceneItemVisible, void, name, visible)

    void Run() override
    {
        if (visible)
            SceneItemManager::Instance->Load(name);
        else
            SceneItemManager::Instance->Unload(name);
    }
};

// Places an effect at the map's anchor of its name; without such an anchor nothing happens.
class FsmLoadEffect final : public InstantAction {
    Var<Ref<Node>> effectObject, storeResult;
    std::string effectName;
    DESCRIBED(FsmLoadEffect, void, effectObject, effectName, storeResult)

    void Run() override
    {
        const Ref<MapEffectTargets> targets = MapEffectTargets::Instance;
        const std::string name = effectName.empty() ? effectObject.Get()->Name() : effectName;
        if (!targets)
            return;
        const Ref<Node> anchor = targets->Get(targets->Contrains(name) ? name : "Effect_" + name);
        if (!anchor)
            return;
        if (!effectObject.IsAssigned())
            return storeResult.Set(*GameBundleManagerExtensions::GetInstantiatePrefab("Effect_" + name, anchor));

        Node& copy = effectObject.Get()->Copy(targets->GetNode());
        copy.SetScale(1);
        copy.SetWorldPosition(anchor->WorldPosition());
        storeResult.Set(copy);
    }
};

class FsmDestroyEffect final : public InstantAction {
    std::string effect;
    DESCRIBED(FsmDestroyEffect, void, effect)

    void Run() override
    {
        if (const Ref<MapEffectTargets> targets = MapEffectTargets::Instance)
            targets->Remove(effect);
    }
};

class LoadGameObject final : public InstantAction {
    std::string path; // only its last segment counts
    Var<Ref<Node>> storeResult;
    DESCRIBED(LoadGameObject, void, path, storeResult)

    void Run() override
    {
        const std::string name = path.substr(path.rfind('/') + 1);
        storeResult.Set(State::StateObjectPool::Current().CreatePrefab(name));
    }
};

class UnLoadLevel final : public InstantAction {
    Var<std::string> levelName;
    DESCRIBED(UnLoadLevel, void, levelName)

    void Run() override { World::Current().CloseScene(levelName.Get()); }
};

// ---- Sound

class AudioPlayMusic final : public InstantAction {
    Var<std::string> music;
    DESCRIBED(AudioPlayMusic, void, music)

    void Run() override { Util::PlayMusic(music.Get()); }
};

// The sound comes even if the script has ended by then.
class AudioPlaySound final : public InstantAction {
    Var<std::string> music;
    Var<float> delay;
    DESCRIBED(AudioPlaySound, void, music, delay)

    void Run() override
    {
        Timer::AddDelayFunc(delay.Get(),
                            {*StoryManager::Instance, [sound = music.Get()] { GameAudioManager::PlaySound(sound); }});
    }
};

} // namespace

void RegisterSceneActions()
{
    RegisterAction<FsmMapAnimation>("FsmMapAnimation");
    RegisterAction<FsmMapParticleEnable>("FsmMapParticleEnable");
    RegisterAction<SceneItemVisible>("SceneItemVisible");
    RegisterAction<FsmLoadEffect>("FsmLoadEffect");
    RegisterAction<FsmDestroyEffect>("FsmDestroyEffect");
    RegisterAction<LoadGameObject>("LoadGameObject");
    RegisterAction<UnLoadLevel>("UnLoadLevel");
    RegisterAction<AudioPlayMusic>("AudioPlayMusic");
    RegisterAction<AudioPlaySound>("AudioPlaySound");
    RegisterAction("AudioStopMusic", [] { GameAudioManager::StopMusic(); });
}

} // namespace fernhill
