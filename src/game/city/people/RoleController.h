#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

class RoleDialog;
class RoleMover;

// A character on the map: its place on the routing grid, its sorting depth, its speech bubble and its idle script.
class RoleController : public Component {
public:
    enum class AdjustType : int32_t { None, ByTransform, ByPosition }; // which of node and `pos` leads
    friend ENUM_NAMES(AdjustType, None, ByTransform, ByPosition)

    RoleController() : Component(Updates) {}

    // --- Place
    virtual void UpdateTransform(); // puts the node at `pos` now
    virtual void UpdateDepth();
    void SetStaticDepth(bool b, int fixedDepth);
    bool InPosition(Vec2 p) const;     // less than half a cell away on both axes
    Vec2 GetRoleFocusPosition() const; // for MapDrag::SetCameraCenter
    virtual void LookAt(Vec2 lookDir); // a direction on the grid: (1, -1) is to the right on the screen

    // --- Walking
    RoleMover& GetMover();
    bool IsMoving() const;
    void StopMoving(); // after the present segment; then it stands idle

    // --- Acting
    virtual void ChangeAnim(const std::string& animName) { (void)animName; }
    virtual void SetIdleFast(); // ends its walk and its bubble at once
    void ShowDialog(std::string_view dialog, float time);
    void HideDialog();
    bool IdleFsmEnable() const { return bool(idleFsm); }
    void SetIdleFsmEnable(bool enable); // the script `idleFsmName`; on maps after the first with the map's number

    void Follow(); // the work of one frame; the mover repeats it after a step

    std::string RoleName, idleFsmName;
    Vec2 pos;    // on the grid
    Vec2 lookAt; // the signs of the last direction
    AdjustType adjustPosType = AdjustType::ByPosition;
    int depth = 0, depthOffset = 0;
    bool dialogInScreen = false; // its bubble stays inside the screen
    bool cameraFocus = false, cameraFocusOnce = false;

    // --- Nobody uses this yet: for people who try their way before they go.
    virtual bool TestRouting() { return false; }

protected:
    static constexpr int DepthLead = 10; // a role is drawn in front of what stands beside it

    virtual void AddRoleMover();
    virtual void UpdateImpl();
    void HideDialogFast();

    void OnCreate() override { GetMover(); }
    void OnStart() override;
    void OnUpdate() override { Follow(); }
    void OnDestroy() override;

private:
    COMPONENT(RoleController, Component, RoleName, idleFsmName, pos, adjustPosType, depthOffset, dialogInScreen,
              cameraFocus)

    void UpdateRolePosition();
    void LoadIdleFsm();

    std::optional<int> _staticDepth;
    std::optional<Vec2> m_lastPos, m_lastLocalPos;
    bool stopSignal = false;
    Ref<RoleMover> m_roleMover;
    Ref<Node> idleFsm;
    Ref<RoleDialog> roleDialog;
};

} // namespace fernhill
