#pragma once

#include "engine/base/calls/Completion.h"
#include "game/story/runtime/Var.h"

namespace fernhill {

class Script;

// One thing that a state of a script does. A new object is made from the scripted fields each time the state is
// entered, and it dies when the state is left: callbacks, timers and tweens that have it as their owner end with it.
//
//     class FsmShowBuilding final : public InstantAction {
//         int groupId = 0;
//         DESCRIBED(FsmShowBuilding, void, groupId)
//
//         void Run() override { BuildingManager::Instance->Show(groupId); }
//     };
//     RegisterAction<FsmShowBuilding>("FsmShowBuilding");
//
// An error in a hook is logged, and the action counts as finished.
class ScriptAction : public Object {
public:
    void Finish() { m_isFinished = true; } // the script goes on at its own next step
    bool IsFinished() const { return m_isFinished; }

    // For the content check: throws when a field names what doesn't exist, or asks for what can't work.
    virtual void Check() const {}

protected:
    virtual void OnEnter() = 0;
    virtual void OnUpdate(float seconds) { (void)seconds; } // from the next frame on, until it has finished
    virtual void OnExit() {} // its state is left or its script destroyed, whether it has finished or not

    const std::string& ActionName() const { return m_name; } // as the script writes it
    Node& GetOwner() const;                                  // the script's node; destroying it ends the script
    void SendEvent(std::string_view event);

    Completion Finisher(); // finishes this action, for whatever it waits for

private:
    friend class Script;
    friend class ScriptActions;
    std::string m_name;
    Script* m_script = nullptr;
    bool m_isFinished = false;
};

// An action that is over as soon as it has run.
class InstantAction : public ScriptAction {
    virtual void Run() = 0;
    void OnEnter() final
    {
        Run();
        Finish();
    }
};

// The actions that scripts can name.
class ScriptActions {
public:
    using Make = std::function<std::unique_ptr<ScriptAction>()>;
    static void Register(std::string name, Make make, const Description* fields);

    // From {"action": NAME, FIELD: VALUE, ...}. An unknown name or field and a value of the wrong kind are errors.
    static std::unique_ptr<ScriptAction> Create(const Value& scripted, VariableScope& scope);
};

// The arguments go to T's constructor, so one class can serve under several names.
template <class T, class... Args>
void RegisterAction(std::string name, Args... args)
{
    const Description* fields = nullptr;
    if constexpr (Described<T>)
        fields = &Describe<T>();
    ScriptActions::Register(std::move(name), [args...] { return std::make_unique<T>(args...); }, fields);
}

// An instant action without fields.
void RegisterAction(std::string name, void (*run)());

} // namespace fernhill
