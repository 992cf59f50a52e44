/*
 * Lays texts out with Pango at one base font size and converts the result into glyphs, letters and
 * icons scaled to the wanted size. TextBody::Of first looks in a cache; on a miss, Arrangement
 * reads the tags, picks a font size, breaks the lines, collects what Pango placed and then shifts
 * it into alignment. All arrangements borrow the single PangoLayout of the Shaper, so one must
 * finish before the next begins. The cache, the Shaper and its font table are static and have no
 * locks, so callers must stay on one thread.
 */
#include "engine/draw/TextBody.h"

#include "engine/draw/TextMarkup.h"

#include <cairo-ft.h>
#include <pango/pangocairo.h>

namespace fernhill::engine {
namespace {

constexpr double BaseSize = 64;         // of all fonts; without hinting, every other size is the same scaled
constexpr float CapitalsMiddle = 0.35f; // above the base line, in shares of the font's size
// A soft limit: texts that are still held elsewhere or were asked for recently stay beyond it.
constexpr size_t MostKept = 1000;

// One deleter for all the Pango types here; the pointer's type picks the overload.
struct Release {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
    void operator()(PangoAttrList* list) const { pango_attr_list_unref(list); }
    void operator()(PangoLayoutIter* iter) const { pango_layout_iter_free(iter); }
    void operator()(PangoFontDescription* description) const { pango_font_description_free(description); }
};

// Pango counts in whole units of 1/1024, so 2048 becomes 2.
float FromPango(int units)
{
    return float(units) / PANGO_SCALE;
}

// Pango's font map and context. Created once, because the first access to the system's fonts is slow.
class Shaper {
public:
    Shaper()
    {
        m_map = pango_cairo_font_map_new();
        m_context = pango_font_map_create_context(m_map);
        cairo_font_options_t* const options = cairo_font_options_create();
        // Hinting and rounding would fit shapes and advances to the pixel grid of the base size.
        // Scaled to another size, those shifts would show as uneven spacing.
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        pango_cairo_context_set_font_options(m_context, options);
        // The context keeps its own copy of the options.
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(m_context, FALSE);
        m_layout.reset(pango_layout_new(m_context));
    }

    // Hands out the one shared layout, still owned here. Only font and line spacing are set; text,
    // attributes, width and wrap mode remain from the previous user, so the caller has to set them
    // all.
    PangoLayout* Layout(const TextStyle& style)
    {
        // The size is not part of the key, because each description has the base size.
        const auto key = std::pair(style.font, style.weight);
        auto& description = m_descriptions[key];
        if (!description) {
            description.reset(pango_font_description_from_string(style.font.c_str()));
            pango_font_description_set_weight(description.get(), PangoWeight(style.weight));
            // An absolute size is in device units, so the screen's resolution has no influence as
            // it would with points.
            pango_font_description_set_absolute_size(description.get(), BaseSize * PANGO_SCALE);
        }
        pango_layout_set_font_description(m_layout.get(), description.get());
        pango_layout_set_line_spacing(m_layout.get(), style.lineSpacing);
        return m_layout.get();
    }

    // Numbers fonts in the order in which they first appear; the number is the index in m_fonts
    // and stays valid for good.
    int Font(PangoFont* font)
    {
        const auto [place, isNew] = m_numbers.emplace(font, int(m_fonts.size()));
        if (isNew) {
            // This reference is kept for good. It stops the address, which is the key, from being
            // reused for another font, and keeps alive the cairo face that is borrowed below.
            g_object_ref(font);
            cairo_scaled_font_t* const scaled = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font));
            TextFont known{cairo_scaled_font_get_font_face(scaled), {}, false};
            cairo_scaled_font_get_font_matrix(scaled, &known.size);
            // If the face can't be locked, the font counts as not colored.
            if (const FT_Face face = cairo_ft_scaled_font_lock_face(scaled)) {
                known.colored = FT_HAS_COLOR(face);
                cairo_ft_scaled_font_unlock_face(scaled);
            }
            m_fonts.push_back(known);
        }
        return place->second;
    }

    // The reference holds until Font adds another font, which may move the vector's contents.
    const TextFont& Known(int font) const { return m_fonts[size_t(font)]; }

private:
    PangoFontMap* m_map;
    PangoContext* m_context;
    std::unique_ptr<PangoLayout, Release> m_layout;
    std::map<std::pair<std::string, int>, std::unique_ptr<PangoFontDescription, Release>> m_descriptions;
    std::unordered_map<PangoFont*, int> m_numbers;
    std::vector<TextFont> m_fonts;
};

