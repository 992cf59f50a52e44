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
    void SetMaterial(std::shared_ptr<Material> material); // shared; Copy() it before changing it

    bool TakesTouches() const { return m_takesTouches; }
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }
    void SetTouchPadding(Edges padding) { m_touchPadding = padding; }
    virtual bool Hits(Vec2 world) const; // the rectangle with its padding

    RectTransform& Rect() const;
    Vec2 Size() const { return Rect().Size(); }     // of the rectangle
    virtual Vec2 NaturalSize() const { return {}; } // for layouts and fitters
    virtual float HeightFor(float width) const { return (void)width, NaturalSize().y; }

protected:
    Graphic() = default;
    // The colour with the alpha of all canvas groups above; holds while drawing.
    Color Tint() const { return m_color.WithAlpha(m_color.a * m_branchAlpha); }
    void Resized(); // its natural size has changed

    void OnEnable() override; // call these when overriding them
    void OnDisable() override;

    Color m_color;
    std::shared_ptr<Material> m_material;
    bool m_takesTouches = true;
    Edges m_touchPadding;

private:
    COMPONENT(Graphic, Component, FIELD(m_color, "color"), FIELD(m_material, "material"),
              FIELD(m_takesTouches, "touches"), FIELD(m_touchPadding, "touchPadding"))
    friend class DrawList;

    float m_branchAlpha = 1;
};

// A sprite. Without one it shows nothing, yet takes touches.
class Image : public Graphic {
public:
    enum class Mode { Auto, Simple, Sliced, Tiled, Filled }; // Auto = sliced when the sprite has borders
    enum class Fill { Horizontal, Vertical, Radial90, Radial180, Radial360 };
    friend ENUM_NAMES(Mode, Auto, Simple, Sliced, Tiled, Filled)
    friend ENUM_NAMES(Fill, Horizontal, Vertical, Radial90, Radial180, Radial360)

    const Sprite& GetSprite() const { return m_sprite; }
    void SetSprite(Sprite sprite); // the rectangle keeps its size
    void SetSprite(std::string_view name);
    void SetNativeSize();
    void SetFill(Fill fill, bool reversed = false); // from the left, the bottom or clockwise from the top
    float FillAmount() const { return m_fillAmount; }
    void SetFillAmount(float amount); // 0 to 1

    void Draw(Painter& painter) override;
    Vec2 NaturalSize() const override;

private:
    COMPONENT(Image, Graphic, FIELD(m_sprite, "sprite"), FIELD(m_mode, "mode"), FIELD(m_fill, "fill"),
              FIELD(m_reversed, "reversed"), FIELD(m_fillAmount, "amount"), FIELD(m_keepsAspect, "keepsAspect"))

    void DrawFilled(Painter& painter, Box box) const;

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
    void Draw(Painter& painter) override;
    Vec2 NaturalSize() const override;

private:
    COMPONENT(RawImage, Graphic, FIELD(m_uv, "uv"))
    std::shared_ptr<Texture> m_texture;
    Box m_uv{0, 0, 1, 1};
};

// A rectangle in one colour: veils, lines, the cursor of a text field.
class ColorBox final : public Graphic {
public:
    void Draw(Painter& painter) override;

private:
    COMPONENT(ColorBox, Graphic)
};

// Text in a named style. Its colour is the text's own; outline and drop keep theirs.
class Label final : public Graphic {
public:
    Label();

    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return m_style; }
    TextStyle ShownStyle() const; // with the label's own colour, size and alignment
    void SetStyle(TextStyle style);
    void SetStyle(std::string_view name); // from the content's styles
    void SetAlign(Align align);
    void SetPaint(std::string_view style); // takes only colours and outline from that style; "" = its own
    void SetBend(float radius);            // an arch round a point this far below the middle; 0 = straight

    float HeightFor(float width) const override;
    int LetterCount() const;
    int LineCount() const;
    void ShowLetters(int count); // -1 = all
    void SetLetterAlpha(int letter, float alpha);
    Vec2 NaturalSize() const override; // on as few lines as the text has
    void Draw(Painter& painter) override;

    // Named styles, given by the content.
    static void DefineStyle(std::string name, TextStyle style);
    static const TextStyle* FindStyle(std::string_view name);

private:
    COMPONENT(Label, Graphic, FIELD(m_text, "text"), FIELD(m_styleName, "style"), FIELD(m_size, "size"),
              FIELD(m_align, "align"), FIELD(m_style, "look"))
    void OnFieldsRead() override;
    void Changed();
    TextLayout& Layout() const; // brought up to date

    std::string m_text, m_styleName, m_paint;
    float m_size = 0;             // 0 = the style's
    std::optional<Align> m_align; // none = the style's
    TextStyle m_style;

    mutable TextLayout m_layout;
    mutable bool m_laidOut = false;
    mutable Vec2 m_laidOutIn;
    mutable Color m_laidOutColor;
    mutable std::optional<Vec2> m_naturalSize;
};

// Clips its children to its rectangle.
class Mask final : public Component {
public:
    Box Area() const; // in the world

private:
    COMPONENT(Mask, Component)
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace fernhill::engine
