/*
 * Puts a copy of the "Meadow" template into the world as the map's ground: Load makes it once,
 * Show switches it on and off, and the destructor removes it.
 */
#include "game/core/states/MapScene.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

MapScene::~MapScene()
{
    if (m_ground)
        m_ground->Destroy();
}

void MapScene::Load(int)
{
    if (m_ground)
        return;
    const Ref<Node> meadow = GameBundleManager::GetPrefab("Meadow");
    if (!meadow)
        throw GameError("There is no ground for the town: the template \"Meadow\" is missing");
    m_ground = meadow->Copy();
    m_ground->SetParent(nullptr, Keep::Local);
}

void MapScene::Show(bool shown)
{
    if (m_ground)
        m_ground->SetActive(shown);
}

} // namespace fernhill
