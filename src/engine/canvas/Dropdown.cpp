/*
 * Shows the chosen option in a label, and lets a tap open a list of rows or, without a list, step
 * to the next option. Open fills the rows and watches for touches elsewhere; a tapped row, an
 * outside touch, new options and disabling all end in Close.
 */
#include "engine/canvas/Controls.h"

namespace fernhill::engine {

constexpr int OverEverything = 30000;

void Dropdown::OnEnable()
{
    Control::OnEnable();
    if (const Ref<Node> list = Part("List"))
        list->SetActive(false);
    Show();
}

void Dropdown::OnDisable()
{
    Control::OnDisable();
    Close();
}

void Dropdown::SetOptions(std::vector<std::string> options)
{
    // The rows of an open list still carry indexes into the old options.
    Close();
    m_options = std::move(options);
    // Selection 4 becomes 2 when three options are left, and 0 when there are none. Listeners
    // aren't told.
    m_selected = std::clamp(m_selected, 0, std::max(0, int(m_options.size()) - 1));
    Show();
}

void Dropdown::Select(int index, bool tell)
{
    if (index < 0 || index >= int(m_options.size()) || index == m_selected)
        return;
    m_selected = index;
    Show();
    if (tell)
        OnChange(index);
}

void Dropdown::Show()
{
    const Ref<Node> part = Part("Label");
    const Ref<Label> label = part ? part->Get<Label>() : nullptr;
    if (label)
        label->SetText(m_options.empty() ? std::string_view() : m_options[size_t(m_selected)]);
}

void Dropdown::OnClick(const Finger&)
{
    if (!IsInteractable() || m_options.empty())
        return;
    // The step wraps around: with three options, 2 leads to (2 + 1) % 3 = 0. The check for empty
    // options above also keeps this from dividing by zero.
    if (m_open)
        Close();
    else if (Part("List"))
        Open();
    else
        Select((m_selected + 1) % int(m_options.size()));
}

void Dropdown::Open()
{
    const Ref<Node> list = Part("List");
    const Ref<Node> content = list ? list->FindDeep("Content") : nullptr;
    if (m_open || !content || content->ChildCount() == 0)
        return;

    // The template serves as the first row, and copies stay for the next opening. After five
    // options, three leave two rows that are merely switched off.
    while (content->ChildCount() < m_options.size())
        content->Child(0)->Copy(content);
    for (size_t i = 0; i < content->ChildCount(); ++i) {
        const Ref<Node> row = content->Child(i);
        row->SetActive(i < m_options.size());
        if (i >= m_options.size())
            continue;
        if (const Ref<Label> label = row->GetInChildren<Label>(Inactive::Include))
            label->SetText(m_options[i]);
        // Replaces the listener, because a reused row would otherwise gather one more at each
        // opening. Closing comes first, so the list is already gone when OnChange runs.
        row->GetOrAdd<Button>().SetListener({*this, [this, i] {
                                                 Close();
                                                 Select(int(i));
                                             }});
    }

    m_open = true;
    list->GetOrAdd<Canvas>().SetOrder(OverEverything);
    list->SetActive(true);
    if (const Ref<TouchRouter> router = TouchRouter::Of(GetWorld())) {
        // A touch on a row must not close the list here, or the row would be hidden before its
        // click arrives.
        m_elsewhere = router->OnTouched.Subscribe({*this, [this](Ref<Node> touched) {
                                                       if (!touched || !touched->IsChildOf(GetNode()))
                                                           Close();
                                                   }});
    }
}

void Dropdown::Close()
{
    if (!m_open)
        return;
    m_open = false;
    m_elsewhere.End();
    if (const Ref<Node> list = Part("List"))
        list->SetActive(false);
}

} // namespace fernhill::engine
