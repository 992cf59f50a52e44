#pragma once

#include "engine/draw/Painter.h"

namespace fernhill::engine {

// The world's drawables from back to front: by group order, own order, depth, and then
// tree order. The tree is walked only after a structural change; otherwise the cached
// order is verified, and only a group that is out of order is sorted again.
class PictureList {
public:
    explicit PictureList(World& world) : m_world(world) {}

    struct Item {
        Drawable* drawable;
        int order; // of its outermost group, or its own
    };
    std::span<const Item> Sorted();

private:
    struct Entry {
        int order = 0;
        double z = 0;
        uint32_t tree = 0;            // index in tree order
        Drawable* drawable = nullptr; // null for a group
        SortingGroup* group = nullptr;
        size_t members = 0; // of the group, in m_groups
    };
    using Group = std::vector<Entry>;

    void Walk();
    void Walk(const Node& node, size_t group);
    bool Refresh(Group& group) const;
    void Flatten(const Group& group, int order, bool top);

    World& m_world;
    uint64_t m_shape = ~0ull;
    uint32_t m_count = 0;
    std::vector<Group> m_groups; // the first is the world
    size_t m_used = 0;
    std::vector<Node*> m_unpainted; // emitters without a ParticleRenderer yet
    std::vector<Item> m_items;
};

} // namespace fernhill::engine
