/*
 * Fills producers and gifts, hands out their products on taps or automatic charges, and turns
 * resource items into currency. A tap in ContainerProduce checks stock, energy and room before it
 * takes a product, and pays only after the product is out. Cooldown parts are then queued, or a
 * used-up producer bursts, vanishes or becomes another item. Products are set on the board before
 * their flight is shown, so a later search for room sees those cells as taken.
 */
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/util/GameRandom.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

using OverType = MergeData::ContainerItem::OverType;

// ---- Stocking

void MergeBoard::StockProducer(Item& item, const MergeData::ContainerItem& config) const
{
    // An automatic producer starts either empty with a running wait or with full charges and no
    // wait. This case comes first, as emptyInit means something else for the others.
    if (config.isAuto) {
        item.autoContainerCd = config.emptyInit ? TicksIn(FirstAutoWait(config)) : 0;
        item.autoContainerTimes = config.emptyInit ? 0 : config.autoTimes;
    } else if (config.emptyInit) {
        item.products.clear(); // taking the last leftover would remove it before it has filled
        AddSideBySideParts(item, config);
    } else if (config.overType != OverType::CD) {
        // A producer without cooldown gets its whole stock once, since nothing brings it back
        // later.
        item.products = MergeDataManager::GetContainerProducts(item.groupId, item.mergeLevel, config.times);
    } else {
        item.products.clear();
        item.FillContainerByPart(0);
    }
}

int MergeBoard::FirstAutoWait(const ContainerItem& config) const
{
    return config.autoCd;
}

void MergeBoard::AddSideBySideParts(Item& item, const MergeData::ContainerItem& config) const
{
    // All parts get the same end time: 3 parts of 60 seconds are all due after 60, whereas
    // StartCooldownParts would chain them to 60, 120 and 180.
    item.containerCdPart.insert(item.containerCdPart.end(), size_t(config.cdPart), TicksIn(config.OnePartCD()));
}

void MergeBoard::StockGift(Item& item, const MergeData::GiftItem& config)
{
    // A locked gift has its lock set and its countdown at 0; the contents are drawn now, not when
    // it opens.
    item.giftLock = config.lockTime > 0;
    item.giftCd = 0;
    item.products = GetGiftProducts(config);
}

std::vector<int> MergeBoard::GetGiftProducts(const MergeData::GiftItem& gift)
{
    if (gift.type != MergeData::ProductType::ByWeight)
        return MergeDataManager::GetMergeRewardProducts(gift.products, false);
    std::vector<int> content;
    for (int i = 0; i < gift.times; ++i) {
        // Each round draws from the full list, so an id can repeat; a draw of 0 is skipped and
        // leaves the gift with fewer products.
        if (const int id = DrawByWeight(gift.products); id > 0)
            content.push_back(id);
    }
    return content;
}

int MergeBoard::DrawByWeight(const std::vector<MergeData::ProductItem>& products)
{
    int total = 0;
    for (const auto& product : products)
        total += product.value;
    int lot = GameRandom::Range(0, total);
    for (const auto& product : products) {
        // With values 3 and 1, a lot of 2 drops to -1 at the first product, while a lot of 3 drops
        // to 0 and then to -1 at the second. An empty list gives 0, which callers treat as no
        // product.
        if ((lot -= product.value) < 0)
            return product.mergeId;
    }
    return 0;
}

int MergeBoard::TakeFirst(std::vector<int>& products)
{
    // The list must not be empty; callers check that beforehand.
    const int first = products.front();
    products.erase(products.begin());
    return first;
}

// ---- A tap on a producer

bool MergeBoard::ContainerProduce(Position containerPos)
{
    Item* producer = GetWorkingProducer(containerPos);
    const auto* config = producer ? ProducerConfig(*producer) : nullptr;
    // IsReady can show a refusal to the player, so this is no silent test; CanProduce is the one
    // that leaves the screen alone.
    if (!config || !IsReady(containerPos, *producer, *config))
        return false;

    ProducerTap tap{containerPos, *producer, producer->MergeId(), *config, config->energy};
    PriceTap(tap);
    // Energy is only checked here. PayTap charges it at the end, so the failing exits in between
    // cost nothing.
    if (!CanUseEnergy(tap.cost)) {
        DeselectForWindow();
        OfferEnergy();
        return false;
    }
    // Room is found before a product is taken, since a product taken without a cell for it would
    // be lost.
    const Position target = GetNearestEmptyPos(containerPos);
    if (!target.IsAvailable()) {
        if (BurstWithoutRoom(tap))
            return true;
        RefuseFullBoard(containerPos);
        return false;
    }
    const int drawn = TakeProduct(*producer, *config);
    if (drawn <= 0)
        return false;

    const int product = Produce(tap, drawn, target);
    // Runs after the product has left the stock, so that the missing amount includes it.
    StartCooldownParts(*producer, *config);
    // Remaining charges count as stock too. The call may clear or replace the producer's cell, so
    // the producer pointer must not be used after it.
    if (!HasProducts(*producer) && producer->autoContainerTimes == 0)
        OnStockUsedUp(tap);
    PayTap(tap, product);
    return true;
}

