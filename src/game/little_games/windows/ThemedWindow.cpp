/*
 * Fills an empty window with the template that the live game's theme names, and replaces it when
 * that name changes. Subclasses receive a new template through OnTemplate(), after the countdown
 * label has been looked up.
 */
#include "game/little_games/windows/ThemedWindow.h"

#include "framework/states/StateObjectPool.h"
#include "game/little_games/game/LittleGameManager.h"

namespace fernhill {

LittleGameCtrl& ThemedWindow::Game()
{
    return LittleGameManager::Instance->Live();
}

void ThemedWindow::OnPreShow()
{
    const std::string name = (Game().Theme().*m_template)();
    if (m_theme && m_theme->Name() == name)
        return;
    GameObjectPool& pool = State::StateObjectPool::Current();
    if (m_theme)
        pool.FreeToDispose(m_theme);
    m_theme = pool.CreatePrefab(name, transform);
    if (!m_theme)
        throw GameError(Name() + ": there is no template " + name);
    // The next OnPreShow() compares this name to decide whether the content can stay.
    m_theme->SetName(name);
    m_countdown = GetChildComponent<Label>("m_textCountdown", m_theme);
    OnTemplate(m_theme);
}

void ThemedWindow::OnUpdate()
{
    // The label is null if the template has none.
    if (m_countdown && LittleGameManager::Instance->IsActive())
        m_countdown->SetText(Game().GetCountdownStr());
}

void ThemedWindow::Bind(const std::vector<Ref<Button>>& buttons, Callback<> action)
{
    for (const Ref<Button>& button : buttons)
        AddClickEvent(button, action);
}

} // namespace fernhill
