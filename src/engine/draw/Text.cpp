/*
 * Lays a text out, and draws it from a picture of its glyphs that is made for about the scale at
 * which it is seen. Set gives the body with its letters, lines and icons, or none for an empty
 * text, on which the other methods then fall back to defaults. Draw picks a picture through
 * PictureFor and puts it down in one piece, or in several through DrawLetters when letters are
 * hidden, faded or bent. Layout coordinates run down from the upper left corner, while the world's
 * y runs up, hence the subtractions from corner.y.
 */
#include "engine/draw/Text.h"

#include "engine/draw/Gl.h"
#include "engine/draw/TextBody.h"

namespace fernhill::engine {
namespace {

constexpr float SameScale = 0.002f; // a picture whose scale differs by less is used as it is
constexpr float StillSharp = 0.8f;  // of the wanted scale: less would be seen while a window grows
constexpr float LargestLetter = 500,
                LargestPicture = 4096; // pixels; a larger text is stretched
float s_usualScale = 0;                // at which texts are mostly seen when they rest

} // namespace

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box)
{
    if (m_body && m_text == text && m_style == style && m_box == box)
        return;
    const bool sameText = m_text == text;
    m_text = text;
    m_style = style;
    m_box = box;
    m_body = text.empty() ? nullptr : TextBody::Of(text, style, box);
    // Alphas belong to letters by number, so they go with the old text but outlast a change of
    // style or box. The count of shown letters outlasts both.
    if (!sameText)
        m_alphas.clear();
}

Vec2 TextLayout::Size() const
{
    return m_body ? m_body->size : Vec2();
}

float TextLayout::HeightFor(float width) const
{
    // Makes a second layout of the given width and leaves the current one as it is.
    return m_body ? TextBody::Of(m_text, m_style, {width, 0})->size.y : 0;
}

float TextLayout::FontSize() const
{
    return m_body ? m_body->fontSize : m_style.size;
}

int TextLayout::LetterCount() const
{
    return m_body ? int(m_body->letters.size()) : 0;
}

int TextLayout::LineCount() const
{
    return m_body ? int(m_body->lineEnds.size()) : 0;
}

Box TextLayout::LetterBox(int letter) const
{
    return letter >= 0 && letter < LetterCount() ? m_body->letters[size_t(letter)].box : Box();
}

// A negative count shows all letters, 0 shows none.
void TextLayout::ShowLetters(int count)
{
    m_shown = count;
}

void TextLayout::SetLetterAlpha(int letter, float alpha)
{
    if (letter < 0 || letter >= LetterCount())
        return;
    // Letters without a value start opaque. From now on Draw cuts the text into letters until the
    // text changes, even when all values are 1 again.
    m_alphas.resize(size_t(LetterCount()), 1);
    m_alphas[size_t(letter)] = alpha;
}

void TextLayout::SetBend(float radius)
{
    m_bend = radius;
}

float TextLayout::AlphaOf(int letter) const
{
    if (m_shown >= 0 && letter >= m_shown)
        return 0;
    return size_t(letter) < m_alphas.size() ? std::clamp(m_alphas[size_t(letter)], 0.0f, 1.0f) : 1;
}

// While a text's scale is animated, its existing picture is stretched. It gets a new one when the scale has settled.
const TextPicture* TextLayout::PictureFor(float scale)
{
    // With a font size of 100 the scale ends at 500 / 100 = 5, and with a width of 2000 at 4096 /
    // 2000 = 2.048. The lower limit of 1 keeps an empty width from dividing by zero.
    scale = std::min({scale, LargestLetter / m_body->fontSize, LargestPicture / std::max(m_body->size.x, 1.0f)});
    const TextPicture* const nearest = TextPictures::Nearest(*m_body, scale);
    if (nearest && std::abs(nearest->scale / scale - 1) < SameScale)
        return nearest;
    // At rest means that the same scale was wanted twice in a row, which takes a second call to
    // find out.
    const bool rests = std::exchange(m_wantedScale, scale) == scale;
    if (rests)
        s_usualScale = scale;
    else
        gl::Touch(); // asks for one more frame, to see whether the scale has settled
    // For a wanted scale of 2, a picture of 1.6 or more will do while the scale still moves.
    if (nearest && !rests && nearest->scale >= scale * StillSharp)
        return nearest;
    // A window that grows from 0.2 to a usual 1 gets its picture at 1 right away, which then
    // serves the whole way instead of being replaced again and again.
    return TextPictures::Of(*m_body, rests ? scale : std::max(scale, s_usualScale));
}

