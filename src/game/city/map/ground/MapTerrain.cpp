/*
 * Draws the layers of a map's ground in list order, each as stamps first, then flat areas, then
 * lines. Draw works out the camera's view in the node's own space once and hands it on, so that
 * each stamp, area and line piece can be tested against it. IsSeen decides beforehand whether a
 * layer shows at all, from the buildings and the displayed chapter, so a change there takes effect
 * at the next Draw without any notice. Lines are stored apart from the layers, which refer to them
 * by index, so several layers can follow the same path.
 */
#include "game/city/map/ground/MapTerrain.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/missions/MissionManager.h"

#include <ranges>

namespace fernhill {

namespace {

bool Overlap(const Box& a, const Box& b)
{
    // Boxes that merely touch don't overlap, so a stamp ending exactly at the view's edge is
    // skipped.
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

Box Around(Vec2 centre, Vec2 half)
{
    return {centre.x - half.x, centre.y - half.y, 2 * half.x, 2 * half.y};
}

// At a right angle to the line, of length 1.
Vec2 NormalAt(std::span<const Vec2> points, size_t i)
{
    // An inner point takes the direction between its two neighbours, so both pieces meeting there
    // share one normal and join without a crack. For (0,0), (10,0), (10,10) the middle one gets
    // about (-0.71, 0.71). The two points used must differ, or the length is zero.
    const Vec2 along = points[std::min(i + 1, points.size() - 1)] - points[i == 0 ? 0 : i - 1];
    return Vec2{-along.y, along.x} / along.Length();
}

// As the map shows it: during a scene the ruin may still stand.
bool Stands(int buildingGroup)
{
    const Ref<Building> object = BuildingObjectManager::Instance->GetBuildingObject(buildingGroup);
    return object && object->variant >= 0;
}

bool HasBegun(int chapter)
{
    return MissionManager::CompareChapter(chapter, MissionManager::Instance->DisplayCurrentChapter()) <= 0;
}

} // namespace

bool MapTerrain::IsSeen(const Layer& layer)
{
    // A zero group or chapter sets no condition. Since from and until share one test, a layer that
    // ends with a chapter and one that starts with it swap without a gap or an overlap.
    return layer.sprite && layer.sprite->texture && (!layer.built || Stands(layer.built)) &&
           (!layer.ruined || !Stands(layer.ruined)) && (!layer.from || HasBegun(layer.from)) &&
           (!layer.until || !HasBegun(layer.until));
}

void MapTerrain::Draw(Painter& painter)
{
    // Only the camera's position is converted, not the view's half size, so the test expects a
    // node without scale or rotation of its own.
    const Box view =
        Around(GetNode().ToLocal(camera->GetNode().WorldPosition()), Vec2{camera->Aspect(), 1} * camera->HalfHeight());
    for (const Layer& layer : layers) {
        if (!IsSeen(layer))
            continue;
        for (const Box& stamp : layer.stamps) {
            if (Overlap(stamp, view))
                painter.DrawWhole(*layer.sprite, GetNode().ToWorld(), stamp, layer.color);
        }
        DrawAreas(painter, layer, view);
        for (const int way : layer.ways)
            DrawLine(painter, layer, lines.at(size_t(way)), view);
    }
}

void MapTerrain::DrawAreas(Painter& painter, const Layer& layer, const Box& view) const
{
    static constexpr uint16_t Quad[] = {0, 1, 2, 0, 2, 3};
    const Texture& texture = *layer.sprite->texture;
    const Vec2 centre = layer.sprite->area.Center();
    const Vec2 middle{centre.x / float(texture.Width()), centre.y / float(texture.Height())};
    // Leftover corners are ignored: six points give one area.
    for (size_t i = 0; i + 3 < layer.areas.size(); i += 4) {
        const std::span<const Vec2> corners(&layer.areas[i], 4);
        const auto [left, right] = std::ranges::minmax(corners | std::views::transform(&Vec2::x));
        const auto [low, high] = std::ranges::minmax(corners | std::views::transform(&Vec2::y));
        if (!Overlap({left, low, right - left, high - low}, view))
            continue;
        Vertex vertices[4];
        // All four corners take the same texture point, so the area is filled evenly whatever its
        // shape. The corners must run around the edge for the two triangles to fill it.
        for (size_t corner = 0; corner < 4; ++corner)
            vertices[corner] = {corners[corner], middle, layer.color};
        painter.Triangles(&texture, GetNode().ToWorld(), vertices, Quad);
    }
}

// A strip of quads, with the whole picture as a cap on both ends.
void MapTerrain::DrawLine(Painter& painter, const Layer& layer, std::span<const Vec2> points, const Box& view) const
{
    static constexpr uint16_t Quad[] = {0, 1, 2, 0, 2, 3};
    const SpriteData& sprite = *layer.sprite;
    const Vec2 texture{float(sprite.texture->Width()), float(sprite.texture->Height())}, drop{0, -layer.drop};
    const Vec2 left{sprite.area.x / texture.x, sprite.area.Center().y / texture.y};
    const Vec2 right{sprite.area.Right() / texture.x, left.y};
    const float half = layer.width / 2;

    for (size_t i = 0; i + 1 < points.size(); ++i) {
        // Each end gives up half the gap: a piece of length 10 with gap 2 keeps 8. Neighbouring
        // points must differ, as the length divides here.
        const Vec2 way = points[i + 1] - points[i], cut = way * (layer.gap / 2 / way.Length());
        const Vec2 from = points[i] + drop + cut, to = points[i + 1] + drop - cut;
        // A square this large around the start holds the whole piece in any direction: width 2 and
        // length 10 give 11.
        const float reach = half + (to - from).Length();
        if (!Overlap(Around(from, {reach, reach}), view))
            continue;
        const Vec2 first = NormalAt(points, i) * half, second = NormalAt(points, i + 1) * half;
        const Vertex corners[] = {{from + first, left, layer.color},
                                  {from - first, right, layer.color},
                                  {to - second, right, layer.color},
                                  {to + second, left, layer.color}};
        painter.Triangles(sprite.texture.get(), GetNode().ToWorld(), corners, Quad);
    }
    // The caps sit on the uncut end points and are drawn without a view test. A line needs at
    // least one point here.
    for (const Vec2 end : {points.front(), points.back()})
        painter.DrawWhole(sprite, GetNode().ToWorld(), Around(end + drop, {half, half}), layer.color);
}

} // namespace fernhill
