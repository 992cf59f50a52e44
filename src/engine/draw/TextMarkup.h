#pragma once

#include "engine/base/values/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// A text without its tags, and the spans that the tags described.
struct TextMarkup {
    struct Span {
        size_t start = 0, end = 0; // bytes of the plain text
        std::optional<Color> color;
        float size = 0; // 0 = inherited
        bool bold = false;
        std::string sprite; // stands for one U+FFFC
    };
    std::string plain;
    std::vector<Span> spans; // inner ones follow the enclosing ones
};

// Unknown tags stay in the text.
TextMarkup ReadMarkup(std::string_view text, float fontSize);

} // namespace fernhill::engine
