#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/data/DataSetting.h"

namespace fernhill {

// Looks of texts that can be tuned without touching the layouts.
struct FontStyleConfig : Table<FontStyleConfig> {
    struct FontStyle {
        std::string name, desc;
        Color color;
        std::string fontMaterial; // a text style of the content, for font, outline and drop; empty = the label's own
        int fontSize = 0;
        int fontSizeMin = 0; // below fontSize: a text that is too long shrinks down to this
    };
    std::vector<FontStyle> fontStyleList;

    const FontStyle* GetFontStyle(std::string_view name) const; // the first of that name; none when there is none
};
RECORD(FontStyleConfig::FontStyle, name, desc, color, fontMaterial, fontSize, fontSizeMin)
RECORD(FontStyleConfig, fontStyleList)

// Gives the label beside it one of these looks. Without the table, or for an unknown name, the label stays as it is.
class FontStyleMono final : public Component {
public:
    void Refresh();

    // --- Nobody uses these yet: for an editor that changes text styles.
    void OnValueChanged() { Refresh(); } // the table has changed
    static std::vector<std::string> GetAllFontStyle();

private:
    COMPONENT(FontStyleMono, Component, FIELD(m_fontStyleName, "style"))
    void OnCreate() override { Refresh(); }

    std::string m_fontStyleName;
};

// Bends the label beside it into an arch.
class FontCurve final : public Component {
    COMPONENT(FontCurve, Component, FIELD(m_radius, "radius"))
    void OnStart() override;

    float m_radius = 2500; // from the circle's middle to the middle of the text
};

} // namespace fernhill
