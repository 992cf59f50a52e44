/*
 * Builds a card for each developer row, keeps its controls in step with the game and runs its
 * command. The constructor copies pattern nodes into the scrolling list and binds the controls;
 * Refresh fills them before use. A control's event leads to Run, which gathers the inputs, calls
 * the command and shows the states of all cards again. Cards point at the hub's rows, so those
 * must not move while the list lives.
 */
#include "game/develop/DevRowList.h"
#include "game/core/text/Tip.h"

namespace fernhill {

namespace {

// The largest is 99,999,999, and 21 of those still fit an int.
constexpr int LongestNumber = 8; // letters; sums of such numbers fit an int
constexpr float ControlGap = 12;

Node& CopyOf(const Node& pattern, Ref<Node> parent, const std::string& name)
{
    Node& copy = pattern.Copy(parent);
    copy.SetName(name);
    // Switched on explicitly, so that a hidden pattern still gives a visible copy.
    copy.SetActive(true);
    return copy;
}

template <class T>
Ref<T> AddControl(const Child<T>& pattern, Ref<Node> parent, const std::string& name)
{
    return CopyOf(pattern->GetNode(), parent, name).template Get<T>();
}

} // namespace

DevRowList::DevRowList(UIWindow& window, const Parts& parts, std::initializer_list<Section> sections,
                       BindClick bindClick)
    : m_window(window), m_parts(parts), m_bindClick(std::move(bindClick))
{
    for (const Section section : sections)
        AddSection(section);
}

void DevRowList::Tell(const std::string& text)
{
    Tip::ShowText(text);
}

// ---- Building

void DevRowList::AddSection(Section section)
{
    // A section without rows gets no heading either.
    const std::vector<DevRow>& rows = DevelopHub::Instance->rows[section];
    if (rows.empty())
        return;
    const std::string title(EnumName(section));
    CopyOf(*m_parts.heading, m_parts.list->Content(), title).Get<Label>()->SetText(title);
    for (const DevRow& row : rows)
        AddCard(row);
}

void DevRowList::AddCard(const DevRow& row)
{
    Node& node = CopyOf(*m_parts.card, m_parts.list->Content(), "Row_" + row.control);
    Card& card = m_cards.emplace_back(Card{&row, node, node.FindPath("Controls")});
    FindComponent<Label>(node, "Name")->SetText(row.label);
    if (row.readout.text)
        card.readout = CopyOf(*node.FindPath("Words/Readout"), node.FindPath("Words"), row.readout.name).Get<Label>();
    // The order matters: BindCommand attaches to the dropdown or first field made here, and
    // FitWords measures the finished controls.
    if (row.list.entries)
        AddList(card);
    for (const DevRow::Field& field : row.fields)
        AddField(card, field);
    BindCommand(card);
    FitWords(card);
}

void DevRowList::AddList(Card& card)
{
    card.dropdown = AddControl(m_parts.dropdown, card.controls, card.row->list.name);
    // Field texts are computed from the chosen entry, so a new choice has to refill them.
    card.dropdown->OnChange.Add({*this, [&card](int) { FillFields(card); }});
}

void DevRowList::AddField(Card& card, const DevRow::Field& field)
{
    // Fields with the same name are shared across cards: a later card reads the existing one,
    // which keeps its first hint and limit, and adds none of its own.
    if (const Ref<Node> shared = m_parts.list->Content()->FindDeep(field.name))
        return card.fields.push_back(shared->Get<TextField>());
    const Ref<TextField> added = card.fields.emplace_back(AddControl(m_parts.field, card.controls, field.name));
    added->SetPlaceholder(field.hint);
    added->SetLimit(field.isNumber ? LongestNumber : 0);
}

void DevRowList::BindCommand(Card& card)
{
    const DevRow& row = *card.row;
    // Takes and drops whatever an event passes, because Run reads the controls themselves.
    const auto run = [this, &card](auto&&...) { Run(card); };
    // A List row needs `list.entries`, without which AddList made no dropdown, and a Field row
    // needs at least one field, or `at` throws.
    switch (row.kind) {
    case DevRow::Kind::Button: {
        const Ref<Button> button = AddControl(m_parts.button, card.controls, row.control);
        button->GetNode().GetInChildren<Label>(Inactive::Include)->SetText(row.verb);
        m_bindClick(button, {*this, [run] { run(); }});
        break;
    }
    case DevRow::Kind::Toggle:
        card.toggle = AddControl(m_parts.toggle, card.controls, row.control);
        card.toggle->OnChange.Add({*this, run});
        break;
    case DevRow::Kind::List: card.dropdown->OnChange.Add({*this, run}); break;
    case DevRow::Kind::Field: card.fields.at(0)->OnEndEdit.Add({*this, run}); break;
    }
}

// The words get the width that the controls leave.
void DevRowList::FitWords(const Card& card)
{
    RectTransform& words = *card.node->FindPath("Words")->Rect();
    Vec2 size = words.Size();
    // Each control costs its width plus one gap: words of 600 beside two controls of 100 shrink to
    // 600 - 112 - 112 = 376. A shared field counts only in the card that holds it.
    for (const Node* const control : card.controls->Children())
        size.x -= control->Rect()->Size().x + ControlGap;
    words.SetSize(size);
}

// ---- Showing the game's state

void DevRowList::Refresh()
{
    for (Card& card : m_cards) {
        // A row without an `isOffered` test is shown unconditionally.
        card.node->SetActive(!card.row->isOffered || card.row->isOffered());
        // The list goes first, since the field texts depend on its selected entry.
        if (card.dropdown)
            FillList(card);
        FillFields(card);
    }
    ShowStates();
}

void DevRowList::FillList(Card& card)
{
    const DevRow::List& list = card.row->list;
    std::vector<std::string> entries = list.entries();
    // With no entries, Choice() gives -1 instead of asking the dropdown.
    card.hasEntries = !entries.empty();
    card.dropdown->SetOptions(std::move(entries));
    // The `false` keeps the change event quiet; otherwise a refresh would run the command of a
    // List row.
    card.dropdown->Select(list.chosen ? list.chosen() : 0, false);
}

void DevRowList::FillFields(const Card& card)
{
    // Both lists have the same indices, because AddField adds exactly one entry per field, shared
    // or new. A field without a `text` function keeps what was typed.
    for (size_t i = 0; i < card.fields.size(); ++i) {
        if (const auto& text = card.row->fields[i].text)
            card.fields[i]->SetText(text(card.Choice()), false);
    }
}

void DevRowList::ShowStates()
{
    for (const Card& card : m_cards) {
        if (card.toggle)
            card.toggle->SetOn(card.row->isOn(), false);
        if (card.readout)
            card.readout->SetText(card.row->readout.text());
    }
}

// ---- Commands

void DevRowList::Run(const Card& card)
{
    // A card without a list passes -1 as its choice, and one without a toggle passes false.
    DevInput input{.choice = card.Choice(), .isOn = card.toggle && card.toggle->IsOn(), .closePanel = [this] {
                       m_window.CloseThis();
                   }};
    // The texts arrive in the order of the row's fields, so a command finds them by index.
    for (const Ref<TextField>& field : card.fields)
        input.texts.push_back(field->Text());
    // A refusal becomes a tip and skips the closing below, so the input can be corrected. Other
    // exceptions pass on to the caller.
    try {
        if (card.row->command)
            card.row->command(input);
        if (card.row->closes)
            m_window.CloseThis(); // the command may have closed it already, or opened another window
    } catch (const DevRefusal& refusal) {
        Tell(refusal.what());
    }
    // Runs over all cards, since one command can change what other rows show. Fields are left
    // alone, so typed text survives.
    ShowStates();
}

} // namespace fernhill
