#pragma once

#include "art/Recipes.h"
#include "content/LastBundle.h"
#include "content/Names.h"
#include "engine/draw/Pixels.h"

namespace fernhill::content {

// Draws the recipes' pictures, packs them into atlases and adds those to bundles.
// Only pictures whose recipe or drawing code has changed are drawn again.
class Atlases {
public:
    Atlases(const std::filesystem::path& artFolder, const std::filesystem::path& artCode, Names& names);

    std::vector<std::string> All() const;
    const art::Recipe* Find(std::string_view picture) const; // by name or alias; none when unknown

    // What an atlas is made from. A picture that stands alone is an atlas of its own name.
    void AddOrigins(const std::string& atlas, Origins& origins) const;

    // Reuses the unchanged pictures.
    void TakeOver(const std::string& atlas, const LastBundle& last, const Origins& origins);

    // Draws what these atlases still need, on all processors.
    void Draw(const std::set<std::string>& atlases);

    // Its record and its pages; see engine/draw/Sprite.h.
    void Add(const std::string& atlas, engine::ArchiveWriter& bundle) const;

private:
    using Pixels = engine::Pixels;
    struct Place {
        int page = 0, x = 0, y = 0;
    };

    static Pixels Render(const art::Recipe& recipe);
    static std::vector<Place> Pack(const std::vector<const Pixels*>& pictures, std::vector<std::pair<int, int>>& pages);

    std::string m_codeVersion;
    std::map<std::string, std::vector<art::Recipe>> m_atlases;
    std::map<std::string, const art::Recipe*, std::less<>> m_recipes; // by name and alias
    std::map<std::string, Pixels> m_drawn;
};

} // namespace fernhill::content
