#pragma once

#include "engine/base/records/Json.h"
#include "engine/scene/Node.h"

namespace fernhill::engine {

// Node trees as data, the way the content compiler writes layouts:
//
//     {"name": "Sign", "active": true, "layer": "UI", "tag": "",
//      "position": [0, 0, 0], "angles": [0, 0, 0], "scale": 1,
//      "rect": {"anchors": [0, 0, 1, 1], "pivot": [0.5, 0.5], "at": [0, 0], "size": [0, 0]},
//      "components": [{"type": "Image", "sprite": "sign_board"}, {"type": "Button", "target": "."}],
//      "children": [...]}
//
// All but the name may be left out. A mistake is a GameError that names the template and the path in it.
// Trees that are needed often are built once, kept below an inactive node, and copied.
class NodeTemplate {
public:
    static Node& Build(const Value& tree, Node& parent);
    static Node& Build(const Value& tree, World& world); // as a root of the main scene

private:
    class Builder;
};

} // namespace fernhill::engine
