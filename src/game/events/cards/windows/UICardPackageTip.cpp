/*
 * Puts one shared tip bubble beside a reward and takes it away again. ShowTip builds the view on
 * first use and reuses it afterwards; each call restarts the time that OnUpdate adds up. A touch
 * and the end of that time both lead to HideTip, which only switches the view off.
 */
#include "game/events/cards/windows/UICardPackageTip.h"

#include "bundles/GameObjectPool.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/text/Localization.h"
#include "game/events/cards/rules/CardSeasonManager.h"

namespace fernhill {

namespace {

constexpr float m_interval = 3; // seconds on show

using RewardType = MergeReward::RewardType;

} // namespace

UICardPackageTip::UICardPackageTip() : Single("重复的单例：UICardPackageTip") {}

// The view's node hangs below UI/PopUp, so it is destroyed here by hand. The checks cover a tip
// that was never shown and a node that has already gone.
UICardPackageTip::~UICardPackageTip()
{
    if (m_view && m_view->GetObject())
        m_view->GetObject()->Destroy();
}

void UICardPackageTip::ShowTip(const MergeReward& reward, const Node& slot, Vec2 offset)
{
    if (!m_view) {
        m_view.emplace(GameObjectPool::Instance->CreatePrefab("UICardPackageTip", World::Current().Find("UI/PopUp")));
        m_touchBegin =
            TouchEventManager::Instance->OnTouchBegin.Subscribe({this, [this](const Finger&) { HideTip(); }});
    }
    m_isShow = true;
    m_elapsed = 0;
    m_view->GetObject()->SetActive(true);
    // Other nodes may have joined UI/PopUp since the view was made, so it moves to the end again.
    m_view->GetObject()->SetAsLastSibling();
    PutBeside(slot, offset);

    const CardSeasonConfig::CardPackage* const package =
        reward.type == RewardType::CardPackage ? CardSeasonManager::Instance->GetCardPackage(reward.cardPackageId)
                                               : nullptr;
    const bool isHint = reward.type == RewardType::PetPuzzle || reward.type == RewardType::Skin;
    m_view->m_panelTip->SetActive(package || isHint);
    m_view->package->SetActive(package);
    m_view->m_textTip->GetNode().SetActive(isHint);
    if (package)
        m_view->m_textCount->SetText("x" + ToText(package->cardCount));
    else if (isHint)
        m_view->m_textTip->SetText(
            Localization::Get(reward.type == RewardType::Skin ? "UI_SkinReward_Tip" : "UI_PetPuzzleReward_Tip"));
}

void UICardPackageTip::PutBeside(const Node& slot, Vec2 offset)
{
    constexpr float Margin = 12; // to the screen's sides
    Node& bubble = *m_view->m_panelTip;
    bubble.SetWorldPosition(slot.WorldPosition());
    // The farthest x on either side of the centre. A view 1080 wide and a bubble 300 wide give
    // (1080 - 300) / 2 - 12 = 378, so a place at 450 is pulled back to 378.
    const float room = (m_view->GetObject()->Rect()->Size().x - bubble.Rect()->Size().x) / 2 - Margin;
    const Vec3 place = bubble.Position() + Vec3(offset.x, offset.y, 0);
    bubble.SetPosition({std::clamp(place.x, -room, room), place.y, 0});
}

void UICardPackageTip::OnUpdate()
{
    if (m_isShow && (m_elapsed += Frame::Current().Time().Delta()) >= m_interval)
        HideTip();
}

void UICardPackageTip::HideTip()
{
    m_isShow = false;
    if (m_view)
        m_view->GetObject()->SetActive(false);
}

} // namespace fernhill
