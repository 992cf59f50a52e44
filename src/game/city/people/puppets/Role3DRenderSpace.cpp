#include "game/city/people/puppets/Role3DRenderSpace.h"

#include "framework/platform/DeviceInfo.h"
#include "game/city/people/puppets/PuppetParts.h"
#include "game/city/routing/IsoGrid.h"

namespace fernhill {

namespace {

constexpr std::string_view Idle = "idle", OnceTag = "once", NotIdleTag = "not_idle";

} // namespace

void Role3DRenderSpace::LoadFBXFinish()
{
    camera3D = GetNode().FindPath("Camera3D")->Get<Camera>();
    m_roleTransform = GetNode().FindPath("Role");
    m_animator = m_roleTransform->Child(0)->Get<Animator>();
    m_face = m_roleTransform->GetInChildren<RoleFace>(Inactive::Include);
    RegisterBones();
    if (DeviceInfo::Instance->Performance >= DeviceInfo::PerformanceLevel::Low)
        renderTextureSize = renderTextureSize * (2.f / 3);
    CheckRenderTexture();
    loadFinishedCB();
}

// ---- Filming

void Role3DRenderSpace::SetActive(bool b)
{
    m_visible = b;
    if (b)
        CheckRenderTexture();
    UpdateCamera();
}

void Role3DRenderSpace::SetClipVisible(bool b)
{
    if (std::exchange(m_clipVisible, b) != b)
        UpdateCamera();
}

// Whoever stands shows the face, wherever the walk went.
void Role3DRenderSpace::Shoot(bool isWalking)
{
    if (m_face)
        m_face->ShowBack(isWalking && m_headsAway);
    m_film.Shoot(isWalking);
}

bool Role3DRenderSpace::CheckRenderTexture()
{
    const bool isNew = m_film.Fit(*camera3D, renderTextureSize, roleName);
    if (isNew)
        UpdateCamera();
    return isNew;
}

// A puppet that is switched off can move without making the screen be drawn again.
void Role3DRenderSpace::UpdateCamera()
{
    const bool films = m_visible && m_clipVisible && m_film.GetSprite();
    camera3D->SetEnabled(films);
    if (films)
        camera3D->RenderOnce();
    for (Node* body : m_animator->GetNode().Children())
        body->SetActive(films);
}

// ---- Animation

void Role3DRenderSpace::ChangeAnim(const std::string& animName)
{
    curAnim = animName;
    Fire(animName);
}

// A trigger that no arrow has used yet would fire later, against the newer request.
void Role3DRenderSpace::Fire(std::string_view trigger, bool isOnce)
{
    m_animator->ResetTriggers();
    m_animator->SetTrigger(trigger);
    if (!isOnce)
        m_animator->SetBool(OnceSignal, false);
}

void Role3DRenderSpace::ResetTriggers()
{
    m_animator->ResetTriggers();
    m_animator->SetBool(OnceSignal, false);
}

void Role3DRenderSpace::CrossFadeAnim(const std::string& anim, std::string_view strWithSubState, float time)
{
    const std::string_view state = strWithSubState.substr(strWithSubState.rfind('.') + 1); // plans have no sub-machines
    ResetTriggers();
    curAnim = anim;
    for (int layer = 0; m_animator->State(layer); ++layer) {
        if (layer == 0 || m_animator->HasState(state, layer))
            m_animator->CrossFade(state, time, layer);
    }
}

void Role3DRenderSpace::SetIdleFast()
{
    CrossFadeAnim(std::string(Idle), 0);
    SetAnimatorSpeed(1);
}

// The animator is in its next state already. When that belongs to a once-animation, the signal is that one's.
void Role3DRenderSpace::OnOnceStateLeft()
{
    if (m_animator->State()->tag == OnceTag)
        return;
    m_animator->SetBool(OnceSignal, false);
    if (StateName() == Idle)
        curAnim = Idle;
}

void Role3DRenderSpace::LookAt(Vec2 lookDir)
{
    constexpr float LeastSideways = 5; // map units a grid unit
    if (lookDir.Length() < 1e-4f)
        return;
    const Vec2 onMap = IsoGrid::DirectionOnMap(lookDir / lookDir.Length());
    const float facing = std::abs(onMap.x) < LeastSideways ? m_facing : std::copysign(1.f, onMap.x);
    if (std::exchange(m_facing, facing) != facing) {
        m_rotation.Kill();
        m_rotation =
            Tween::ScaleX(*m_roleTransform, facing, camera3D->IsEnabled() ? turnTime : 0).SetEase(Ease::InOutSine);
    }

    m_headsAway = onMap.y > std::abs(onMap.x);
    const Vec3 build = m_animator->GetNode().Scale(); // the broad and the tall are stretched
    const Vec2 heading{onMap.x * facing / build.x, onMap.y / build.y};
    for (const Ref<RoleLeg>& leg : m_roleTransform->GetAllInChildren<RoleLeg>(Inactive::Include))
        leg->SetHeading(heading * Film::PixelsPerMapUnit);
}

std::string_view Role3DRenderSpace::StateName() const
{
    const AnimatorState* const state = m_animator->State();
    return state ? std::string_view(state->name) : Idle; // it starts there when the stage is switched on
}

bool Role3DRenderSpace::IsAnimState(std::string_view state, std::string_view anim) const
{
    return curAnim == state && StateName() == anim;
}

bool Role3DRenderSpace::IsIdleState() const
{
    const AnimatorState* const state = m_animator->State();
    return IsAnimState(Idle, Idle) && (!state || state->tag != NotIdleTag);
}

bool Role3DRenderSpace::IsMoveOutIdleState() const
{
    return curAnim != Idle && StateName() != Idle;
}

} // namespace fernhill
