#pragma once

#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

// The animations of an order's customer, by name. Whether one loops is set in the clip.
class TaskRoleAnim : public Component {
public:
    std::string idle, canCollect, collect;
    virtual void Init() = 0;
    virtual void PlayAnim(std::string_view clip, bool loop) = 0;

private:
    COMPONENT(TaskRoleAnim, Component, FIELD(idle, "idle"), FIELD(canCollect, "canCollect"), FIELD(collect, "collect"))
};

// With clips.
class TaskRoleAnim_Animation final : public TaskRoleAnim {
public:
    void Init() override { m_animation = GetNode().GetInChildren<ClipPlayer>(Inactive::Include); }
    void PlayAnim(std::string_view clip, bool) override
    {
        if (m_animation && !m_animation->IsPlaying(clip))
            m_animation->Play(clip);
    }

private:
    COMPONENT(TaskRoleAnim_Animation, TaskRoleAnim)
    Ref<ClipPlayer> m_animation;
};

// With the states of a jointed puppet.
class TaskRoleAnim_Skeletal final : public TaskRoleAnim {
public:
    void Init() override { m_skeletal = GetNode().GetInChildren<Animator>(Inactive::Include); }
    void PlayAnim(std::string_view clip, bool) override
    {
        if (m_skeletal)
            m_skeletal->Play(clip);
    }

private:
    COMPONENT(TaskRoleAnim_Skeletal, TaskRoleAnim)
    Ref<Animator> m_skeletal;
};

} // namespace fernhill
