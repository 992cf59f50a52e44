/*
 * Handles a tap on a producer: works out its price, offers more energy, places the product and
 * collects the payment. PriceTap settles cost and isBoosted in the ProducerTap, and Produce and
 * PayTap rely on both, so it has to run before them. Produce returns the id of the item it really
 * placed, which PayTap passes on to the magic hats. Energy leaves through SpendEnergy, both for a
 * product and for a producer that bursts instead.
 */
#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr int FewDiamonds = 15;      // below it, energy can't be bought
constexpr double EnergySumSize = 20; // spent energy is reported in sums of this size

bool CanBeBoosted(int producerId, const MergeData::ContainerItem& config)
{
    return !config.isAuto && ChainSettingData::Instance->IsBaseContainer(MergeDataManager::GetMergeGroupId(producerId));
}

} // namespace

bool MergeLogic::HasStock(const Item& producer, const MergeData::ContainerItem& config) const
{
    return HasProducts(producer) || !config.autoProducts.empty();
}

void MergeLogic::PriceTap(ProducerTap& tap) const
{
    // tap.cost must hold the plain price on entry: the booster multiplies it in place, so a second
    // call would multiply it again.
    tap.isBoosted = EnergyBoosterManager::Instance->IsBoosterOpen() && CanBeBoosted(tap.producerId, tap.config);
    if (tap.isBoosted)
        tap.cost *= EnergyBoosterManager::GetEnergy();
}

bool MergeLogic::CanUseEnergy(int energy) const
{
    return HeartManager::Instance->CanUseHeart(energy);
}

void MergeLogic::OfferEnergy()
{
    const bool hasFewDiamonds = LocalUser::Current()->Diamond() < FewDiamonds;
    const bool hasAdverts = hasFewDiamonds && BoardHub::Instance->HasInsertAds();
    GlobalVars::PurchaseSource = hasAdverts ? "NoMoreEnergyInsertAds" : "NoMoreEnergy";
    const HeartManager& hearts = *HeartManager::Instance;
    const bool hasFreeEnergy = hearts.GetBuyPrice() == 0 || hearts.GetAdsResult() == ShowResult::Success;
    // The shop opens when few diamonds, no advert and no free energy come together. With 14
    // diamonds and an advert at hand the energy window opens instead.
    if (hasFewDiamonds && !hasAdverts && !hasFreeEnergy)
        ShopPopManager::Instance->PopWindow(true, false);
    else
        BoardHub::Instance->OpenGetMoreHeart();
}

bool MergeLogic::BurstWithoutRoom(const ProducerTap& tap)
{
    if (tap.config.overType != MergeData::ContainerItem::OverType::Explode || IsBasket(*GetMergeItem(tap.cell)))
        return false;
    // Charges config.energy and not tap.cost, so the booster's multiplied price doesn't apply to a
    // burst.
    SpendEnergy(tap.cell, tap.config.energy, "MainGame");
    Burst(tap.cell, tap.config);
    return true;
}

int MergeLogic::Produce(const ProducerTap& tap, int mergeId, Position target)
{
    auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    if (tap.isBoosted) {
        SetUserMergedInfo(groupId, level, UserMergeData::Obtained); // the book must not get a gap
        level = EnergyBoosterManager::GetMergeLevel(groupId, level);
    }
    const int product = MergeDataManager::GetMergeId(groupId, level);
    SetMergeItem(target, product);

    Item& producer = tap.producer;
    Throttle(producer, (!producer.containerCdPart.empty() && !HasProducts(producer)) || producer.autoContainerCd > 0);
    // A boosted product counts one level less as luck: placed at level 2 it gives luck 1 and
    // tip_magic, while an unboosted one of level 2 gives tip_solucky.
    mergeView->RefreshProduce(tap.cell, target, ReportTapWhenLanded(tap.cell),
                              PraiseLuck(target, level - tap.isBoosted));
    return product;
}

Completion MergeLogic::PraiseLuck(Position product, int luck)
{
    if (luck < 1)
        return {};
    // The item may be gone by the time this runs, so the mark is looked up again and without a
    // match no tip appears.
    return {this, [this, mark = Mark(product), luck] {
                if (GetMarked(mark))
                    mergeView->ShowBlockTips(luck == 1 ? "tip_magic" : "tip_solucky", mark.cell, {}, {});
            }};
}

// Counts one product towards the forced pause. A producer that has to wait anyway starts anew.
void MergeLogic::Throttle(Item& producer, bool isExhausted) const
{
    const ContainerCdSettingData::CdConfig* config = ContainerCdSettingData::Instance->GetCdConfig(producer.groupId);
    if (!config)
        return;
    // Zero means that no counting window is open, so this product opens one.
    if (producer.containerGenCd == 0)
        producer.containerGenCd = TicksIn(config->enterCdInterval);

    if (HasPassed(producer.containerGenCd)) {
        producer.containerGenCd = TicksIn(config->enterCdInterval);
        producer.containerGenTimes = 0;
    } else if (isExhausted || ++producer.containerGenTimes >= config->enterCdTimes) {
        // With enterCdTimes at 3, the third product counted in the window starts the pause. An
        // exhausted producer gets no forced pause on top of its own wait, but its window and count
        // are cleared just the same.
        producer.containerCd = isExhausted ? 0 : TicksIn(config->cdDuration);
        producer.containerGenCd = 0;
        producer.containerGenTimes = 0;
    }
}

void MergeLogic::PayTap(const ProducerTap& tap, int product)
{
    SpendEnergy(tap.cell, tap.cost, "MainGame");
    ProcessMagicHat(tap.cost, product);
    if (tap.cost < 1) {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(tap.producerId);
        GameDebug::LogError("MergeLogic",
                            Format("UseHeart = {0}Container groupid = {1},level ={2}", tap.cost, groupId, level));
    }
    // Unboosted taps are logged too while the booster is active, so the two sums compare spending
    // on the same kind of producer.
    if (EnergyBoosterManager::IsActive() && CanBeBoosted(tap.producerId, tap.config))
        AnalyticsManager::LogSumEvent<AnalyticsGA>(tap.isBoosted ? "BoostHeart" : "NormalHeart", tap.cost,
                                                   EnergySumSize);
}

void MergeLogic::SpendEnergy(Position cell, int energy, const std::string& reason)
{
    HeartManager::Instance->UseHeart(reason, energy, true);
    OnUseEnergy(cell, energy);
}

float MergeLogic::GetProduceCountTime()
{
    const float factor = Item::GetProduceCountTime();
    GameDebug::Log("ProduceTime", "ProduceTime:" + ToText(factor));
    return factor;
}

} // namespace fernhill
