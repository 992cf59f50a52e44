/*
 * Takes a curtain through closing, waiting and opening. It opens once the closing clip has ended
 * and Hide has been called, whichever comes last. The node is destroyed after the opening clip,
 * and that lowers the loading flag which Show raised.
 */
#include "game/core/screens/UILoadingGame.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

Ref<UILoadingGame> UILoadingGame::Show()
{
    const Ref<Node> curtain =
        GameBundleManagerExtensions::GetInstantiatePrefab("UILoadingGame", GlobalVars::uiNormalRenderNode);
    if (!curtain)
        throw GameError("There is no layout \"UILoadingGame\"");
    GlobalVars::IsLoading = true;
    return curtain->Get<UILoadingGame>();
}

void UILoadingGame::OnStart()
{
    GameAudioManager::PlaySound("sound_swtichboard");
    m_down->Play("CurtainDownClose");
    m_up->OnAllComplete({*this, [this] {
                             DoLoad();
                             m_isClosed = true;
                             // Hide came during the closing and left the opening to this handler.
                             if (m_isHidden)
                                 Open();
                         }});
    m_up->Play("CurtainUpClose");
}

void UILoadingGame::Hide()
{
    // The exchange makes repeated calls harmless: only the first can open the curtain.
    if (!std::exchange(m_isHidden, true) && m_isClosed)
        Open();
}

void UILoadingGame::Open()
{
    m_down->Play("CurtainDownOpen");
    m_up->OnAllComplete({*this, [this] { DoRelease(); }});
    m_up->Play("CurtainUpOpen");
}

void UILoadingGame::OnDestroy()
{
    GlobalVars::IsLoading = false;
}

} // namespace fernhill
