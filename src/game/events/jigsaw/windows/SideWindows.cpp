/*
 * Wires and fills the small windows around the jigsaw screen: an invitation, a list of places that
 * give pieces, the sale of hints and a help page. Buttons are bound in OnCreate, while texts,
 * prices and visibility are read in OnPreShow, so they follow the state at each opening. The hint
 * window has the manager do the buying and then tells the jigsaw screen, if that is shown, to
 * redraw its count.
 */
#include "game/events/jigsaw/windows/SideWindows.h"

#include "framework/states/StateUI.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

// Its place {0} takes the name of the player's character.
std::string WithName(std::string_view key)
{
    return Format(Localization::Get(key), Localization::Get("MainRole_Simple"));
}

} // namespace

// ---- UIPuzzleStart

void UIPuzzleStart::OnCreate()
{
    for (Button* const button : {m_buttonMask.Get(), m_buttonClose.Get()})
        button->OnClick([this] { OnBackKey(); });
    m_buttonPlay->OnClick([this] {
        CloseThis();
        Windows().Show<UIJigsawPuzzle>();
    });
}

void UIPuzzleStart::OnPreShow()
{
    m_textTitle->SetText(WithName("UI_JigsawPuzzle_Title"));
    m_textTip->SetText(WithName("UIPuzzleStart_Tip"));
}

// ---- UIGetMorePuzzle

void UIGetMorePuzzle::OnCreate()
{
    // Play only closes this window, as the mask and the cross do; in UIPuzzleStart it opens the
    // jigsaw screen.
    for (Button* const button : {m_buttonMask.Get(), m_buttonClose.Get(), m_buttonPlay.Get()})
        button->OnClick([this] { OnBackKey(); });
    // The link is looked up and called at the tap, not here, so it uses the HUD's state of that
    // moment.
    m_buttonMission->OnClick([] { HudHub::Instance->links["UIWeekChallenge"]().tap(); });
    m_buttonBattlePass->OnClick([] { HudHub::Instance->links["UIBattlePass"]().tap(); });
    m_buttonLittleGame->OnClick([this] {
        CloseThis();
        // The jigsaw screen has to go as well, since the little game is entered through the board
        // screen; its OnPreHide also brings back the map and the HUD.
        if (const Ref<UIJigsawPuzzle> jigsaw = UIJigsawPuzzle::Shown())
            Windows().Hide(jigsaw);
        BoardScreenHub::Instance->EnterLittleGame();
    });
}

void UIGetMorePuzzle::OnPreShow()
{
    // Asked once, so that the button's visibility and its icons come from the same answer.
    const auto littleGame = BoardScreenHub::Instance->GetLittleGame();
    SetActive(m_buttonMission, HudHub::Instance->links["UIWeekChallenge"]().visible);
    SetActive(m_buttonBattlePass, HudHub::Instance->links["UIBattlePass"]().visible);
    SetActive(m_buttonLittleGame, littleGame.has_value());
    if (littleGame) {
        m_imageLittleGame->SetSprite(littleGame->icon);
        m_imageLittleGameEnergy->SetSprite(littleGame->energyIcon);
        m_textLittleGameEnergy->SetText(ToText(littleGame->energy));
    }
}

// ---- UIGetPuzzleHelp

void UIGetPuzzleHelp::OnCreate()
{
    for (Button* const button : {m_buttonMask.Get(), m_buttonClose.Get()})
        button->OnClick([this] { OnBackKey(); });
    m_buttonBuy->OnClick([this] { OnClickBuy(); });
    m_buttonAds->OnClick(
        [this] { ServicesHub::Instance->ShowAds(JigsawPuzzleManager::AdsPoint, {this, &UIGetPuzzleHelp::OnWatched}); });
}

void UIGetPuzzleHelp::OnPreShow()
{
    const JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    m_textPrice->SetText(ToText(rules.GetHelpCost().price));
    m_textCount->SetText(Format("+{0}", rules.GetHelpCost().count));
    m_textFreeCount->SetText(Format("+{0}", JigsawPuzzleManager::GetAdsHelpCount()));
    SetActive(m_buttonAds, rules.CanGetAdsHelp());
    if (rules.CanGetAdsHelp())
        ServicesHub::Instance->TrackLogicPoint(JigsawPuzzleManager::AdsPoint);
    // OnPreHide clears these flags again; the two calls belong together.
    Windows().Get<UIResPanel>()->HightAll(true, false, true, false);
}

void UIGetPuzzleHelp::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIGetPuzzleHelp::OnClickBuy()
{
    // HelpCost returns false when the diamonds don't suffice. This window then stays open, and the
    // purchase source is set before the shop check, so that it is in place if the shop comes up.
    if (JigsawPuzzleManager::Instance->HelpCost())
        return CloseWithHints();
    GlobalVars::PurchaseSource = JigsawPuzzleManager::AdsPoint;
    ShopPopManager::CheckPop(ShopPopManager::PopPriority::Shop, true);
}

void UIGetPuzzleHelp::OnWatched()
{
    // The hints are added first, because CloseWithHints shows the count that the manager has by
    // then.
    JigsawPuzzleManager::Instance->HelpCostByAds();
    CloseWithHints();
}

void UIGetPuzzleHelp::CloseWithHints()
{
    CloseThis();
    if (const Ref<UIJigsawPuzzle> jigsaw = UIJigsawPuzzle::Shown())
        jigsaw->RefreshHelp();
}

// ---- UIPuzzleHelp

void UIPuzzleHelp::OnCreate()
{
    m_buttonClose->OnClick([this] { OnBackKey(); });
}

void UIPuzzleHelp::OnPreShow()
{
    m_textTitle->SetText(WithName("UI_PuzzleHelp_Title"));
}

} // namespace fernhill
