#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/scene/Particles.h"
#include "framework/Engine.h"

namespace fernhill {

// A placeholder for a template that is instantiated on request. The template's bundle must be loaded.
class PrefabRef final : public Component {
public:
    Ref<Node> LoadAtRoot();
    Ref<Node> LoadAtRenderTarget(); // below the map's render target

    // --- Nobody uses these yet: for layouts that put a template beside themselves.
    Ref<Node> LoadInSameParent(); // where this node is
    static std::string_view GetPrefabRefEditName() { return "Prefab"; }

private:
    COMPONENT(PrefabRef, Component, FIELD(m_prefabPath, "prefabPath"))
    std::string m_prefabPath; // "Map/Building/House": the last part is the template's name
};

// Instantiates an effect below its node on creation.
class ParticleRef final : public Component {
    COMPONENT(ParticleRef, Component, FIELD(m_path, "path"), FIELD(m_effect, "loaded"))
    void OnStart() override;

    std::string m_path;
    Ref<Node> m_effect; // a copy of this node has one already
};

// Instantiates an effect without playing it.
class ParticleLoader final : public Component {
public:
    // --- Nobody uses these yet: for particles that code starts when it needs them.
    void Load();
    Ref<Particles> particle() const { return m_particle; }

private:
    COMPONENT(ParticleLoader, Component, FIELD(m_path, "path"))
    std::string m_path;
    Ref<Particles> m_particle;
};

} // namespace fernhill
