#include "game/story/actions/Actions.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

namespace {

constexpr float CameraTime = 0.4f;

// A ruin becomes its building, in StoryManager::MendedLook, up to the moment when everybody cheers. This only shows:
// the state changes when FsmUnlockBuilding follows, also after a skip.
class FsmMendBuilding final : public ScriptAction {
    int groupId = 0;
    DESCRIBED(FsmMendBuilding, void, groupId)

    void OnEnter() override
    {
        BuildingObjectManager& objects = *BuildingObjectManager::Instance;
        m_ruin = objects.GetBuildingObject(groupId).As<BuildingLocked>();
        m_mark = objects.GetBuildingMark(groupId);
        if (!m_ruin || m_mark->externUnlockAnim)
            return Finish();

        FlyStars();
        At(0.3f, &FsmMendBuilding::ComeNear);
        At(0.8f, &FsmMendBuilding::RaiseDust);
        At(1.4f, &FsmMendBuilding::Exchange);
        At(2.0f, &FsmMendBuilding::SpringUp);
        Tween::Wait(*this, 2.5f).OnComplete(Finisher());
    }

    void At(float seconds, void (FsmMendBuilding::*step)())
    {
        Tween::Wait(*this, seconds).OnComplete({*this, [this, step] { (this->*step)(); }});
    }

    Vec2 Foot() const { return Vec2(m_mark->GetNode().WorldPosition()); }

    // From their counter into the middle of the screen, where the ruin will be.
    void FlyStars() const
    {
        constexpr int Count = 5;
        constexpr float Pause = 0.06f;
        const Vec2 counter =
            UIResPanel::ScreenPointOf(*Windows().Get<UIResPanel>()->GetRewardObj(MergeReward::RewardType::Star));
        const Vec2 middle = GlobalVars::cameraUI->WorldToScreen(GlobalVars::cameraUI->GetNode().WorldPosition());
        for (int star = 0; star < Count; ++star) {
            AgileManager::Mode1("StarToRuin")
                ->Image("Icon_Star")
                .MoveFromToByScreen(counter, middle)
                .Delay(Pause * float(star))
                .Play();
        }
    }

    void ComeNear()
    {
        constexpr float Nearer = 1.5f, MostOfShorterSide = 360; // map units from the middle
        MapDrag& camera = *MapGlobal::MapDrag;
        MapGlobal::KeepPlayersZoom();
        const float size = MostOfShorterSide / std::min(MapGlobal::MapCamera->Aspect(), 1.f);
        camera.ZoomTo(std::min(MapGlobal::SceneSize() / Nearer, size), CameraTime, {});
        camera.MoveTo(Foot() + m_mark->focus, CameraTime);
        MapGlobal::RefreshGround(3);
    }

    void RaiseDust()
    {
        constexpr float Usual = 150, UnitsPerEffectUnit = 105; // half a house
        AgileManager::Mode2("RuinDuck", m_ruin->GetNode())->Play();
        const auto dust = EffectManager::CreateEffect<ParticleEffect>("Effect_Mending");
        const float half = std::max(m_mark->focus.y, m_mark->halfWidth);
        const float size = std::clamp(half / Usual, 0.45f, 1.25f) * UnitsPerEffectUnit;
        dust->SetTarget(MapGlobal::mapRoot).SetPosition(Foot()).SetScale({size, size, 1});
        dust->SetLayer(m_ruin->GetNode().Layer()).SetAudio("BuildingMend");
        // Before its garden, behind those who watch
        dust->SetSortingOrder(int(m_mark->yard - Foot().y)).Play();
    }

    void Exchange()
    {
        m_ruin->SetActive(false);
        m_look = StoryManager::Instance->MendedLook(groupId);
        m_building = BuildingObjectManager::Instance->LoadLook(groupId, m_look);
    }

    void SpringUp()
    {
        if (!m_building)
            return;
        BuildingObjectManager::Instance->ShowBuildingForChange(groupId, m_look, false);
        m_building->PlayUnlockBeginAnim();
        MapGlobal::RefreshGround(2);
    }

    Ref<BuildingLocked> m_ruin;
    Ref<BuildingMark> m_mark;
    Ref<Building> m_building;
    int m_look = 0;
};

void GoBack()
{
    if (MapGlobal::m_nZoomTo > 0) // else there was no ruin to come near to
        MapGlobal::ZoomCameraTo(MapGlobal::SceneSize(), 2 * CameraTime);
}

} // namespace

void RegisterMendingActions()
{
    RegisterAction<FsmMendBuilding>("FsmMendBuilding");
    RegisterAction("FsmCameraBack", &GoBack);
}

} // namespace fernhill
