/*
 * Writes the balance into the label on its own node, through a localized text. It also listens for
 * successful purchases, because OnEnable alone would leave the old amount standing.
 */
#include "game/shop/store/PurseText.h"

#include "engine/canvas/Graphic.h"
#include "game/core/text/Localization.h"
#include "services/purchase/GamePurchase.h"
#include "services/purchase/PocketMoney.h"

namespace fernhill {

void PurseText::OnCreate()
{
    GamePurchase::Instance->OnAfterBuySuccess.Add({*this, [this](const GamePurchase::PurchaseOrder&) { Refresh(); }});
}

void PurseText::Refresh() const
{
    GetNode().Get<Label>()->SetText(
        Format(Localization::Get("Shop_Purse"), PocketMoney::TextOf(PocketMoney::Balance())));
}

} // namespace fernhill
