#pragma once

#include "art/Canvas.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::art {

// What lies in a producer, by its four levels.
using Goods = std::array<std::vector<std::string>, 4>;

// Producers that grow and fill from level to level; the last has a golden rim and a bow.
class Vessel {
public:
    static const Vessel* Find(std::string_view name);

    // Into a square picture of this size.
    void Draw(Canvas& canvas, double size, size_t level, const Goods& goods) const;

    // How many goods it shows at a level.
    size_t Room(size_t level) const { return places[level].size(); }

    struct Place {
        double x, y, size, turn = 0;
        bool isAhead = false; // of the vessel
    };
    using Places = std::array<std::vector<Place>, 4>;

    std::string_view name;
    const Places& places;
    std::array<unsigned, 4> colours;
    void (*drawBack)(Canvas&, const Tone&, size_t level);
    void (*drawFront)(Canvas&, const Tone&, size_t level);
    double bow; // its height
};

void DrawFishingRod(Canvas& canvas);

} // namespace fernhill::art
