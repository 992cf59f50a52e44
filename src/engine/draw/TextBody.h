#pragma once

#include "engine/draw/Text.h"
#include "engine/draw/TextPictures.h"

#include <cairo.h>

namespace fernhill::engine {

// A text laid out in its box, shared by equal texts. Positions count from the box's upper left corner,
// downwards.
struct TextBody {
    struct Glyph {
        int font; // in TextFonts
        uint32_t index;
        float x, y; // on the base line
        Color color;
        bool heavy;
    };
    struct Letter {
        Box box;
        int line;
    };
    struct Icon {
        std::string name;
        Sprite sprite; // none: its atlas isn't there yet
        Box box;
        int letter;
    };

    std::vector<Glyph> glyphs;
    std::vector<Letter> letters;
    std::vector<Icon> icons;
    std::vector<float> lineEnds; // lower edges
    Vec2 size;                   // of the text
    Vec2 box;                    // as requested, or the text's own size
    float fontSize = 0;
    float fontScale = 0; // of the fonts' own size
    TextStyle style;
    std::vector<TextPicture> pictures; // for the scales at which it is shown

    TextBody() = default;
    TextBody(const TextBody&) = delete;
    ~TextBody() { TextPictures::Free(*this); }

    // From the cache, or newly laid out.
    static std::shared_ptr<TextBody> Of(std::string_view text, const TextStyle& style, Vec2 box);
};

// The fonts in use, each at one reference size that is scaled: font look-up is slow.
struct TextFont {
    cairo_font_face_t* face;
    cairo_matrix_t size;
    bool colored; // emoji
};
const TextFont& FontOf(int font);

} // namespace fernhill::engine
