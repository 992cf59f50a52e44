/*
 * Leads a component through its life cycle and keeps the table from which components are made by
 * name. SetEnabled and EndLife only change a flag; FollowSwitch then compares ShouldRun with
 * m_running and calls the hooks for the difference. The flags change before the hooks run, so a
 * hook that switches the component again finds them up to date.
 */
#include "engine/scene/Component.h"

#include "engine/scene/World.h"

namespace fernhill::engine {

Component::~Component() = default;

void Component::SetEnabled(bool enabled)
{
    if (m_enabled == enabled)
        return;
    m_enabled = enabled;
    if (m_node)
        FollowSwitch();
}

void Component::Create()
{
    if (m_created || m_ending)
        return;
    m_created = true;
    Hook([this] { OnCreate(); });
}

void Component::FollowSwitch()
{
    if (ShouldRun() && !m_created)
        Create(); // may switch this very component
    const bool run = ShouldRun();
    if (run == m_running)
        return;
    m_running = run;
    if (m_visible != Visible::No)
        GetWorld().Reshape();
    if (!run)
        return Hook([this] { OnDisable(); });

    World& world = GetWorld();
    // Before its first start it goes to the world's list of new components instead of the one for
    // updates.
    if (!m_started)
        world.m_new.push_back(this);
    else
        world.ListForUpdates(*this);
    Hook([this] { OnEnable(); });
}

void Component::Destroy()
{
    if (m_ending)
        return;
    // The hooks in EndLife still use the node, so detaching comes last.
    EndLife();
    m_node->Detach(*this);
}

void Component::EndLife()
{
    if (m_ending)
        return;
    // This makes ShouldRun false, so FollowSwitch can only disable. A component that was never
    // created gets neither OnCreate nor OnDestroy.
    m_ending = true;
    FollowSwitch();
    if (m_created)
        Hook([this] { OnDestroy(); });
    StopAllRoutines();
    if (m_tasks)
        m_tasks->StopAll();
}

// ---- Scripts and tasks

RoutineHandle Component::StartRoutine(Routine routine)
{
    // Only the node counts here: a disabled component on an active node may still start routines.
    if (m_ending || !m_node->m_activeInTree) {
        Log::Warning(m_node->Name(), "A routine was started on a node that is off; it does not run");
        return {};
    }
    if (!m_routines)
        m_routines = std::make_unique<RoutineRunner>();
    RoutineHandle handle = m_routines->Start(std::move(routine));
    GetWorld().ListForRoutines(*this);
    return handle;
}

void Component::StopAllRoutines()
{
    if (m_routines)
        m_routines->StopAll();
}

void Component::Start(Task<> task)
{
    if (m_ending)
        return;
    if (!m_tasks)
        m_tasks = std::make_unique<TaskScope>();
    m_tasks->Start(std::move(task), m_node->Name());
}

// ---- Types by name

namespace {
std::map<std::string, ComponentTypes::Make, std::less<>>& Types()
{
    // Made at the first call, so types can be registered at any point of the program's start.
    static std::map<std::string, ComponentTypes::Make, std::less<>> types;
    return types;
}
} // namespace

void ComponentTypes::Register(std::string name, Make make)
{
    Types()[std::move(name)] = make;
}

std::unique_ptr<Component> ComponentTypes::Create(std::string_view name)
{
    const auto found = Types().find(name);
    return found == Types().end() ? nullptr : found->second();
}

std::vector<std::string> ComponentTypes::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, make] : Types())
        names.push_back(name);
    return names;
}

} // namespace fernhill::engine
