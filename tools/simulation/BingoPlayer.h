#pragma once

#include "game/events/bingo/BingoManager.h"
#include "simulation/Player.h"

namespace fernhill::simulation {

// A player who also plays bingo: hands in what no order needs, and makes something for the card with every third tap on
// a producer. Lives within one session of a RulesGame.
class BingoPlayer {
public:
    Player::Choice Choose(); // none: only waiting helps
    int HandIn();            // all that the card can get now; gives the number of cards that it filled

    BingoManager& Bingo() { return m_bingo; }

private:
    void GoOn(); // the choice of the week, and the next card
    bool MayGo(int itemId) const;
    Player::Choice ProduceForCard();
    Player::Choice SellOther(const Action& sale) const;

    BingoManager m_bingo;
    Player m_player;
    int m_taps = 0;
};

} // namespace fernhill::simulation
