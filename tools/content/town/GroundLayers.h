#pragma once

#include "art/Dice.h"
#include "content/town/TownPlan.h"

namespace fernhill::content {

// The flat ground of a map, from the bottom up: small pictures, tinted and stretched, alone or along lines. MapTerrain
// draws them.
class GroundLayers {
public:
    struct State { // building groups and chapters, as in MapTerrain::Layer
        int built = 0, ruined = 0;
        int from = 0, until = 0;
    };

    struct Band {
        float width, drop;
        std::string color;
        float gap = 0; // between the pieces of a line
    };

    explicit GroundLayers(unsigned seed) : m_dice(seed) {}

    // Colours are "#RRGGBB" or "#RRGGBBAA".
    void AddStamps(const std::string& sprite, const std::string& color, const std::vector<Box>& boxes);
    engine::Value AddLines(std::span<const Line> lines); // for the bands that follow
    void AddBand(const char* sprite, const engine::Value& ways, const Band& band);
    void AddArea(const std::string& color, const Line& outline); // its edge is sharp: a band along it makes it soft

    void AddBoxes(const std::string& color, const std::vector<Box>& boxes); // with sharp edges, too

    // Stamps at about every `spacing` units of the lines, strewn to the sides.
    std::vector<Box> Along(std::span<const Line> lines, float spacing, float strewn, Vec2 size);
    float Between(float low, float high) { return float(m_dice.Between(low, high)); }

    engine::Value ToTerrain() const; // the fields of a MapTerrain

    State state; // of the layers that are added

private:
    engine::Value& AddLayer(const std::string& sprite, const std::string& color);

    art::Dice m_dice;
    engine::Value m_lines = engine::Value::List(), m_layers = engine::Value::List();
};

Box Stamp(Vec2 centre, float width, float height);
Line Beside(const Line& line, float distance); // to its left
bool IsInside(const Line& outline, Vec2 point);

} // namespace fernhill::content
