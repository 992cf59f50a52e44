#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/draw/Text.h"

namespace fernhill::engine {

// Something visible in a canvas; as large as its rectangle.
class Graphic : public Drawable {
public:
    bool IsInterface() const final { return true; }

    Color GetColor() const { return m_color; }
    void SetColor(Color color);
    float Alpha() const { return m_color.a; }
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }
    const std::shared_ptr<Material>& GetMaterial() const { return m_material; }
    void SetMaterial(std::shared_ptr<Material> material);   // shared; Copy() first for one's own

    bool TakesTouches() const { return m_takesTouches; }
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }
    Edges TouchPadding() const { return m_touchPadding; }   // positive = a larger target
    void SetTouchPadding(Edges padding) { m_touchPadding = padding; }
    virtual bool Hits(Vec2 world) const;                    // the rectangle with its padding

    Vec2 Size() const;                                      // of the rectangle
    virtual Vec2 NaturalSize() const { return {}; }         // for layouts and fitters

protected:
    Graphic();
    Color m_color;
    std::shared_ptr<Material> m_material;
    bool m_takesTouches = true;
    Edges m_touchPadding;
};

class Image : public Graphic {
public:
    enum class Mode { Auto, Simple, Sliced, Tiled, Filled }; // Auto = sliced when the sprite has borders
    enum class Fill { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    const Sprite& GetSprite() const { return m_sprite; }
    void SetSprite(Sprite sprite);                 // the rectangle keeps its size
    void SetSprite(std::string_view name);
    void SetNativeSize();
    void SetMode(Mode mode);
    void SetFill(Fill fill, bool reversed = false);
    float FillAmount() const { return m_fillAmount; }
    void SetFillAmount(float amount);              // 0 to 1
    void SetKeepsAspect(bool keeps);

    void Draw(Painter& painter) override;
    Vec2 NaturalSize() const override;

private:
    Sprite m_sprite;
    Mode m_mode = Mode::Auto;
    Fill m_fill = Fill::Horizontal;
    bool m_reversed = false, m_keepsAspect = false;
    float m_fillAmount = 1;
};

// A whole texture: web images, filmed characters.
class RawImage final : public Graphic {
public:
    void SetTexture(std::shared_ptr<Texture> texture);
    const std::shared_ptr<Texture>& GetTexture() const { return m_texture; }
    void SetUv(Box shares);
    void Draw(Painter& painter) override;
    Vec2 NaturalSize() const override;

private:
    std::shared_ptr<Texture> m_texture;
    Box m_uv{0, 0, 1, 1};
};

class Label final : public Graphic {
public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return m_style; }
    void SetStyle(TextStyle style);
    void SetStyle(std::string_view name);          // from the content's styles
    void SetFontSize(float size);
    void SetAlign(Align align);

    float HeightFor(float width) const;
    int LetterCount() const;
    void ShowLetters(int count);                   // -1 = all
    void SetLetterAlpha(int letter, float alpha);
    Vec2 NaturalSize() const override;
    void Draw(Painter& painter) override;

    // Named styles, given by the content.
    static void DefineStyle(std::string name, TextStyle style);

private:
    std::string m_text, m_styleName;
    TextStyle m_style;
    mutable TextLayout m_layout;
};

// Cuts everything below to its rectangle.
class Mask final : public Component {};

} // namespace fernhill::engine
