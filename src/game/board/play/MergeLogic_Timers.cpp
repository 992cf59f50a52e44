/*
 * Advances the board's timers and settles what skipping them or buying a bubble costs.
 * SecondUpdate visits every cell and passes a free item to the one handler that fits it, or a
 * bubble to its own. Timers are stored as end times, with 0 for one that is not running.
 * Producers, factories and translators push their products into neighbouring cells and are
 * replaced or start waiting when used up. The price methods and the payment hooks share a
 * convention: a cost of 0 means that a free chance was used.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

// GetBuyBubblePrice returns these as they are, without difficulty score or surcharge.
constexpr int BoosterBubblePrice = 10, PassBubblePrice = 3; // diamonds

// What a used-up factory or translator turns into; 0 for nothing.
int Successor(const MergeData::ProductItem& becomeItem)
{
    return becomeItem.value == 1 ? becomeItem.mergeId : 0;
}

std::string_view BubbleLabel(int groupId)
{
    switch (groupId) {
    case ItemGroups::Energy: return "Energy";
    case ItemGroups::Refill: return "Refill";
    case ItemGroups::InfiniteHeart: return "InfiniteHeart";
    case ItemGroups::Camera: return "Camera";
    default: return "MergeItem";
    }
}

} // namespace

// ---- The timer tick

void MergeLogic::SecondUpdate()
{
    // Each cell is read only when its turn comes, since an earlier cell may have emitted into it
    // or replaced an item during the same pass.
    for (const Position cell : BoardCells) {
        if (Item* item = GetFreeItem(cell))
            TickItem(cell, *item);
        else if (Item* bubble = GetMergeItem(cell); bubble && bubble->IsBubble())
            TickBubble(cell, *bubble, BubbleSettingData::Instance->config.bubbleExistTime);
    }
}

void MergeLogic::TickItem(Position cell, Item& item)
{
    // The first match wins, so an item with a producer, factory or translator config never reaches
    // the gift and hat timers.
    const MergeDataManager& data = *MergeDataManager::Instance;
    if (IsBasket(item)) {
        TickBasket(cell, item.containerBagGroupId);
    } else if (const auto* producer = ProducerConfig(item)) {
        // Cooldowns come before emission, so charges refilled on this tick can go out on the same
        // tick.
        TickProducer(cell, item, *producer, true);
        EmitAutomatically(cell, item, *producer);
    } else if (const auto* factory = data.GetFactoryConfig(item.groupId, item.mergeLevel)) {
        ProcessFactoryItem(cell, item, *factory);
    } else if (const auto* translator = data.GetTranslatorConfig(item.groupId, item.mergeLevel)) {
        ProcessTranslatorItem(cell, item, *translator);
    } else if (item.giftCd > 0) {
        TickGift(cell, item);
    } else if (item.boosterItemTime > 0) {
        TickMagicHat(cell, item);
    }
}

void MergeLogic::TickBasket(Position cell, int bagGroupId)
{
    UserMergeData::ContainerBag* basket = GetBasket(bagGroupId);
    if (!basket)
        return;
    // Every producer in the basket keeps cooling down, but only the one on show may touch the
    // tile. Nothing is emitted automatically from a basket here.
    for (Item& producer : basket->mergeItemList) {
        if (const auto* config = ProducerConfig(producer))
            TickProducer(cell, producer, *config, &producer == basket->GetItem());
    }
}

void MergeLogic::TickProducer(Position cell, Item& producer, const MergeData::ContainerItem& config, bool isShown)
{
    const auto* pause = ContainerCdSettingData::Instance->GetCdConfig(producer.groupId);
    // The stored end times are limited before they are tested, so the checks below work with the
    // limited values.
    LimitWait(producer.containerCd, pause ? pause->cdDuration : 0);
    LimitWait(producer.autoContainerCd, config.autoCd);
    const bool endsPause = producer.containerCd > 0 && HasPassed(producer.containerCd);
    if (endsPause)
        producer.containerCd = 0;
    const bool endsAutoCd = config.isAuto && producer.autoContainerCd > 0 && HasPassed(producer.autoContainerCd);
    // The end of the automatic cooldown is what refills the charges; EmitAutomatically started it
    // when they ran out.
    if (endsAutoCd) {
        producer.autoContainerCd = 0;
        producer.autoContainerTimes = config.autoTimes;
    }
    // This has to run before the return below, or hidden basket items would stop recovering.
    const TimeSpan partLeft = TickCooldownParts(cell, producer);
    if (!isShown)
        return;

    if (endsPause || endsAutoCd)
        mergeView->RefreshItem(cell);
    if (endsPause && cell == m_selectPos && !IsDragging())
        ShowSelectFrame(cell);
    // A running pause hides the time left for the cooldown parts; the automatic timer is passed
    // separately.
    mergeView->UpdateBlockCd(cell, producer.containerCd > 0 ? TimeLeft(producer.containerCd) : partLeft,
                             producer.autoContainerCd > 0 ? TimeLeft(producer.autoContainerCd) : TimeSpan());
}

void MergeLogic::TickMagicHat(Position cell, Item& hat)
{
    LimitWait(hat.boosterItemTime, MergeAppSettingData::Instance->magicHatDuration);
    if (!HasPassed(hat.boosterItemTime))
        return mergeView->UpdateBlockCd(cell, TimeLeft(hat.boosterItemTime), {});
    // The hat is replaced first, so the effect plays on the cell that already holds the coins. The
    // hat reference must not be read after this.
    SetMergeItem(cell, ItemIds::CoinPile);
    mergeView->PlayBlockEffect(cell, "Effect_Magichat_Disappear", true, true, {});
}

// ---- Items that fill their neighbours

void MergeLogic::EmitAutomatically(Position cell, Item& producer, const MergeData::ContainerItem& config)
{
    if (!EmitCharges(cell, producer, config))
        return;
    // Charges can be left over when there is no room; then neither branch runs and the next tick
    // goes on with them. At 0 the producer either disappears or starts the cooldown after which
    // TickProducer refills it.
    if (producer.autoContainerTimes == 0 && config.overType == MergeData::ContainerItem::OverType::Destory)
        Replace(cell, 0);
    else if (producer.autoContainerTimes == 0)
        producer.autoContainerCd = TicksIn(config.autoCd);
    AfterEmission(cell);
}

void MergeLogic::OnChargeUsed(Item& producer, const MergeData::ContainerItem&)
{
    Throttle(producer, producer.autoContainerTimes == 0);
}

// Sends out as many products as there are free neighbours. With five products and two free cells,
// two leave and three wait for a later tick.
void MergeLogic::EmitProducts(Position cell, Item& item)
{
    const size_t held = item.products.size();
    while (!item.products.empty()) {
        const Position target = NextFreeNeighbour(cell);
        if (!target.IsAvailable())
            break;
        Emit(cell, target, TakeFirst(item.products));
    }
    // Compared with the count at the start, so a batch gives one redraw and one sound, and a
    // blocked item gives none on each tick.
    if (item.products.size() != held)
        AfterEmission(cell);
}

void MergeLogic::AfterEmission(Position cell)
{
    mergeView->RefreshItem(cell);
    GameAudioManager::PlaySound("sound_popmusic");
}

void MergeLogic::ProcessFactoryItem(Position cell, Item& item, const MergeData::FactoryItem& config)
{
    if (item.factoryDelay > 0) {
        LimitWait(item.factoryDelay, config.delay);
        if (HasPassed(item.factoryDelay))
            item.factoryDelay = 0;
        // The tick that ends the delay emits nothing; the products start on the next one.
        return;
    }
    EmitProducts(cell, item);
    if (item.products.empty())
        Replace(cell, Successor(config.becomeItem));
}

// Runs on every tick and also straight after a translation. An empty translator with uses left
// stays and waits for material; it is replaced only when both products and uses are gone.
void MergeLogic::ProcessTranslatorItem(Position cell, Item& item, const MergeData::TranslatorItem& config)
{
    EmitProducts(cell, item);
    if (item.products.empty() && item.translateTimes == 0)
        Replace(cell, Successor(config.becomeItem));
}

// The bag counts as well as the board, so a gift unlocking in a bag slot is found too. Empty slots
// have no item and are skipped.
bool MergeLogic::HasUnlockingGift() const
{
    return MergeBoard::HasUnlockingGift() ||
           std::ranges::any_of(ItemBagManager::Instance->GetGrids(),
                               [&](const BagGrid& grid) { return grid.item && IsUnlocking(*grid.item); });
}

// ---- Prices

int MergeLogic::GetGiftTimePrice(int64_t endTicks) const
{
    const MergeAppSettingData& settings = *MergeAppSettingData::Instance;
    // An end time already past would give negative seconds, and pow of a negative base with a
    // fractional exponent is NaN.
    const float seconds = std::max(float(TimeLeft(endTicks).TotalSeconds()), 0.0f);
    // With ratio 0.25 and discount 0.5, 410 seconds give 102.5 to the power 0.5, about 10.1,
    // rounded up to 11.
    return int(std::ceil(std::pow(settings.SkipCdRatio * seconds, settings.SkipCdDiscount)));
}

// A free chance makes the price 0, which OnCdSkipped later takes as the sign to use one up.
int MergeLogic::GetContainerTimePrice(int64_t endTicks) const
{
    return LocalUser::Current()->FreeCDChance() > 0 ? 0 : GetGiftTimePrice(endTicks);
}

int MergeLogic::GetBuyBubblePrice(int groupId, int level)
{
    const BubbleSettingData::ConfigGroup& config = BubbleSettingData::Instance->config;
    const MergeDataManager& data = *MergeDataManager::Instance;
    // Checked first, so a free bubble beats every other price. OnBubbleBought raises the count
    // that this compares.
    if (LocalUser::Current()->BubbleFreeTimes() < config.freeTimes)
        return 0;
    if (groupId == ItemGroups::PassItem)
        return PassBubblePrice;
    if (groupId == ItemGroups::Energy || data.GetCollectConfig(groupId, level) || data.GetSpecialConfig(groupId, level))
        return BoosterBubblePrice;

    const float score = ItemValueManager::UseNewConfig() ? 1 : ChainManager::Instance->GetDifficultScore(groupId);
    const int price = int(std::ceil(score * float(data.GetBuyBubblePrice(groupId, level))));
    // With score 1.5 and a table price of 7, 10.5 is rounded up to 11. With limit 20 and extra
    // cost 5 that becomes 16, while a price of 20 or more gets no extra.
    return price < config.extraCostLimit ? price + config.extraCost : price;
}

// ---- Payments

MergeBoard::PurchaseSources MergeLogic::GetSources(Purchase purchase) const
{
    switch (purchase) {
    case Purchase::OpenGift: return {"OpenGiftItem", "MainGameOpenGift"};
    case Purchase::SkipPause: return {"SkipCdNew", "MainGameSkipCdNew"};
    case Purchase::SkipAutoCd: return {"SkipAutoCd", "MainGameSkipAutoCd"};
    case Purchase::SkipCd: return {"SkipCd", "MainGameSkipCd"};
    case Purchase::Bubble: break;
    }
    return {"BuyBubble", "MainGameBuyBubble"};
}

void MergeLogic::OnCdSkipped(int cost)
{
    LocalUser& user = *LocalUser::Current();
    if (cost == 0)
        user.SetFreeCDChance(user.FreeCDChance() - 1);
}

void MergeLogic::OnBubbleBought(int mergeId, int cost)
{
    LocalUser& user = *LocalUser::Current();
    // The free count rises before the logging, which asks for the price again. After the last free
    // bubble it therefore sees the regular price.
    if (cost == 0)
        user.SetBubbleFreeTimes(user.BubbleFreeTimes() + 1);
    DB::SetInt("TotalOpenBubbles", DB::GetInt("TotalOpenBubbles") + 1);
    GameAudioManager::PlaySound("sound_bubbleuse");
    LogBubbleBought(mergeId, cost);
}

void MergeLogic::LogBubbleBought(int mergeId, int cost)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    LogAddRewardEvent(mergeId, "Bubble");
    AnalyticsManager::LogEvent<AnalyticsGA>(
        Format("{0}OpenBubble:{1}", cost > 0 ? "Diamond" : "Ads", BubbleLabel(groupId)));
    if (GameUtils::IsBaseContainerMainItem(groupId)) {
        // Compares the price asked for now, not the cost paid. Above the advert limit the event
        // says NoAds:Buy; at or below it, the cost decides between Ads:Buy and Ads:Watch.
        const bool isForAdvert = GetBuyBubblePrice(groupId, level) <= GetCanWatchBubbleAdsCost();
        const char* how = !isForAdvert ? "NoAds:Buy" : cost > 0 ? "Ads:Buy" : "Ads:Watch";
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("Bubble:{0}:{1}", how, level));
    }
    const int value = ItemValueManager::Instance->GetDifficultyValue(mergeId);
    ShuShuSDK::Track_get_item_source("Bubble", mergeId, value);
    ShuShuSDK::Track_OpenBubble(mergeId, MergeDataManager::Instance->GetItemIcon(mergeId), cost == 0, cost, value);
}

} // namespace fernhill