bool MergeBoard::CanProduce(Position containerPos) const
{
    Item* producer = GetWorkingProducer(containerPos);
    const auto* config = producer ? ProducerConfig(*producer) : nullptr;
    // The same conditions as for a real tap, but without messages, windows or changes. A full
    // board gives false here, even where a tap could end in BurstWithoutRoom.
    if (!config || producer->containerCd > 0 || !HasStock(*producer, *config))
        return false;
    ProducerTap tap{containerPos, *producer, producer->MergeId(), *config, config->energy};
    PriceTap(tap);
    return CanUseEnergy(tap.cost) && HasEmptyPos();
}

const MergeData::ContainerItem* MergeBoard::ProducerConfig(const Item& item)
{
    return MergeDataManager::Instance->GetContainerConfig(item.groupId, item.mergeLevel);
}

bool MergeBoard::HasStock(const Item& producer, const MergeData::ContainerItem&) const
{
    return HasProducts(producer);
}

bool MergeBoard::IsReady(Position cell, const Item& producer, const MergeData::ContainerItem& config)
{
    const bool isPaused = producer.containerCd > 0;
    if (!isPaused && HasStock(producer, config))
        return true;
    // The message appears only while something is recharging; a producer that is empty with no
    // cooldown is refused silently.
    if (isPaused || !producer.containerCdPart.empty())
        ShowRefusal("tip_outofcharge", cell, "sound_genfail");
    return false;
}

int MergeBoard::TakeProduct(Item& producer, const MergeData::ContainerItem& config) const
{
    // Refill products go first and use up neither stock nor charges.
    if (!producer.refillProducts.empty())
        return TakeFirst(producer.refillProducts);
    // The plain stock must hold something here; the readiness check before the call has to ensure
    // it.
    if (config.autoProducts.empty())
        return TakeFirst(producer.products);
    if (producer.autoContainerTimes < 1)
        return 0;
    // The wait starts only with the last charge: going from 3 to 2 or from 2 to 1 leaves the timer
    // alone.
    if (--producer.autoContainerTimes == 0)
        producer.autoContainerCd = TicksIn(config.autoCd);
    return DrawByWeight(config.autoProducts);
}

// Enough parts to bring back what is missing, one after another.
void MergeBoard::StartCooldownParts(Item& producer, const MergeData::ContainerItem& config) const
{
    const int missing = config.times - int(producer.products.size());
    if (config.overType != OverType::CD || !config.autoProducts.empty() || missing <= 0)
        return;
    std::vector<int64_t>& parts = producer.containerCdPart;
    // Rounds up: with 10 in full stock, 4 left and 4 per part, 6 are missing and (6 + 3) / 4 gives
    // 2 parts. OnePartCount must not be 0.
    const int needed = (missing + config.OnePartCount() - 1) / config.OnePartCount();
    // Parts already running count towards the need, so repeated taps do not queue the same refill
    // twice.
    while (int(parts.size()) < needed) {
        // A new part starts when the last one ends: parts of 60 seconds end after 60 and 120.
        const DateTime start = parts.empty() ? Now() : DateTime{parts.back()};
        parts.push_back(start.AddSeconds(config.OnePartCD()).ticks);
        GameDebug::Log("TestContainer", Format("Cooldown part {0} of {1}", parts.size(), needed));
    }
}

