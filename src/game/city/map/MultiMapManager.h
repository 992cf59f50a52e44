#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/World.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"
#include "game/core/states/MapScene.h"

#include <deque>

namespace fernhill {

// Knows which map the player's progress needs, and loads one map at a time, step by step over many frames.
class MultiMapManager final : public Single<MultiMapManager>, public Object {
public:
    // By map index.
    static constexpr std::array<const char*, MapScene::MapCount> m_mapScenes{"Map", "Map2", "Map3", "Map4"};

    ~MultiMapManager() override; // unloads the map

    // --- Chapters and maps. Some chapters begin on the map before theirs, so the step counts, too.
    static int GetMapIDByChapterID(int chapter, int step);
    static int GetMapIDByChapterID(int chapter); // at the displayed step
    static int GetMapIDByChapterID_JumpByDev(int chapter) { return GetMapIDByChapterID(chapter, chapter == 1 ? 2 : 1); }
    static int GetNeedLoadMapIndex();
    static int GetTotalOpenMapNum();
    bool IsNeedChangeMapBeforStory() const { return GetNeedLoadMapIndex() != m_currentMapIndex; }

    // --- Loading
    // Ignored for a map that doesn't exist and, unless forced, for the loaded one; `afterLoad` isn't called then.
    // A load that is asked for during another one follows it.
    void LoadMap(int index, Callback<> afterLoad = {}, bool bForceChange = false);
    int GetCurrentMapIndex() const { return m_currentMapIndex; } // -1 before the first load
    bool IsLoadingMap() const { return !m_requests.empty(); }

    // --- Nobody uses these yet: for a bar that shows how far the map has loaded.
    float GetLoadProgress() const { return m_progress; } // 0 to 100
    Ref<Node> GetCurrentScene() const { return m_scene; }

private:
    struct Request {
        int index;
        Callback<> afterLoad;
    };

    Task<> LoadNext();
    Task<> Load(int index);
    Task<> LoadStaticObjects();
    Task<> LoadDebris();
    Task<> LoadBuildings();
    void Unload();

    int m_currentMapIndex = -1;
    float m_progress = 0;
    std::deque<Request> m_requests; // the first one is being loaded
    Ref<Node> m_scene;              // the root of the loaded map
    TaskScope m_tasks;
};

} // namespace fernhill
