/*
 * Keeps the named text styles and turns a label's text, style and own settings into a laid-out
 * text. A label copies its style; ShownStyle then puts colour, size, alignment and paint on top.
 * Layout rebuilds the cached result only when something differs, and the letter methods, the line
 * count and Draw all go through it. Changes to the text or style must end in Changed, which drops
 * both the layout and the natural size.
 */
#include "engine/base/errors/Log.h"
#include "engine/canvas/Graphic.h"

namespace fernhill::engine {
namespace {

// Created on first use, so styles can be defined at any time during start. A map keeps its entries
// in place, so pointers from FindStyle survive later additions; redefining a name overwrites the
// style behind them.
std::map<std::string, TextStyle, std::less<>>& Styles()
{
    static std::map<std::string, TextStyle, std::less<>> styles;
    return styles;
}

} // namespace

void Label::DefineStyle(std::string name, TextStyle style)
{
    Styles()[std::move(name)] = std::move(style);
}

const TextStyle* Label::FindStyle(std::string_view name)
{
    const auto found = Styles().find(name);
    return found == Styles().end() ? nullptr : &found->second;
}

Label::Label()
{
    m_color = m_style.color;
}

void Label::OnFieldsRead()
{
    const TextStyle* style = m_styleName.empty() ? nullptr : FindStyle(m_styleName);
    if (!m_styleName.empty() && !style)
        Log::Warning("Label", "There is no text style \"" + m_styleName + "\"");
    if (style) {
        // No colour text can spell the default colour exactly, so this one means that the layout gave none.
        if (m_color == TextStyle().color)
            m_color = style->color;
        m_style = *style;
    }
    Changed();
}

void Label::Changed()
{
    m_laidOut = false;
    m_naturalSize.reset();
    Touch();
    Resized();
}

void Label::SetText(std::string_view text)
{
    if (m_text == text)
        return;
    m_text = text;
    Changed();
}

// Discards the label's own size, alignment and colour along with the style name; the paint stays.
void Label::SetStyle(TextStyle style)
{
    m_styleName.clear();
    m_size = 0;
    m_align.reset();
    m_style = std::move(style);
    m_color = m_style.color;
    Changed();
}

void Label::SetStyle(std::string_view name)
{
    const TextStyle* style = FindStyle(name);
    if (!style) {
        Log::Warning("Label", "There is no text style \"" + std::string(name) + "\"");
        return;
    }
    // This call clears the style name, so the name has to be stored after it.
    SetStyle(*style);
    m_styleName = name;
}

void Label::SetAlign(Align align)
{
    m_align = align;
    Changed();
}

void Label::SetPaint(std::string_view style)
{
    if (m_paint == style)
        return;
    m_paint = style;
    Changed();
}

void Label::SetBend(float radius)
{
    // The bend is kept in the layout itself, so neither the lines nor the natural size are worked
    // out again.
    m_layout.SetBend(radius);
    Touch();
}

TextStyle Label::ShownStyle() const
{
    TextStyle style = m_style;
    style.color = m_color.WithAlpha(1);
    if (m_size > 0)
        style.size = m_size;
    if (m_align)
        style.align = *m_align;
    // Paint comes last and so wins over the label's own colour. It is looked up by name each time,
    // and an unknown name has no effect.
    if (const TextStyle* paint = m_paint.empty() ? nullptr : FindStyle(m_paint)) {
        style.color = paint->color;
        style.edge = paint->edge;
        style.edgeColor = paint->edgeColor;
        style.drop = paint->drop;
        style.dropColor = paint->dropColor;
    }
    return style;
}

TextLayout& Label::Layout() const
{
    const Vec2 box = Size();
    // Box and colour are compared here, so their changes need no call to Changed. Alpha is left
    // out, so a fading label keeps its layout.
    if (!m_laidOut || m_laidOutIn != box || m_laidOutColor != m_color.WithAlpha(1)) {
        m_layout.Set(m_text, ShownStyle(), box);
        m_laidOut = true;
        m_laidOutIn = box;
        m_laidOutColor = m_color.WithAlpha(1);
    }
    return m_layout;
}

float Label::HeightFor(float width) const
{
    return Layout().HeightFor(width);
}

Vec2 Label::NaturalSize() const
{
    if (!m_naturalSize) {
        // Measured in a separate layout, so that asking for the size does not disturb the one
        // being drawn.
        TextLayout layout;
        layout.Set(m_text, ShownStyle(), {});
        m_naturalSize = layout.Size();
    }
    return *m_naturalSize;
}

int Label::LetterCount() const
{
    return Layout().LetterCount();
}

int Label::LineCount() const
{
    return Layout().LineCount();
}

void Label::ShowLetters(int count)
{
    // Layout() first brings the text up to date, so the count applies to the current letters and
    // not to those of an earlier text.
    Layout().ShowLetters(count);
    Touch();
}

void Label::SetLetterAlpha(int letter, float alpha)
{
    Layout().SetLetterAlpha(letter, alpha);
    Touch();
}

void Label::Draw(Painter& painter)
{
    // The layout already holds the colours, so only the alpha, with that of the groups above, is
    // passed on.
    if (!m_text.empty())
        Layout().Draw(painter, GetNode().ToWorld(), Rect().LocalBox(), Color().WithAlpha(Tint().a));
}

} // namespace fernhill::engine
