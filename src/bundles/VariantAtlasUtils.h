#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

// Names the sprite that the picture on its node should show, in whichever variant of its atlas is loaded.
class SpriteDetector final : public Component {
public:
    std::string spriteName;

private:
    COMPONENT(SpriteDetector, Component, spriteName)
};

// Connects the pictures below a node, also those on inactive nodes, with the atlases that are loaded now.
class VariantAtlasUtils {
public:
    static void EnableVariant() { m_enableVariant = true; }

    static void BindSprites(const Node& root);     // sprites whose atlas came late, and those of SpriteDetectors
    static void PrefetchSprites(const Node& root); // of active nodes: starts unpacking their pages

    // --- Nobody uses these yet: for a second set of pictures, chosen at run time, as for a festival.
    static void DisableVariant() { m_enableVariant = false; }
    static void ReloadAtlasSprites(Ref<Node> root); // BindSprites, while variants are enabled

private:
    static inline bool m_enableVariant = false;
};

} // namespace fernhill
