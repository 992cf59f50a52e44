/*
 * Keeps the world's drawables in drawing order and does as little as possible when nothing has
 * moved. Sorted walks the tree after a change of its shape, then refreshes the sort keys of the
 * groups, and builds the flat list anew only if something changed. A sorting group is one entry in
 * its parent's group and points to its members by index. The returned span holds until the next
 * call.
 */
#include "engine/draw/PictureList.h"

#include "engine/draw/ParticleRenderer.h"

namespace fernhill::engine {

std::span<const PictureList::Item> PictureList::Sorted()
{
    bool changed = false;
    // A walk may add components and so change the shape again; it is repeated until the shape
    // stays the same.
    while (m_shape != m_world.Shapes()) {
        Walk();
        changed = true;
    }
    // Groups beyond m_used are left from an earlier walk and only keep their memory.
    for (size_t i = 0; i < m_used; ++i)
        changed |= Refresh(m_groups[i]);
    if (changed) {
        m_items.clear();
        if (m_used > 0)
            Flatten(m_groups[0], 0, true);
    }
    return m_items;
}

void PictureList::Walk()
{
    // Noted before anything is added below, so that Sorted notices the addition.
    m_shape = m_world.Shapes();
    m_count = 0;
    m_used = 0;
    m_unpainted.clear();
    // Gives out an index, not a reference, since growing the vector moves the groups.
    const auto fresh = [this] {
        if (m_used == m_groups.size())
            m_groups.emplace_back();
        m_groups[m_used].clear();
        return m_used++;
    };
    const size_t world = fresh();
    const auto walk = [&](const auto& self, const Node& node, size_t group, bool inCanvas) -> void {
        if (!node.IsActiveInTree())
            return;
        bool emits = false, painted = false;
        // All components are looked at before any picture is filed, so a sorting group takes in
        // its node's own pictures even when it comes after them.
        for (Component* component : node.Components()) {
            if (component->HowVisible() == Component::Visible::No || !component->IsActiveAndEnabled())
                continue;
            if (component->HowVisible() == Component::Visible::Group) {
                auto* const own = static_cast<SortingGroup*>(component);
                const size_t members = fresh();
                m_groups[group].push_back({.tree = m_count++, .group = own, .members = members});
                group = members;
                inCanvas = false;
            }
            emits |= component->HowVisible() == Component::Visible::Particles;
            inCanvas |= component->HowVisible() == Component::Visible::Canvas;
        }
        for (Component* component : node.Components()) {
            if (component->HowVisible() != Component::Visible::Picture)
                continue;
            auto* const drawable = static_cast<Drawable*>(component);
            if (auto* const particles = emits ? dynamic_cast<ParticleRenderer*>(drawable) : nullptr) {
                // Counts for a disabled renderer, too, or each walk would add another one.
                painted = true;
                particles->SetInCanvas(inCanvas);
                if (inCanvas)
                    continue; // the canvas draws them
            }
            if (drawable->IsActiveAndEnabled() && !drawable->IsInterface())
                m_groups[group].push_back({.tree = m_count++, .drawable = drawable});
        }
        if (emits && !painted)
            m_unpainted.push_back(const_cast<Node*>(&node));
        for (const Node* child : node.Children())
            self(self, *child, group, inCanvas);
    };
    for (const Scene* scene : m_world.Scenes()) {
        for (const Node* root : scene->Roots())
            walk(walk, *root, world, false);
    }
    // Not during the walk, which is still iterating over the nodes' components.
    for (Node* node : m_unpainted)
        node->Add<ParticleRenderer>();
}

// True when the order of the group has changed.
bool PictureList::Refresh(Group& group) const
{
    const auto before = [](const Entry& a, const Entry& b) {
        if (a.order != b.order)
            return a.order < b.order;
        // The larger z comes first, as it lies further back. Tree order settles ties, so equal
        // pictures don't swap places from one sort to the next.
        return a.z != b.z ? a.z > b.z : a.tree < b.tree;
    };
    bool sorted = true;
    const Entry* last = nullptr;
    for (Entry& entry : group) {
        const Component& shown = entry.drawable ? static_cast<Component&>(*entry.drawable) : *entry.group;
        // Order and depth can change without a change of shape, so they are read afresh on each
        // call.
        entry.order = entry.drawable ? entry.drawable->SortingOrder() : entry.group->Order();
        entry.z = shown.GetNode().ToWorld().t[2];
        sorted = sorted && (!last || !before(entry, *last));
        last = &entry;
    }
    if (!sorted)
        std::sort(group.begin(), group.end(), before);
    return !sorted;
}

void PictureList::Flatten(const Group& group, int order, bool top)
{
    for (const Entry& entry : group) {
        // Members report the order of their outermost group: in a group of order 5, a drawable of
        // order 100 is listed with 5.
        const int own = top ? entry.order : order;
        if (entry.drawable)
            m_items.push_back({entry.drawable, own});
        else
            Flatten(m_groups[entry.members], own, false);
    }
}

} // namespace fernhill::engine
