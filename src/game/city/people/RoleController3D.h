#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Animator.h"
#include "game/city/people/RoleController.h"
#include "game/city/people/puppets/Role3DRenderSpace.h"
#include "game/city/people/puppets/RolePerformance.h"

namespace fernhill {

// A role that is shown as the picture which its render space films of its puppet.
class RoleController3D final : public RoleController {
public:
    // --- Its render space
    void Init3DRenderSpace(bool autoPlayAnim); // does nothing when it has one
    void SetOnScreen(bool onScreen);           // off screen nothing is filmed
    void ReleaseRenderTexture();
    void ResetRenderTexture();
    void Release(); // destroys the role

    // --- Showing
    void SetActive(bool b);
    bool GetActive() const { return active; }
    void SetVisible(bool b); // only while it is active
    bool GetVisible() const { return roleRenderTexture->IsEnabled(); }
    void EnableShadow(bool b);
    void UpdateDepth() override;
    void ChangeDepth(int change); // until it moves again

    // --- Acting. What is asked before there is a render space is played when it comes.
    void ChangeAnim(const std::string& animName) override;
    void SetAnimatorSpeed(float speed);
    void LookAt(Vec2 lookDir) override;
    void SetIdleFast() override; // also drops what it holds
    bool IsAnimState(std::string_view state, std::string_view anim) const;
    bool IsAnimState(std::string_view state) const { return IsAnimState(state, state); }
    bool IsAnimOnceSignal() const; // a once-animation is still playing; always true without a render space
    Ref<Node> LoadEffect(const Node& effect);

    Ref<Role3DRenderSpace> role3DRenderSpace;

    // --- Nobody uses this yet: for people whose models load later than their place.
    bool ModelLoadFinished() const { return true; }

private:
    COMPONENT(RoleController3D, RoleController, roleRenderTexture, shadow, fadeinAnimator)

    void InitRenderTexture();
    void FadeIn();
    void Show(bool shown);

    Ref<SpriteRenderer> roleRenderTexture;
    Ref<Role3DShadowPerformance> shadow;
    Ref<Animator> fadeinAnimator;
    bool active = true;
    std::string curAnimName;
    Vec2 curLookAt;
    float curAnimSpeed = 1;
};

} // namespace fernhill
