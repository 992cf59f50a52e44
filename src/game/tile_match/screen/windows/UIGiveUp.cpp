/*
 * Confirms giving up: three of the buttons only close the window, while giveUpBtn ends the stage
 * through MireoLogic and plays the refund effect.
 */
#include "game/tile_match/screen/windows/UIGiveUp.h"

#include "framework/states/StateUI.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/rules/TileMatchManager.h"

namespace fernhill {

void UIGiveUp::OnCreate()
{
    for (Button* const button : {underBtn.Get(), buttonClose.Get(), continueBtn.Get()})
        button->OnClick([this] { OnBackKey(); });
    giveUpBtn->OnClick([this] { OnClickSure(); });
}

void UIGiveUp::OnPreShow()
{
    m_textCoin->SetText(ToText(TileMatchManager::Instance->GetReturnCoins()));
}

void UIGiveUp::OnClickSure()
{
    // Read before GiveUp, so the effect shows the amount from before the stage ended.
    const int refund = TileMatchManager::Instance->GetReturnCoins();
    // Without a stage, or when GiveUp returns false, no refund is shown.
    if (!MireoLogic::Instance || !MireoLogic::Instance->GiveUp())
        return CloseThis();
    Windows().ClearWindowStack(); // the continue offer must not come back
    CloseThis();
    Windows().Get<UIResPanel>()->PlayCollectEffect(m_imageCoin, MergeReward::RewardType::TileCoin, refund);
}

} // namespace fernhill
