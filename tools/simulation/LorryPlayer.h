#pragma once

#include "game/car/rules/MapMaterialManager.h"

namespace fernhill::simulation {

class RulesGame;

// Sends Bram's lorry for the materials that the offered missions lack, once it is open. Its tickets, photos and albums
// are left alone. Lives within one session of a RulesGame.
class LorryPlayer {
public:
    LorryPlayer();
    bool Work(RulesGame& game); // unloads or sends it; false when there is nothing to do

private:
    MapMaterialManager m_lorry;
};

} // namespace fernhill::simulation
