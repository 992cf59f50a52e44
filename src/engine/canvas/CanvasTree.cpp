/*
 * Keeps a flat drawing list for each canvas that is apart, and a queue of layouts to arrange.
 * Changes mark a node and its ancestors; the next call of Canvases rebuilds the marked lists and
 * copies unmarked branches from the previous ones. Each list holds a tree in depth-first order,
 * with the size of every branch, so drawing and hit tests can skip a branch in one step. In the
 * Layout stage canvases are fitted first, then layouts settle, then the lists are refreshed, since
 * each step can cause work for the next.
 */
#include "engine/canvas/CanvasTree.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/canvas/Graphic.h"
#include "engine/draw/ParticleRenderer.h"
#include "engine/scene/World.h"

namespace fernhill::engine {
namespace {

int DepthOf(const Node& node)
{
    int depth = 0;
    for (Ref<Node> parent = node.Parent(); parent; parent = parent->Parent())
        ++depth;
    return depth;
}

} // namespace

// ---- Drawing lists

DrawList::Item DrawList::Look(Node& node)
{
    Item item{.id = node.Id()};
    // Where several active components of one kind sit on a node, the last one counts.
    for (Component* component : node.Components()) {
        if (!component->IsActiveAndEnabled())
            continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component))
            item.graphic = graphic;
        else if (auto* group = dynamic_cast<CanvasGroup*>(component))
            item.group = group;
        else if (auto* mask = dynamic_cast<Mask*>(component))
            item.mask = mask;
        else if (auto* canvas = dynamic_cast<Canvas*>(component))
            item.canvas = canvas;
        else if (auto* particles = dynamic_cast<ParticleRenderer*>(component))
            item.particles = particles;
    }
    return item;
}

void DrawList::Refresh(Node& root, const std::unordered_set<int>& changed)
{
    // The previous list becomes the source to copy from. The root stands at index 0 in it; an
    // empty one means that nothing can be reused.
    m_before.swap(m_items);
    m_items.clear();
    Build(root, m_before.empty() ? Unknown : 0, changed);
}

// `before` is the node's index in the previous list.
void DrawList::Build(Node& node, uint32_t before, const std::unordered_set<int>& changed)
{
    // An unmarked node has no marked node below it, because Changed also marks ancestors. Its
    // whole branch is copied; sizes are relative, so they hold at the new place.
    if (before != Unknown && !changed.contains(node.Id())) {
        const auto from = m_before.begin() + before;
        m_items.insert(m_items.end(), from, from + from->size);
        return;
    }

    const size_t own = m_items.size();
    m_items.push_back(Look(node));
    // A nested canvas that is apart has its own list, so its branch is left out here. The test for
    // own spares the root, which is such a canvas itself.
    if (own > 0 && m_items[own].canvas && m_items[own].canvas->IsApart()) {
        m_items.pop_back();
        return;
    }

    // Children mostly stand in the order they had, so the search starts behind the last one found.
    const uint32_t first = before == Unknown ? 0 : before + 1;
    const uint32_t end = before == Unknown ? 0 : before + m_before[before].size;
    uint32_t next = first;
    const auto find = [&](int id) {
        // Steps of a branch's size go from sibling to sibling and never into their children.
        for (uint32_t i = next; i < end; i += m_before[i].size) {
            if (m_before[i].id == id)
                return i;
        }
        // Then the siblings before the starting point. If a, b, c became c, a, b, the search for a
        // starts behind c and finds it only here.
        for (uint32_t i = first; i < next; i += m_before[i].size) {
            if (m_before[i].id == id)
                return i;
        }
        return Unknown;
    };
    for (Node* child : node.Children()) {
        if (!child->IsActiveInTree())
            continue;
        const uint32_t found = find(child->Id());
        if (found != Unknown)
            next = found + m_before[found].size;
        Build(*child, found, changed);
    }
    // Counts the node itself, so one with two leaves has size 3. It is known only after the
    // children are built.
    m_items[own].size = uint32_t(m_items.size() - own);
}

