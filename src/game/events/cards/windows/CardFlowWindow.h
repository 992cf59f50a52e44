#pragma once

#include "game/events/cards/rules/CardSeasonManager.h"
#include "ui/windows/UI.h"

namespace fernhill {

// Base of the two windows that lead into each other: opened packages complete groups, whose rewards may bring new
// packages, until the reward for the whole album is due or nothing is left.
class CardFlowWindow : public UI {
protected:
    explicit CardFlowWindow(CardSeasonManager::Screen screen) : m_screen(screen) {}

    bool TakesBackKey() const override { return true; }

    // Shows the next of its kind; false when there is none.
    virtual bool RefreshView() = 0;
    void GoOn(); // to what comes next

private:
    void SwitchTo(CardSeasonManager::Screen screen);

    CardSeasonManager::Screen m_screen;
    bool m_isEnding = false; // the flow ends when it is hidden
};

} // namespace fernhill
