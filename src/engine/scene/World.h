#pragma once

#include "engine/base/time/Frame.h"
#include "engine/scene/Node.h"

namespace fernhill::engine {

class Camera;
class Tweens;

// Is notified of the tree changes that affect the interface's draw lists and layouts. There is at most one;
// nodes and rectangles call it through World::ChildrenChanged and World::SizeChanged.
class TreeWatcher {
public:
    virtual ~TreeWatcher() = default;
    virtual void OnChildrenChanged(Node& node) = 0; // added, removed, reordered, activated or deactivated
    virtual void OnSizeChanged(Node& node) = 0;     // of its rectangle
};

// A named group of root nodes.
class Scene {
public:
    const std::string& Name() const { return m_name; }
    std::span<Node* const> Roots() const { return m_roots.View(); } // stays valid while roots are added and removed
    Node& AddRoot(std::string name);

private:
    friend class World;
    friend class Node;
    Scene(World& world, std::string name) : m_world(world), m_name(std::move(name)) {}

    World& m_world;
    std::string m_name;
    StableList<Node> m_roots; // owned
};

// All loaded scenes, and their per-frame updates.
// Subscribes to the frame's stages: starting new components, updates, late updates, freeing.
class World final : public Object {
public:
    explicit World(Frame& frame);
    ~World() override;

    // The active world, for managers that belong to no node.
    static World& Current();

    Frame& GetFrame() const { return m_frame; }
    Clocks& Time() const { return m_frame.Time(); }
    Tweens& Motion() const { return *m_tweens; }

    // --- Scenes
    using Scene = engine::Scene;
    Scene& OpenScene(std::string name); // the one of that name, made when missing
    Scene* FindScene(std::string_view name);
    void CloseScene(std::string_view name); // destroys its nodes
    std::span<Scene* const> Scenes() const { return m_scenes.View(); }
    Scene& MainScene() { return OpenScene("Main"); }
    Node& AddRoot(std::string name) { return MainScene().AddRoot(std::move(name)); }

    // --- Global look-ups
    // Active nodes only. "UI" is the first of that name; "UI/PopUp" a PopUp right below a UI, wherever that
    // stands; "/UI/PopUp" starts at the roots.
    Ref<Node> Find(std::string_view nameOrPath) const;
    Ref<Node> FindFromRoots(std::string_view path) const; // by path from the roots, inactive ones included
    Ref<Node> FindWithTag(std::string_view tag) const;    // active nodes only
    std::vector<Ref<Node>> FindAllWithTag(std::string_view tag) const;
    template <class T>
    std::vector<Ref<T>> FindComponents(Inactive inactive = Inactive::Skip) const;

    // --- Layers: 32 names, 0 is "Default"
    int LayerIndex(std::string_view name); // a new name takes the next free index
    const std::string& LayerName(int index) const;

    // The screen's size in pixels, set by the owner of the window or offscreen target.
    Vec2 ScreenSize() const { return m_screenSize; }
    void SetScreenSize(Vec2 pixels);
    Edges SafeArea() const { return m_safeArea; } // pixels that notches and rounded corners take
    void SetSafeArea(Edges safeArea) { m_safeArea = safeArea; }

    // Requests a redraw.
    void Touch() { ++m_changes; }
    uint64_t Changes() const { return m_changes; }
    // The same, when the set of drawables or their tree order has changed.
    void Reshape()
    {
        ++m_shapes;
        Touch();
    }
    uint64_t Shapes() const { return m_shapes; }

    // The interface room puts its watcher here; it is called after the change, also while nodes are being destroyed.
    TreeWatcher* Watcher() const { return m_watcher.get(); }
    void SetWatcher(std::unique_ptr<TreeWatcher> watcher) { m_watcher = std::move(watcher); }
    void ChildrenChanged(Node& node)
    {
        if (m_watcher)
            m_watcher->OnChildrenChanged(node);
    }
    void SizeChanged(Node& node)
    {
        if (m_watcher)
            m_watcher->OnSizeChanged(node);
    }

    void PauseAll(bool paused); // tells all components
    void QuitAll();

private:
    friend class Camera;
    friend class Component;
    friend class Node;
    friend Scene;

    template <class F>
    bool EachNode(F&& use) const; // depth first; ends when `use` gives true
    template <class F>
    void EachCreated(F&& use);
    template <class F>
    void RunUpdates(unsigned want, F&& hook);
    template <class Stays, class F>
    void Walk(std::vector<Ref<Component>>& list, Stays&& stays, F&& use);
    void ListForUpdates(Component& component);
    void StartNew();
    void ListForRoutines(Component& component);
    void Update();
    void StepRoutines();
    void LateUpdate();
    void Free();

    static World* s_current;
    World* m_previous;
    Frame& m_frame;
    std::unique_ptr<TreeWatcher> m_watcher; // outlives the nodes
    std::unique_ptr<Tweens> m_tweens;
    StableList<Scene> m_scenes; // owned
    std::vector<Ref<Camera>> m_cameras;
    std::vector<std::string> m_layers{"Default"};
    Vec2 m_screenSize{1080, 2400};
    Edges m_safeArea;
    uint64_t m_changes = 0, m_shapes = 0;

    std::vector<Ref<Component>> m_new;                  // enabled, not yet started
    std::vector<Ref<Component>> m_updating, m_stepping; // stopped ones are removed in the next pass
    std::vector<std::unique_ptr<Node>> m_deadNodes;
    std::vector<std::unique_ptr<Component>> m_deadComponents;
    Leftovers m_leftovers;
    std::vector<Subscription> m_stages;
};

template <class T>
std::vector<Ref<T>> World::FindComponents(Inactive inactive) const
{
    std::vector<Ref<T>> found;
    for (const Scene* scene : Scenes()) {
        for (const Node* root : scene->Roots()) {
            root->EachComponent<T>(inactive, false, [&](T& component) {
                found.push_back(component);
                return false;
            });
        }
    }
    return found;
}

} // namespace fernhill::engine
