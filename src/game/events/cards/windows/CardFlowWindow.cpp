/*
 * Decides which card window follows the current one and ends the flow when nothing is left. GoOn
 * asks CardSeasonManager for group rewards, then packages, then season rewards, and the first that
 * is due wins. SwitchTo either refreshes this window or opens the other one. Both ways of ending
 * lead to TryCallPackageComplete, which releases the completion stored by TryPopPackageWindow.
 */
#include "game/events/cards/windows/CardFlowWindow.h"

namespace fernhill {

void CardFlowWindow::GoOn()
{
    CardSeasonManager& cards = *CardSeasonManager::Instance;
    if (cards.HasGroupRewards())
        return SwitchTo(CardSeasonManager::Screen::GroupFinish);
    if (cards.HasCardPackage())
        return SwitchTo(CardSeasonManager::Screen::Package);
    if (cards.HasSeasonRewards()) {
        const WindowMode mode = ShowMode();
        if (mode == WindowMode::Normal)
            CloseThis();
        cards.ShowSeasonRewards(mode, {cards, [&cards] { cards.TryCallPackageComplete(); }});
        return;
    }
    // The flag lets a repeated GoOn during the fade close again without registering a second
    // callback. The callback clears it, so the same window can end a later flow.
    if (!std::exchange(m_isEnding, true)) // else it was opened again while it faded
        SetStateCallBack(UIWindowState::Hide, {*this, [this, &cards] {
                                                   m_isEnding = false;
                                                   cards.TryCallPackageComplete();
                                               }});
    CloseThis();
}

void CardFlowWindow::SwitchTo(CardSeasonManager::Screen screen)
{
    // The window is already the right one, so it shows its next item in place. If it has none,
    // GoOn chooses anew.
    if (screen == m_screen) {
        if (!RefreshView())
            GoOn();
        return;
    }
    // A normal window closes before its successor opens; one in another mode isn't closed here,
    // and its successor is popped.
    const bool isPop = ShowMode() != WindowMode::Normal;
    if (!isPop)
        CloseThis();
    CardSeasonManager::Instance->Open(screen, isPop ? WindowMode::Pop : WindowMode::Normal);
}

} // namespace fernhill
