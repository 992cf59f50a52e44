#pragma once

#include "engine/draw/Text.h"
#include "engine/draw/TextPictures.h"

#include <cairo.h>

namespace fernhill::engine {

// A text as it stands in its box: shared by all who show the same one. Places count from the box's upper left corner,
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
    Vec2 box;                    // that it stands in: as asked for, or its own size
    float fontSize = 0;
    float fontScale = 0; // of the fonts' own size
    TextStyle style;
    std::vector<TextPicture> pictures; // for the scales at which it is shown

    TextBody() = default;
    TextBody(const TextBody&) = delete;
    ~TextBody() { TextPictures::Free(*this); }

    // The one that is kept, or a new one.
    static std::shared_ptr<TextBody> Of(std::string_view text, const TextStyle& style, Vec2 box);
};

// The fonts that texts were laid out with, each at one size that everything is scaled from: finding a font is slow.
struct TextFont {
    cairo_font_face_t* face;
    cairo_matrix_t size;
    bool colored; // emoji
};
const TextFont& FontOf(int font);

} // namespace fernhill::engine
