#pragma once

#include "bundles/Assets.h"
#include "engine/draw/Painter.h"

namespace fernhill {

// The thing on a shop's roof is painted into the picture of the house, which this stands beside. While the house is
// built, a bare roof covers that part of the picture, and the thing drops on later.
class RoofThing final : public Component {
public:
    void DropAfter(float delay);

private:
    COMPONENT(RoofThing, Component, bareRoof, thing, rail)

    void OnDisable() override { Finish(); }
    void Drop();
    void Finish();

    std::string bareRoof, thing, rail; // pictures, loaded only meanwhile; few roofs have a rail before the thing
    Sprite m_house;
    std::vector<Asset<SpriteAtlas>> m_atlases;
    Ref<Node> m_pieces, m_falling;
};

} // namespace fernhill
