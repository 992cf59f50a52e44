/*
 * Carries out the use of a special item on a target and advances the magic hats as energy is
 * spent. ProcessSpecialItem finds the kind through GetSpecialKind, passes the cells to one handler
 * and logs the use if that handler returns true. The handlers check their conditions before they
 * change the board, so a refused use leaves both cells as they were. The universal card works in
 * two steps, with a question to the player in between. The hats are driven by PayTap and not by a
 * drop.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

using Item = MergeBoard::Item;
using SpecialKind = MergeData::SpecialGameItem;

constexpr int EnergyPerHatDrop = 6;

// What the camera and the universal card may act on: no basket, tracked producer, gift, resource or special item.
bool IsOrdinary(const Item& item)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    return item.groupId != ItemGroups::Basket && !ChainManager::Instance->GetChain(item.groupId) &&
           !data.GetGiftConfig(item.groupId, item.mergeLevel) &&
           !data.GetCollectConfig(item.groupId, item.mergeLevel) &&
           !data.GetSpecialConfig(item.groupId, item.mergeLevel);
}

bool CanCopy(const Item& target, int cameraLevel)
{
    // copyCamConfig is indexed by the camera's level and holds the highest target level it can
    // copy; a camera beyond the list copies nothing.
    const std::vector<int>& limits = MergeAppSettingData::Instance->copyCamConfig;
    return size_t(cameraLevel) < limits.size() && target.mergeLevel <= limits[size_t(cameraLevel)] &&
           IsOrdinary(target);
}

} // namespace

std::optional<SpecialKind> MergeLogic::GetSpecialKind(Position cell) const
{
    const Item* item = GetFreeItem(cell);
    const auto* special =
        item ? MergeDataManager::Instance->GetSpecialConfig(item->groupId, item->mergeLevel) : nullptr;
    if (!special || item->mergeLevel < special->unlockLevel)
        return std::nullopt;
    return special->item;
}

bool MergeLogic::ProcessSpecialItem(Position itemPos, Position targetPos)
{
    const std::optional<SpecialKind> kind = GetSpecialKind(itemPos);
    if (!kind)
        return false;
    // Read now, because a successful handler may clear the cell and the event below still needs
    // the level.
    const int level = GetMergeItem(itemPos)->mergeLevel;
    const bool isUsed = [&] {
        switch (*kind) {
        case SpecialKind::Refill: return ProcessRefill(itemPos, targetPos, level);
        case SpecialKind::Scissor: return ProcessScissor(itemPos, targetPos);
        case SpecialKind::CopyCam: return ProcessCopyCam(itemPos, targetPos, level);
        case SpecialKind::InfiniteHeart: return ProcessInfiniteHeart(itemPos);
        case SpecialKind::UniversalCard: return ProcessUniversalCard(itemPos, targetPos);
        default: return false;
        }
    }();
    if (isUsed)
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("SpecialItem:Use:{0}", EnumName(*kind)), std::ldexp(1, level));
    return isUsed;
}

MergeBoard::Highlight MergeLogic::GetHighlight(const Item& booster, SpecialKind kind, Item& target) const
{
    if (kind != SpecialKind::CopyCam)
        return MergeBoard::GetHighlight(booster, kind, target);
    // These targets get no highlight at all, while others that the camera can't copy, such as
    // those of too high a level, are dimmed.
    if (IsBasket(target) || target.IsBubble() || target.MergeId() == booster.MergeId())
        return Highlight::None;
    return CanCopy(target, booster.mergeLevel) ? Highlight::Shown : Highlight::Dimmed;
}

// ---- Refill

bool MergeLogic::ProcessRefill(Position itemPos, Position targetPos, int level)
{
    if (!Refill(itemPos, targetPos, level))
        return false;
    PlayRefilled(targetPos);
    GameAudioManager::PlaySound("sound_useadd");
    return true;
}

bool MergeLogic::Refill(Position itemPos, Position targetPos, int level)
{
    const std::vector<int>& amounts = MergeAppSettingData::Instance->refillItemConfig;
    Item* producer = GetWorkingProducer(targetPos);
    // The checks come before FillContainerByItem, so a refused refill neither fills the producer
    // nor uses up the item.
    if (!GetFreeItem(itemPos) || !CanRefill(producer) || size_t(level) >= amounts.size())
        return false;
    producer->FillContainerByItem(amounts[size_t(level)]);
    ClearCell(itemPos);
    return true;
}

void MergeLogic::PlayRefilled(Position cell)
{
    mergeView->PlayBlockEffect(cell, "Effect_AddMergeAfter", true, false,
                               {this, [this, cell] { mergeView->RefreshItem(cell); }});
}

// ---- Scissors, camera, endless energy

bool MergeLogic::ProcessScissor(Position itemPos, Position targetPos)
{
    const Item* target = GetFreeItem(targetPos);
    if (!target || target->mergeLevel < 1 || !GetFreeItem(itemPos))
        return false;
    // One less is the next lower level of the same chain: an item of level 3 becomes two of level
    // 2. Level 0 has nothing below it and was refused above.
    const int halfId = target->MergeId() - 1;
    // Copied before SetMergeItem replaces the item that target points to. The stock goes to the
    // half that stays, while the other half is made from its id alone.
    std::vector<int> refill = target->refillProducts;
    ClearCell(itemPos); // first, so that there is room
    const Position beside = GetNearestEmptyPos(targetPos);
    SetMergeItem(targetPos, halfId);
    GetMergeItem(targetPos)->refillProducts = std::move(refill);
    Emit(targetPos, beside, halfId);
    GameAudioManager::PlaySound("sound_usekscissors");
    TutorialGate::Current().OnDone(Skill::UseScissors);
    return true;
}

bool MergeLogic::ProcessCopyCam(Position itemPos, Position targetPos, int itemLevel)
{
    const Item* target = GetFreeItem(targetPos);
    if (!target || !CanCopy(*target, itemLevel) || !GetFreeItem(itemPos))
        return false;
    ClearCell(itemPos);
    mergeView->RefreshItem(targetPos);
    // The copy is made from the merge id, so the target's own state, such as its stock, isn't
    // handed over.
    Emit(targetPos, GetNearestEmptyPos(targetPos), target->MergeId());
    PlayCopied(targetPos);
    return true;
}

void MergeLogic::PlayCopied(Position cell)
{
    mergeView->PlayBlockEffect(cell, "Effect_CopyCamera_Collect", true, false, {});
    GameAudioManager::PlaySound("sound_useduplicate");
}

bool MergeLogic::ProcessInfiniteHeart(Position itemPos)
{
    // Checked here too, so that a direct call can't use up some other item.
    if (GetSpecialKind(itemPos) != SpecialKind::InfiniteHeart)
        return false;
    ClearCell(itemPos);
    PlayEffect("Effect_infinity_energy_3", itemPos);
    HeartManager::Instance->StartInfiniteEnergy();
    return true;
}

// ---- The universal card

bool MergeLogic::ProcessUniversalCard(Position itemPos, Position targetPos)
{
    const Item* card = GetFreeItem(itemPos);
    const Item* target = GetFreeItem(targetPos);
    if (!card || !target || !IsOrdinary(*target) || IsMaxLevel(*target) ||
        MaterialItemManager::IsMaterialGroup(target->groupId))
        return false;
    // Nothing is spent yet: the card goes back to its cell, both items are marked, and
    // UseUniversalCard does the work when the callback runs.
    SendBack(itemPos);
    BoardHub::Instance->AskUniversalCard(
        card->MergeId(), target->MergeId(),
        {this, [this, a = Mark(itemPos), b = Mark(targetPos)] { UseUniversalCard(a, b); }});
    return true;
}

void MergeLogic::UseUniversalCard(ItemMark card, ItemMark target)
{
    const Item* raised = GetMarked(target);
    // The board may have changed while the question was open, so without both marked items the
    // call does nothing.
    if (!raised || !GetMarked(card))
        return;
    ClearCell(card.cell);
    // One id up is one level up; ProcessUniversalCard has already refused targets at the top
    // level.
    SetMergeItem(target.cell, raised->MergeId() + 1);
    mergeView->RefreshProduceCard(target.cell);
    PlayCopied(target.cell);
}

// ---- The magic hat

void MergeLogic::ProcessMagicHat(int cost, int productId)
{
    for (const Position cell : FindCells([](const Item& item) { return item.boosterItemTime > 0; })) {
        // Goes point by point, so that one costly tap can drop more than once: progress 5 and a
        // cost of 8 make 13, which gives two drops and leaves 1.
        for (int point = 0; point < cost; ++point)
            AdvanceMagicHat(cell, productId);
    }
}

void MergeLogic::AdvanceMagicHat(Position cell, int productId)
{
    Item& hat = *GetMergeItem(cell);
    if (++hat.boosterProgress < EnergyPerHatDrop) {
        mergeView->RefreshItem(cell);
        mergeView->PlayBlockAnimation(cell, "Ani_Magichat_shake");
        return;
    }
    hat.boosterProgress = 0;
    // Without room the product goes to the gift area, so a full board doesn't cost the player the
    // drop.
    if (!TryEmit(cell, productId))
        Overflow(productId);
    mergeView->RefreshItem(cell);
    PlayEffect("Effect_MagicHatGlow", cell);
    mergeView->PlayBlockAnimation(cell, "Ani_Magichat_jump");
}

} // namespace fernhill
