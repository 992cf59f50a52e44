/*
 * Lays out the entries of two panels as if they were one row. Each panel collects the entries it
 * has seen active since Open; Arrange counts both collections, derives a common pitch and size
 * from the sum, and lets each panel place its own entries from left to right. Landscape screens
 * take a separate path, which measures the bench instead of using fixed design pixels.
 */
#include "game/board_ui/FootEntries.h"

#include "engine/base/values/Lists.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float DiscSize = 112, EntryWidth = 138;

} // namespace

int FootEntries::CountPlaces()
{
    for (Node* const entry : m_row->Children()) {
        // Entries are added here but not removed, so one that has become inactive still counts and
        // keeps its gap.
        if (entry->IsActive() && !Contains(m_placed, Ref(entry)))
            m_placed.push_back(entry);
    }
    return int(m_placed.size());
}

void FootEntries::Arrange(FootEntries& extras, FootEntries& last)
{
    constexpr float End = 1040; // design pixels
    const int count = extras.CountPlaces(), lastCount = last.CountPlaces();
    if (ScreenAdaption::Instance->IsWide())
        return ArrangeWide(extras, count, last, lastCount);
    const bool areSix = count + lastCount == 6;
    const Size size = areSix ? Size{110, 96 / DiscSize} : Size{128};
    // The end lies one pitch past the middle of the last entry. With six: pitch 113, end 1098,
    // first middle 1098 - 678 = 420, last middle 985, whose right edge is 985 + 55 = 1040.
    const float pitch = size.width + (areSix ? 3.0f : 12.0f), end = End + pitch - size.width / 2;
    extras.Place(end - pitch * float(count + lastCount), pitch, size);
    last.Place(end - pitch * float(lastCount), pitch, size);
}

void FootEntries::ArrangeWide(FootEntries& extras, int count, FootEntries& last, int lastCount)
{
    constexpr float TownShare = 0.3f, MostTown = 420, MostPitch = 172, MostExtraPitch = 164, LastMiddle = 78;
    constexpr float LastScale = 128 / DiscSize;
    const float bench = last.m_row->Rect()->Size().x, town = std::min(bench * TownShare, MostTown);
    // At least 1, so that two empty rows don't divide by zero.
    const float room = (bench - town) / float(std::max(count + lastCount, 1));

    const float pitch = std::min(room, MostPitch), scale = std::clamp(pitch / (EntryWidth + 12), 1.0f, LastScale);
    const float lastBegin = bench - std::min(LastMiddle, pitch / 2) - pitch * float(lastCount - 1);
    last.PlaceWide(lastBegin, pitch, scale);

    // The extras are centred between the town's edge and the left edge of the others. For a bench
    // of 2000 with 3 extras and 2 others: town 420, lastBegin 1750, middle 1042, first extra at
    // 878.
    const float extraPitch = std::min(room, MostExtraPitch), middle = (town + lastBegin - pitch / 2) / 2;
    extras.PlaceWide(middle - extraPitch * float(count - 1) / 2, extraPitch, 1);
}

void FootEntries::PlaceWide(float firstMiddle, float pitch, float scale)
{
    constexpr float Gap = 4;
    // Discs shrink once the pitch falls below 116: a pitch of 100 gives 96 / 112, about 0.86.
    Place(firstMiddle, pitch, {std::min(pitch - Gap, EntryWidth), std::min((pitch - Gap) / DiscSize, 1.0f), scale});
}

void FootEntries::Place(float firstMiddle, float pitch, Size size)
{
    for (Node* const entry : m_row->Children()) {
        if (!Contains(m_placed, Ref(entry)))
            continue;
        RectTransform &rect = *entry->Rect(), &plate = *entry->Find("Plate")->Rect();
        rect.SetSize({size.width, rect.Size().y});
        plate.SetSize({size.width, plate.Size().y});
        entry->Find("Disc")->SetScale(size.disc);
        entry->SetScale(size.scale);
        const float toDisc = (rect.Size().y - DiscSize) / 2; // up from its middle
        rect.SetAnchors({0, 1}, {0, 1});
        // The disc's middle stays 56 below the top of the row at any scale, so large and small
        // entries line up.
        rect.SetAnchoredPosition({firstMiddle, -DiscSize / 2 - toDisc * size.scale});
        firstMiddle += pitch;
    }
}

} // namespace fernhill
