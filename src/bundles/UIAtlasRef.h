#pragma once

#include "bundles/Assets.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// Reference-counted atlases of the interface: loaded for the first user, released with the last.
class UIAtlasRefCountManager final : public Single<UIAtlasRefCountManager> {
public:
    Asset<SpriteAtlas> Load(std::string_view name); // none when no loaded bundle holds it
    void Unload(std::string_view name);

private:
    struct Counted {
        int holders = 0;
        Asset<SpriteAtlas> atlas;
    };
    std::map<std::string, Counted, std::less<>> m_ref;
};

// Keeps some atlases loaded while it lives.
class UIAtlasRef final : public Component {
public:
    void LoadAtlas();

private:
    COMPONENT(UIAtlasRef, Component, FIELD(m_atlasPath, "atlasPath"))
    void OnCreate() override { LoadAtlas(); }
    void OnDestroy() override;

    std::vector<std::string> m_atlasPath;
    bool m_isLoaded = false;
};

} // namespace fernhill
