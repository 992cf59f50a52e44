#pragma once

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/records/MathFields.h"
#include "engine/base/records/Record.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/Node.h"

namespace fernhill::engine {

// A node's behaviour. Life cycle: OnCreate (at the first activation), OnEnable, OnStart (before the first update),
// OnUpdate and OnLateUpdate once a frame, OnDisable, OnDestroy. Hooks that a class doesn't override cost nothing.
// When a branch goes on, all its new components are created before the first one is enabled.
// An error in a hook is logged and ends only that hook.
class Component : public Object {
public:
    ~Component() override;

    Node& GetNode() const { return *m_node; }
    World& GetWorld() const { return m_node->GetWorld(); }

    bool IsEnabled() const { return m_enabled; } // its own flag
    bool IsActiveAndEnabled() const { return m_running; }
    void SetEnabled(bool enabled);
    void Destroy();

    // A routine of this component: ends when its node is deactivated or either is destroyed. Needs an active node.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Starts a task that is cancelled when this component is destroyed.
    void Start(Task<> task);

    // What the renderer looks for when it lists the world's drawables. Read for thousands of nodes, so not virtual.
    enum class Visible : uint8_t { No, Picture, Group, Particles, Canvas };
    Visible HowVisible() const { return m_visible; }

    // The described fields, by which layouts fill and copies repeat a component; see COMPONENT below.
    virtual const Description& Fields() const = 0;

protected:
    // The per-frame hooks that a class needs; passed to the constructor.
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
    virtual void OnFieldsRead() {} // after a layout or a copy has filled the fields

    Visible m_visible = Visible::No; // set by the constructor

private:
    friend class Node;
    friend class NodeTemplate;
    friend class World;

    DESCRIBED(Component, void, FIELD(m_enabled, "enabled"))
    virtual std::unique_ptr<Component> MakeAnother() const = 0;
    virtual void OnAttach() {} // at once, also on an inactive node; for RectTransform and the like
    void Create();
    void FollowSwitch(); // updates m_running from its flag and its node
    void EndLife();
    bool ShouldRun() const { return m_enabled && !m_ending && m_node->m_activeInTree; }
    template <class F>
    void Hook(F&& hook)
    {
        Guarded(m_node->Name(), hook);
    }

    Node* m_node = nullptr;
    unsigned m_wants;
    bool m_enabled = true, m_running = false, m_created = false, m_started = false, m_ending = false;
    bool m_updates = false, m_steps = false;   // is in the world's lists of updates and routines
    std::unique_ptr<RoutineRunner> m_routines; // made when first needed
    std::unique_ptr<TaskScope> m_tasks;
};

// Inside a component's class: describes the fields that layouts fill and copies repeat.
//     COMPONENT(Image, Graphic, FIELD(m_sprite, "sprite"), FIELD(m_fillAmount, "fill"))
// A Ref<Node> or Ref<SomeComponent> is written as a path from the component's node ("Body/Title", "..", ".").
// In a copy it points into the copy when it pointed into the copied tree.
#define COMPONENT(Type, Base, ...) \
public: \
    const ::fernhill::engine::Description& Fields() const override \
    { \
        return ::fernhill::engine::Describe<Type>(); \
    } \
\
private: \
    std::unique_ptr<::fernhill::engine::Component> MakeAnother() const override \
    { \
        return ::fernhill::engine::MakeComponent<Type>(); \
    } \
    DESCRIBED(Type, Base, __VA_ARGS__)

// None for classes without a default constructor; these can't be copied.
template <class T>
std::unique_ptr<Component> MakeComponent()
{
    if constexpr (std::is_default_constructible_v<T>)
        return std::make_unique<T>();
    else
        return nullptr;
}

// Components are known by name, so that layouts can build them:
// RegisterComponent<Image>("Image") in the room's Install.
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
    ComponentTypes::Register(std::move(name), &MakeComponent<T>);
}

// Resolves described references: relative to the component's node, or into the copy of a tree.
class TreeContext final : public RecordContext {
public:
    explicit TreeContext(const Node* copied = nullptr) : copied(copied) {}

    Node* Find(const Value& path) const; // none when there is nothing
    Node* InCopy(Node* node) const;      // the node itself when it is outside the copied tree
    Component* InCopy(Component* component) const;

    const Node* node = nullptr;
    const Node* copied;
};

template <class T>
class RefKind final : public CustomKind {
public:
    void Write(JsonWriter& out, const void*) const override { out.None(); }

    bool Read(const Value& json, void* value, RecordContext* context) const override
    {
        const auto* tree = dynamic_cast<TreeContext*>(context);
        Node* found = tree ? tree->Find(json) : nullptr;
        if (!found)
            return false;
        Ref<T>& ref = *static_cast<Ref<T>*>(value);
        if constexpr (std::is_same_v<T, Node>)
            ref = found;
        else if constexpr (std::is_base_of_v<Component, T>)
            ref = found->Get<T>();
        return bool(ref);
    }

    void Copy(void* to, const void* from, RecordContext* context) const override
    {
        const Ref<T>& source = *static_cast<const Ref<T>*>(from);
        Ref<T>& ref = *static_cast<Ref<T>*>(to);
        const auto* tree = dynamic_cast<TreeContext*>(context);
        if constexpr (std::is_same_v<T, Node> || std::is_base_of_v<Component, T>)
            ref = tree && source ? Ref<T>(static_cast<T*>(tree->InCopy(source.Get()))) : source;
        else
            ref = source;
    }
};

template <class T>
struct CustomKindOf<Ref<T>> {
    static constexpr RefKind<T> kind{};
};

} // namespace fernhill::engine
