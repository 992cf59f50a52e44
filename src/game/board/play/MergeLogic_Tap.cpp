/*
 * Turns a tap on a board cell into an action by asking handlers in a fixed order until one
 * accepts. Container production comes first, then the actions open to every tap, then those that
 * need a second tap in time; if all refuse, the tap only selects. Boxes, factories and translators
 * look for a free cell nearby before they take a product, so a full board costs them nothing.
 * Their stock stays in the item's products list between taps, and the timer tick empties the same
 * list for factories and translators. CreditResource books the value of a collected item.
 */
#include "engine/base/values/Lists.h"
#include "framework/helpers/GameDebug.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;
using Step = TutorialGate::Step;

// Items two and more levels below what an order wants, each as often as its weight says.
void AddBingoCandidates(std::vector<int>& candidates, int wantedId, const MergeData::BingoBoxItem& box)
{
    // A wanted item of level 5 with weights {3, 1} adds level 3 three times and level 2 once.
    // Levels stop at 0, so low orders repeat the lowest item.
    constexpr int LevelsBelow = 2;
    // The search below uses end() - 1, which needs at least one tier.
    if (box.products.empty())
        return;
    const int value = ItemValueManager::Instance->GetDifficultyValue(wantedId);
    // The last tier is left out of the search and so becomes the fallback. With tiers 10, 20 and
    // 30, a value of 15 picks 20, and a value of 25 or 99 picks 30.
    const auto tier = std::find_if(box.products.begin(), box.products.end() - 1,
                                   [&](const MergeData::BingoProduct& product) { return product.value >= value; });
    const auto [groupId, level] = MergeDataManager::ParseMergeId(wantedId);
    for (int k = 0; k < int(tier->weights.size()); ++k) {
        // A negative weight counts as 0 copies; cast to size_t without the max it would become a
        // huge count.
        const int mergeId = MergeDataManager::GetMergeId(groupId, std::max(0, level - LevelsBelow - k));
        candidates.insert(candidates.end(), size_t(std::max(tier->weights[size_t(k)], 0)), mergeId);
    }
}

// Draws the box's whole content at once. An empty result means that there is no Main or Auto order
// to aim at, that no weight gave a candidate, or that the capacity is not positive.
std::vector<int> DrawBingoContent(const MergeData::BingoBoxItem& box, std::span<const TaskItemPtr> orders)
{
    std::vector<int> wanted;
    for (const TaskItemPtr& order : orders) {
        // Only the first entry of each Main or Auto order is aimed at.
        const bool counts = order->type == MergeTask::TaskType::Main || order->type == MergeTask::TaskType::Auto;
        if (counts && !order->collects.empty())
            wanted.push_back(order->collects.front().mergeId);
    }
    if (wanted.empty()) {
        GameDebug::LogError("MergeLogic", "BingoBoxProduce tasks is null");
        return {};
    }

    std::vector<int> candidates;
    // Orders are drawn with replacement, so one order can be picked several times and then weighs
    // more.
    for (int i = 0; i < box.targetCount; ++i)
        AddBingoCandidates(candidates, wanted[size_t(GameRandom::Range(0, int(wanted.size())))], box);
    if (candidates.empty()) {
        GameDebug::LogError("MergeLogic", "BingoBoxProduce products is null");
        return {};
    }
    // Too few candidates are repeated from the front: a, b, c with capacity 5 become a, b, c, a,
    // b. The list grows by one each round, so i stays inside it.
    for (size_t i = 0; int(candidates.size()) < box.capacity; ++i)
        candidates.push_back(int(candidates[i]));
    // Shuffling has to come before the cut. Otherwise a surplus would always be dropped from the
    // orders drawn last.
    Random::Shared().Shuffle(candidates);
    candidates.resize(size_t(std::max(box.capacity, 0)));
    return candidates;
}

} // namespace

// ---- Dispatch

void MergeLogic::DoDoubleClickLogic(Position cell)
{
    const Item* item = GetMergeItem(cell);
    if (!item)
        return;
    // The item pointer is read again after all handlers have refused, so a handler that returns
    // false must leave the item in its cell.
    if (ContainerProduce(cell)) {
        TutorialGate::Current().Report(Step::WaittingGenerate);
        ShowSelectFrame(m_selectPos);
        ToggleAutoProduct(cell);
    } else if (!TapAnyTime(cell, item->MergeId()) && !(m_inTimeDouleClick && TapQuickly(cell))) {
        TutorialGate::Current().Report(Step::WaitingDoubleClickItem);
        // Only a tap outside the double-click time selects. DoubleClickGrow may have deselected
        // the item for its energy window and returned false, and this keeps the selection from
        // coming back.
        if (!m_inTimeDouleClick && !IsPopUpOpen())
            Select(cell);
        PlaySelectSound(*item);
        return;
    }
    mergeView->ResetHelpPos();
}

