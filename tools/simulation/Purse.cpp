/*
 * Collects pocket money from the stars of served orders and spends it according to the career's
 * wish. The hub's star event fills the PocketMoney balance and the current pig; Shop then tries
 * one purchase and returns 1 or 0. Each purchase checks its own conditions before Pay takes the
 * money, and hands over the goods only after that.
 */
#include "simulation/Purse.h"

#include "framework/app/GameApp.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ShopTables.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "services/purchase/PocketMoney.h"
#include "services/purchase/PurchaseSetting.h"
#include "simulation/FreeGifts.h"

namespace fernhill::simulation {

Purse::Purse(Career::Purse wish, FreeGifts* gifts) : m_wish(wish), m_gifts(gifts)
{
    PocketMoney::Open();
    BoardHub::Instance->OnOrderStars.Add({this, [this](int stars) {
                                              PocketMoney::Earn(stars);
                                              const PiggyBankSettingData& pigs = *PiggyBankSettingData::Instance;
                                              // Stars earn money at any level, but fill the pig
                                              // only from its opening level on.
                                              if (LocalUser::Current()->MergeLevel() >= pigs.OpenLevel)
                                                  m_pigDiamonds += PiggyBankManager::DiamondsFor(stars, m_pig);
                                          }});
}

int Purse::Shop()
{
    switch (m_wish) {
    case Career::Purse::Tickets: return BuyTicket();
    case Career::Purse::Pigs: return BuyPig();
    // While a ticket is wanted no basket is bought, even if the money would do, so that it adds up
    // for the ticket.
    case Career::Purse::Gifts: return m_gifts && m_gifts->WantsTicket() ? BuyTicket() : BuyBasket();
    default: return 0;
    }
}

bool Purse::Pay(int purchaseCode)
{
    const int price = PocketMoney::StarsFor(PurchaseSetting::GetPurchaseItem(purchaseCode)->price);
    if (PocketMoney::Balance() < price)
        return false;
    PocketMoney::Pay(price);
    return true;
}

bool Purse::BuyTicket()
{
    // Pay stands last because it takes the money as soon as there is enough.
    if (!m_gifts || !m_gifts->WantsTicket() ||
        !Pay(BattlePassManager::TermsOf(BattlePassManager::Ticket::Vip).purchaseCode))
        return false;
    m_gifts->BuyTicket();
    return true;
}

bool Purse::BuyPig()
{
    const auto& pigs = PiggyBankSettingData::Instance->levelConfig;
    const PiggyBankSettingData::PiggyBankLevel& pig = pigs.at(size_t(m_pig));
    if (m_pigDiamonds < pig.maxLimit || !Pay(pig.purchaseCode))
        return false;
    LocalUser::Current()->AddDiamond(pig.maxLimit, "Payment:PiggyBank");
    m_pigDiamonds = 0;
    // The last pig repeats: with three of them the index runs 0, 1, 2, 2.
    m_pig = std::min(m_pig + 1, int(pigs.size()) - 1);
    return true;
}

// The weekly gifts, which take turns.
bool Purse::BuyBasket()
{
    constexpr int OpenLevel = 8;
    const int64_t today = GameApp::ProtectLocalTime().DayNumber();
    const auto& baskets = WeeklyGiftSettingData::Instance->configs;
    // With 4 baskets, day 10 offers the one at index 2, day 11 the one at index 3.
    const auto& basket = baskets.at(size_t(today) % baskets.size());
    if (LocalUser::Current()->MergeLevel() < OpenLevel || today == m_lastBasket || !Pay(basket.purchaseId))
        return false;
    m_lastBasket = today;
    for (const MergeReward& reward : basket.rewards.mergeRewards)
        reward.Accept("Payment:Gift");
    GameRewardManager::Instance->Finished();
    return true;
}

} // namespace fernhill::simulation
