/*
 * Creates the pet card of the order row on demand and keeps its picture, progress and red dot
 * current. Refresh drives it: the first call that finds pets active and their bundle loaded builds
 * the card, and later calls update it. Until then the getters return null or a default position
 * and the tip methods do nothing, so callers need not ask whether the card exists.
 */
#include "game/tile_match/pets/UIPetTaskItem.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/tile_match/pets/PetFrame.h"
#include "game/tile_match/pets/UIPetInfo.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

struct UIPetTaskItem::Card : UIBase {
    using UIBase::UIBase;

    PetFrame frame{this, "m_imageIcon"};
    Child<Button> m_buttonPet{this, "m_buttonPet"};
    Child<Node> m_redDot{this, "ImageRedDot"}, m_panelTip{this, "m_panelTip"};
    Child<Label> m_textTileCoin{this, "m_textTileCoin"};
};

UIPetTaskItem::UIPetTaskItem(UIMergeTop& window) : m_window(window) {}
UIPetTaskItem::~UIPetTaskItem() = default;

void UIPetTaskItem::RefreshPet()
{
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->RefreshEntry("Pet");
}

Ref<Node> UIPetTaskItem::GetTransform() const
{
    return m_card ? m_card->GetObject() : nullptr;
}

void UIPetTaskItem::Refresh()
{
    const PetManager& pets = *PetManager::Instance;
    // A card that has been built stays: when pets are no longer active, ShowEntry below is told so
    // and the card is kept for later.
    if (!m_card && pets.IsActive() && GameBundleManager::HasLoaded(PetManager::Bundle))
        Build();
    if (!m_card)
        return;
    m_window.ShowEntry(*m_card->GetObject(), pets.IsActive());
    m_card->frame.Show(pets.GetPetIcon(), pets.GetPetInfo(), Localization::Get("UIPet_Level"));
    RefreshRedDot();
}

void UIPetTaskItem::Build()
{
    m_card =
        std::make_unique<Card>(State::StateObjectPool::Current().CreatePrefab("UIPetTaskItem", m_window.Content()));
    m_card->m_buttonPet->SetListener([] { Windows().Pop<UIPetInfo>(); });
    m_card->m_panelTip->SetActive(false);
    // The listener uses m_card unchecked, so it must be added after the card is made.
    PetManager::Instance->AddRedDotListener({*this, [this](int count) { m_card->m_redDot->SetActive(count > 0); }},
                                            {"Pet"});
    m_window.TrySortItem();
}

void UIPetTaskItem::RefreshRedDot()
{
    m_card->m_redDot->SetActive(PetManager::Instance->GetRedDotCount({"Pet"}) > 0);
}

Vec3 UIPetTaskItem::GetIconPos() const
{
    return m_card ? m_card->frame.BarText().GetNode().WorldPosition() : Vec3();
}

Ref<Node> UIPetTaskItem::GetObj() const
{
    return m_card ? Ref<Node>(m_card->frame.Head().GetNode()) : nullptr;
}

void UIPetTaskItem::ShowTip()
{
    if (!m_card)
        return;
    m_card->m_textTileCoin->SetText(ToText(LocalUser::Current()->TileCoin()));
    m_card->m_panelTip->SetActive(true);
    // Lights the dot whatever the count is; HideTip goes back to the counted state.
    m_card->m_redDot->SetActive(true);
}

void UIPetTaskItem::HideTip()
{
    if (!m_card)
        return;
    m_card->m_panelTip->SetActive(false);
    RefreshRedDot();
}

} // namespace fernhill
