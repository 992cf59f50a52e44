/*
 * Decides when the objects in the visibility tree load and unload. Loading walks the tree from
 * MapGlobal::treeRoot and reaches visible nodes only. Unloading works from a waiting list:
 * NodeVisibilityChanged adds hidden nodes and takes out those seen again, and Update empties it
 * from the front. The list stays sorted by time because nodes are appended with the current clock,
 * so looking at the first is enough.
 */
#include "game/city/map/visibility/DynamicLoadManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/platform/DeviceInfo.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/visibility/MapTree.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/debug/DebugSwitch.h"

namespace fernhill {

namespace {

void ForEachVisible(const MapTreeNode* node, void (DynamicLoadObject::*operation)())
{
    // Stopping at a hidden node skips its whole branch, which relies on a parent being hidden
    // together with everything below it.
    if (!node || !node->visible)
        return;
    for (const Ref<DynamicLoadObject>& object : node->refDynamicObject)
        (*object.*operation)();
    for (const Ref<MapTreeNode>& child : node->subNodes)
        ForEachVisible(child.Get(), operation);
}

} // namespace

bool DynamicLoadManager::IsDynamicLoadMap()
{
    return MissionManager::Instance->DisplayCurrentChapter() > 0;
}

void DynamicLoadManager::EnableAsyncResLoad()
{
    // Nothing in this class clears this again. What is visible now is loaded at once below, which
    // leaves the asynchronous way for what comes into sight later.
    m_enableAsyncLoad = true;
    LoadVisibleDynamicObject();
}

void DynamicLoadManager::LoadVisibleDynamicObject()
{
    ForEachVisible(MapGlobal::treeRoot.Get(), &DynamicLoadObject::Load);
}

void DynamicLoadManager::UpdateDynamicLoad() const
{
    if (m_enableAsyncLoad)
        ForEachVisible(MapGlobal::treeRoot.Get(), &DynamicLoadObject::LoadAsync);
}

void DynamicLoadManager::NodeVisibilityChanged(MapTreeNode& treeNode)
{
    if (treeNode.visible)
        std::erase(m_waitUnloadNodeList, Ref<MapTreeNode>(treeNode));
    else
        Queue(treeNode);
}

void DynamicLoadManager::Queue(MapTreeNode& node)
{
    // Hiding a parent queues its children, and each visible child then reports its own change as
    // well. This test prevents a second entry and keeps the first time.
    if (std::ranges::find(m_waitUnloadNodeList, Ref<MapTreeNode>(node)) == m_waitUnloadNodeList.end()) {
        // The fraction is cut off: hidden at 12.7, a node counts from 12 and may go just after 22,
        // about 9.3 seconds later.
        node.inVisibleTime = int(m_curTime);
        m_waitUnloadNodeList.push_back(node);
    }
    for (const Ref<MapTreeNode>& child : node.subNodes) {
        if (child)
            Queue(*child);
    }
}

void DynamicLoadManager::Update()
{
    if (!m_enableUnload || !GameBundleManager::IsRequestClear() || DebugSwitch::Instance->bEditMapNotUnload)
        return;
    m_curTime += World::Current().Time().Delta();
    if (m_waitUnloadNodeList.empty())
        return;
    const Ref<MapTreeNode> first = m_waitUnloadNodeList.front(); // none when its map is gone
    // An entry whose node is gone is dropped without waiting, or it would block those behind it.
    if (!first || m_curTime - float(first->inVisibleTime) > unloadUnseeTime)
        UnloadFirstWaiting();
}

int DynamicLoadManager::UnloadFirstWaiting()
{
    const Ref<MapTreeNode> node = m_waitUnloadNodeList.front();
    m_waitUnloadNodeList.erase(m_waitUnloadNodeList.begin());
    return node ? UnloadNodeRefObjectRes(*node) : 0;
}

void DynamicLoadManager::UnloadPatialResource(int maxUnloadNum)
{
    using Memory = DeviceInfo::MemoryLevel;
    const Memory memory = DeviceInfo::Instance->Memory;
    int budget = memory == Memory::Low ? INT_MAX : memory == Memory::Medium ? maxUnloadNum : maxUnloadNum / 2;
    while (budget > 0 && !m_waitUnloadNodeList.empty())
        budget -= UnloadFirstWaiting();
}

int DynamicLoadManager::UnloadNodeRefObjectRes(const MapTreeNode& node)
{
    int count = 0;
    for (const Ref<DynamicLoadObject>& object : node.refDynamicObject) {
        if (object->IsLoaded()) {
            object->Unload();
            ++count;
        }
    }
    return count;
}

} // namespace fernhill
