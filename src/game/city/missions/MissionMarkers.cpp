/*
 * Finds where the current missions can be worked on and keeps one pooled marker over each such
 * place. Every late frame works out whether the markers must be away, refreshes them at once when
 * that changes and otherwise on a timer, then sets their place and size on the canvas. When story
 * mode ends, the camera moves to the nearest marker unless one is already in clear view. The
 * refresh has to come before both later steps, which rely on the places and active states it
 * leaves behind.
 */
#include "game/city/missions/MissionMarkers.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/catalogue/UIMoreSkinNew2.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionTest.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/city/windows/UIMission.h"
#include "game/core/util/Util.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

using Mission = MissionManager::Mission;

bool IsChoosingLooks()
{
    const Ref<UIWindow> window = Windows().CurrentPop();
    return window.As<UIChangeBuilding>() || window.As<UIMoreSkinNew2>();
}

} // namespace

// Takes the first unlocked group that has a mark on the current map, and turns to the debris only
// when no group has one. Several targets thus still give one marker, and their order in the table
// decides which.
std::optional<Vec2> MissionMarker::PlaceOf(const Mission& mission)
{
    constexpr float AboveRoof = 20, AboveDebris = 100;
    const MissionManager& missions = *MissionManager::Instance;
    if (missions.IsMissionFinished(mission) || !missions.IsMissionOpen(mission.id))
        return {};
    const MissionTest::Data* const change = MissionTest::Instance->ChangeOf(mission.chapter, mission.id);
    if (!change)
        return {};
    std::vector<int> groups = change->building;
    // An attachment id is group * 10 + attachment, so the division drops the last digit: 123
    // belongs to group 12.
    for (const int attachment : change->buildingAttach)
        groups.push_back(attachment / 10);
    for (const int group : groups) {
        if (const Ref<BuildingMark> mark = BuildingObjectManager::Instance->GetBuildingMark(group))
            return Vec2(mark->GetNode().WorldPosition()) + Vec2{0, mark->roof + AboveRoof};
    }
    for (const int id : change->clearJungle) {
        if (JungleObjectManager::Instance->HasJungle(id))
            return Vec2(JungleObjectManager::Instance->GetById(id)->GetNode().WorldPosition()) + Vec2{0, AboveDebris};
    }
    return {};
}

void MissionMarker::OnStart()
{
    // The mission is read at the moment of the click, so one registration is enough although
    // Refresh hands the marker to other missions later.
    HudManager::Instance->AddClickEvent(button, {*this, [this] { UIMission::PopFor(*m_mission); }});
}

void MissionMarker::Show(const Mission& mission, Vec2 tip)
{
    // Only the address is kept, so the mission must stay in place for as long as the marker can be
    // tapped.
    m_mission = &mission;
    place = tip;
    picture->SetSprite(MissionManager::CanPay(mission) ? "Marker" : "Marker_Waiting");
    price->SetText(ToText(mission.star));

    // Only the first lacking material is shown, and needs of other types are passed over. Owning 2
    // of 5 gives "2/5".
    const auto need = std::ranges::find_if(mission.needs, [](const MergeReward& one) {
        return one.type == MergeReward::RewardType::Material && MissionManager::Owned(one) < one.count;
    });
    missing->SetActive(need != mission.needs.end());
    if (need != mission.needs.end()) {
        SetSprite(material, need->GetRewardIcon());
        amount->SetText(Format("{0}/{1}", MissionManager::Owned(*need), need->count));
    }
}

void MissionMarkers::OnLateUpdate()
{
    constexpr float Interval = 0.25f; // seconds until a new star or material shows
    const bool isHidden = !HudManager::Instance || StoryManager::Instance->IsStoryMode() || IsChoosingLooks();
    // Must be worked out before m_isInStory is overwritten, or the end of a story would go
    // unnoticed.
    const bool endsStory = m_isInStory && !StoryManager::Instance->IsStoryMode();
    m_isInStory = StoryManager::Instance->IsStoryMode();
    // A change of visibility refreshes without waiting and leaves the timer alone until it is
    // reset below. Unscaled time keeps the refresh going when game time is slowed or halted.
    if (std::exchange(m_isHidden, isHidden) != isHidden || (m_wait -= GetWorld().Time().UnscaledDelta()) <= 0) {
        m_wait = Interval;
        Refresh();
    }
    Follow();
    if (endsStory)
        LookAtNext();
}

void MissionMarkers::Refresh()
{
    // Counts the markers in use, which stay at the front of the pool. With three markers and two
    // places, the third is switched off and kept as a spare.
    size_t shown = 0;
    for (const Mission* mission : MissionManager::Instance->CurrentMissions()) {
        const std::optional<Vec2> place = m_isHidden ? std::nullopt : MissionMarker::PlaceOf(*mission);
        if (!place)
            continue;
        if (shown == m_markers.size())
            m_markers.push_back(Util::LoadPrefabAtParent("MapUI_Marker", GetNode())->Get<MissionMarker>());
        m_markers[shown]->GetNode().SetActive(true);
        m_markers[shown++]->Show(*mission, *place);
    }
    for (; shown < m_markers.size(); ++shown)
        m_markers[shown]->GetNode().SetActive(false);
}

// After a scene the player sees at once where it goes on.
void MissionMarkers::LookAtNext() const
{
    constexpr float MoveTime = 0.9f;
    constexpr Vec2 Clear{0.75f, 0.6f}; // of the screen, between what lies over its edges
    const Camera& camera = *MapGlobal::MapCamera;
    const Vec2 middle(camera.GetNode().WorldPosition());
    // Half the size of the clear area, taken from the camera size that is being approached. With
    // an aspect of 0.5 and a size of 1000 it is 375 by 600.
    const Vec2 half = Vec2{camera.Aspect(), 1} * MapGlobal::MapDrag->ComingCameraSize() * Clear;
    const auto isClear = [&](Vec2 point) {
        return std::abs(point.x - middle.x) < half.x && std::abs(point.y - middle.y) < half.y;
    };
    std::optional<Vec2> nearest;
    for (const Ref<MissionMarker>& marker : m_markers) {
        if (!marker->GetNode().IsActive())
            continue;
        const Vec2 target = marker->place - Vec2{0, MissionMarker::BelowTip};
        // One marker that is clear with both its tip and what lies below is enough, and the camera
        // stays where it is.
        if (isClear(target) && isClear(marker->place))
            return;
        if (!nearest || (target - middle).Length() < (*nearest - middle).Length())
            nearest = target;
    }
    if (nearest)
        MapGlobal::MapDrag->MoveTo(*nearest, MoveTime);
}

// Zoomed out they shrink with the map; zoomed in they keep their size on the screen.
void MissionMarkers::Follow() const
{
    constexpr float Size = 1.05f;
    const Camera& camera = *MapGlobal::MapCamera;
    // At zoom 2 this gives 1.05 / 2 = 0.525; at zoom 0.5 the zoom cancels out and 1.05 remains.
    const float zoom = MapGlobal::MapDrag->GetZoomDelta(), scale = Size * std::min(zoom, 1.f) / zoom;
    // Canvas units for one map unit: a canvas 2000 high with a camera half height of 500 gives 2,
    // so a place 100 to the right of the camera lands at 200.
    const float pixels = MapGlobal::m_MapUICanvas->Get<Canvas>()->Size().y / 2 / camera.HalfHeight();
    for (const Ref<MissionMarker>& marker : m_markers) {
        marker->GetNode().SetScale(scale);
        marker->GetNode().SetPosition((marker->place - Vec2(camera.GetNode().WorldPosition())) * pixels);
    }
}

} // namespace fernhill
