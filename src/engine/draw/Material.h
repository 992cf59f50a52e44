#pragma once

#include "engine/base/records/Description.h"
#include "engine/base/values/Math.h"
#include "engine/draw/Texture.h"

#include <map>
#include <string>
#include <vector>

namespace fernhill::engine {

// How pixels are coloured. Kinds, with the values they know and their defaults:
//     Plain
//     Grey         for what is locked or not available yet
//     GreySwitch   the picture's own colours where the sprite's alpha is 1, grey where it is 0
//     Dial         "_Angle" 360: shows what lies this far round from the top, against the clock
//     Alpha        the sprite's colour in the picture's shape
//     Saturation   "saturation" 1
//     Outline      "width" 4 pixels, "color" white; reaches only as far as the sprite's margin
//     Blur         "radius" 4 pixels
//     Circle       "size" 0, "aspect" 1, "blur_size" 0.1: a round hole, in shares of the sprite's width
//     Add          light is added
// Unset values keep their default. Materials are shared; Copy() one before changing it.
class Material {
public:
    static std::shared_ptr<Material> Create(std::string kind); // an unknown one is logged and looks plain
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const std::string& Kind() const { return m_kind; }
    float GetFloat(std::string_view name, float byDefault = 0) const;
    void SetFloat(std::string_view name, float value);
    Color GetColor(std::string_view name, Color byDefault = {}) const;
    void SetColor(std::string_view name, Color value);
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture);

    // Defines another kind. The shader computes `color` from `picture`, `uv` and `tint` (all
    // premultiplied); further uniforms are the material's values by name. It may also use `area`, where the sprite
    // lies in the picture (left, top, width, height), and `pixel`, the size of one of the picture's.
    struct Definition {
        std::string shader;
        std::vector<std::pair<std::string, float>> defaults;
    };
    static bool IsDefined(std::string_view kind);
    static void Define(std::string kind, Definition definition);

private:
    friend class Batches;
    friend class Programs;
    std::string m_kind;
    enum class Simple { No, Plain, Add } m_simple = Simple::No; // these go into the plain batches
    std::map<std::string, float, std::less<>> m_floats;
    std::map<std::string, Color, std::less<>> m_colors;
    std::map<std::string, std::shared_ptr<Texture>, std::less<>> m_textures;
};

// In layouts a material is its kind.
template <>
struct TextForm<std::shared_ptr<Material>> {
    static std::string Write(const std::shared_ptr<Material>& material)
    {
        return material ? material->Kind() : std::string();
    }
    static bool Read(std::string_view text, std::shared_ptr<Material>& material)
    {
        material = text.empty() ? nullptr : Material::Create(std::string(text));
        return true;
    }
};

} // namespace fernhill::engine