// Never destroyed, because other static objects may hold texts that are destroyed later.
Shaper& Pango()
{
    static Shaper* const shaper = new Shaper;
    return *shaper;
}

// ---- From Pango's layout to ours

class Arrangement {
public:
    // The body's style must be filled in before, because m_style refers to it and isn't a copy.
    Arrangement(TextBody& body, std::string_view text, Vec2 box) : m_body(body), m_style(body.style), m_box(box)
    {
        if (m_style.tags)
            m_markup = ReadMarkup(text, m_style.size);
        else
            m_markup.plain = text;
        m_layout = Pango().Layout(m_style);
        pango_layout_set_text(m_layout, m_markup.plain.data(), int(m_markup.plain.size()));
        SetAttributes();
    }

    // The order matters. FittingSize leaves the layout at the last width it tried, so the width is
    // set again for the chosen size, now with breaks inside words allowed. Collect needs the final
    // line breaks and m_scale, and Place needs the lines and the size that Collect has found.
    void Run()
    {
        m_body.fontSize = FittingSize();
        // A font size of 34 gives 34 / 64 = 0.53125.
        m_scale = m_body.fontSize / float(BaseSize);
        m_body.fontScale = m_scale;
        SetWidth(m_body.fontSize, true);
        if (m_style.align == Align::Center)
            BalanceLines();
        Collect();
        Place();
    }

private:
    // Passes on only what changes the layout: sizes and the room for sprites. Colors and boldness
    // don't move letters, so Collect reads them from the spans itself.
    void SetAttributes()
    {
        // The layout takes its own reference to the list, so ours can be released at the end.
        const std::unique_ptr<PangoAttrList, Release> list(pango_attr_list_new());
        const auto add = [&](PangoAttribute* attribute, const TextMarkup::Span& span) {
            attribute->start_index = guint(span.start);
            attribute->end_index = guint(span.end);
            // The list takes over the attribute, which is why nothing frees it here.
            pango_attr_list_insert(list.get(), attribute);
        };
        for (const TextMarkup::Span& span : m_markup.spans) {
            // Sizes are set in proportion to the style's, so they shrink along with the text. In a
            // style of 34, a size of 40 becomes 40 / 34 * 64 = 75.3 here; scaled by 34 / 64 that
            // is 40 again, and 20 if the text shrinks to 17.
            if (span.size > 0)
                add(pango_attr_size_new_absolute(int(span.size / m_style.size * BaseSize * PANGO_SCALE)), span);
            if (!span.sprite.empty()) {
                // While the sprite can't be found, a square is left free for it.
                const Sprite sprite = SpriteLibrary::Find(span.sprite);
                const float size = SizeAt(span.start), height = 1.2f * size;
                const float width = sprite && sprite->size.y > 0 ? height * sprite->size.x / sprite->size.y : height;
                // Relative to the base line, with negative values above it. At size 64 the room is
                // 76.8 high and starts at -(22.4 + 38.4) = -60.8, which centres it on the middle
                // of the capitals.
                const PangoRectangle room{0, int(-(CapitalsMiddle * size + height / 2) * PANGO_SCALE),
                                          int(width * PANGO_SCALE), int(height * PANGO_SCALE)};
                add(pango_attr_shape_new(&room, &room), span);
            }
        }
        pango_layout_set_attributes(m_layout, list.get());
    }

    // Inner spans come later in the list, so the last match is the innermost size.
    float SizeAt(size_t byte) const // in the layout's own measure
    {
        float size = float(BaseSize);
        for (const TextMarkup::Span& span : m_markup.spans) {
            if (span.size > 0 && byte >= span.start && byte < span.end)
                size = span.size / m_style.size * float(BaseSize);
        }
        return size;
    }

    // Scales the box instead of the font, so the glyphs needn't be loaded in another size. A box
    // 340 wide at font size 34 becomes 340 / 34 * 64 = 640 wide for the layout. A width of -1
    // turns wrapping off.
    void SetWidth(float fontSize, bool breakWords) const
    {
        const bool wraps = m_style.wrap && m_box.x > 0;
        pango_layout_set_width(m_layout, wraps ? int(m_box.x / fontSize * float(BaseSize) * PANGO_SCALE) : -1);
        pango_layout_set_wrap(m_layout, breakWords ? PANGO_WRAP_WORD_CHAR : PANGO_WRAP_WORD);
    }

