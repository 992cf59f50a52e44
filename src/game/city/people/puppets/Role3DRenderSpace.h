#pragma once

#include "engine/scene/Animator.h"
#include "engine/scene/Tween.h"
#include "game/city/people/puppets/Film.h"

#include <map>
#include <set>

namespace fernhill {

class RoleFace;

// The stage of one role, far from the map: the camera "Camera3D" films the puppet below "Role" into a texture.
// Turns the puppet, drives its animator and puts things into its hands.
class Role3DRenderSpace : public Component {
public:
    virtual void LoadFBXFinish(); // the set-up
    virtual void UnloadUnusedAssets() {}

    // --- Filming. The animator also runs while nothing is filmed, so that scripts can wait for it.
    void SetActive(bool b);
    void SetClipVisible(bool b); // it is near the screen
    bool CheckRenderTexture();   // makes a missing texture, or one that fits the zoom; true when there is a new one
    void ReleaseRenderTexture() { m_film.Release(); }
    void Shoot(bool isWalking); // once a frame while it is seen
    const Sprite& GetSprite() const { return m_film.GetSprite(); }

    // --- Animation
    // The latest request wins. Anything but a once-animation, also an unknown name, clears the once-signal.
    virtual void ChangeAnim(const std::string& animName);
    void CrossFadeAnim(const std::string& str, float time) { CrossFadeAnim(str, str, time); }
    void CrossFadeAnim(const std::string& anim, std::string_view strWithSubState, float time);
    void SetIdleFast();
    void ResetTriggers();
    void SetAnimatorSpeed(float speed) { m_animator->SetSpeed(speed); }
    void LookAt(Vec2 lookDir); // a direction on the grid; straight up or down the screen keeps the side it faces

    // Set the signal, then call ChangeAnim. When the animation is over, the signal is clear and the role is "idle".
    void ResetAnimOnceSignal() { m_animator->SetBool(OnceSignal, true); }
    bool IsAnimOnceSignal() const { return m_animator->GetBool(OnceSignal); }
    void OnOnceStateLeft();

    bool IsAnimState(std::string_view state, std::string_view anim) const; // the last request; the animator's state
    bool IsIdleState() const;
    bool IsMoveOutIdleState() const;

    // --- Things held: Role3DRenderSpace_Items.cpp
    // None when it can't be attached. `finishCb` always runs: after the fade, or from the frame's queue without one.
    Ref<Node> LoadItem(std::string_view item, float showTime = 0, Completion finishCb = {});
    Ref<Node> LoadItem(const Node& item, float showTime = 0, Completion finishCb = {});
    void DestroyItem(std::string_view key); // its name, with "_static" for one that has a static point
    void DestroyAllItems();
    void DelayDestroyItems(float time, const Callback<>& finishCb); // calls back once an item, at least once
    size_t ItemCount() const { return _items.size(); }
    void ChangeItemParent(std::string_view from, std::string_view to);
    void ItemAnimToCircle() { TriggerItems("circle"); }
    void ItemAnimToIdle() { TriggerItems("idle"); }
    Ref<Node> LoadEffect(const Node& effect); // "Effect_NAME" goes to the bone point NAME, if there is one

    static constexpr char StaticSuffix[] = "_static", PointPrefix[] = "Point_";

    std::string roleName;
    std::string loadItemFsmTest; // names the script in the error about an item that is loaded twice
    Callback<> loadFinishedCB;

    // --- Nobody uses these yet: for scripts that give people things to hold and let them go again.
    void ChangeAnimState(std::string anim) { curAnim = std::move(anim); }
    const AnimatorState* GetCurrentAnimatorStateInfo() const { return m_animator->State(); }
    void ChangeItemParentToDynamic(const std::string& name) { ChangeItemParent(name + StaticSuffix, name); }
    void ChangeItemParentToStatic(const std::string& name) { ChangeItemParent(name, name + StaticSuffix); }

protected:
    static constexpr char OnceSignal[] = "AnimSignal";

    virtual Ref<Node> DoLoadItem(const Node& item, const std::string& boneName, float showTime, Completion finishCb);
    std::string AttachKey(const std::string& item) const;
    bool Holds(std::string_view key) const { return _items.contains(key); }
    void Fire(std::string_view trigger, bool isOnce = false);
    std::string_view StateName() const;
    static void ResetPlace(Node& node);

    Ref<Animator> m_animator;
    std::string curAnim;

private:
    COMPONENT(Role3DRenderSpace, Component, renderTextureSize, turnTime)

    void RegisterBones();
    void UpdateCamera();
    void TriggerItems(std::string_view trigger);
    Ref<Node> BonePoint(std::string_view key) const;
    Node& Attach(const Node& original, Node& parent) const;

    Vec2 renderTextureSize; // at most
    float turnTime = 0;     // seconds of the mirror turn

    Film m_film;
    Ref<Camera> camera3D;
    Ref<Node> m_roleTransform;
    Ref<RoleFace> m_face;
    bool m_visible = true, m_clipVisible = true;
    float m_facing = 1;       // to the right
    bool m_headsAway = false; // up the screen
    Tween m_rotation;

    std::map<std::string, Ref<Node>, std::less<>> roleBonesRef, _items; // by attach key
    std::set<std::string> loadAtStaticItems;
};

} // namespace fernhill
