#include "content/town/GroundLayers.h"

#include "content/town/TownNodes.h"

#include <algorithm>

namespace fernhill::content {

using engine::Value;

// A layer that is seen in the present state.
Value& GroundLayers::AddLayer(const std::string& sprite, const std::string& color)
{
    Value& layer = m_layers.Add(Fields({{"sprite", sprite}, {"color", color}}));
    if (state.built)
        layer.Set("built", state.built);
    if (state.ruined)
        layer.Set("ruined", state.ruined);
    if (state.from)
        layer.Set("from", state.from);
    if (state.until)
        layer.Set("until", state.until);
    return layer;
}

void GroundLayers::AddStamps(const std::string& sprite, const std::string& color, const std::vector<Box>& boxes)
{
    Value& stamps = AddLayer(sprite, color).Set("stamps", Value::List());
    for (const Box& box : boxes)
        stamps.Add(Numbers({box.x, box.y, box.width, box.height}));
}

Value GroundLayers::AddLines(std::span<const Line> lines)
{
    Value indices = Value::List();
    for (const Line& line : lines) {
        indices.Add(m_lines.Size());
        Value& points = m_lines.Add(Value::List());
        for (const Vec2 point : line)
            points.Add(Numbers({point.x, point.y}));
    }
    return indices;
}

void GroundLayers::AddBand(const char* sprite, const Value& ways, const Band& band)
{
    Value& layer = AddLayer(sprite, band.color);
    layer.Set("ways", ways);
    layer.Set("width", band.width);
    layer.Set("drop", band.drop);
    if (band.gap > 0)
        layer.Set("gap", band.gap);
}

// Cut at the heights of its points: between two of them all sides are straight.
void GroundLayers::AddArea(const std::string& color, const Line& outline)
{
    constexpr float Least = 0.05f;
    std::vector<float> heights;
    std::ranges::transform(outline, std::back_inserter(heights), &Vec2::y);
    std::ranges::sort(heights);
    const auto [rest, end] = std::ranges::unique(heights, [](float a, float b) { return b - a < Least; });
    heights.erase(rest, end);

    Value& areas = AddLayer("White", color).Set("areas", Value::List());
    for (size_t i = 0; i + 1 < heights.size(); ++i) {
        const float low = heights[i], high = heights[i + 1], middle = (low + high) / 2;
        struct Side {
            float middle, low, high;
        };
        std::vector<Side> sides;
        for (size_t point = 0; point < outline.size(); ++point) {
            const Vec2 from = outline[point], to = outline[(point + 1) % outline.size()];
            const auto at = [&](float y) { return from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y); };
            if ((from.y <= middle) != (to.y <= middle))
                sides.push_back({at(middle), at(low), at(high)});
        }
        std::ranges::sort(sides, {}, &Side::middle);
        for (size_t side = 0; side + 1 < sides.size(); side += 2) {
            const Side &left = sides[side], &right = sides[side + 1];
            for (const Vec2 corner : {Vec2{left.low, low}, {left.high, high}, {right.high, high}, {right.low, low}})
                areas.Add(Numbers({corner.x, corner.y}));
        }
    }
}

void GroundLayers::AddBoxes(const std::string& color, const std::vector<Box>& boxes)
{
    Value& areas = AddLayer("White", color).Set("areas", Value::List());
    for (const Box& box : boxes) {
        for (const Vec2 corner :
             {Vec2{box.x, box.y}, {box.x, box.Top()}, {box.Right(), box.Top()}, {box.Right(), box.y}})
            areas.Add(Numbers({corner.x, corner.y}));
    }
}

std::vector<Box> GroundLayers::Along(std::span<const Line> lines, float spacing, float strewn, Vec2 size)
{
    std::vector<Box> stamps;
    for (const Line& line : lines) {
        float ahead = strewn > 0 ? Between(0, spacing) : 0;
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            const float length = (line[i + 1] - line[i]).Length();
            for (; ahead < length; ahead += spacing) {
                const Vec2 aside{Between(-strewn, strewn), Between(-strewn, strewn)};
                stamps.push_back(Stamp(Lerp(line[i], line[i + 1], ahead / length) + aside, size.x, size.y));
            }
            ahead -= length;
        }
    }
    return stamps;
}

Value GroundLayers::ToTerrain() const
{
    return Fields({{"lines", m_lines}, {"layers", m_layers}});
}

Box Stamp(Vec2 centre, float width, float height)
{
    return Grown({centre.x, centre.y}, width / 2, height / 2);
}

Line Beside(const Line& line, float distance)
{
    const size_t last = line.size() - 1;
    const bool isClosed = last > 2 && (line.front() - line.back()).Length() < 1;
    Line beside;
    for (size_t i = 0; i <= last; ++i) {
        const Vec2 along = line[i < last ? i + 1 : isClosed ? 1 : last] - line[i > 0 ? i - 1 : isClosed ? last - 1 : 0];
        beside.push_back(line[i] + Vec2{-along.y, along.x} * (distance / along.Length()));
    }
    return beside;
}

bool IsInside(const Line& outline, Vec2 point)
{
    bool isInside = false; // changes at each side that is crossed on the way from the left
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec2 from = outline[i], to = outline[(i + 1) % outline.size()];
        isInside ^= (from.y <= point.y) != (to.y <= point.y) &&
                    from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y) < point.x;
    }
    return isInside;
}

} // namespace fernhill::content