    // Measures without breaking words: a word longer than the box then exceeds its width and asks
    // for a smaller font, rather than being split. Changes the layout's width and wrap mode.
    bool Fits(float fontSize) const
    {
        SetWidth(fontSize, false);
        int width = 0, height = 0;
        pango_layout_get_size(m_layout, &width, &height);
        const float scale = fontSize / float(BaseSize);
        // Half a pixel is left for rounding errors.
        return (m_box.x <= 0 || FromPango(width) * scale <= m_box.x + 0.5f) &&
               (m_box.y <= 0 || FromPango(height) * scale <= m_box.y + 0.5f);
    }

    // Halves the range between a size that is too large and one that is taken to fit, until they
    // are at most 0.5 apart. From 20 to 34 that takes five steps. The smallest size is never
    // tested, so it is also the result when nothing fits, and the text then overflows.
    float FittingSize() const
    {
        if (m_style.smallest <= 0 || m_style.smallest >= m_style.size || Fits(m_style.size))
            return m_style.size;
        float small = m_style.smallest, large = m_style.size;
        while (large - small > 0.5f) {
            const float middle = (small + large) / 2;
            (Fits(middle) ? small : large) = middle;
        }
        return small;
    }

    // When a centred text leaves little for its last line, breaks it into lines of about the same length.
    void BalanceLines() const
    {
        const int lines = pango_layout_get_line_count(m_layout), widest = pango_layout_get_width(m_layout);
        PangoRectangle whole, last;
        pango_layout_get_extents(m_layout, nullptr, &whole);
        pango_layout_line_get_extents(pango_layout_get_line_readonly(m_layout, lines - 1), nullptr, &last);
        // The width is -1 without wrapping. With a whole width of 600, a last line of 200 is
        // balanced and one of 300 is left alone.
        if (lines < 2 || widest <= 0 || last.width * 2 >= whole.width)
            return;
        // A narrower width is accepted only if it costs no additional line and no word sticks out
        // of it.
        const auto fits = [&](int width) {
            pango_layout_set_width(m_layout, width);
            int needed = 0;
            pango_layout_get_size(m_layout, &needed, nullptr);
            return needed <= width && pango_layout_get_line_count(m_layout) <= lines;
        };
        pango_layout_set_wrap(m_layout, PANGO_WRAP_WORD);
        // Going back through SetWidth allows breaks inside words again, which the search has just
        // turned off.
        if (!fits(widest)) // a word is longer than the box
            return SetWidth(m_body.fontSize, true);
        // Searches for the narrowest width that still fits, to within an eighth of the base font
        // size. The wide end always fits.
        int narrow = widest / 2, wide = widest;
        while (wide - narrow > BaseSize * PANGO_SCALE / 8) {
            const int middle = (narrow + wide) / 2;
            (fits(middle) ? wide : narrow) = middle;
        }
        // The last width tried may have been one that didn't fit.
        pango_layout_set_width(m_layout, wide);
    }

    // Walks through the lines and converts Pango's units into pixels of the final font size. Each
    // line starts at x = 0 here; Place shifts it later.
    void Collect()
    {
        const std::unique_ptr<PangoLayoutIter, Release> iter(pango_layout_get_iter(m_layout));
        int line = 0;
        // Even an empty text has one line in Pango, so the loop needs no check beforehand and
        // Place can rely on a first line.
        do {
            PangoRectangle room;
            pango_layout_iter_get_line_extents(iter.get(), nullptr, &room);
            const float baseline = FromPango(pango_layout_iter_get_baseline(iter.get()));
            // Notes where the line's letters, glyphs and icons begin; they end where the next
            // entry begins.
            m_lines.push_back({m_body.letters.size(), m_body.glyphs.size(), m_body.icons.size(),
                               FromPango(room.width) * m_scale, baseline * m_scale});
            // The pen's position in layout units, carried on from run to run.
            float x = 0;
            for (GSList* run = pango_layout_iter_get_line_readonly(iter.get())->runs; run; run = run->next)
                Collect(*static_cast<PangoGlyphItem*>(run->data), x, baseline, FromPango(room.y),
                        FromPango(room.height), line);
            m_body.lineEnds.push_back(FromPango(room.y + room.height) * m_scale);
            ++line;
        } while (pango_layout_iter_next_line(iter.get()));
        // An entry past the last line, so that Place can look up the end of every line in the same
        // way.
        m_lines.push_back({m_body.letters.size(), m_body.glyphs.size(), m_body.icons.size(), 0, 0});

        PangoRectangle whole;
        pango_layout_get_extents(m_layout, nullptr, &whole);
        m_body.size = {FromPango(whole.width) * m_scale, FromPango(whole.height) * m_scale};
    }

