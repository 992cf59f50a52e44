#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/Child.h"

#include <string>
#include <vector>

namespace fernhill {

class LittleGameCtrl;

// One of the up to ten things that a game is about, as its windows show it.
struct GameGoal {
    int itemId = 0;
    bool isReached = false; // else it is shown in grey
    bool hasArrow = false;  // its row goes on
    std::string ground;     // behind its picture; empty for the layout's own
    int stars = 0;

    std::string GetIcon() const;
};

std::vector<GameGoal> GoalsOf(const LittleGameCtrl& game);

// The ten places for them in a layout.
class GoalSlots {
public:
    explicit GoalSlots(NamesChildren* owner);

    void Fill(const std::vector<GameGoal>& goals) const;

private:
    static constexpr int Count = 10;
    Children<Node> m_slots;
    Children<Image> m_icons;
    Children<Label> m_ids;
    Children<Node> m_arrows;   // chain and ball games
    Children<Image> m_grounds; // collect games
    Children<Node> m_stars1, m_stars2, m_stars3;
};

} // namespace fernhill
