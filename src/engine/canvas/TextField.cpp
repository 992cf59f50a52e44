/*
 * Edits a single line of text with a cursor or with all of it selected. The text is kept as UTF-8,
 * while the cursor and the limit count UTF-32 characters, so an edit converts it, changes it and
 * hands it to SetText, which filters and cuts it and raises OnChange; Show then places the parts.
 * Focus subscribes to the input, which arrives in Type and Strike; Unfocus ends that and raises
 * OnEndEdit. One field at a time has the focus.
 */
#include "engine/base/values/Text.h"
#include "engine/canvas/Controls.h"
#include "engine/scene/World.h"

namespace fernhill::engine {
namespace {

constexpr float CursorWidth = 5, SelectionAlpha = 0.3f;

// The field with the keyboard focus, and whether it was clicked since it has that.
Ref<TextField> s_focused;
bool s_isClicked = false;

// Accents, skin tones and joined emoji belong to the letter before them.
bool StartsLetter(const std::u32string& text, size_t at)
{
    constexpr char32_t Joiner = 0x200D;
    // Both ends of the text count as borders, so that searches in either direction stop there.
    if (at == 0 || at >= text.size())
        return true;
    const char32_t c = text[at];
    const bool clings = (c >= 0x300 && c <= 0x36F) || (c >= 0xFE00 && c <= 0xFE0F) || c == Joiner || c == 0x20E3 ||
                        (c >= 0x1F3FB && c <= 0x1F3FF);
    return !clings && text[at - 1] != Joiner;
}

// Steps over whole letters: in "e", U+0301, "x" a step forward from 0 leads to 2, and a step back
// from 2 leads to 0. At the ends of the text it stays where it is.
int Next(const std::u32string& text, int at, int step)
{
    do
        at += step;
    while (at > 0 && at < int(text.size()) && !StartsLetter(text, size_t(at)));
    return std::clamp(at, 0, int(text.size()));
}

} // namespace

TextField::TextField() : Control(Updates) {}

void TextField::OnEnable()
{
    Control::OnEnable();
    MakeParts();
    Show();
}

void TextField::OnDisable()
{
    // Ends the editing first, so a field that is switched off while in use still raises OnEndEdit.
    Unfocus();
    Control::OnDisable();
}

void TextField::MakeParts()
{
    if (m_window)
        return;
    m_window = GetNode().FindPath("Window"); // a copy has them already
    if (!m_window) {
        m_window = GetNode().AddChild("Window");
        m_window->Add<RectTransform>().Stretch({m_inset, 0, m_inset, 0});
        m_window->Add<Mask>();
        for (const char* name : {"Placeholder", "Text", "Cursor"})
            m_window->AddChild(name).Add<RectTransform>().SetPivot({0, 0.5f});
        m_window->FindPath("Placeholder")->Add<Label>();
        m_window->FindPath("Text")->Add<Label>();
        m_window->FindPath("Cursor")->Add<ColorBox>();
    }
    m_hint = m_window->FindPath("Placeholder")->Get<Label>();
    m_letters = m_window->FindPath("Text")->Get<Label>();
    m_mark = m_window->FindPath("Cursor")->Get<ColorBox>();

    const TextStyle* named = Label::FindStyle(m_style);
    TextStyle style = named ? *named : TextStyle();
    // The cursor is placed by the width of the text before it, which is right only for one line
    // that starts at the left, whatever the named style says.
    style.align = Align::Left;
    style.wrap = false;
    style.tags = false;
    m_letters->SetStyle(style);
    m_hint->SetStyle(style);
    m_hint->SetAlpha(0.5f);
    m_mark->SetColor(m_cursorColor);
    for (const Ref<Graphic> part : {Ref<Graphic>(m_hint), Ref<Graphic>(m_letters), Ref<Graphic>(m_mark)}) {
        part->SetTakesTouches(false);
        part->Rect().SetAnchors({0, 0}, {0, 1});
        part->Rect().SetSizeDelta({});
    }
}

// ---- The text

void TextField::SetText(std::string text, bool tell)
{
    std::u32string letters = ToUtf32(text);
    std::erase_if(letters, [](char32_t c) { return c < U' ' || c == 0x7F; });
    if (m_limit > 0 && int(letters.size()) > m_limit) {
        // Cuts before a whole letter: with a limit of 3, "ab", "e", U+0301 would lose only the
        // accent, so the "e" goes too and "ab" is left.
        size_t end = size_t(m_limit);
        while (!StartsLetter(letters, end))
            --end;
        letters.resize(end);
    }
    text = ToUtf8(letters);
    // Done before OnChange, so that a listener finds a cursor that fits the text.
    m_cursor = std::min(m_cursor, int(letters.size()));
    if (text != m_text) {
        m_text = std::move(text);
        if (tell) {
            const Ref<TextField> self = *this;
            // The listener gets a copy, as it may set the text again, and it may also destroy the
            // field.
            OnChange(std::string(m_text));
            if (!self)
                return;
        }
    }
    Show();
}

void TextField::SetPlaceholder(std::string text)
{
    m_placeholder = std::move(text);
    Show();
}

void TextField::SetLimit(int letters)
{
    m_limit = letters;
    SetText(m_text);
}

void TextField::SetCursor(int letter)
{
    m_isAllSelected = false;
    m_cursor = std::clamp(letter, 0, int(ToUtf32(m_text).size()));
    Show();
}

void TextField::SelectAll()
{
    m_isAllSelected = m_focused && !m_text.empty();
    Show();
}

void TextField::Edit(const std::u32string& letters, int cursor)
{
    // Set before SetText, which pulls it back if the text gets shorter.
    m_cursor = cursor;
    m_isAllSelected = false;
    SetText(ToUtf8(letters));
}

void TextField::Type(std::string_view typed)
{
    // Tested before the control characters are removed, as it is one of them.
    if (typed == "\x01") // Ctrl-A
        return SelectAll();
    std::u32string letters = ToUtf32(m_text), more = ToUtf32(typed);
    std::erase_if(more, [](char32_t c) { return c < U' ' || c == 0x7F; });
    // Input that held nothing but control characters doesn't wipe the selected text.
    if (m_isAllSelected && !more.empty()) {
        letters.clear();
        m_cursor = 0;
    }
    // What doesn't fit is not typed; the end of the text stays.
    if (m_limit > 0)
        more.resize(std::min(more.size(), size_t(std::max(0, m_limit - int(letters.size())))));
    // With a limit of 5, typing "xy" at position 2 of "abcd" has room for one letter and gives
    // "abxcd" with the cursor at 3.
    letters.insert(size_t(m_cursor), more);
    Edit(letters, m_cursor + int(more.size()));
}

void TextField::Strike(Key key)
{
    if (m_isAllSelected && (key == Key::Backspace || key == Key::Delete))
        return Edit({}, 0);
    std::u32string letters = ToUtf32(m_text);
    // At the ends of the text these equal the cursor, so Backspace or Delete erases nothing there
    // and OnChange is not raised.
    const int end = int(letters.size()), before = Next(letters, m_cursor, -1), after = Next(letters, m_cursor, 1);
    switch (key) {
    case Key::Left: return SetCursor(before);
    case Key::Right: return SetCursor(after);
    case Key::Home: return SetCursor(0);
    case Key::End: return SetCursor(end);
    case Key::Backspace: letters.erase(size_t(before), size_t(m_cursor - before)); return Edit(letters, before);
    case Key::Delete: letters.erase(size_t(m_cursor), size_t(after - m_cursor)); return Edit(letters, m_cursor);
    case Key::Enter:
    case Key::Tab:
    case Key::Back: return Unfocus();
    default: return;
    }
}

// ---- Focus

void TextField::Focus()
{
    const Ref<TouchRouter> router = TouchRouter::Of(GetWorld());
    if (m_focused || !router || !IsActiveAndEnabled() || !IsInteractable())
        return;
    // This may be a field that has lost the focus since; its Unfocus then returns at once.
    if (s_focused)
        s_focused->Unfocus();
    s_focused = *this;
    s_isClicked = false;
    m_focused = true;
    m_cursor = int(ToUtf32(m_text).size());

    Input& input = router->GetInput();
    m_typing = input.OnText.Subscribe({*this, [this](const std::string& text) { Type(text); }});
    m_keys = input.OnKey.Subscribe({*this, [this](Key key) { Strike(key); }});
    // A touch on nothing, or on a node that doesn't belong to this one, ends the editing.
    m_elsewhere = router->OnTouched.Subscribe({*this, [this](Ref<Node> touched) {
                                                   if (!touched || !touched->IsChildOf(GetNode()))
                                                       Unfocus();
                                               }});
    input.StartText(Canvas::OnScreen(GetNode()));
    RefreshLook();
    Show();
}

void TextField::Unfocus()
{
    if (!m_focused)
        return;
    // Cleared first, so that a listener that disables the field or calls Unfocus again doesn't end
    // the editing twice.
    m_focused = false;
    m_typing.End();
    m_keys.End();
    m_elsewhere.End();
    if (const Ref<TouchRouter> router = TouchRouter::Of(GetWorld()))
        router->GetInput().StopText();
    RefreshLook();
    Show();
    // Comes last, when the field is already at rest, and with a copy of the text that the listener
    // can't change under itself.
    OnEndEdit(std::string(m_text));
}

void TextField::OnClick(const Finger& finger)
{
    const double now = GetWorld().Time().UnscaledTime();
    // Stores this click and compares it with the one before.
    const bool isDouble = now - std::exchange(m_clickedAt, now) < Input::DoubleClickSeconds;
    // The last case is a field that was focused and selected by code: its first click keeps the
    // selection.
    if (!m_focused || isDouble || (m_isAllSelected && !s_isClicked)) {
        Focus();
        // Follows Focus, which resets it when the field gains the focus.
        s_isClicked = true;
        return SelectAll(); // the next click sets the cursor
    }
    if (!m_letters)
        return;
    const float x = Canvas::ToLocal(m_letters->GetNode(), finger.position).x;
    const std::u32string letters = ToUtf32(m_text);
    if (m_isAllSelected && x > WidthTo(int(letters.size())))
        return; // beside the text, which what is typed next shall still replace
    int nearest = 0;
    for (int at = 0; at < int(letters.size());) {
        const int next = Next(letters, at, 1);
        // The cursor goes to the nearer side of a letter: with letters 20 wide, x = 45 passes the
        // middles at 10 and 30 but not 50, so it lands at 2.
        if (x > (WidthTo(at) + WidthTo(next)) / 2)
            nearest = next;
        at = next;
    }
    SetCursor(nearest);
}

// ---- What it shows

float TextField::WidthTo(int letter) const
{
    TextLayout layout;
    // Lays out the text before the cursor anew at each call, in the style of the label that shows
    // it.
    layout.Set(ToUtf8(ToUtf32(m_text).substr(0, size_t(letter))), m_letters->Style(), {});
    return letter > 0 ? layout.Size().x : 0;
}

void TextField::Show()
{
    if (!m_letters)
        return;
    m_letters->SetText(m_text);
    m_hint->SetText(m_placeholder);
    m_hint->GetNode().SetActive(m_text.empty());
    // Restarts the blinking, so the cursor is visible right after a change.
    m_typedAt = GetWorld().Time().UnscaledTime();

    // Scrolls just far enough to keep the cursor visible, and never past the end of the text.
    const float room = m_window->Rect()->Size().x - CursorWidth, cursor = WidthTo(m_cursor);
    const float whole = m_letters->NaturalSize().x;
    float shift = -m_letters->Rect().AnchoredPosition().x;
    // With room for 200 and no shift, a cursor at 350 shifts the text by 150 and stands at the
    // right edge; moved back to 100, it lowers the shift to 100 and stands at the left edge.
    shift = std::clamp(shift, cursor - room, std::max(0.0f, cursor));
    shift = m_focused ? std::clamp(shift, 0.0f, std::max(0.0f, whole - room)) : 0;
    m_letters->Rect().SetAnchoredPosition({-shift, 0});
    m_letters->Rect().SetSizeDelta({std::max(whole, room), 0});
    m_hint->Rect().SetSizeDelta({room, 0});
    const bool isRange = m_focused && m_isAllSelected;
    // One box serves as both marks: a thin cursor, or a pale area over the whole text. It is 24
    // lower than the window, 12 at the top and 12 at the bottom.
    m_mark->Rect().SetAnchoredPosition({isRange ? -shift : cursor - shift, 0});
    m_mark->Rect().SetSizeDelta({isRange ? whole : CursorWidth, -24});
    m_mark->SetAlpha(isRange ? SelectionAlpha : m_focused ? 1 : 0);
}

void TextField::OnUpdate()
{
    // Visible in the first half of each second since the last change; a selection keeps the
    // opacity that Show gave it.
    if (m_focused && !m_isAllSelected)
        m_mark->SetAlpha(std::fmod(GetWorld().Time().UnscaledTime() - m_typedAt, 1.0) < 0.5 ? 1 : 0);
}

} // namespace fernhill::engine
