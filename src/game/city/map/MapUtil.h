#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

#include <cstdint>
#include <vector>

namespace fernhill {

// Small helpers for what stands on the map.
struct MapUtil {
    // Sorting orders: what is lower on the map is drawn in front.
    static int GetDepthByTransform(const Node& trans, float offsetY) { return -int(trans.Position().y + offsetY); }

    // --- Nobody uses these yet: for maps from an editor that packs its grids.
    static Node& CopyObject(const Node& copyObj, Node& parent); // at the original's place in the world
    static int GetDepthByPosition(Vec2 pos) { return -int(pos.y); }
    static Node& NewObject(Node& parent, std::string name) { return parent.AddChild(std::move(name)); }
    // Padding gives zero bytes; other characters and an incomplete last group are skipped.
    static std::vector<uint8_t> Base64ToByteArray(std::string_view str);
};

} // namespace fernhill