void TextLayout::Draw(Painter& painter, const Matrix& toWorld, Box box, Color tint)
{
    const float scale = painter.PixelsPerUnit(toWorld);
    if (!m_body || scale <= 0 || tint.a <= 0)
        return;

    // The upper left corner of the box it was laid out in; the one to draw in may be another.
    const Vec2 free = box.Size() - m_body->box;
    // A text laid out 200 wide and centred in a box of 300 starts 100 * 0.5 = 50 to the right. In
    // a smaller box the free space is negative, and the text sticks out evenly on both sides.
    const float right = m_style.align == Align::Left ? 0 : m_style.align == Align::Center ? 0.5f : 1;
    const float down = m_style.valign == VAlign::Top ? 0 : m_style.valign == VAlign::Middle ? 0.5f : 1;
    const Vec2 corner{box.x + free.x * right, box.Top() - free.y * down};

    if (const TextPicture* const picture = m_body->glyphs.empty() ? nullptr : PictureFor(scale)) {
        const float unit = 1 / picture->scale;
        const Vec2 upper{corner.x + picture->left * unit, corner.y - picture->top * unit};
        const bool exact = std::abs(picture->scale / scale - 1) < SameScale;
        // Fitting to the screen's pixels makes sense only where one pixel of the picture covers
        // one of the screen, so a stretched or bent text keeps its matrix.
        const Matrix place = exact && m_bend == 0 ? painter.OnPixels(toWorld, upper) : toWorld;
        if (m_bend != 0 || (m_shown >= 0 && m_shown < LetterCount()) || !m_alphas.empty()) {
            DrawLetters(painter, place, *picture, corner, tint);
        } else {
            const Vec2 size = picture->area.Size() * unit;
            painter.Quad(*picture->page, picture->area, place, {upper.x, upper.y - size.y, size.x, size.y}, tint);
        }
    }
    for (TextBody::Icon& icon : m_body->icons) {
        // The atlas may arrive after the layout was made, so the search is repeated at each
        // drawing until it succeeds.
        if (!icon.sprite)
            icon.sprite = SpriteLibrary::Find(icon.name);
        if (icon.sprite)
            painter.DrawWhole(*icon.sprite, toWorld,
                              {corner.x + icon.box.x, corner.y - icon.box.Top(), icon.box.width, icon.box.height},
                              tint.WithAlpha(tint.a * AlphaOf(icon.letter)));
    }
}

// Cuts the picture between the letters. Neighbours that look alike stay in one piece.
void TextLayout::DrawLetters(Painter& painter, const Matrix& toWorld, const TextPicture& picture, Vec2 corner,
                             Color tint) const
{
    const std::vector<TextBody::Letter>& letters = m_body->letters;
    const Box whole{picture.left / picture.scale, picture.top / picture.scale, picture.area.width / picture.scale,
                    picture.area.height / picture.scale}; // in the text's box, from the top
    const float width = float(picture.page->Width()), height = float(picture.page->Height());
    const Vec2 middle{corner.x + m_body->box.x / 2, corner.y - m_body->box.y / 2};

    const auto vertex = [&](float x, float y, Color color) {
        const Vec2 uv{(picture.area.x + (x - whole.x) * picture.scale) / width,
                      (picture.area.y + (y - whole.y) * picture.scale) / height};
        Vec2 at{corner.x + x, corner.y - y};
        // Wraps the text around a centre that lies m_bend below its middle. With a radius of 100,
        // a point 50 to the right at middle height gets the angle 0.5 and lands about 48 to the
        // right and 12 lower. A negative radius raises the ends instead.
        if (m_bend != 0) {
            const float angle = (at.x - middle.x) / m_bend, reach = at.y - middle.y + m_bend;
            at = {middle.x + std::sin(angle) * reach, middle.y - m_bend + std::cos(angle) * reach};
        }
        return Vertex{at, uv, color};
    };

    for (size_t first = 0; first < letters.size();) {
        const int line = letters[first].line;
        const float alpha = AlphaOf(int(first));
        size_t end = first + 1;
        // A bent text isn't joined, since each letter needs corners of its own to follow the
        // curve.
        while (m_bend == 0 && end < letters.size() && letters[end].line == line && AlphaOf(int(end)) == alpha)
            ++end;
        const bool opens = first == 0 || letters[first - 1].line != line;
        const bool closes = end == letters.size() || letters[end].line != line;
        const bool last = size_t(line) + 1 == m_body->lineEnds.size();
        // The outer pieces reach to the picture's edge, so that nothing which sticks out past the
        // first or last letter is cut off. Inside a line each piece ends where the next begins,
        // which leaves neither gap nor overlap.
        const float left = opens ? whole.x : letters[first].box.x, right = closes ? whole.Right() : letters[end].box.x;
        const float top = line == 0 ? whole.y : m_body->lineEnds[size_t(line) - 1],
                    bottom = last ? whole.Top() : m_body->lineEnds[size_t(line)];
        // Must come before the continue, or a hidden piece would repeat forever.
        first = end;
        if (alpha <= 0 || right <= left || bottom <= top)
            continue;
        const Color color = tint.WithAlpha(tint.a * alpha);
        const Vertex corners[] = {vertex(left, bottom, color), vertex(right, bottom, color), vertex(right, top, color),
                                  vertex(left, top, color)};
        static constexpr uint16_t quad[] = {0, 1, 2, 0, 2, 3};
        painter.Triangles(picture.page.get(), toWorld, corners, quad);
    }
}

} // namespace fernhill::engine
