#pragma once

#include "engine/base/Description.h"
#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

#include <map>
#include <string>

namespace fernhill::engine {

// How pixels are coloured. Kinds: "Plain", "Grey", "Dial" (cut by an angle), "Alpha" (colour from the picture's
// alpha), "Saturation", "Outline", "Blur", "Circle" (a round hole), "Add" (light is added). Values by name;
// what isn't set keeps the kind's default. Shared between all who hold it; Copy() for one's own.
class Material {
public:
    static std::shared_ptr<Material> Create(std::string kind);
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const std::string& Kind() const { return m_kind; }
    float GetFloat(std::string_view name, float byDefault = 0) const;
    void SetFloat(std::string_view name, float value);
    Color GetColor(std::string_view name, Color byDefault = {}) const;
    void SetColor(std::string_view name, Color value);
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture);

private:
    friend class Renderer;
    std::string m_kind;
    std::map<std::string, float, std::less<>> m_floats;
    std::map<std::string, Color, std::less<>> m_colors;
    std::map<std::string, std::shared_ptr<Texture>, std::less<>> m_textures;
    uint64_t m_version = 0;
};

// In layouts a material is its kind.
template <>
struct TextForm<std::shared_ptr<Material>> {
    static std::string Write(const std::shared_ptr<Material>& material) { return material ? material->Kind() : std::string(); }
    static bool Read(std::string_view text, std::shared_ptr<Material>& material)
    {
        material = text.empty() ? nullptr : Material::Create(std::string(text));
        return true;
    }
};

} // namespace fernhill::engine