    // Collects the glyphs of one run, which share a font.
    void Collect(PangoGlyphItem& run, float& x, float baseline, float top, float height, int line)
    {
        const int font = Pango().Font(run.item->analysis.font);
        // A letter is one cluster: an accent combined with its base, or a ligature, counts once.
        PangoGlyphItemIter cluster;
        for (gboolean more = pango_glyph_item_iter_init_start(&cluster, &run, m_markup.plain.data()); more;
             more = pango_glyph_item_iter_next_cluster(&cluster)) {
            const size_t byte = size_t(std::min(cluster.start_index, cluster.end_index));
            Color color = m_style.color;
            bool heavy = m_style.heavy;
            const TextMarkup::Span* icon = nullptr;
            // Later spans are the inner ones, so their color replaces the outer one. Boldness only
            // adds up: no tag can take it away from a heavy style.
            for (const TextMarkup::Span& span : m_markup.spans) {
                if (byte < span.start || byte >= span.end)
                    continue;
                color = span.color.value_or(color);
                heavy = heavy || span.bold;
                icon = span.sprite.empty() ? icon : &span;
            }
            const float start = x;
            const int step = cluster.start_glyph < cluster.end_glyph ? 1 : -1;
            for (int i = cluster.start_glyph; i != cluster.end_glyph; i += step) {
                const PangoGlyphInfo& glyph = run.glyphs->glyphs[i];
                // Glyphs for sprites, blanks and characters missing from the fonts aren't drawn,
                // but their width still moves the pen.
                if (!icon && glyph.glyph != PANGO_GLYPH_EMPTY && !(glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG)) {
                    m_body.glyphs.push_back({font, glyph.glyph, (x + FromPango(glyph.geometry.x_offset)) * m_scale,
                                             (baseline + FromPango(glyph.geometry.y_offset)) * m_scale, color, heavy});
                }
                x += FromPango(glyph.geometry.width);
            }
            // Uses the same share and height as the room reserved in SetAttributes; the two must
            // change together. The count of letters is read before the icon's own letter is added,
            // so it is that letter's index.
            if (icon) {
                const float size = SizeAt(byte), high = 1.2f * size;
                m_body.icons.push_back({icon->sprite,
                                        SpriteLibrary::Find(icon->sprite),
                                        {start * m_scale, (baseline - CapitalsMiddle * size - high / 2) * m_scale,
                                         (x - start) * m_scale, high * m_scale},
                                        int(m_body.letters.size())});
            }
            // Spaces and icons get a letter too. The box has the height of the whole line, not of
            // the glyph.
            m_body.letters.push_back({{start * m_scale, top * m_scale, (x - start) * m_scale, height * m_scale}, line});
        }
    }