void DrawList::Draw(Painter& painter, float alpha)
{
    // Ends the branches that stop at or before this index. They are nested, so the innermost is
    // last, and clips are popped in the reverse order of their pushes.
    const auto close = [&](uint32_t at) {
        for (; !m_open.empty() && m_open.back().end <= at; m_open.pop_back()) {
            if (m_open.back().clips)
                painter.PopClip();
        }
    };

    m_open.clear();
    const uint32_t count = uint32_t(m_items.size());
    for (uint32_t i = 0; i < count;) {
        close(i);
        const Item& item = m_items[i];
        const float around = m_open.empty() ? alpha : m_open.back().alpha;
        const float here = item.group ? around * item.group->Alpha() : around;
        // Nothing below can become visible again, since alphas multiply, so the whole branch is
        // skipped.
        if (here <= 0) {
            i += item.size;
            continue;
        }
        Guarded("Canvas", [&] { // one bad part must not hide the others
            if (item.graphic) {
                item.graphic->m_branchAlpha = here;
                item.graphic->Draw(painter);
            }
            if (item.particles && item.particles->IsInCanvas())
                item.particles->Draw(painter, here);
        });
        // Opened after the node's own graphic was drawn, so a mask clips its children but not
        // itself. A node without children needs no entry.
        if (item.size > 1 && (item.group || item.mask)) {
            if (item.mask)
                painter.PushClip(item.mask->Area());
            m_open.push_back({i + item.size, here, item.mask != nullptr});
        }
        ++i;
    }
    // Closes what reaches to the end of the list, so the painter gets back each clip that was
    // pushed.
    close(count);
}

Graphic* DrawList::At(Vec2 world) const
{
    Graphic* hit = nullptr;
    // Later items lie on top, so the search goes on after a hit and the last one wins.
    for (size_t i = 0; i < m_items.size();) {
        const Item& item = m_items[i];
        if ((item.group && !item.group->BlocksTouches()) || (item.canvas && !item.canvas->TakesTouches())) {
            i += item.size;
            continue;
        }
        if (item.graphic && item.graphic->TakesTouches() && item.graphic->Hits(world))
            hit = item.graphic;
        // Outside a mask its children can't be hit; its own graphic was already tested.
        i += item.mask && !item.mask->Area().Contains(world) ? item.size : 1;
    }
    return hit;
}

// ---- The tree

CanvasTree* CanvasTree::Find(const World& world)
{
    // The cast holds only while the world's watcher is a CanvasTree, as Of sets it.
    return static_cast<CanvasTree*>(world.Watcher());
}

CanvasTree& CanvasTree::Of(World& world)
{
    if (!world.Watcher())
        world.SetWatcher(std::unique_ptr<TreeWatcher>(new CanvasTree(world)));
    return *Find(world);
}

CanvasTree::CanvasTree(World& world) : m_world(world)
{
    m_layout = world.GetFrame().On(Stage::Layout, {world, [this] {
                                                       // Walked by index, which stays usable if the vector
                                                       // grows meanwhile.
                                                       for (size_t i = 0; i < m_canvases.size(); ++i)
                                                           m_canvases[i]->Fit();
                                                       Settle();
                                                       Canvases();
                                                   }});
}

void CanvasTree::Changed(Node& node)
{
    m_world.Touch();
    // Stops at a node that is already marked, because the walk that marked it went on to its
    // ancestors.
    for (Ref<Node> changed = node; changed && m_changed.insert(changed->Id()).second;)
        changed = changed->Parent();
}

void CanvasTree::OnChildrenChanged(Node& node)
{
    Changed(node);
    Resized(node);
}

void CanvasTree::Add(Canvas& canvas)
{
    canvas.FindAbove();
    m_canvases.push_back(&canvas);
    Changed(canvas.GetNode());
}

void CanvasTree::Remove(Canvas& canvas)
{
    std::erase(m_canvases, &canvas);
    Changed(canvas.GetNode());
}

const std::vector<Canvas*>& CanvasTree::Canvases()
{
    // Lists are refreshed on demand, so many changes between two calls cost one rebuild.
    if (!m_changed.empty())
        Refresh();
    return m_canvases;
}

void CanvasTree::Refresh()
{
    // All ancestors are found first, because IsApart depends on them.
    for (Canvas* canvas : m_canvases)
        canvas->FindAbove();
    for (Canvas* canvas : m_canvases) {
        if (!canvas->IsApart())
            canvas->m_list.reset();
        else if (!canvas->m_list || m_changed.contains(canvas->GetNode().Id())) {
            if (!canvas->m_list)
                canvas->m_list = std::make_unique<DrawList>();
            canvas->m_list->Refresh(canvas->GetNode(), m_changed);
        }
    }
    // Cleared after the last canvas, because all of them compare against the same set.
    m_changed.clear();
}

// ---- Layouts

CanvasTree::Arranger& CanvasTree::Arranging(Node& node)
{
    Arranger& arranger = m_arrangers[node.Id()];
    // Set before Wait, which measures the node's depth.
    arranger.node = node;
    Wait(node.Id());
    return arranger;
}

void CanvasTree::Remove(LayoutGroup& group)
{
    const int id = group.GetNode().Id();
    m_arrangers[id].group = nullptr;
    Forget(id);
}

void CanvasTree::Remove(SizeFitter& fitter)
{
    const int id = fitter.GetNode().Id();
    m_arrangers[id].fitter = nullptr;
    Forget(id);
}

