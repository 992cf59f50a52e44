#pragma once

#include "framework/Engine.h"
#include "simulation/Career.h"

namespace fernhill::simulation {

class FreeGifts;

// Spends the pocket money, each time as soon as there is enough: on season tickets, on full pigs, or on the day's
// basket once the season has its ticket. Lives within one session of a RulesGame.
class Purse : public Object {
public:
    Purse(Career::Purse wish, FreeGifts* gifts);

    int Shop(); // how many things were bought

private:
    bool Pay(int purchaseCode);
    bool BuyTicket();
    bool BuyPig();
    bool BuyBasket();

    const Career::Purse m_wish;
    FreeGifts* const m_gifts; // holds the season; null when no gifts are taken
    int m_pig = 0, m_pigDiamonds = 0;
    int64_t m_lastBasket = 0; // its day
};

} // namespace fernhill::simulation
