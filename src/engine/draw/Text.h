#pragma once

#include "engine/base/records/MathFields.h"
#include "engine/base/records/Record.h"
#include "engine/draw/Painter.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

enum class Align { Left, Center, Right };
enum class VAlign { Top, Middle, Bottom };
ENUM_NAMES(Align, Left, Center, Right)
ENUM_NAMES(VAlign, Top, Middle, Bottom)

// How a text looks. Texts in the game pick one by name from the content ("Title", "Button", "Body").
struct TextStyle {
    std::string font = "Quicksand, Noto Sans";
    int weight = 700;
    float size = 34;
    float smallest = 0; // > 0: shrinks down to this size to fit its box
    Color color{0.29f, 0.173f, 0.114f, 1};
    bool heavy = false; // filled and stroked: titles, numbers, labels
    float edge = 0;     // outline
    Color edgeColor{0, 0, 0, 1};
    float drop = 0; // offset of the drop shadow
    Color dropColor{0, 0, 0, 1};
    Align align = Align::Center;
    VAlign valign = VAlign::Middle;
    bool wrap = true;
    bool tags = true; // false: "<b>" is shown literally, for what players type
    float lineSpacing = 1.12f;

    bool operator==(const TextStyle&) const = default;
};
RECORD(TextStyle, font, weight, size, smallest, color, heavy, edge, edgeColor, drop, dropColor, align, valign, wrap,
       tags, lineSpacing)

struct TextBody;
struct TextPicture;

// One text laid out in a box, with rich tags: <color=#AABBCC> <size=40> <b> <sprite=Icon_Star>.
// Measuring works without a context; the picture is kept as a texture until the text changes.
class TextLayout {
public:
    void Set(std::string_view text, const TextStyle& style, Vec2 box); // box 0 = unlimited

    Vec2 Size() const; // of the laid-out text
    float HeightFor(float width) const;
    float FontSize() const;  // after shrinking
    int LetterCount() const; // laid out, without tags
    int LineCount() const;
    Box LetterBox(int letter) const; // relative to the box's top left corner

    void ShowLetters(int count); // -1 = all
    void SetLetterAlpha(int letter, float alpha);

    // Bends the line into an arch round a point this far below its middle; 0 = straight.
    void SetBend(float radius);

    void Draw(Painter& painter, const Matrix& toWorld, Box box, Color tint);

private:
    const TextPicture* PictureFor(float scale);
    void DrawLetters(Painter& painter, const Matrix& toWorld, const TextPicture& picture, Vec2 corner,
                     Color tint) const;
    float AlphaOf(int letter) const;

    std::shared_ptr<TextBody> m_body; // shared by equal texts
    std::string m_text;
    TextStyle m_style;
    Vec2 m_box;
    int m_shown = -1;
    std::vector<float> m_alphas; // empty = all 1
    float m_bend = 0;
    float m_wantedScale = 0; // the scale last drawn without a matching picture
};

} // namespace fernhill::engine
