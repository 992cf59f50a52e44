#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <vector>

namespace fernhill {

class MapTreeNode;

// Loads the pictures of what the camera sees, and unloads those of tree nodes that have been out of sight for a while:
// one node a frame, and only while nothing else goes on.
class DynamicLoadManager final : public Single<DynamicLoadManager> {
public:
    static constexpr int unloadUnseeTime = 10; // seconds

    static bool IsDynamicLoadMap();
    void EnableAsyncResLoad();              // also loads what is visible now
    static void LoadVisibleDynamicObject(); // at once
    void UpdateDynamicLoad() const;

    void SetUnloadEnable(bool b) { m_enableUnload = b; } // while it is off, the unload clock stands still
    void Update();
    void NodeVisibilityChanged(MapTreeNode& treeNode);
    static int UnloadNodeRefObjectRes(const MapTreeNode& node); // returns how many objects were loaded

    // --- Nobody uses this yet: for devices with little memory, before a large window opens.
    void UnloadPatialResource(int maxUnloadNum); // without waiting; more on devices with less memory

private:
    void Queue(MapTreeNode& node);
    int UnloadFirstWaiting();

    bool m_enableAsyncLoad = false, m_enableUnload = false;
    std::vector<Ref<MapTreeNode>> m_waitUnloadNodeList; // in the order they became invisible
    float m_curTime = 0;
};

} // namespace fernhill
