#pragma once

#include <cairo.h>

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace fernhill::art {

struct SurfaceRelease {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
using Surface = std::unique_ptr<cairo_surface_t, SurfaceRelease>;

// Widths along the four edges of a picture, in its pixels.
struct Border {
    int left = 0, top = 0, right = 0, bottom = 0;
};

// One picture the game can show by name.
struct Recipe {
    std::string name;                 // unique in the whole game, as in "Item_Bakery_3"
    std::vector<std::string> aliases; // further names of the same picture
    std::string atlas;                // the atlas it is packed into; empty = a texture of its own
    std::string fingerprint;          // changes when the recipe's data changes
    int width = 0, height = 0;        // of the whole picture, margin included

    // Soft shadow, glow or tails around the visible box. A layout places the visible box; the margin lies outside it.
    Border margin;

    // How far each edge reaches in when the picture is stretched, counted from the picture's own edge
    // and so including the margin; all 0 = scaled as a whole.
    Border border;

    // The point that is placed in the world, from the top left corner: a building's front step, a puppet part's
    // joint; else the middle of the visible box.
    double pivotX = 0, pivotY = 0;

    std::function<Surface()> draw; // ARGB32, premultiplied; may run on any thread
};

// All pictures that the files of content/art describe, in a stable order. Throws std::runtime_error
// with file and line when a row is wrong.
std::vector<Recipe> ReadRecipes(const std::filesystem::path& artFolder);

} // namespace fernhill::art
