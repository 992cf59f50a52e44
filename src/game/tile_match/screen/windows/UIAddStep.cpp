/*
 * Sells a continue when the stage offers one, and keeps paying apart from acting. A paid click
 * only sets m_addStep and closes the window; OnHideOver then clears the flag and calls MireoLogic.
 * Until then OnUpdate closes the window as soon as the offer lapses, and the back key, the mask
 * and the give-up button all lead to UIGiveUp.
 */
#include "game/tile_match/screen/windows/UIAddStep.h"

#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/screen/windows/TileShop.h"
#include "game/tile_match/screen/windows/UIGiveUp.h"
#include "game/tile_match/stages/GameUitil.h"

namespace fernhill {

void UIAddStep::OnCreate()
{
    m_continueBtn->OnClick([this] { OnClickContinue(); });
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_giveUpBtn->OnClick([this] { OnBackKey(); });
}

void UIAddStep::OnPreShow()
{
    m_cost->SetText(ToText(TileMatchManager::Instance->GetContinueCost()));
    m_continueText->SetText(Format(Localization::Get("UI_Button_Remove_Tile"), GetMoveTilesCount()));
    Windows().Get<UIResPanel>()->HightAll(true, false, true, false);
    if (MireoLogic::Instance)
        ShowTray(MireoLogic::Instance->Tray());
}

void UIAddStep::ShowTray(const TileTray& tray)
{
    const std::vector<int> colors = tray.VisibleOrder();
    m_trayTiles[m_trayTiles.size() - 1]->SetActive(colors.size() > TileTray::Slots);
    for (size_t i = 0; i < colors.size(); ++i) {
        const size_t lifted = m_liftedFaces.size();
        // The visible order fills the lifted faces first and then the tray from its start: with
        // three lifted faces, index 3 goes to tray face 0. Both rows together need a face for each
        // colour.
        const Child<Image>& face = i < lifted ? m_liftedFaces[i] : m_trayFaces[i - lifted];
        face->SetSprite(GameUitil::GetBlockIconStr(colors[i]));
    }
}

void UIAddStep::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIAddStep::OnHideOver()
{
    // The exchange clears the flag, so one payment continues the stage once and a later unpaid
    // hide does nothing.
    if (std::exchange(m_addStep, false) && MireoLogic::Instance)
        MireoLogic::Instance->Continue();
}

// Closes when the offer is over: an advert that ends meanwhile opens the eighth slot, and the stage continues.
void UIAddStep::OnUpdate()
{
    const bool isOffered = !MireoLogic::Instance || MireoLogic::Instance->IsContinueOffered();
    // A paid window is closing already and must not be closed twice.
    if (!isOffered && !m_addStep)
        CloseThis();
}

void UIAddStep::OnBackKey()
{
    if (!m_addStep)
        Windows().PopSub(Windows().Get<UIGiveUp>());
}

void UIAddStep::OnClickContinue()
{
    if (m_addStep)
        return;
    if (!MireoLogic::Instance->IsContinueOffered()) // an advert has opened the eighth slot meanwhile
        return CloseThis();
    // When the payment fails, the shop opens as a sub-pop-up and this offer stays unpaid.
    if (!MireoLogic::Instance->PayContinue())
        return TileShop::Open(true);
    m_addStep = true;
    CloseThis();
}

int UIAddStep::GetMoveTilesCount()
{
    return MireoLogic::ContinueTiles;
}

} // namespace fernhill
