#include "game/city/people/RoleController3D.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/MapUtil.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

Ref<Node> FindOrLoadRenderSpace(const std::string& name)
{
    constexpr float Spacing = 2000;
    if (const Ref<Node> existing = MapGlobal::renderTargetParent->FindPath(name))
        return existing;
    const Ref<Node> space = Util::LoadPrefabAtParent(name, MapGlobal::renderTargetParent);
    if (space)
        space->SetPosition({-Spacing * float(MapGlobal::current3DRoleIndex++), 0});
    return space;
}

} // namespace

// ---- Its render space

void RoleController3D::Init3DRenderSpace(bool autoPlayAnim)
{
    if (role3DRenderSpace)
        return;
    const Ref<Node> space = FindOrLoadRenderSpace(RoleName + "3DRenderSpace");
    if (!space)
        return Log::Once(LogLevel::Error, "RoleController3D", RoleName + " has no render space");
    role3DRenderSpace = space->Get<Role3DRenderSpace>();
    role3DRenderSpace->roleName = RoleName;
    role3DRenderSpace->loadFinishedCB = {this, &RoleController3D::FadeIn};
    role3DRenderSpace->LoadFBXFinish();

    roleRenderTexture->GetNode().SetActive(true);
    EnableShadow(true);
    InitRenderTexture();

    if (IsBlank(curAnimName))
        role3DRenderSpace->SetIdleFast();
    else if (autoPlayAnim)
        role3DRenderSpace->ChangeAnim(curAnimName);
    role3DRenderSpace->LookAt(curLookAt);
    role3DRenderSpace->SetAnimatorSpeed(curAnimSpeed);
}

void RoleController3D::SetOnScreen(bool onScreen)
{
    if (onScreen)
        Init3DRenderSpace(true);
    if (!role3DRenderSpace)
        return;
    role3DRenderSpace->SetClipVisible(onScreen);
    if (!onScreen || !GetVisible())
        return;
    if (role3DRenderSpace->CheckRenderTexture())
        InitRenderTexture();
    role3DRenderSpace->Shoot(IsMoving());
}

void RoleController3D::InitRenderTexture()
{
    const Sprite& filmed = role3DRenderSpace->GetSprite();
    roleRenderTexture->SetSprite(filmed);
    if (shadow)
        shadow->SetRenderTexture(filmed ? filmed->texture : nullptr);
}

void RoleController3D::ReleaseRenderTexture()
{
    if (!role3DRenderSpace)
        return;
    role3DRenderSpace->ReleaseRenderTexture();
    InitRenderTexture();
}

void RoleController3D::ResetRenderTexture()
{
    if (!role3DRenderSpace)
        return;
    role3DRenderSpace->CheckRenderTexture();
    InitRenderTexture();
}

void RoleController3D::Release()
{
    if (role3DRenderSpace)
        role3DRenderSpace->GetNode().Destroy();
    GetNode().Parent()->Destroy();
}

// ---- Showing

void RoleController3D::FadeIn()
{
    if (fadeinAnimator && fadeinAnimator->IsActiveAndEnabled())
        fadeinAnimator->CrossFade("0", 0);
}

void RoleController3D::SetActive(bool b)
{
    active = b;
    Show(b);
}

void RoleController3D::SetVisible(bool b)
{
    if (active)
        Show(b);
}

void RoleController3D::Show(bool shown)
{
    roleRenderTexture->SetEnabled(shown);
    if (shadow)
        shadow->SetVisible(shown);
    if (!shown)
        HideDialogFast();
    if (role3DRenderSpace) {
        role3DRenderSpace->SetActive(shown);
        InitRenderTexture();
    }
}

void RoleController3D::EnableShadow(bool b)
{
    if (shadow)
        shadow->GetNode().SetActive(b);
}

void RoleController3D::UpdateDepth()
{
    RoleController::UpdateDepth();
    roleRenderTexture->SetSortingOrder(depth);
}

void RoleController3D::ChangeDepth(int change)
{
    roleRenderTexture->SetSortingOrder(change + MapUtil::GetDepthByTransform(GetNode(), 0) + DepthLead);
}

// ---- Acting

void RoleController3D::ChangeAnim(const std::string& animName)
{
    curAnimName = animName;
    if (role3DRenderSpace)
        role3DRenderSpace->ChangeAnim(animName);
}

void RoleController3D::SetAnimatorSpeed(float speed)
{
    curAnimSpeed = speed;
    if (role3DRenderSpace)
        role3DRenderSpace->SetAnimatorSpeed(speed);
}

void RoleController3D::LookAt(Vec2 lookDir)
{
    curLookAt = lookDir;
    RoleController::LookAt(lookDir);
    if (role3DRenderSpace)
        role3DRenderSpace->LookAt(lookDir);
}

void RoleController3D::SetIdleFast()
{
    RoleController::SetIdleFast();
    curAnimName.clear();
    if (!role3DRenderSpace)
        return;
    role3DRenderSpace->DestroyAllItems();
    role3DRenderSpace->SetIdleFast();
}

bool RoleController3D::IsAnimState(std::string_view state, std::string_view anim) const
{
    return role3DRenderSpace ? role3DRenderSpace->IsAnimState(state, anim) : curAnimName == anim;
}

bool RoleController3D::IsAnimOnceSignal() const
{
    return !role3DRenderSpace || role3DRenderSpace->IsAnimOnceSignal();
}

Ref<Node> RoleController3D::LoadEffect(const Node& effect)
{
    return role3DRenderSpace ? role3DRenderSpace->LoadEffect(effect) : nullptr;
}

} // namespace fernhill
