#pragma once

#include "engine/draw/Painter.h"

namespace fernhill::engine {

// The world's pictures from back to front: by the orders of their groups, their own order, from far to near, and as
// they stand in the tree. The tree is walked only when something came, went or changed places; otherwise the kept
// order is checked, and only a group in which something overtook another is sorted again.
class PictureList {
public:
    explicit PictureList(World& world) : m_world(world) {}

    struct Item {
        Drawable* drawable;
        int order; // of what it belongs to at the top
    };
    std::span<const Item> Sorted();

private:
    struct Entry {
        int order = 0;
        double z = 0;
        uint32_t tree = 0;            // as it stands there
        Drawable* drawable = nullptr; // or else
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
    std::vector<Node*> m_unpainted; // emitters that nobody draws yet
    std::vector<Item> m_items;
};

} // namespace fernhill::engine
