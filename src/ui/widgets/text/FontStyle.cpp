/*
 * Puts looks from the style table on labels, and bends labels into an arch. Refresh finds the look
 * by name, takes a whole text style as its base and lays the table's colour and sizes over it.
 */
#include "ui/widgets/text/FontStyle.h"

namespace fernhill {

const FontStyleConfig::FontStyle* FontStyleConfig::GetFontStyle(std::string_view name) const
{
    const auto found = std::find_if(fontStyleList.begin(), fontStyleList.end(),
                                    [&](const FontStyle& style) { return style.name == name; });
    // Points into the list itself, so it must not be kept across a change of the list.
    return found == fontStyleList.end() ? nullptr : &*found;
}

void FontStyleMono::Refresh()
{
    const FontStyleConfig::FontStyle* wanted =
        FontStyleConfig::Instance ? FontStyleConfig::Instance->GetFontStyle(m_fontStyleName) : nullptr;
    const Ref<Label> label = GetNode().Get<Label>();
    if (!wanted || !label)
        return;
    const TextStyle own = label->ShownStyle();
    const TextStyle* base = Label::FindStyle(wanted->fontMaterial);
    TextStyle style = base ? *base : own;
    // The alignment belongs to the layout and survives even when the base is another text style.
    style.align = own.align;
    style.color = wanted->color;
    style.size = float(wanted->fontSize);
    // Sizes 30 and 18 give a smallest size of 18; 30 and 30 give 0.
    style.smallest = wanted->fontSizeMin < wanted->fontSize ? float(wanted->fontSizeMin) : 0;
    label->SetStyle(style);
}

std::vector<std::string> FontStyleMono::GetAllFontStyle()
{
    std::vector<std::string> names;
    for (const FontStyleConfig::FontStyle& style : FontStyleConfig::Instance->fontStyleList)
        names.push_back(style.name);
    return names;
}

void FontCurve::OnStart()
{
    if (const Ref<Label> label = GetNode().Get<Label>())
        label->SetBend(m_radius);
}

} // namespace fernhill