void CanvasTree::Forget(int id)
{
    const Arranger& arranger = m_arrangers[id];
    // The group and the fitter of a node share one entry, which goes when both have left.
    if (!arranger.group && !arranger.fitter)
        m_arrangers.erase(id);
}

void CanvasTree::Wait(int id)
{
    // A layout that resizes its own node must not queue itself again, or it would never settle.
    if (id == m_arranged)
        return;
    const auto found = m_arrangers.find(id);
    if (found == m_arrangers.end() || found->second.waits)
        return;
    // Keeps each layout in the queue once, until Arrange clears the flag.
    found->second.waits = true;
    m_waiting.push_back({id, DepthOf(*found->second.node)});
}

void CanvasTree::Resized(Node& node)
{
    m_world.Touch();
    if (m_arrangers.empty())
        return;
    // A new size concerns the node's own layout and the one that places it among its siblings.
    Wait(node.Id());
    if (const Ref<Node> parent = node.Parent())
        Wait(parent->Id());
}

void CanvasTree::Rebuild(Node& branch)
{
    const bool isOff = !branch.IsActiveInTree(); // then its layouts are known only during this call
    if (isOff)
        ForEachLayout(branch, [this](auto& layout) { Add(layout); });
    // Wait adds no entries to the map, so it can be called while walking it.
    for (const auto& [id, arranger] : m_arrangers) {
        if (arranger.node && arranger.node->IsChildOf(branch))
            Wait(id);
    }
    Settle(&branch);
    if (isOff)
        ForEachLayout(branch, [this](auto& layout) { Remove(layout); });
}

template <class F>
void CanvasTree::ForEachLayout(Node& branch, F&& use)
{
    for (Component* const component : branch.Components()) {
        // Asks for IsEnabled rather than IsActiveAndEnabled, since the branch may be switched off
        // as a whole.
        if (auto* const group = dynamic_cast<LayoutGroup*>(component); group && group->IsEnabled())
            use(*group);
        else if (auto* const fitter = dynamic_cast<SizeFitter*>(component); fitter && fitter->IsEnabled())
            use(*fitter);
    }
    for (Node* const child : branch.Children()) {
        if (child->IsActive())
            ForEachLayout(*child, use);
    }
}

// Children are arranged before their parents, which need their sizes. A parent that stretches them queues them again,
// so this repeats until nothing is queued.
void CanvasTree::Settle(const Node* branch)
{
    const auto belongs = [&](const Waiting& waiting) {
        const auto found = m_arrangers.find(waiting.id);
        return found != m_arrangers.end() && found->second.node && found->second.node->IsChildOf(*branch);
    };

    if (m_settling)
        return; // the outer call goes round until all are content
    m_settling = true;
    for (int round = 0; !m_waiting.empty(); ++round) {
        if (round == 30) {
            Log::Warning("Canvas", "A layout never settles: its parts wake each other");
            // The flags must be cleared along with the queue, or Wait would take these layouts for
            // queued and never accept them again.
            for (const Waiting waiting : m_waiting) {
                if (const auto found = m_arrangers.find(waiting.id); found != m_arrangers.end())
                    found->second.waits = false;
            }
            m_waiting.clear();
        }
        // Arranging may queue more layouts, so they go to the other vector while this one is
        // walked.
        m_round.swap(m_waiting);
        if (branch) {
            // Layouts outside the branch go back to the queue with their flags still set and wait
            // for a later call.
            const auto others = std::partition(m_round.begin(), m_round.end(), belongs);
            m_waiting.assign(others, m_round.end());
            m_round.erase(others, m_round.end());
            // Without this the loop would keep going round over the others.
            if (m_round.empty())
                break;
        }
        // Deepest first, so depth 3 comes before depth 2; the id makes the order of equals
        // definite.
        std::sort(m_round.begin(), m_round.end(),
                  [](Waiting a, Waiting b) { return a.depth != b.depth ? a.depth > b.depth : a.id < b.id; });
        for (const Waiting waiting : m_round)
            Arrange(waiting.id);
        m_round.clear();
    }
    m_settling = false;
}

void CanvasTree::Arrange(int id)
{
    const auto found = m_arrangers.find(id);
    if (found == m_arrangers.end())
        return;
    found->second.waits = false;
    // A copy, because arranging may add or remove entries in the map.
    const Arranger arranger = found->second;
    if (!arranger.node)
        return;

    m_arranged = id;
    Guarded("Canvas", [&] {
        if (arranger.fitter)
            arranger.fitter->FitNow();
        if (arranger.group)
            arranger.group->Arrange();
    });
    m_arranged = 0;
}

} // namespace fernhill::engine
