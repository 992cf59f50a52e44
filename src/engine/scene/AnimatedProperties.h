#pragma once

#include "engine/scene/Node.h"

namespace fernhill::engine {

// A node property that clips and tweens can animate. Several rooms may register one name ("alpha" of a sprite,
// of an image, of a group): the first one that fits the node is used.
class AnimatedProperty {
public:
    // False when the node has nothing of this kind.
    using Get = bool (*)(Node& node, float& value);
    using Set = bool (*)(Node& node, float value);
    using SetName = bool (*)(Node& node, const std::string& name); // for tracks that step through `frames`

    bool Read(Node& node, float& value) const;
    bool Write(Node& node, float value) const;
    bool Write(Node& node, const std::string& name) const;

private:
    friend class AnimatedProperties;
    struct Way {
        Get get;
        Set set;
    };
    std::vector<Way> m_ways;
    std::vector<SetName> m_nameWays;
};

// The node's own are built in: "x", "y", "z", "angle", "angle.x", "angle.y", "scale", "scale.x",
// "scale.y", "active", "size.x", "size.y", "anchored.x", "anchored.y". The drawing rooms register the others.
class AnimatedProperties {
public:
    static void Register(std::string_view name, AnimatedProperty::Get get, AnimatedProperty::Set set);
    static void Register(std::string_view name, AnimatedProperty::SetName set);
    static const AnimatedProperty* Find(std::string_view name); // none when unknown; the address is stable
};

} // namespace fernhill::engine
