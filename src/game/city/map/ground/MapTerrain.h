#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

namespace fernhill {

// The flat ground of a map, put together from small tinted pictures: meadow patches, rivers, paths, flowers. Only what
// its camera sees is drawn.
class MapTerrain final : public Drawable {
public:
    // Layers cover each other in their order.
    struct Layer {
        Sprite sprite;
        Color color;
        std::vector<Box> stamps;   // the picture fills each
        std::vector<Vec2> areas;   // filled with the picture's middle: four corners after four corners, from the left
        std::vector<int> ways;     // the picture's middle row is drawn across each of these lines
        float width = 0, drop = 0; // of the lines; how much lower than their points they lie
        float gap = 0;             // between the pieces of a line, as between kerb stones
        int built = 0, ruined = 0; // building groups: seen once the first stands, and as long as the second is a ruin
        int from = 0, until = 0;   // chapters: seen once the first has begun, and until the second begins
        DESCRIBED(Layer, void, sprite, color, stamps, areas, ways, width, drop, gap, built, ruined, from, until)
    };

    void Draw(Painter& painter) override;

private:
    COMPONENT(MapTerrain, Component, camera, lines, layers, FIELD(m_sortingOrder, "order"))

    static bool IsSeen(const Layer& layer);
    void DrawAreas(Painter& painter, const Layer& layer, const Box& view) const;
    void DrawLine(Painter& painter, const Layer& layer, std::span<const Vec2> points, const Box& view) const;

    Ref<Camera> camera;
    std::vector<std::vector<Vec2>> lines;
    std::vector<Layer> layers;
};

} // namespace fernhill
