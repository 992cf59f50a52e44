/*
 * Marks the cells a dragged booster can or cannot act on, and removes the marks when the drag
 * ends. The start call looks up the booster's kind, asks GetHighlight about the other free items
 * and notes the touched cells in two lists. The end call undoes exactly what those lists hold.
 * m_playingBoosterEffect pairs the two calls, so a repeated start or an unmatched end does
 * nothing.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"

namespace fernhill {

namespace {

using SpecialKind = MergeData::SpecialGameItem;

struct HighlightLook {
    SpecialKind kind;
    std::string_view effect;
    bool isAnimation, hasSound;
};
constexpr HighlightLook Looks[] = {
    {SpecialKind::Refill, "Effect_AddStart", false, false},
    {SpecialKind::Scissor, "Effect_ScissorStart", true, true},
    {SpecialKind::CopyCam, "Effect_CopyCamera", false, true},
};
constexpr float DimmedAlpha = 0.5f;

} // namespace

void MergeBoard::OnDragBoosterStart(Position boosterPos)
{
    const Item* booster = GetMergeItem(boosterPos);
    const auto* special =
        booster ? MergeDataManager::Instance->GetSpecialConfig(booster->groupId, booster->mergeLevel) : nullptr;
    // The kind is tested first, so dragging an ordinary item leaves the flag alone. The flag is
    // set even for a kind without a look; the end call then finds empty lists.
    if (!special || std::exchange(m_playingBoosterEffect, true))
        return;
    const auto look = std::ranges::find(Looks, special->item, &HighlightLook::kind);
    if (look == std::end(Looks))
        return;

    if (look->hasSound)
        GameAudioManager::PlaySound("sound_pickscissors");
    for (const Position cell : FindCells([&](const Item& item) { return &item != booster && item.IsFree(); })) {
        const Highlight highlight = GetHighlight(*booster, special->item, *GetMergeItem(cell));
        if (highlight == Highlight::Shown) {
            boosterEffectPos.push_back(cell);
            mergeView->PlayBlockEffect(cell, look->effect, true, look->isAnimation, {});
        } else if (highlight == Highlight::Dimmed) {
            halfAlphaPos.push_back(cell);
            mergeView->SetMergeItemAlpha(cell, DimmedAlpha);
        }
    }
}

MergeBoard::Highlight MergeBoard::GetHighlight(const Item& booster, SpecialKind kind, Item& target) const
{
    if (kind == SpecialKind::Scissor)
        return target.mergeLevel > 0 ? Highlight::Shown : Highlight::Dimmed;
    // A target with the booster's own id gets no mark at all, neither shown nor dimmed.
    if (kind == SpecialKind::Refill && target.MergeId() != booster.MergeId())
        return CanRefill(GetProducer(target)) ? Highlight::Shown : Highlight::Dimmed;
    return Highlight::None;
}

bool MergeBoard::CanRefill(const Item* producer)
{
    const auto* config = producer ? ProducerConfig(*producer) : nullptr;
    // Only a producer that recharges by cooldown and has a positive stock size qualifies; a null
    // producer ends up here as a null config.
    return config && config->times > 0 && config->overType == MergeData::ContainerItem::OverType::CD;
}

void MergeBoard::OnDragBoosterEnd()
{
    if (!std::exchange(m_playingBoosterEffect, false))
        return;
    GameAudioManager::StopSound("sound_pickscissors");
    // The exchange empties the member while the loop runs over the old content, so the next drag
    // starts with an empty list.
    for (const Position cell : std::exchange(halfAlphaPos, {}))
        mergeView->SetMergeItemAlpha(cell, 1);
    for (const Position cell : std::exchange(boosterEffectPos, {}))
        mergeView->HideBlockEffect(cell);
}

} // namespace fernhill
