#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

class AssetBundleAtlasRef;

// Something on the map whose pictures are loaded while the camera is near it.
class DynamicLoadObject : public Component {
public:
    virtual void Load() {}
    virtual void LoadAsync() {} // called every frame while it is visible
    virtual void Unload() {}
    virtual bool IsLoaded() const { return false; }

private:
    COMPONENT(DynamicLoadObject, Component)
};

// Base of buildings and debris: loads and releases the atlases that the AssetBundleAtlasRef beside it names.
class MapDynamicLoadABAtlas : public Component {
public:
    void AssetBundleResLoad();
    void AssetBundleResAsyncLoad();
    void AssetBundleResUnload();
    bool IsLoaded() const;

private:
    COMPONENT(MapDynamicLoadABAtlas, Component)

    AssetBundleAtlasRef* AtlasRef() const;
    void AsyncLoadFinish() const;
};

} // namespace fernhill
