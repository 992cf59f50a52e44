#pragma once

#include "engine/base/Routine.h"
#include "engine/scene/Node.h"

namespace fernhill::engine {

// What a node can do. Life: OnCreate (at the first activation), OnEnable, OnStart (before the first update),
// OnUpdate and OnLateUpdate once a frame, OnDisable, OnDestroy. Hooks that a class doesn't override cost nothing.
class Component : public Object {
public:
    ~Component() override;

    Node& GetNode() const { return *m_node; }
    World& GetWorld() const { return m_node->GetWorld(); }

    bool IsEnabled() const { return m_enabled; }                       // its own flag
    bool IsActiveAndEnabled() const { return m_running; }
    void SetEnabled(bool enabled);
    void Destroy();

    // A script of this component: ends when its node goes off or when either dies.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle routine);
    void StopAllRoutines();

    // A waiting task that is given up when this component dies.
    void Start(Task<> task);

    // The described fields, by which layouts fill and copies repeat a component; see COMPONENT below.
    virtual const RecordDescription& Fields() const = 0;

protected:
    // Which per-frame hooks a class wants: it says so once, in its constructor.
    enum Wants : unsigned { Nothing = 0, Updates = 1, LateUpdates = 2 };
    explicit Component(unsigned wants = Nothing) : m_wants(wants) {}

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool paused) { (void)paused; } // the whole program pauses
    virtual void OnQuit() {}
    virtual void OnFieldsRead() {}                       // after a layout or a copy has filled the fields

private:
    friend class Node;
    friend class World;

    Node* m_node = nullptr;
    unsigned m_wants;
    bool m_enabled = true, m_running = false, m_created = false, m_started = false;
    std::unique_ptr<RoutineRunner> m_routines; // made when first needed
    std::unique_ptr<TaskScope> m_tasks;
};

// Components are known by name, so that layouts can build them: COMPONENT(Image, Graphic, FIELD(m_sprite, "sprite"))
// inside the class describes its fields; RegisterComponent<Image>("Image") in the room's Install makes it known.
class ComponentTypes {
public:
    using Make = std::unique_ptr<Component> (*)();
    static void Register(std::string name, Make make);
    static std::unique_ptr<Component> Create(std::string_view name); // none when unknown
    static std::vector<std::string> Names();
};

template <class T>
void RegisterComponent(std::string name)
{
    ComponentTypes::Register(std::move(name), [] { return std::unique_ptr<Component>(new T); });
}

} // namespace fernhill::engine
