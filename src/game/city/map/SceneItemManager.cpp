/*
 * Keeps one node per name, created on the map by Load and destroyed by Unload.
 */
#include "game/city/map/SceneItemManager.h"

#include "game/city/map/MapGlobal.h"
#include "game/core/util/Util.h"

namespace fernhill {

void SceneItemManager::Load(const std::string& name)
{
    // Without a map the entry stays empty, so a later call can still load the item.
    if (Ref<Node>& item = m_items[name]; !item && MapGlobal::mapRoot)
        item = Util::LoadPrefabUsePrefabPosition("Map/SceneItem/SceneItem_" + name, MapGlobal::mapRoot);
}

void SceneItemManager::Unload(const std::string& name)
{
    // Extracting also forgets the name, so that it can be loaded again; unknown names and empty
    // entries do nothing more.
    if (const auto entry = m_items.extract(name); entry && entry.mapped())
        entry.mapped()->Destroy();
}

} // namespace fernhill
