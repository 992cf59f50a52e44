#pragma once

#include "engine/canvas/Hover.h"
#include "engine/canvas/Layout.h"

#include <unordered_map>
#include <unordered_set>

namespace fernhill::engine {

class Graphic;
class Mask;
class ParticleRenderer;

// The visible parts below one canvas, flat and in drawing order. After a change only the changed branches are
// walked again; the others are taken over as they are.
class DrawList {
public:
    void Refresh(Node& root, const std::unordered_set<int>& changed);
    void Draw(Painter& painter, float alpha);
    Graphic* At(Vec2 world) const; // the topmost part that takes touches
    bool operator==(const DrawList& other) const { return m_items == other.m_items; }

private:
    struct Item {
        int id = 0;        // of the node, since a new node may reuse an address
        uint32_t size = 1; // items of its whole branch
        Graphic* graphic = nullptr;
        CanvasGroup* group = nullptr;
        Mask* mask = nullptr;
        Canvas* canvas = nullptr;
        ParticleRenderer* particles = nullptr;
        bool operator==(const Item&) const = default;
    };
    struct Open { // a branch that is being drawn
        uint32_t end;
        float alpha;
        bool clips;
    };
    static constexpr uint32_t Unknown = ~0u;

    static Item Look(Node& node);
    void Build(Node& node, uint32_t before, const std::unordered_set<int>& changed);

    std::vector<Item> m_items, m_before;
    std::vector<Open> m_open;
};

// The interface state of one world: its canvases, and the nodes that changed since the last update.
class CanvasTree final : public TreeWatcher {
public:
    static CanvasTree& Of(World& world); // made at the first call
    static CanvasTree* Find(const World& world);

    // Marks this node's own item as changed: a component was added or removed.
    void Changed(Node& node);
    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    const std::vector<Canvas*>& Canvases(); // active ones in drawing order for equal orders; with fresh lists

    // Nodes that arrange their children or fit to them.
    void Add(LayoutGroup& group) { Arranging(group.GetNode()).group = &group; }
    void Add(SizeFitter& fitter) { Arranging(fitter.GetNode()).fitter = &fitter; }
    void Remove(LayoutGroup& group);
    void Remove(SizeFitter& fitter);
    // This node's preferred size has changed: its text, sprite, LayoutElement or children.
    void Resized(Node& node);
    void Rebuild(Node& branch); // lays out the branch at once

    void OnChildrenChanged(Node& node) override;
    void OnSizeChanged(Node& node) override { Resized(node); }

    Ref<TouchRouter> router;
    Hover hover;

private:
    struct Arranger {
        LayoutGroup* group = nullptr;
        SizeFitter* fitter = nullptr;
        Ref<Node> node;
        bool waits = false;
    };

    explicit CanvasTree(World& world);
    Arranger& Arranging(Node& node);
    void Forget(int id);
    void Wait(int id);
    void Settle(const Node* branch = nullptr); // runs the pending layouts, all or those below one node
    template <class F>
    static void ForEachLayout(Node& branch, F&& use); // of what is on, as if the branch itself were
    void Arrange(int id);
    void Refresh();

    World& m_world;
    std::vector<Canvas*> m_canvases;
    std::unordered_set<int> m_changed; // ids of nodes whose own item or children changed, and of all above them
    std::unordered_map<int, Arranger> m_arrangers;
    struct Waiting {
        int id, depth;
    };
    std::vector<Waiting> m_waiting, m_round;
    int m_arranged = 0; // the node being laid out; its own changes don't mark it again
    bool m_settling = false;
    Subscription m_layout;
};

} // namespace fernhill::engine
