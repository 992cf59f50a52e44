/*
 * Passes load requests on to the AssetBundleAtlasRef on the same node, looking it up at each call.
 * Without one, requests do nothing and IsLoaded is false.
 */
#include "game/city/map/visibility/DynamicLoadObject.h"

#include "bundles/AssetBundleAtlasRef.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/ground/MapBottomRTT.h"

namespace fernhill {

AssetBundleAtlasRef* MapDynamicLoadABAtlas::AtlasRef() const
{
    return GetNode().Get<AssetBundleAtlasRef>().Get();
}

void MapDynamicLoadABAtlas::AssetBundleResLoad()
{
    if (AssetBundleAtlasRef* const atlas = AtlasRef(); atlas && !atlas->IsLoaded()) {
        atlas->Unload(); // ends an asynchronous load that is under way
        atlas->Load();
    }
}

void MapDynamicLoadABAtlas::AssetBundleResAsyncLoad()
{
    if (AssetBundleAtlasRef* const atlas = AtlasRef(); atlas && !atlas->IsLoaded())
        atlas->AsyncLoad({*this, [this] { AsyncLoadFinish(); }});
}

void MapDynamicLoadABAtlas::AssetBundleResUnload()
{
    // Not limited to loaded atlases, since Unload also ends a load that is still under way.
    if (AssetBundleAtlasRef* const atlas = AtlasRef())
        atlas->Unload();
}

bool MapDynamicLoadABAtlas::IsLoaded() const
{
    const AssetBundleAtlasRef* const atlas = AtlasRef();
    return atlas && atlas->IsLoaded();
}

void MapDynamicLoadABAtlas::AsyncLoadFinish() const
{
    // The ground texture may have been drawn before these pictures arrived, so it is stale now.
    // Objects on other layers aren't part of it and need no redraw.
    if (MapGlobal::MapBottom && GetWorld().LayerName(GetNode().Layer()) == MapBottomRTT::LayerName)
        MapGlobal::MapBottom->RenderOneFrame();
}

} // namespace fernhill