void MergeBoard::OnStockUsedUp(const ProducerTap& tap)
{
    // A used-up producer must not replace the basket that holds it.
    const bool isInBasket = &tap.producer != GetMergeItem(tap.cell);
    // Being treated as CD keeps a producer in a basket on the path that only refreshes, logs and
    // plays the cooldown effect. The other cases return early and skip that.
    switch (isInBasket ? OverType::CD : tap.config.overType) {
    case OverType::Explode: return Burst(tap.cell, tap.config);
    case OverType::Destory: return Replace(tap.cell, 0);
    case OverType::BecomeNew: return Replace(tap.cell, tap.config.overItem.mergeId);
    case OverType::CD: break;
    }
    if (tap.cell == m_selectPos)
        mergeView->RefreshItemBar(tap.cell);
    const std::string name = MergeDataManager::Instance->GetItemNickName(tap.producer.groupId);
    AnalyticsManager::LogEvent<AnalyticsGA>("ContainerCD:" + name);
    AnalyticsManager::LogEvent<AnalyticsFirebase>("ContainerCD_" + name);
    mergeView->PlayContainerCdStart(tap.cell);
}

void MergeBoard::Burst(Position cell, const MergeData::ContainerItem& config)
{
    // The products go out while the bursting item still holds its cell, so they land around it;
    // those without room go to OverflowBurst.
    for (const int mergeId : MergeDataManager::GetMergeRewardProducts(config.products, true)) {
        if (!TryEmit(cell, mergeId))
            OverflowBurst(cell, mergeId);
    }
    Replace(cell, 0);
    OnBurst(cell);
}

// ---- Handing out

Position MergeBoard::FindRoomBeside(Position cell)
{
    const Position target = GetNearestEmptyPos(cell);
    // The player has already been told when this returns an unavailable position, so the caller
    // only has to stop. TryEmit is the variant that fails without a message.
    if (!target.IsAvailable())
        RefuseFullBoard(cell);
    return target;
}

void MergeBoard::RefuseFullBoard(Position cell)
{
    ShowRefusal("tip_boardisfull", cell, "sound_genfail");
    mergeView->OnAreaFull();
}

void MergeBoard::DeselectForWindow()
{
    CancelTouch();
    ClearSelection(true);
}

void MergeBoard::Emit(Position from, Position to, int mergeId, Completion onFlyComplete)
{
    // The cell is filled at once and the flight is only shown, so the next product does not pick
    // the same cell.
    SetMergeItem(to, mergeId);
    mergeView->RefreshProduce(from, to, std::move(onFlyComplete), {});
}

bool MergeBoard::TryEmit(Position from, int mergeId)
{
    const Position target = GetNearestEmptyPos(from);
    if (target.IsAvailable())
        Emit(from, target, mergeId);
    return target.IsAvailable();
}

bool MergeBoard::EmitCharges(Position cell, Item& producer, const MergeData::ContainerItem& config)
{
    const int charges = producer.autoContainerTimes;
    const bool works = config.isAuto && config.m_bCanWork && producer.m_bCanWork;
    // The charges and the cooldown are read again on each round, because OnChargeUsed receives the
    // producer and can change them.
    while (works && producer.autoContainerTimes > 0 && producer.containerCd == 0) {
        // Searched anew for each product, as Emit has just filled the previous cell.
        const Position target = NextFreeNeighbour(cell);
        if (!target.IsAvailable())
            break;
        // Products drawn in advance are used up before new ones are drawn by weight.
        const int mergeId =
            producer.autoProducts.empty() ? DrawByWeight(config.autoProducts) : TakeFirst(producer.autoProducts);
        // Leaves before the charge is deducted, so a draw without a result costs none.
        if (mergeId <= 0)
            break;
        --producer.autoContainerTimes;
        OnChargeUsed(producer, config);
        Emit(cell, target, mergeId);
    }
    return producer.autoContainerTimes != charges;
}

void MergeBoard::FlyIn(Position cell)
{
    Item& item = *GetMergeItem(cell);
    item.m_bCanWork = false;
    // The landing callback looks the item up by its mark, because it may have moved or gone during
    // the flight; only if it is found does it start to work.
    mergeView->AddItemToMergeArea(item.MergeId(), cell, {this, [this, mark = Mark(cell)] {
                                                             if (Item* landed = GetMergeItem(FindMarked(mark)))
                                                                 landed->m_bCanWork = true;
                                                         }});
}

