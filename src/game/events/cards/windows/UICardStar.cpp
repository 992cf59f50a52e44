/*
 * Sells reward boxes for stars. OnCreate wraps the box nodes and binds their clicks to an index,
 * which also finds the price and rewards in CardSeasonManager. A purchase takes the stars, credits
 * the rewards and then shows them. Tips open with a click on an icon and close with the next
 * touch, through a subscription held from OnPreShow to OnPreHide.
 */
#include "game/events/cards/windows/UICardStar.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {
constexpr int MostColumns = 4;
} // namespace

void UICardStar::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    for (int i = 0; i < int(m_boxNodes.size()); ++i) {
        const UIBoxItem& box = m_uiBoxes.emplace_back(m_boxNodes[size_t(i)]);
        AddClickEvent(box.m_buttonEnable, {this, [this, i] { OnClickBox(i); }});
        // Bound to the same handler, so that a tap without enough stars still gets an answer, the
        // tip in OnClickBox.
        AddClickEvent(box.m_buttonDisable, {this, [this, i] { OnClickBox(i); }});
        AddClickEvent(box.m_buttonIcon, {this, [this, i] { OnClickIcon(i); }});
    }
}

void UICardStar::OnPreShow()
{
    UI::OnPreShow();
    m_textStar->SetText(Format(Localization::Get("UI_CardStarCount"), CardSeasonManager::Instance->GetStar()));
    for (int i = 0; i < int(m_uiBoxes.size()); ++i)
        Refresh(i);
    HideRewardTip();
    m_touchBegin =
        TouchEventManager::Instance->OnTouchBegin.Subscribe({this, [this](const Finger&) { HideRewardTip(); }});
}

void UICardStar::OnPreHide()
{
    UI::OnPreHide();
    // Gives up the subscription, so touches elsewhere don't reach a hidden window.
    m_touchBegin = {};
}

void UICardStar::Refresh(int index)
{
    const UIBoxItem& item = m_uiBoxes[size_t(index)];
    const CardSeasonConfig::CardBox* const box = CardSeasonManager::Instance->GetCardBox(index);
    // A node without a box is switched off. The click handlers rely on this, as they use the
    // result of GetCardBox without a null check.
    item.GetObject()->SetActive(box);
    if (!box)
        return;
    const bool isEnough = CardSeasonManager::Instance->IsEnoughStar(box->price);
    SetActive(item.m_buttonEnable, isEnough);
    SetActive(item.m_buttonDisable, !isEnough);
    (isEnough ? item.m_textPriceEnable : item.m_textPriceDisable)->SetText(ToText(box->price));
    SetSprite(item.picture, box->rewards.GetIconStr());
}

void UICardStar::OnClickBox(int index)
{
    CardSeasonManager& cards = *CardSeasonManager::Instance;
    const CardSeasonConfig::CardBox& box = *cards.GetCardBox(index);
    if (!cards.IsEnoughStar(box.price))
        return Tip::Show("UI_CardStarNotEnough");
    cards.ConsumeStar(box.price);
    box.rewards.Accept("CardBox_" + ToText(index));
    GameRewardManager::Instance->BoxId(box.rewards.iconId).Show(WindowMode::Pop);
    ShuShuSDK::Track_CardBox(box.boxId);
}

void UICardStar::OnClickIcon(int index)
{
    const UIBoxItem& item = m_uiBoxes[size_t(index)];
    const MergeRewards& rewards = CardSeasonManager::Instance->GetCardBox(index)->rewards;
    ShowRewards(item.m_rewardItems, rewards);
    // Three rewards give three columns; six are held to MostColumns, 4, and so wrap into a second
    // row.
    item.grid->SetColumns(std::min(int(rewards.mergeRewards.size()), MostColumns));
    item.m_panelTip->SetActive(true);
}

void UICardStar::HideRewardTip()
{
    for (const UIBoxItem& item : m_uiBoxes)
        item.m_panelTip->SetActive(false);
}

} // namespace fernhill
