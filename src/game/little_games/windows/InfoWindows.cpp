/*
 * Fills the start, finish, settlement and help windows of a little game. ThemedWindow::OnPreShow()
 * creates the content and hands it to OnTemplate(), which binds the buttons. InfoWindow then sets
 * title and goals, so its OnPreShow() must run before a subclass touches m_parts. Closing the
 * settlement window does more than the others: it pays the rewards and ends the game.
 */
#include "game/little_games/windows/InfoWindows.h"

#include "framework/states/StateUI.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/map/HudManager.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/windows/LittleGameWindows.h"

namespace fernhill {

namespace {

const NameFamily Titles{NameFamily::Text, "UI_Title_{0}",
                        [] { return NameFamily::Of(LittleGameTheme::All(), &LittleGameTheme::GetName); }};

} // namespace

std::string TitleOf(const LittleGameTheme& theme)
{
    return Localization::Get(Titles(theme.GetName()));
}

// ---- What they share

void InfoWindow::OnTemplate(Ref<Node> content)
{
    m_parts.emplace(content);
    Bind({m_parts->mask, m_parts->close}, {*this, [this] { OnBackKey(); }});
    // OnOk() goes on to OnBackKey() unless overridden, so the settlement's ok button settles the
    // game just as its close button and mask do.
    Bind({m_parts->ok}, {*this, [this] { OnOk(); }});
    Bind({m_parts->help}, [] { LittleGameScreens::Current().PopSub(LittleGameScreens::Window::Help); });
}

void InfoWindow::OnPreShow()
{
    ThemedWindow::OnPreShow();
    m_parts->title->SetText(TitleOf(Game().Theme()));
    m_parts->goals.Fill(GetGoals());
}

std::vector<GameGoal> InfoWindow::GetGoals() const
{
    return GoalsOf(Game());
}

// ---- Start

void GameStartWindow::OnPreShow()
{
    InfoWindow::OnPreShow();
    MapPopManager::Instance->WhenSeen({this, [] { Game().SetPopupToday(true); }});
}

void GameStartWindow::OnOk()
{
    CloseThis();
    // The game may have ended while the window was open, and then there is nothing to enter.
    if (LittleGameManager::Instance->IsActive())
        Game().EnterGame();
}

// ---- Finish

std::vector<GameGoal> GameFinishWindow::GetGoals() const
{
    std::vector<GameGoal> goals = InfoWindow::GetGoals();
    if (Game().Theme().GetKind() == LittleGameTheme::Kind::MergeChain) { // a skipped one may be missing
        for (GameGoal& goal : goals)
            goal.isReached = true;
    }
    return goals;
}

// ---- Settlement

void GameSettlementWindow::OnPreShow()
{
    InfoWindow::OnPreShow();
    const std::vector<MergeReward> rewards = Game().GetSettlementRewards();
    m_parts->rewardBoard->SetActive(!rewards.empty());
    // There are four slots: with two rewards, 0 and 1 are filled and 2 and 3 hidden. A fifth
    // reward would not be shown, yet OnBackKey() still hands over the whole list.
    for (size_t i = 0; i < m_parts->rewards.size(); ++i) {
        if (i < rewards.size())
            m_parts->rewards[i]->Refresh(rewards[i]);
        else
            m_parts->rewards[i]->SetActive(false);
    }
}

// Only this window can end the game, so it is queued again when another one replaces it.
void GameSettlementWindow::OnPreHide()
{
    if (!m_isSettling && Game().IsOver())
        Game().TryPopSettlementWindow();
}

void GameSettlementWindow::OnBackKey()
{
    // Set before CloseThis(), because OnPreHide() would otherwise queue this window again while
    // the game is over.
    m_isSettling = true;
    std::vector<MergeReward> rewards = Game().GetSettlementRewards(); // a gift may have been paid in the meantime
    CloseThis();
    LittleGameManager::Instance->Settlement(std::move(rewards)); // this window is gone now
    if (HudManager::Instance)
        HudManager::Instance->RefreshData();
}

// ---- Help

void GameHelpWindow::OnTemplate(Ref<Node> content)
{
    // Runs again for a new template, so the button is looked up in the new content.
    Bind({GetChildComponent<Button>("m_buttonClose", content)}, {*this, [this] { OnBackKey(); }});
}

} // namespace fernhill
