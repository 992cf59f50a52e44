/*
 * Holds what roles have in common: their place on grid and map, drawing depth, stopping, speech
 * bubble and idle behaviour. Follow brings position and node into line first and then moves the
 * camera and plays a pending idle animation, so the camera sees the new place. The mover, the
 * bubble and the idle behaviour are separate objects, made when first needed.
 */
#include "game/city/people/RoleController.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/MapUtil.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/people/RoleLog.h"
#include "game/city/people/RoleMover.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

// Remembers `now` when it differs from what was remembered.
bool HasMoved(std::optional<Vec2>& last, Vec2 now)
{
    // The remembered place changes only when a move is reported, so steps too small to count add
    // up until they do. The first call always reports a move.
    constexpr float NoDistance = 1e-5f;
    if (last && (now - *last).Length() < NoDistance)
        return false;
    last = now;
    return true;
}

float Sign(float value)
{
    return float((value > 0) - (value < 0));
}

} // namespace

void RoleController::OnStart()
{
    // Done separately, because UpdateRolePosition sets the depth only when it finds a move.
    UpdateDepth();
    UpdateRolePosition();
}

void RoleController::OnDestroy()
{
    // The bubble hangs under the map canvas, not under this node, so it wouldn't go away along
    // with the role.
    if (roleDialog)
        roleDialog->GetNode().Destroy();
}

void RoleController::Follow()
{
    UpdateRolePosition();
    UpdateImpl();
}

void RoleController::UpdateImpl()
{
    // The one-time flag is tested first so that it is used up even while cameraFocus is set.
    if (std::exchange(cameraFocusOnce, false) || cameraFocus)
        MapGlobal::MapDrag->SetCameraCenter(GetRoleFocusPosition());
    // Set by StopMoving; the idle animation waits until the mover really stands still.
    if (stopSignal && !IsMoving()) {
        stopSignal = false;
        ChangeAnim("idle");
    }
}

// ---- Place

void RoleController::UpdateRolePosition()
{
    // Either `pos` leads and the node follows, or the node leads and `pos` is worked out from it.
    // Each way remembers its own last place.
    if (adjustPosType == AdjustType::ByPosition && HasMoved(m_lastPos, pos)) {
        UpdateTransform();
    } else if (adjustPosType == AdjustType::ByTransform && HasMoved(m_lastLocalPos, GetNode().Position())) {
        pos = MapRoutingManager::GetGridPos(GetNode().Position());
        UpdateDepth();
    }
}

void RoleController::UpdateTransform()
{
    GetNode().SetPosition(MapRoutingManager::GetGridTransformPos(pos));
    UpdateDepth();
}

void RoleController::UpdateDepth()
{
    // A fixed depth replaces the whole sum, offsets included.
    depth = _staticDepth.value_or(MapUtil::GetDepthByTransform(GetNode(), 0) + depthOffset + DepthLead);
}

// Takes effect at the next depth update, not at once.
void RoleController::SetStaticDepth(bool b, int fixedDepth)
{
    _staticDepth = b ? std::optional(fixedDepth) : std::nullopt;
}

bool RoleController::InPosition(Vec2 p) const
{
    return MapRoutingManager::IsSameSpot(p, pos);
}

Vec2 RoleController::GetRoleFocusPosition() const
{
    constexpr Vec2 AboveFeet{0, 100};
    // Negated for the camera call: a node at (300, 200) gives (-300, -300).
    return -(Vec2(GetNode().Position()) + AboveFeet);
}

// Keeps only the signs, so (5, -0.2) becomes (1, -1) and a zero stays zero.
void RoleController::LookAt(Vec2 lookDir)
{
    lookAt = {Sign(lookDir.x), Sign(lookDir.y)};
}

// ---- Walking

void RoleController::AddRoleMover()
{
    m_roleMover = GetNode().Add<RoleMover>();
}

// A role that is made while the map is off is used before its OnCreate.
RoleMover& RoleController::GetMover()
{
    if (!m_roleMover)
        AddRoleMover();
    return *m_roleMover;
}

bool RoleController::IsMoving() const
{
    return m_roleMover && m_roleMover->IsMoving();
}

void RoleController::StopMoving()
{
    // A role at rest gets no stop signal, so its current animation isn't replaced by the idle one.
    if (!IsMoving())
        return;
    m_roleMover->Stop();
    stopSignal = true;
}

// ---- Acting

// Also stops a role that isn't moving yet: its search or its requested move would set it off afterwards.
void RoleController::SetIdleFast()
{
    RoleLog::AddLog(GetNode().Name(), "SetIdleFast");
    // Drops an idle animation still pending from StopMoving, which could otherwise override one
    // started after this call.
    stopSignal = false;
    GetMover().StopFast();
    HideDialogFast();
}

void RoleController::ShowDialog(std::string_view dialog, float time)
{
    // Made at the first dialog and reused afterwards; it is told which node to follow because it
    // isn't a child of the role.
    if (!roleDialog) {
        const Ref<Node> parent = MapGlobal::m_MapUICanvas->FindPath("RootFollow");
        roleDialog = Util::LoadPrefabAtParent("MapUI_RoleDialog", parent)->Get<RoleDialog>();
        roleDialog->roleTransform = GetNode();
    }
    roleDialog->inScreen = dialogInScreen;
    roleDialog->ShowDialog(time);
    roleDialog->SetDialog(dialog);
}

void RoleController::HideDialog()
{
    if (roleDialog)
        roleDialog->HideDialog();
}

void RoleController::HideDialogFast()
{
    if (roleDialog)
        roleDialog->HideDialogFast();
}

void RoleController::SetIdleFsmEnable(bool enable)
{
    RoleLog::AddLog(GetNode().Name(), enable ? "IdleFsmEnable True" : "IdleFsmEnable False");
    if (enable == IdleFsmEnable())
        return;
    if (enable)
        return LoadIdleFsm();
    // Removing the behaviour doesn't end a walk it has ordered, so the mover is stopped as well.
    idleFsm->Destroy();
    GetMover().StopFast();
}

void RoleController::LoadIdleFsm()
{
    const int map = MultiMapManager::Instance->GetCurrentMapIndex();
    // The first map, index 0, has no suffix; index 1 gives "2".
    idleFsm = Util::LoadPrefabAtParent("Map/FSM/" + idleFsmName + (map > 0 ? ToText(map + 1) : ""), GetNode());
    if (idleFsm)
        return;
    const MissionManager& missions = *MissionManager::Instance;
    Game_Debug::LogErrorFormat("Idle报错：{0}, {1}, {2}", GetNode().Name(), missions.CurrentChapter(),
                               missions.ChapterProgress());
}

} // namespace fernhill
