#pragma once

#include "engine/scene/Tween.h"
#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

// Makes the component "Script" and the actions that know nothing of this game known by name.
void InstallScripts();

// Moves an object to a position and finishes on arrival.
class MoveTo : public ScriptAction {
public:
    enum class Space { World, Local };
    friend ENUM_NAMES(Space, World, Local)

protected:
    void OnExit() override;
    void StartMove(Node& node, Vec3 to);

    Var<Ref<Node>> gameObject; // unassigned: the script's own
    Var<Vec3> position;
    Var<float> time{1};
    Ease ease = Ease::InOutSine;
    Space space = Space::Local;
    bool stopOnExit = true;
    DESCRIBED(MoveTo, void, gameObject, position, time, ease, space, stopOnExit)

private:
    void OnEnter() override;

    Tween m_tween;
};

} // namespace fernhill