Completion MergeBoard::ReportTapWhenLanded(Position tapped)
{
    if (!TutorialGate::Current().IsRunning())
        return {};
    return {this, [tapped] {
                // Asked again on landing, since the tutorial may have moved on during the flight.
                // An unavailable position skips the cell check, so such a tap counts wherever it
                // was.
                TutorialGate& tutorial = TutorialGate::Current();
                constexpr auto Step = TutorialGate::Step::WaitingDoubleClickItem;
                if (tutorial.CurrentStep() == Step && (!tapped.IsAvailable() || tutorial.CanClick(tapped)))
                    tutorial.CompleteStep();
            }};
}

void MergeBoard::Replace(Position cell, int mergeId)
{
    // Read before the cell changes, because the effect and the sound belong to the old item. The
    // cell must be occupied.
    const int oldId = GetMergeItem(cell)->MergeId();
    // An id that is not an available item clears the cell; callers that only want the item gone
    // pass 0.
    if (MergeDataManager::Instance->IsAvailableItem(mergeId))
        SetMergeItem(cell, mergeId);
    else
        ClearCell(cell);
    PlayEffect("Effect_" + MergeDataManager::Instance->GetItemIcon(oldId), cell);
    if (const auto sound = GameUtils::GetExplodeSound(MergeDataManager::GetMergeGroupId(oldId)); !sound.empty())
        GameAudioManager::PlaySound(sound);
}

bool MergeBoard::GiftProduce(Position giftPos)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    Item* gift = GetFreeItem(giftPos);
    if (!gift || gift->giftLock || gift->giftCd > 0 || gift->products.empty() ||
        !data.GetGiftConfig(gift->groupId, gift->mergeLevel))
        return false;
    // Found before TakeFirst, so a full board leaves the gift's contents untouched.
    const Position target = FindRoomBeside(giftPos);
    if (!target.IsAvailable())
        return false;

    Emit(giftPos, target, TakeFirst(gift->products), ReportTapWhenLanded(giftPos));
    // One product leaves per call, and the gift goes with the last one. It still holds its cell
    // while that product is placed, so the product lands beside it.
    if (gift->products.empty()) {
        if (data.GetGroupMaxLevel(gift->groupId) > 0)
            AnalyticsManager::LogEvent<AnalyticsGA>("ExplodeGiftID:" + ToText(gift->MergeId()));
        Replace(giftPos, 0);
    }
    return true;
}

// ---- Resource items

bool MergeBoard::CollectItem(Position cell)
{
    const Item* item = GetFreeItem(cell);
    const auto* resource =
        item ? MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel) : nullptr;
    if (!resource)
        return false;
    AnalyticsManager::LogEvent<AnalyticsGA>(
        Format("ResourceItem:Use:{0}:{1}", EnumName(resource->type), item->mergeLevel));

    // Credited while it still holds its cell: a level-up may put a reward on the first empty one.
    CreditResource(cell, item->MergeId(), *resource);
    // Cleared only after the log and the credit, both of which read the item.
    ClearCell(cell);
    ClearSelection(false);
    return true;
}

void MergeBoard::CreditCurrency(Position cell, const MergeData::CollectItem& resource, const std::string& sourceSuffix)
{
    using RewardType = MergeReward::RewardType;
    LocalUser& user = *LocalUser::Current();
    // The suffix lets callers tell sources apart in the records; energy uses its own prefix
    // instead of this one.
    const std::string source = "CollectItem" + sourceSuffix;
    switch (resource.type) {
    case MergeData::CollectType::Diamond:
        user.AddDiamond(resource.count, source);
        return FlyResource(cell, RewardType::Diamond, resource.count);
    case MergeData::CollectType::Exp:
        user.AddMergeExp(resource.count, source, false);
        return FlyResource(cell, RewardType::Exp, resource.count);
    case MergeData::CollectType::Energy:
        HeartManager::Instance->AddHeart(resource.count, "EnergyItem" + sourceSuffix, false);
        return FlyResource(cell, RewardType::Heart, resource.count);
    case MergeData::CollectType::Star:
        user.AddStar(resource.count, source, false);
        return FlyResource(cell, RewardType::Star, resource.count);
    // Other types credit nothing and show no flight here.
    default: return;
    }
}

void MergeBoard::FlyResource(Position cell, MergeReward::RewardType type, int count)
{
    // The amount is credited before this call, so the flight is display only. The unavailable
    // position makes the tutorial accept the tap for whatever cell it came from.
    mergeView->PlayCollectResEffect(cell, type, count, ReportTapWhenLanded(Position::UnAvailablePos), {});
}

} // namespace fernhill
