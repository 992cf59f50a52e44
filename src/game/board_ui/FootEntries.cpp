#include "game/board_ui/FootEntries.h"

namespace fernhill {

int FootEntries::Count() const
{
    return int(std::ranges::count_if(m_row->GetNode().Children(), &Node::IsActive));
}

void FootEntries::Arrange(bool areSix, int countToTheRight)
{
    constexpr float End = 1040; // design pixels
    const float width = areSix ? 110 : 128, spacing = areSix ? 3 : 12, disc = areSix ? 96.f / 112 : 1;
    for (Node* const entry : m_row->GetNode().Children()) {
        entry->Rect()->SetSize({width, entry->Rect()->Size().y});
        entry->Find("Disc")->SetScale(disc);
        RectTransform& plate = *entry->Find("Plate")->Rect();
        plate.SetSize({width, plate.Size().y});
    }
    m_row->SetSpacing(spacing);
    RectTransform& row = *m_row->GetNode().Rect();
    row.SetSize({End - float(countToTheRight) * (width + spacing), row.Size().y});
}

} // namespace fernhill
