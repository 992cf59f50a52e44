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

// How far each edge of a picture reaches in when it is stretched; all 0 = scaled as a whole.
struct Border {
    int left = 0, top = 0, right = 0, bottom = 0;
};

// One picture the game can show by name.
struct Recipe {
    std::string name;              // unique in the whole game, as in "Item_Bakery_3"
    std::string atlas;             // the atlas it is packed into; empty = a texture of its own
    std::string fingerprint;       // changes when the recipe's data changes
    Border border;
    std::function<Surface()> draw; // ARGB32, premultiplied; may run on any thread
};

// All pictures that the files of content/art describe, in a stable order.
std::vector<Recipe> ReadRecipes(const std::filesystem::path& artFolder);

} // namespace fernhill::art