bool MergeLogic::TapAnyTime(Position cell, int mergeId)
{
    // The first handler that returns true ends the chain, so the order is a priority.
    return GiftProduce(cell) || MaterialBoxProduce(cell) || FactoryProduce(cell) || FinishTaskByClick(mergeId) ||
           DoubleClickTranslator(cell) || BingoBoxProduce(cell);
}

bool MergeLogic::TapQuickly(Position cell)
{
    if (CollectItem(cell) || DoubleClickUnlockGift(cell) || DoubleClickGrow(cell)) {
        ShowSelectFrame(m_selectPos);
        return true;
    }
    return GetSpecialKind(cell) == MergeData::SpecialGameItem::InfiniteHeart && ProcessSpecialItem(cell, cell);
}

// ---- Boxes and factories

bool MergeLogic::MaterialBoxProduce(Position boxPos)
{
    Item* box = GetFreeItem(boxPos);
    const auto* config = box ? MaterialItemManager::GetMaterialBox(box->groupId, box->mergeLevel) : nullptr;
    const Position target = config ? FindRoomBeside(boxPos) : Position::UnAvailablePos;
    if (!target.IsAvailable())
        return false;

    // Noted before the take, because taking the last product empties the list and the box would
    // then look like one without stock of its own.
    const bool hasContent = !box->products.empty();
    const int mergeId = hasContent ? TakeFirst(box->products) : MaterialItemManager::Instance->ProductItemId();
    if (mergeId <= 0)
        return false;
    Emit(boxPos, target, mergeId, ReportTapWhenLanded(boxPos));
    // A stocked box goes with its last product. Any other counts its taps: with productTimes 3 it
    // is removed on the third. The counter moves only in that second case.
    if (hasContent ? box->products.empty() : ++box->materialTimes >= config->productTimes)
        Replace(boxPos, 0);
    return true;
}

// Gives one product a tap. An emptied factory stays in its cell until ProcessFactoryItem replaces
// it on a timer tick.
bool MergeLogic::FactoryProduce(Position factoryPos)
{
    Item* factory = GetFreeItem(factoryPos);
    if (!factory || factory->factoryDelay > 0 || factory->products.empty() ||
        !MergeDataManager::Instance->GetFactoryConfig(factory->groupId, factory->mergeLevel))
        return false;
    const Position target = FindRoomBeside(factoryPos);
    if (target.IsAvailable())
        Emit(factoryPos, target, TakeFirst(factory->products));
    return target.IsAvailable();
}

bool MergeLogic::BingoBoxProduce(Position boxPos)
{
    Item* box = GetFreeItem(boxPos);
    const auto* config = box ? MergeDataManager::Instance->GetBingoBoxConfig(box->groupId, box->mergeLevel) : nullptr;
    const Position target = config ? FindRoomBeside(boxPos) : Position::UnAvailablePos;
    if (!target.IsAvailable())
        return false;
    // The content is drawn on the first tap that finds room and then kept, so later changes to the
    // orders do not alter a box already begun. A failed draw leaves it empty, and the next tap
    // tries again.
    if (box->products.empty())
        box->products = DrawBingoContent(*config, Orders());
    if (box->products.empty())
        return false;

    Emit(boxPos, target, TakeFirst(box->products));
    if (box->products.empty())
        ClearCell(boxPos);
    return true;
}

// ---- Translators

bool MergeLogic::DoubleClickTranslator(Position translatorPos)
{
    Item* translator = GetFreeItem(translatorPos);
    const auto* config =
        translator ? MergeDataManager::Instance->GetTranslatorConfig(translator->groupId, translator->mergeLevel)
                   : nullptr;
    // While material is flying in, the translator's serial is listed and further taps are refused;
    // otherwise a second piece could be sent for the same translation.
    if (!config || Contains(m_produceTranslators, translator->serial))
        return false;
    if (translator->products.empty())
        return translator->translateTimes > 0 && PullMaterial(translatorPos, config->material.mergeId);

    if (const Position target = FindRoomBeside(translatorPos); target.IsAvailable()) {
        Emit(translatorPos, target, TakeFirst(translator->products));
        AfterEmission(translatorPos);
    }
    // A translator holding products counts as handled even without room, so the tap does not go on
    // to the later handlers.
    return true;
}

