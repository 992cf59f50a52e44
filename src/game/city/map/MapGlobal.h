#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

#include <map>

namespace fernhill {

class BuildingUpgrade;
class MapBlurEffect;
class MapBottomRTT;
class MapDrag;
class MapTrafficLight;
class MapTreeRoot;
class RoleController3D;
class StaticObjectRoot;

// The loaded map: its fixed nodes and components, and switching it on and off for loads, stories and the board.
// What concerns roles and vans goes through PeopleHub.
struct MapGlobal {
    static inline bool MapEnable = false;  // the map takes input
    static inline bool isGotoGame = false; // the player is on the way to the board
    static inline bool firstIn = true;     // the next role set-up is the first on this map
    static inline float lastMapZoom = 1;   // with which a map begins
    static inline float m_nZoomTo = 0;     // the camera size after a story; 0 = it keeps its zoom

    // --- None while no map is loaded
    static inline Ref<Node> mapRoot, mapGlobalTranform, m_MapUICanvas;
    static inline Ref<Node> fsmParent, role2DParent; // of the map's scripts; of its roles
    static inline Ref<Node> renderTargetParent;      // of what is filmed into textures; outlives the maps
    static inline Ref<Camera> MapCamera;
    static inline Ref<fernhill::MapDrag> MapDrag;
    static inline Ref<MapBottomRTT> MapBottom;
    static inline Ref<fernhill::BuildingUpgrade> BuildingUpgrade;
    static inline Ref<MapTreeRoot> treeRoot;
    static inline Ref<MapTrafficLight> trafficLight;
    static inline Ref<MapBlurEffect> mapBlurEffect;

    // --- The roles on the map
    static inline std::map<std::string, Ref<RoleController3D>, std::less<>> Roles;
    static inline int current3DRoleIndex = 0; // the place of the next render space

    // --- Loading
    static void ResetSession(); // a new save begins
    static void Init(Node& scene);
    static void LoadMapFinished();
    static void SetMapActive(bool active);
    static void SetRoleRootActive(bool bActive);
    static Ref<StaticObjectRoot> GetStaticObjectRoot();

    // --- Scripts
    static void InitFsm(); // starts the chapter's role set-up script, unless a story runs
    static void DestroyIdleFsm();
    static void DestoryAllFsm(); // all below fsmParent, and the vans
    static void NotifyStoryStart();
    static void NotifyStoryFinish(const std::string& lastStoryName); // starts the story's end script

    // --- To the board and back
    static void GotoGame();
    static void HideMap();
    static void BackToMap();
    static void EnableMap() { MapEnable = MapEnable || !isGotoGame; }
    static void DisableMap() { MapEnable = false; }

    // --- Camera
    static void LockCameraZoom();                                           // against pinch and wheel, at SceneSize()
    static float SceneSize();                                               // the player's, but the usual one at most
    static void KeepPlayersZoom();                                          // after a scene, also when it is skipped
    static void UnLockCameraZoom();                                         // and zooms to m_nZoomTo
    static void ZoomCameraTo(float to, float time, Completion action = {}); // `to` is a camera size
    static void RefreshMapBound();
    static void HideBuildingUpgrade();
    static void RefreshGround(float seconds = 2); // keeps the ground texture redrawing while something on it moves

    // --- Nobody uses these yet: for scripts and developer panels that control the whole map, and windows that blur it.
    static void Reload();
    // PeopleHub, MapDrag and mapRoot hold what they lead to.
    static bool CheckRole(const std::string& roleName, bool active);
    static void SetRoleIdle();
    static void EnterMap();
    static void EnableShadows();
    static void DestroyCurrentMap();
    static void LeaveMap();
    static float GetMapScale();
    static Vec3 GetMapCenter();
    static void Blur(bool b);
};

} // namespace fernhill
