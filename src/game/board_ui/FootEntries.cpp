#include "game/board_ui/FootEntries.h"

#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float DiscSize = 112, EntryWidth = 138;

void Resize(Node& entry, float width, float disc)
{
    entry.Rect()->SetSize({width, entry.Rect()->Size().y});
    entry.Find("Disc")->SetScale(disc);
    RectTransform& plate = *entry.Find("Plate")->Rect();
    plate.SetSize({width, plate.Size().y});
}

} // namespace

int FootEntries::Count() const
{
    return int(std::ranges::count_if(m_row->GetNode().Children(), &Node::IsActive));
}

void FootEntries::Arrange(FootEntries& extras, FootEntries& last)
{
    const bool isWide = ScreenAdaption::Instance->IsWide();
    extras.m_row->SetEnabled(!isWide);
    last.m_row->SetEnabled(!isWide);
    if (isWide)
        return ArrangeWide(extras, last);
    const bool areSix = extras.Count() + last.Count() == 6;
    extras.Arrange(areSix, last.Count());
    last.Arrange(areSix, 0);
}

void FootEntries::Arrange(bool areSix, int countToTheRight)
{
    constexpr float End = 1040; // design pixels
    const float width = areSix ? 110 : 128, spacing = areSix ? 3 : 12, disc = areSix ? 96 / DiscSize : 1;
    for (Node* const entry : m_row->GetNode().Children()) {
        Resize(*entry, width, disc);
        entry->SetScale(1);
    }
    m_row->SetSpacing(spacing);
    RectTransform& row = *m_row->GetNode().Rect();
    row.SetSize({End - float(countToTheRight) * (width + spacing), row.Size().y});
}

void FootEntries::ArrangeWide(FootEntries& extras, FootEntries& last)
{
    constexpr float TownShare = 0.3f, MostTown = 420, MostPitch = 172, MostExtraPitch = 164, LastMiddle = 78;
    constexpr float LastScale = 128 / DiscSize;
    const float bench = last.m_row->GetNode().Rect()->Size().x, town = std::min(bench * TownShare, MostTown);
    const int count = extras.Count(), lastCount = last.Count();
    const float room = (bench - town) / float(std::max(count + lastCount, 1));

    const float pitch = std::min(room, MostPitch), scale = std::clamp(pitch / (EntryWidth + 12), 1.0f, LastScale);
    const float lastBegin = bench - std::min(LastMiddle, pitch / 2) - pitch * float(lastCount - 1);
    last.Place(lastBegin, pitch, scale);

    const float extraPitch = std::min(room, MostExtraPitch), middle = (town + lastBegin - pitch / 2) / 2;
    extras.Place(middle - extraPitch * float(count - 1) / 2, extraPitch, 1);
}

void FootEntries::Place(float firstMiddle, float pitch, float scale)
{
    constexpr float Gap = 4;
    const float width = std::min(pitch - Gap, EntryWidth), disc = std::min((pitch - Gap) / DiscSize, 1.0f);
    for (Node* const entry : m_row->GetNode().Children()) {
        if (!entry->IsActive())
            continue;
        Resize(*entry, width, disc);
        entry->SetScale(scale);
        RectTransform& rect = *entry->Rect();
        const float toDisc = (rect.Size().y - DiscSize) / 2; // up from its middle
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetAnchoredPosition({firstMiddle, -DiscSize / 2 - toDisc * scale});
        firstMiddle += pitch;
    }
}

} // namespace fernhill
