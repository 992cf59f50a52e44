#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/values/Math.h"
#include "engine/scene/StableList.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

class Component;
class RectTransform;
class Scene;
class TreeContext;
class World;

enum class Keep { Local, World };      // what a node keeps when its parent changes
enum class Inactive { Skip, Include }; // whether a look-up enters inactive nodes

// A node of the scene tree: a name, a transform, ordered children and components.
// Owned by its parent; everyone else holds a Ref<Node>.
class Node final : public Object {
public:
    ~Node() override;

    // --- Identity
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag);
    int Layer() const { return m_layer; } // cameras choose by layer
    void SetLayer(int layer);
    void SetLayer(std::string_view name);
    int Id() const { return m_id; } // unique in the program's life
    World& GetWorld() const { return *m_world; }

    // --- The tree
    Ref<Node> Parent() const { return m_parent; }
    void SetParent(Ref<Node> parent, Keep keep = Keep::World); // none = a root of its scene
    size_t ChildCount() const { return m_children.Items().size(); }
    Ref<Node> Child(size_t index) const;                                  // none when there is no such child
    std::span<Node* const> Children() const { return m_children.View(); } // safe while children change
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsChildOf(const Node& other) const; // also of itself

    Node& AddChild(std::string name);
    // A deep copy with the same name; handles that lie inside the copied tree point into the copy.
    Node& Copy(Ref<Node> parent = {}) const;
    // Empties all handles at once; the memory goes at the end of the frame.
    void Destroy();
    void DestroyChildren();

    // --- Activation
    bool IsActive() const { return m_active; }             // its own switch
    bool IsActiveInTree() const { return m_activeInTree; } // its own and all parents'
    void SetActive(bool active);                           // enable and disable hooks run inside this call

    // --- Transform. Angles are kept as they were last written: -10 stays -10.
    Vec3 Position() const { return m_position; } // in its parent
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
    const Matrix& ToWorld() const // brought up to date on demand
    {
        if (!m_placed)
            Place();
        return m_toWorld;
    }
    Vec3 ToWorld(Vec3 local) const { return ToWorld().Apply(local); }
    Vec3 ToLocal(Vec3 world) const;

    // --- Look-ups, kept apart because callers rely on each rule
    Ref<Node> FindDeep(std::string_view name) const;   // exact name, depth first, below this node
    Ref<Node> FindPath(std::string_view path) const;   // "Body/Title": child by child
    Ref<Node> Find(std::string_view nameOrPath) const; // direct child or path first, then depth first

    // --- Components
    template <class T, class... Args>
    T& Add(Args&&... args);
    template <class T>
    Ref<T> Get() const; // on this node; none when missing
    template <class T>
    T& GetOrAdd();
    template <class T>
    Ref<T> GetInChildren(Inactive inactive = Inactive::Skip) const; // this node first, then pre-order
    template <class T>
    std::vector<Ref<T>> GetAllInChildren(Inactive inactive = Inactive::Skip) const; // pre-order
    template <class T>
    std::vector<Ref<T>> GetAllChildrenFirst(Inactive inactive = Inactive::Skip) const; // subtree first, own last
    template <class T>
    Ref<T> GetInParents() const; // nearest, this node included
    std::span<Component* const> Components() const { return m_components.View(); }
    Component& Attach(std::unique_ptr<Component> component); // what Add does, for a component made elsewhere
    RectTransform* Rect() const { return m_rect; }           // its rectangle, if it has one; quicker than Get

private:
    friend class Component;
    friend class NodeTemplate;
    friend class RectTransform;
    friend class Scene;
    friend class TreeContext;
    friend class World;
    Node(World& world, std::string name);

    // The tree. A node without parent and scene is detached and inactive.
    void PutInto(Node* parent, Scene* scene, Keep keep = Keep::Local);
    void TakeOut();
    StableList<Node>& Siblings() const;
    Scene& SceneOfBranch() const;

    void Detach(Component& component);
    std::unique_ptr<Node> CopyBranch() const; // without the components' fields
    void CopyFields(TreeContext& context) const;
    void TellFieldsRead();

    // Activation: the flags of the whole branch change first, then its components are notified.
    void FollowSwitch();
    void MarkActive(bool active);
    void CreateComponents();
    void SwitchComponents();
    void EndLife();
    void Bury();

    void MoveTo(Vec3 position); // without notifying its rectangle
    void Displace();            // its transform has changed
    void ForgetPlaces();        // invalidates the branch's world matrices
    void Place() const;
    void KeepWorldPlace(const Node* newParent);

    template <class T, class F>
    bool EachComponent(Inactive inactive, bool childrenFirst, F&& use) const;

    World* m_world;
    Node* m_parent = nullptr;
    Scene* m_scene = nullptr; // of roots
    RectTransform* m_rect = nullptr;
    StableList<Node> m_children;        // owned
    StableList<Component> m_components; // owned
    int m_id, m_layer = 0;
    mutable int m_siblingIndex = 0; // where it was last found
    bool m_active = true, m_activeInTree = false;
    bool m_componentsActive = false; // the state last reported to the components
    bool m_ending = false, m_buried = false;
    mutable bool m_placed = false; // m_toWorld is valid; then it is for all ancestors too

    Vec3 m_position, m_angles, m_scale = Vec3::All(1);
    mutable Matrix m_toWorld;
    std::string m_name, m_tag;
    mutable Node* m_copy = nullptr; // its counterpart, while a tree is copied
};

} // namespace fernhill::engine

#include "engine/scene/Node.inl"
