#pragma once

#include "bundles/Assets.h"
#include "engine/canvas/Graphic.h"
#include "engine/draw/Painter.h"

namespace fernhill {

// Loads a map object's atlases on demand and binds them to its renderers.
class AssetBundleAtlasRef final : public Component {
public:
    enum class LoadState { NotLoad, AsyncLoading, Loaded };
    struct SpriteRef {
        Ref<SpriteRenderer> spriteRenderer;
        int atlasIndex = 0;
        std::string spriteName;
    };
    struct ImageRef {
        Ref<Image> image;
        int atlasIndex = 0;
        std::string spriteName;
    };

    void Load();
    // Loads one atlas a frame. Also completes when it is unloaded or destroyed meanwhile; then nothing is shown.
    void AsyncLoad(Completion loadFinishAction = {});
    void Unload(); // sprites that other objects use stay loaded
    bool IsLoaded() const { return m_state == LoadState::Loaded; }
    void ClearSprite();

private:
    COMPONENT(AssetBundleAtlasRef, Component, FIELD(m_performanceList, "performanceList"),
              FIELD(m_spriteRefList, "spriteRefList"), FIELD(m_imageRefList, "imageRefList"),
              FIELD(m_atlasPath, "atlasPath"), FIELD(m_isDynamicLoad, "isDynamicLoad"))

    void OnCreate() override;
    Task<> LoadSlowly(Completion done);
    void Bind();
    bool IsShown(const Ref<SpriteRenderer>& renderer) const;
    const SpriteAtlas* AtlasAt(int index) const;

    std::vector<Ref<SpriteRenderer>> m_performanceList; // decoration that is hidden on weak devices
    std::vector<SpriteRef> m_spriteRefList;
    std::vector<ImageRef> m_imageRefList;
    std::vector<std::string> m_atlasPath;
    bool m_isDynamicLoad = false; // loads only on request

    LoadState m_state = LoadState::NotLoad;
    std::vector<Asset<SpriteAtlas>> m_atlases; // by m_atlasPath
    Task<> m_loading;
};
RECORD(AssetBundleAtlasRef::SpriteRef, spriteRenderer, atlasIndex, spriteName)
RECORD(AssetBundleAtlasRef::ImageRef, image, atlasIndex, spriteName)

} // namespace fernhill
