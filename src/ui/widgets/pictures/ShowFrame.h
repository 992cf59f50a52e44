#pragma once

#include "engine/scene/AnimatedProperties.h"
#include "framework/Engine.h"

namespace fernhill {

// Gives a node's picture another sprite, whether it is one of the interface or one in the world.
inline void ShowFrame(Node& node, const std::string& spriteName)
{
    AnimatedProperties::Find("frame")->Write(node, spriteName);
}

} // namespace fernhill
