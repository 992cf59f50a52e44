#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

class Component;
class World;

enum class Keep { Local, World };         // what a node keeps when its parent changes
enum class Inactive { Skip, Include };    // whether a look-up enters what is switched off

// One thing in the scene tree: a name, a place, ordered children and components.
// Owned by its parent; everyone else holds a Ref<Node>.
class Node final : public Object {
public:
    ~Node() override;

    // --- Who it is
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag);
    int Layer() const { return m_layer; }               // cameras choose by layer
    void SetLayer(int layer);
    void SetLayer(std::string_view name);
    int Id() const { return m_id; }                     // unique in the program's life
    World& GetWorld() const { return *m_world; }

    // --- The tree
    Ref<Node> Parent() const { return m_parent; }
    void SetParent(Ref<Node> parent, Keep keep = Keep::World); // none = a root of its scene
    size_t ChildCount() const { return m_children.size(); }
    Ref<Node> Child(size_t index) const;                 // none when there is no such child
    std::span<const std::unique_ptr<Node>> Children() const { return m_children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsChildOf(const Node& other) const;             // also of itself

    Node& AddChild(std::string name);
    // A deep copy with the same name; handles that lie inside the copied tree point into the copy.
    Node& Copy(Ref<Node> parent = {}) const;
    // Empties all handles at once; the memory goes at the end of the frame.
    void Destroy();
    void DestroyChildren();

    // --- On and off
    bool IsActive() const { return m_active; }                // its own switch
    bool IsActiveInTree() const { return m_activeInTree; }    // its own and all parents'
    void SetActive(bool active);                              // enable and disable hooks run inside this call

    // --- Where it is. Turns are kept as they were last written: -10 stays -10.
    Vec3 Position() const { return m_position; }              // in its parent
    void SetPosition(Vec3 position);
    Vec3 Angles() const { return m_angles; }
    void SetAngles(Vec3 degrees);
    Vec3 Scale() const { return m_scale; }
    void SetScale(Vec3 scale);
    void SetScale(float all) { SetScale(Vec3::All(all)); }

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    Vec3 WorldScale() const;
    Vec3 WorldAngles() const;
    void SetWorldAngles(Vec3 degrees);
    const Matrix& ToWorld() const;                            // brought up to date on demand
    Vec3 ToWorld(Vec3 local) const { return ToWorld().Apply(local); }
    Vec3 ToLocal(Vec3 world) const;

    // --- Look-ups, kept apart because callers rely on each rule
    Ref<Node> FindDeep(std::string_view name) const;          // exact name, depth first, below this node
    Ref<Node> FindPath(std::string_view path) const;          // "Body/Title": child by child
    Ref<Node> Find(std::string_view nameOrPath) const;        // direct child or path first, then depth first

    // --- Components
    template <class T, class... Args>
    T& Add(Args&&... args);
    template <class T>
    Ref<T> Get() const;                                       // on this node; none when missing
    template <class T>
    T& GetOrAdd();
    template <class T>
    Ref<T> GetInChildren(Inactive inactive = Inactive::Skip) const;  // this node first, then pre-order
    template <class T>
    std::vector<Ref<T>> GetAllInChildren(Inactive inactive = Inactive::Skip) const; // pre-order
    template <class T>
    std::vector<Ref<T>> GetAllChildrenFirst(Inactive inactive = Inactive::Skip) const; // subtree first, own last
    template <class T>
    Ref<T> GetInParents() const;                              // nearest, this node included
    std::span<const std::unique_ptr<Component>> Components() const { return m_components; }
    Component& Attach(std::unique_ptr<Component> component);  // what Add does, for a component made elsewhere

private:
    friend class World;
    friend class Component;
    Node(World& world, std::string name);

    World* m_world;
    std::string m_name, m_tag;
    int m_id, m_layer = 0;
    bool m_active = true, m_activeInTree = false;
    Node* m_parent = nullptr;
    std::vector<std::unique_ptr<Node>> m_children;
    std::vector<std::unique_ptr<Component>> m_components;

    Vec3 m_position, m_angles, m_scale = Vec3::All(1);
    mutable Matrix m_toWorld;
    mutable bool m_placed = false; // m_toWorld holds
};

} // namespace fernhill::engine

#include "engine/scene/Node.inl"