bool MergeLogic::PullMaterial(Position translatorPos, int materialId)
{
    // The board can change during the flight, so both items are marked here and looked up again on
    // landing.
    const ItemMark translator = Mark(translatorPos), material = Mark(FindItemPos(materialId));
    if (!material.cell.IsAvailable()) {
        mergeView->ShowTranslatorTip(translatorPos, materialId);
        return false;
    }
    m_produceTranslators.push_back(translator.serial);
    mergeView->FlyBlock(material.cell, translatorPos,
                        {this, [this, translator, material] {
                             // Erased before any check, so the translator accepts taps again
                             // however the landing turns out.
                             std::erase(m_produceTranslators, translator.serial);
                             // If the material is still there but the translation fails, its tile
                             // must return to its cell. If the material has gone, there is no tile
                             // to send back.
                             if (GetMarked(material) &&
                                 !(GetMarked(translator) && TranslateItem(material.cell, translator.cell)))
                                 mergeView->ResetSelectBlock(material.cell, true);
                         }});
    return true;
}

bool MergeLogic::TranslateItem(Position materialPos, Position translatorPos)
{
    const Item* material = GetFreeItem(materialPos);
    Item* translator = GetFreeItem(translatorPos);
    // Everything is checked before anything changes, so a refusal costs neither the material nor a
    // use.
    if (!material || !translator || material == translator || translator->translateTimes < 1 ||
        !translator->products.empty())
        return false;
    const auto* config = MergeDataManager::Instance->GetTranslatorConfig(translator->groupId, translator->mergeLevel);
    if (!config || material->MergeId() != config->material.mergeId)
        return false;

    ClearCell(materialPos);
    --translator->translateTimes;
    translator->products = MergeDataManager::GetProducts(config->products, config->count);
    Select(translatorPos);
    mergeView->RefreshItem(translatorPos);
    // Products go out at once instead of on the next tick. If this was the last use and all of
    // them find room, the translator is replaced here too.
    ProcessTranslatorItem(translatorPos, *translator, *config);
    return true;
}

// ---- Growing and collecting

bool MergeLogic::DoubleClickGrow(Position cell)
{
    const Item* item = GetFreeItem(cell);
    const auto* config = item ? MergeDataManager::Instance->GetGrowConfig(item->groupId, item->mergeLevel) : nullptr;
    // Growing adds 1 to the merge id, so an item at its highest level has to be turned away first.
    if (!config || IsMaxLevel(*item))
        return false;
    if (!CanUseEnergy(config->energy)) {
        DeselectForWindow();
        BoardHub::Instance->OpenGetMoreHeart();
        return false;
    }
    SpendEnergy(cell, config->energy, "GrowItem");
    SetMergeItem(cell, item->MergeId() + 1);
    return true;
}

// Balances are changed before the flight is started, so the animation only shows what is already
// booked. The merge id matters only for Material.
void MergeLogic::CreditResource(Position cell, int mergeId, const MergeData::CollectItem& resource)
{
    using enum MergeData::CollectType;
    LocalUser& user = *LocalUser::Current();
    const int count = resource.count;
    const auto celebrate = [&](RewardType type) {
        mergeView->ShowBlockTips("tip_amazing", cell, {}, {});
        FlyResource(cell, type, count);
    };

    switch (resource.type) {
    case Coin: GameDebug::LogError("MergeLogic", "配置错误，收集元素出现了弃用的金币类型"); break;
    case BP:
        if (BoardHub::Instance->AddPassExp(count))
            FlyResource(cell, RewardType::BP, count);
        break;
    case Material: {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        // The stock rises by one piece of the item's own group and level; count is only handed to
        // the flight.
        MaterialItemManager::Instance->AddMaterial(groupId, level, 1);
        FlyResource(cell, RewardType::Material, count);
        break;
    }
    case Gold:
        user.SetGold(user.Gold() + count);
        celebrate(RewardType::Gold);
        break;
    case Silver:
        user.SetSilver(user.Silver() + count);
        celebrate(RewardType::Silver);
        break;
    case Copper:
        user.SetCopper(user.Copper() + count);
        celebrate(RewardType::Copper);
        break;
    case Bingo:
        user.AddBingo(count, "CollectItem");
        celebrate(RewardType::Bingo);
        break;
    default: CreditCurrency(cell, resource, "");
    }
}

} // namespace fernhill
