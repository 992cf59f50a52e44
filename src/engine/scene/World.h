#pragma once

#include "engine/base/Frame.h"
#include "engine/scene/Node.h"

#include <typeindex>

namespace fernhill::engine {

class Tweens;

// Hears at once what the interface must follow: its drawing lists and its layouts. There is at most one;
// nodes and rectangles tell it through World::ChildrenChanged and World::SizeChanged.
class TreeWatcher {
public:
    virtual ~TreeWatcher() = default;
    virtual void OnChildrenChanged(Node& node) = 0; // which children it has, their order, or which are on
    virtual void OnSizeChanged(Node& node) = 0;     // of its rectangle
};

// All scenes that are loaded, side by side, and what walks them every frame.
// Joins the frame's stages: new components start, updates, late updates, freeing.
class World final : public Object {
public:
    explicit World(Frame& frame);
    ~World() override;

    Frame& GetFrame() const { return m_frame; }
    Clocks& Time() const { return m_frame.Time(); }
    Tweens& Motion() const { return *m_tweens; }

    // --- Scenes: named groups of root nodes
    class Scene {
    public:
        const std::string& Name() const { return m_name; }
        std::span<const std::unique_ptr<Node>> Roots() const { return m_roots; }
        Node& AddRoot(std::string name);

    private:
        friend class World;
        friend class Node;
        World* m_world = nullptr;
        std::string m_name;
        std::vector<std::unique_ptr<Node>> m_roots;
    };
    Scene& OpenScene(std::string name);          // the one of that name, made when missing
    Scene* FindScene(std::string_view name);
    void CloseScene(std::string_view name);      // destroys its nodes
    Scene& MainScene() { return OpenScene("Main"); }
    Node& AddRoot(std::string name) { return MainScene().AddRoot(std::move(name)); }

    // --- Global look-ups
    Ref<Node> Find(std::string_view nameOrPath) const;          // active nodes only: "UI" or "UI/PopUp"
    Ref<Node> FindFromRoots(std::string_view path) const;       // by path from the roots, inactive ones included
    Ref<Node> FindWithTag(std::string_view tag) const;          // active nodes only
    std::vector<Ref<Node>> FindAllWithTag(std::string_view tag) const;
    template <class T>
    std::vector<Ref<T>> FindComponents(Inactive inactive = Inactive::Skip) const;

    // --- Layers: 32 names, 0 is "Default"
    int LayerIndex(std::string_view name); // a new name takes the next free index
    const std::string& LayerName(int index) const;

    // Something that drawing depends on has changed since the last picture.
    void Touch() { ++m_changes; }
    uint64_t Changes() const { return m_changes; }

    // The interface room puts its watcher here; it is called after the change, also while nodes are being destroyed.
    TreeWatcher* Watcher() const { return m_watcher.get(); }
    void SetWatcher(std::unique_ptr<TreeWatcher> watcher) { m_watcher = std::move(watcher); }
    void ChildrenChanged(Node& node) { if (m_watcher) m_watcher->OnChildrenChanged(node); }
    void SizeChanged(Node& node) { if (m_watcher) m_watcher->OnSizeChanged(node); }

    void PauseAll(bool paused); // tells all components
    void QuitAll();

private:
    friend class Node;
    friend class Component;

    Frame& m_frame;
    std::unique_ptr<Tweens> m_tweens;
    std::unique_ptr<TreeWatcher> m_watcher;
    std::vector<std::unique_ptr<Scene>> m_scenes; // below the watcher, which outlives them
    std::vector<std::string> m_layers;
    uint64_t m_changes = 0;
};

} // namespace fernhill::engine
