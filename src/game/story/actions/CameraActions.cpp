#include "game/story/actions/Actions.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/MapTables.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/StandardActions.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

void RedrawGround()
{
    if (MapGlobal::MapBottom)
        MapGlobal::MapBottom->RenderOneFrame();
}

// Moves the camera to a role, or else to `position`.
class CameraTween final : public MoveTo {
public:
    CameraTween() { stopOnExit = false; }

private:
    Var<Ref<Node>> roleObject;
    Var<Vec3> wide; // the position on a landscape screen; unassigned: the same
    DESCRIBED(CameraTween, MoveTo, roleObject, wide)

    void OnEnter() override
    {
        Node& camera = MapGlobal::MapCamera->GetNode();
        Vec3 target = (wide.IsAssigned() && ScreenAdaption::Instance->IsWide() ? wide : position).Get();
        if (const Ref<Node> role = roleObject.Get()) {
            const Vec2 focus = PeopleHub::Instance->GetRoleFocusPosition(*role);
            target = {-focus.x, -focus.y, 0};
        }
        target.z = camera.Position().z;
        Tween::KillAll(camera);
        StartMove(camera, target);
    }
};

// The town keeps this zoom after the story.
class FsmZoomCamera final : public ScriptAction {
    float zoomTo = 1; // of what the screen usually shows
    float time = 1;   // zoom per second; 0 or less = at once
    DESCRIBED(FsmZoomCamera, void, zoomTo, time)

    float Remaining() const
    {
        const float realZoomTo = MapDrag::IsUseZoomInStory ? zoomTo * MapDrag::zoomFactor : zoomTo;
        return realZoomTo * MapDrag::UsualZoom() - MapGlobal::MapDrag->zoom;
    }

    void OnEnter() override
    {
        constexpr float NearEnough = 0.01f;
        MapGlobal::m_nZoomTo = zoomTo * MapDrag::UsualZoom() * GameNewMapSettingData::Instance->m_nMapCameraZoomDefaule;
        MapGlobal::RefreshGround();
        if (std::abs(Remaining()) <= NearEnough)
            return Finish();
        MapGlobal::MapDrag->UpdateToCurrentCamera();
        if (time <= 0)
            ZoomBy(std::abs(Remaining()));
    }

    void OnUpdate(float seconds) override { ZoomBy(time * seconds); }

    void ZoomBy(float step)
    {
        const float remaining = Remaining();
        const bool isClamped = MapGlobal::MapDrag->ChangeZoom(std::clamp(remaining, -step, step));
        if (isClamped || std::abs(remaining) <= step)
            Finish();
    }
};

// The camera goes to the negated position.
class FsmMapStandardPosition final : public InstantAction {
    Vec2 position;
    DESCRIBED(FsmMapStandardPosition, void, position)

    void Run() override
    {
        MapGlobal::MapDrag->SetCameraCenter(position);
        RedrawGround();
    }
};

class FsmChangeMap final : public ScriptAction {
    int id = 1; // the map's index + 1
    bool IsShowLoading = true;
    DESCRIBED(FsmChangeMap, void, id, IsShowLoading)

    void OnEnter() override
    {
        if (id == MultiMapManager::Instance->GetCurrentMapIndex() + 1)
            return Finish();
        const Ref<UILoadingGame> curtain = IsShowLoading ? UILoadingGame::Show() : nullptr;
        const Callback<> finish(this, &FsmChangeMap::OnEntered);
        MapState::Instance->ChangeMapToLoad(id - 1, [curtain, finish] { // the curtain opens even if the story is gone
            if (curtain)
                curtain->Hide();
            finish();
        });
    }

    void OnEntered()
    {
        MapGlobal::firstIn = false;
        if (StoryManager::Instance->IsStoryMode()) {
            StoryManager::HoldMap();
            MapGlobal::LockCameraZoom();
        }
        RedrawGround();
        Finish();
    }
};

void HideLoadRes()
{
    RedrawGround();
    DynamicLoadManager::Instance->EnableAsyncResLoad();
}

} // namespace

void RegisterCameraActions()
{
    RegisterAction<CameraTween>("CameraTween");
    RegisterAction<FsmZoomCamera>("FsmZoomCamera");
    RegisterAction<FsmMapStandardPosition>("FsmMapStandardPosition");
    RegisterAction<FsmChangeMap>("FsmChangeMap");
    RegisterAction("FsmHideLoadRes", &HideLoadRes);
}

} // namespace fernhill
