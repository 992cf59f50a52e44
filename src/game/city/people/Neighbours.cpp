/*
 * Lets the visible roles near a renewed building interrupt their rounds, step aside if they stand
 * in front of it, and cheer. Each role gets a cheer, started by a short delay or by its arrival,
 * and outside a story also a timer that sends it back to its round. Distances are measured in map
 * units, while `pos` and walking targets are grid coordinates, hence the conversions. All
 * callbacks are bound to the role they act on.
 */
#include "game/city/people/Neighbours.h"

#include "engine/scene/Tween.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/RoleMover.h"
#include "game/city/routing/IsoGrid.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/app/hubs/TownHub.h"

namespace fernhill {

namespace {

void Cheer(RoleController3D& neighbour, Vec2 frontStep, bool claps)
{
    // The role's position is in grid coordinates, so the step is converted before the two are
    // subtracted.
    neighbour.LookAt(IsoGrid::ToGrid(frontStep) - neighbour.pos);
    if (neighbour.role3DRenderSpace)
        neighbour.role3DRenderSpace->ResetAnimOnceSignal();
    neighbour.ChangeAnim(claps ? "handclap" : "laugh");
}

void Walk(RoleController3D& neighbour, Vec2 to, const Callback<>& arrived)
{
    constexpr float Speed = 4;
    // Claimed before the search begins, since the path is found asynchronously and the walk starts
    // later.
    MapRoutingManager::Instance->LockPosition(to);
    const auto move = [&neighbour, to, arrived](bool isCurrent) {
        if (!isCurrent)
            return;
        RoleMover& mover = neighbour.GetMover();
        const float usualSpeed = mover.SPEED;
        mover.FsmMoveRouting(to, {neighbour, [&neighbour, arrived, usualSpeed](bool hasArrived) {
                                      // The usual speed comes back whether or not the role
                                      // arrived; only an arrival leads to the cheer.
                                      neighbour.GetMover().SPEED = usualSpeed;
                                      neighbour.SetAnimatorSpeed(1);
                                      if (hasArrived)
                                          arrived();
                                  }});
        mover.SPEED = Speed;
        neighbour.ChangeAnim("walk");
        neighbour.SetAnimatorSpeed(Speed);
    };
    neighbour.GetMover().FindPathAsync(to, {neighbour, move});
}

void GoBackToRound(RoleController3D& neighbour)
{
    // Things may have changed during the wait: a story may have begun, or the role may be back on
    // its round or switched off. In each case it is left alone.
    if (TownHub::Instance->IsStoryMode() || neighbour.IdleFsmEnable() || !neighbour.GetActive())
        return;
    neighbour.SetIdleFast();
    neighbour.SetIdleFsmEnable(true);
}

} // namespace

// The group must have a mark on the current map, because its position and width are read at once.
void CheerForNewLook(int buildingGroup)
{
    constexpr float Beside = 80, Elbowroom = 70; // from the wall to who watches; between two of them
    constexpr float Reach = 330;                 // of those who notice it, from the wall
    constexpr float TimeToSpringUp = 0.5f, CheerTime = 3;
    const BuildingMark& building = *BuildingObjectManager::Instance->GetBuildingMark(buildingGroup);
    const Vec2 frontStep(building.GetNode().WorldPosition());
    const float halfWidth = building.halfWidth;
    const bool isInStory = TownHub::Instance->IsStoryMode();
    // How many take part on the left, index 0, and on the right, index 1.
    int watching[2] = {};
    for (const auto& [name, neighbour] : MapGlobal::Roles) {
        const Vec2 spot = IsoGrid::ToMap(neighbour->pos), away = spot - frontStep;
        // With a half width of 100, people up to 430 to the side and 330 up or down take part.
        if (!neighbour->GetVisible() || std::abs(away.x) > halfWidth + Reach || std::abs(away.y) > Reach ||
            (isInStory && neighbour->IsMoving()))
            continue;
        const bool isRight = away.x > 0;
        const int place = watching[isRight]++;
        // Those on one side alternate, and the sides start differently: the first on the left
        // claps, the first on the right laughs.
        const Callback<> cheer(*neighbour, [role = neighbour.Get(), frontStep, claps = place % 2 == int(isRight)] {
            Cheer(*role, frontStep, claps);
        });
        if (isInStory) {
            Tween::Wait(*neighbour, TimeToSpringUp).OnComplete(cheer);
            continue;
        }
        neighbour->SetIdleFsmEnable(false);
        neighbour->SetIdleFast();
        // With a half width of 100, whoever stands lower than the building and less than 140 to
        // the side has to move: to 180 for the first on that side, 250 for the second. The height
        // stays the same.
        if (away.y < 0 && std::abs(away.x) < halfWidth + Beside / 2) {
            const float aside = halfWidth + Beside + Elbowroom * float(place);
            Walk(*neighbour, IsoGrid::ToGrid({frontStep.x + (isRight ? aside : -aside), spot.y}), cheer);
        } else {
            Tween::Wait(*neighbour, TimeToSpringUp).OnComplete(cheer);
        }
        // Counts from now, not from the arrival, so a walk that takes longer is cut short.
        Tween::Wait(*neighbour, CheerTime).OnComplete({*neighbour, [role = neighbour.Get()] { GoBackToRound(*role); }});
    }
}

} // namespace fernhill
