/*
 * Deals with the window in front. UseWindow first lets AnswerKnown give the answers that need
 * knowledge, then tries the window's own things for a few acts, and after that only looks for the
 * way out. PressLeastUsed makes most of the free choices and keeps its counts in m_uses for the
 * whole life of the player. CountPopUps runs before the handlers and notes what opens between
 * login and the first free touch.
 */
#include "life/PlannedPlayer.h"

namespace fernhill::tests {

// Between Play and the first free touch, the player only closes what opens by itself.
void PlannedPlayer::CountPopUps(const std::string& window)
{
    // A window that stays in front over several acts counts once.
    if (m_isGreeted || window == m_greeting)
        return;
    m_greeting = window;
    // If a confirmation opens over the window noted last and closes again, that window is still
    // the last name in greetings and isn't counted twice.
    const bool isAnswer = window == "UISecondConfirmation" || greetings.ends_with(" " + window); // to a touch
    if (!window.empty() && window != "UILogin" && window != "MapUIDialog" && !isAnswer) {
        ++popUpsBeforePlay;
        greetings += " " + window;
    }
}

void PlannedPlayer::UseWindow(const Things& things, const std::string& window)
{
    Things own;
    std::ranges::copy_if(things, std::back_inserter(own), [&](const Thing& thing) { return thing.window == window; });
    if (AnswerKnown(own, window))
        return;
    // With a patience of 4, acts 1 to 4 explore, acts 5 to 34 try to leave, and act 35 reports and
    // leaves the session.
    if (m_windowActs > m_patience + 30) { // nothing has closed it yet
        m_life.Report("The player can't leave " + window);
        m_life.Leave(TimeSpan::Seconds(5));
        return m_board.reset();
    }
    if (!m_isGreeted || m_windowActs > m_patience)
        return Leave(own);
    if (m_life.random.Range(0, 6) == 0) {
        const float way = m_life.random.Range(0, 2) == 0 ? 500 : -500;
        return m_life.Swipe({540, 1200}, {540, 1200 + way});
    }
    PressLeastUsed(own);
}

void PlannedPlayer::Leave(const Things& things)
{
    // Odd acts go back, even ones press something that by its name leads out. Every fourth act
    // allows all things, in case the right one has another name.
    if (m_windowActs % 2 == 1)
        return m_life.PressBack();
    const auto leadsOut = [](const Thing& thing) {
        static constexpr std::string_view Names[] = {"Close", "Mask", "OK", "Ok", "Board", "Skip", "Cancel"};
        return std::ranges::any_of(Names,
                                   [&](std::string_view name) { return thing.name.find(name) != std::string::npos; });
    };
    Things ways;
    std::ranges::copy_if(things, std::back_inserter(ways), leadsOut);
    PressLeastUsed(ways.empty() || m_windowActs % 4 == 0 ? things : ways);
}

// What can't be found out by pressing buttons.
bool PlannedPlayer::AnswerKnown(const Things& things, const std::string& window)
{
    const auto press = [&](std::string_view name) {
        const Thing* const thing = Find(things, Format("{0}/{1}", window, name));
        if (thing)
            m_life.Press(Thing(*thing));
        return thing != nullptr;
    };
    const bool isLucky = m_life.random.Range(0, 3) == 0;
    if (window == "UILogin") {
        // Each act at the login starts the count anew, so it covers only what follows the last
        // one.
        popUpsBeforePlay = 0;
        m_isGreeted = false;
        m_greeting.clear();
        greetings.clear();
        if (m_windowActs == 1 && m_life.random.Range(0, 8) == 0)
            PressLeastUsed(things);
        else if (!press("BtnLogin"))
            m_life.Pass(0.5);
        return true;
    }
    // One time in twelve the dialog is treated like any other window.
    if (window == "MapUIDialog")
        return m_life.random.Range(0, 12) != 0 && press("NextBtn");
    if (window == "UIMockADS") {
        m_life.Pass(6);
        return isLucky ? press("CancelBtn") : press("CollectBtn");
    }
    const bool givesUp = m_life.LastTouch() == "back" || m_life.LastTouch().find("Close") != std::string::npos;
    // A question that follows an attempt to leave is confirmed every second time. Others depend on
    // the player: with m_buysEvery at 3, two are cancelled and the third is confirmed.
    const int confirmEvery = givesUp ? 2 : m_buysEvery;
    if (window == "UISecondConfirmation" && ++m_uses[window] % confirmEvery != 0)
        return press("CancelBtn");
    if (window == "UISecondConfirmation") {
        Things others = things;
        // What remains confirms; if nothing does, PressLeastUsed goes back.
        std::erase_if(others, [](const Thing& thing) { return thing.name == "CancelBtn"; });
        return PressLeastUsed(others), true;
    }
    if (window == "UIMissionList" && m_windowActs < 4) { // the first that can be paid
        Things rows;
        std::ranges::copy_if(things, std::back_inserter(rows),
                             [](const Thing& thing) { return thing.name == "ButtonGet"; });
        // Greatest y first, to bring the rows into the order of the missions. If the third mission
        // is the first that can be paid, the third row is pressed.
        std::ranges::sort(rows, std::greater(), [](const Thing& row) { return row.point.y; });
        const auto& missions = MissionManager::Instance->CurrentMissions();
        const auto payable =
            std::ranges::find_if(missions, [](const auto* one) { return MissionManager::CanPay(*one); });
        if (const auto row = size_t(payable - missions.begin()); row < rows.size())
            return m_life.Press(rows[row]), true;
    }
    // Two attempts, then the usual handling of windows takes over.
    if (window == "UIMissionDetail")
        return m_windowActs < 3 && press("BuildButton") && (m_life.Pass(1), true);
    if (window == "UIChangeName" || window == "UIRestaurantChangeName") {
        // Typed once; later acts only press the button.
        if (m_windowActs == 1)
            MissionPlayer::Type("Fern");
        return press("OKBtn");
    }
    return false;
}

// Among those that were used as rarely, any.
void PlannedPlayer::PressLeastUsed(const Things& things)
{
    if (things.empty())
        return m_life.PressBack();
    Things rarest;
    int uses = std::numeric_limits<int>::max();
    for (const Thing& thing : things) {
        // A thing not seen before starts at 0 and so goes first. For counts of 3, 1 and 1 the list
        // holds the first, is cleared for the second and then takes in the third.
        const int used = m_uses[thing.Path()];
        if (used < uses)
            rarest.clear();
        if (used <= uses)
            rarest.push_back(thing);
        uses = std::min(uses, used);
    }
    const Thing& chosen = rarest[size_t(m_life.random.Range(0, int(rarest.size())))];
    ++m_uses[chosen.Path()];
    m_life.Press(chosen);
}

} // namespace fernhill::tests