    // Aligns each line horizontally and the whole text vertically.
    void Place()
    {
        TextBody& body = m_body;
        // In an unlimited direction the text's own size is the box, so its widest line has nothing
        // left to shift.
        body.box = {m_box.x > 0 ? m_box.x : body.size.x, m_box.y > 0 ? m_box.y : body.size.y};
        const size_t lines = m_lines.size() - 1;
        // Centres by the height of the capitals, not by the font's ascent and descent.
        const float first = m_lines[0].baseline, last = m_lines[lines - 1].baseline;
        // With one base line at 40 and font size 34, the middle is 40 - 11.9 = 28.1; in a box 100
        // high the text moves down by 21.9.
        const float middle = (first + last) / 2 - CapitalsMiddle * body.fontSize;
        const float down = m_style.valign == VAlign::Top      ? 0
                           : m_style.valign == VAlign::Middle ? body.box.y / 2 - middle
                                                              : body.box.y - body.size.y;
        for (size_t i = 0; i < lines; ++i) {
            const Line &line = m_lines[i], &next = m_lines[i + 1];
            // Negative if the line is wider than the box: a centred line of 240 in a box of 200
            // moves by -20 and sticks out equally on both sides.
            const float free = body.box.x - line.width;
            const float right = m_style.align == Align::Left ? 0 : m_style.align == Align::Center ? free / 2 : free;
            for (size_t l = line.letter; l < next.letter; ++l) {
                body.letters[l].box.x += right;
                body.letters[l].box.y += down;
            }
            for (size_t g = line.glyph; g < next.glyph; ++g) {
                body.glyphs[g].x += right;
                body.glyphs[g].y += down;
            }
            for (size_t s = line.icon; s < next.icon; ++s) {
                body.icons[s].box.x += right;
                body.icons[s].box.y += down;
            }
            body.lineEnds[i] += down;
        }
    }

    // Width and base line are already in the final font size.
    struct Line {
        size_t letter, glyph, icon; // its first ones
        float width, baseline;
    };

    TextBody& m_body;
    const TextStyle& m_style;
    Vec2 m_box;
    TextMarkup m_markup;
    // Borrowed from the Shaper; the next Arrangement overwrites its contents.
    PangoLayout* m_layout;
    float m_scale = 1;
    std::vector<Line> m_lines; // and the end
};

// ---- Texts are kept, since most are shown again: counters go up and down, windows open again

void Append(std::string& key, const TextStyle& s, Vec2 box)
{
    // The key is made of raw bytes and has to contain every field of TextStyle. If a new field
    // were left out, texts that differ only in it would share one body.
    const float numbers[] = {float(s.weight), s.size,        s.smallest,    s.color.r,     s.color.g,
                             s.color.b,       s.color.a,     s.edge,        s.edgeColor.r, s.edgeColor.g,
                             s.edgeColor.b,   s.edgeColor.a, s.drop,        s.dropColor.r, s.dropColor.g,
                             s.dropColor.b,   s.dropColor.a, s.lineSpacing, box.x,         box.y};
    const char rest[] = {char(s.heavy), char(s.align), char(s.valign), char(s.wrap), char(s.tags)};
    // The font's name comes last, because it is the only part here of varying length.
    key.append(reinterpret_cast<const char*>(numbers), sizeof numbers).append(rest, sizeof rest).append(s.font);
}

struct Kept {
    std::shared_ptr<TextBody> body;
    // The value of the request counter when the text was last asked for.
    uint64_t used = 0;
};

} // namespace

const TextFont& FontOf(int font)
{
    return Pango().Known(font);
}

// Equal text, style and box give the same body, so callers share it and its pictures.
std::shared_ptr<TextBody> TextBody::Of(std::string_view text, const TextStyle& style, Vec2 box)
{
    static std::unordered_map<std::string, Kept>& kept = *new std::unordered_map<std::string, Kept>;
    static uint64_t uses = 0, library = 0;
    // Static to reuse its memory, since a key is built for every request.
    static std::string key;
    key = text;
    key += '\0';
    Append(key, style, box);

    ++uses;
    // Icons hold a sprite and room measured from it, both outdated after a change. Such bodies
    // leave the cache and are laid out anew on the next request; whoever holds an old one keeps it
    // until then.
    if (std::exchange(library, SpriteLibrary::Changes()) !=
        SpriteLibrary::Changes()) // icons come and go with their atlas
        std::erase_if(kept, [](const auto& one) { return !one.second.body->icons.empty(); });
    if (const auto found = kept.find(key); found != kept.end()) {
        found->second.used = uses;
        return found->second.body;
    }

    const auto body = std::make_shared<TextBody>();
    body->style = style;
    Arrangement(*body, text, box).Run();
    kept[key] = {body, uses};
    // Drops texts that nobody else holds and that weren't asked for in the last 500 requests. At
    // request 5000, one last used at 4400 goes and one used at 4600 stays. The new body has the
    // current count, so it always stays.
    if (kept.size() > MostKept)
        std::erase_if(kept, [](const auto& one) {
            return one.second.used + MostKept / 2 < uses && one.second.body.use_count() == 1;
        });
    return body;
}

} // namespace fernhill::engine
