/*
 * Keeps the bingo entry in the board's order row in step with the event. Refresh builds the card
 * when the event is active, shows or hides it, and fills in progress and reward; Update renews
 * just the countdown. The static methods serve other windows too: one opens the right bingo
 * window, the other refreshes the board and this entry.
 */
#include "game/events/bingo/UIBingoTaskItem.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/util/NameFamily.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingo.h"
#include "game/events/bingo/UIBingoSelectGroup.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

namespace {

// Turns a skin id into its prefab name, so id 2 gives "UIBingoTaskItem_Skin2". The function lists
// the ids of the configured skins, so a new skin there needs a prefab of that name.
const NameFamily Templates{NameFamily::Template, "UIBingoTaskItem_Skin{0}", [] {
                               return NameFamily::Of(BingoConfig::Instance->skins, &BingoConfig::BingoSkin::skinId);
                           }};

} // namespace

struct UIBingoTaskItem::Card : UIBase {
    using UIBase::UIBase;
    Child<Button> m_buttonBingo{this, "m_buttonBingo"};
    Child<Label> m_textTime{this, "m_textTime"}, m_textProgress{this, "m_textProgress"};
    Child<Image> m_imageProgress{this, "m_imageProgress"}, m_imageReward{this, "m_imageReward"};
};

UIBingoTaskItem::UIBingoTaskItem(UIMergeTop& window) : m_window(window) {}
UIBingoTaskItem::~UIBingoTaskItem() = default;

void UIBingoTaskItem::OnClickBingo()
{
    if (BingoManager::Instance->IsBeginBingo())
        Windows().Pop<UIBingo>();
    else
        Windows().Pop<UIBingoSelectGroup>();
}

void UIBingoTaskItem::RefreshBoard()
{
    // Can be called away from the board, where MergeLogic may not exist at all.
    if (!MergeLogic::Instance || !MergeLogic::Instance->IsPlaying())
        return;
    MergeLogic::Instance->RefreshArea();
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->RefreshEntry("Bingo");
}

Ref<Node> UIBingoTaskItem::GetTransform() const
{
    // Null until the event has been active once, so callers must expect an entry without a node.
    return m_card ? m_card->GetObject() : nullptr;
}

void UIBingoTaskItem::Refresh()
{
    const BingoManager& bingo = *BingoManager::Instance;
    // Read before Init and SetActive can change it; the comparison below needs the old state to
    // see whether the entry came or went.
    const bool isShown = m_card && m_card->IsVisible();
    // An inactive event builds nothing, but a card from before is kept and only hidden.
    if (bingo.IsActive())
        Init();
    if (!m_card)
        return;
    m_card->GetObject()->SetActive(bingo.IsActive());
    // The row is sorted again only when the entry appears or disappears, not on each progress
    // change.
    if (isShown != bingo.IsActive())
        m_window.TrySortItem();
    if (!bingo.IsActive())
        return;
    m_card->m_imageProgress->SetFillAmount(bingo.GetProgress());
    m_card->m_textProgress->SetText(bingo.GetProgressStr());
    SetSprite(m_card->m_imageReward, bingo.GetProgressRewardIcon());
    // Sets the countdown at once, so a card that has just appeared doesn't show the prefab's text.
    Update();
}

void UIBingoTaskItem::Init()
{
    const int skinId = BingoManager::Instance->GetSkinId();
    // The same skin keeps its card, which makes Init cheap to call on each Refresh.
    if (m_skinId == skinId)
        return;
    GameObjectPool& pool = State::StateObjectPool::Current();
    // The old node is handed back before m_card is replaced, since the card holds the way to it.
    if (m_card)
        pool.FreeToDispose(m_card->GetObject());
    m_skinId = skinId;
    m_card = std::make_unique<Card>(pool.CreatePrefab(Templates(skinId), m_window.Content()));
    m_card->m_buttonBingo->SetListener(&OnClickBingo);
}

void UIBingoTaskItem::Update()
{
    if (m_card && m_card->IsVisible())
        m_card->m_textTime->SetText(BingoManager::Instance->GetCountdownStr());
}

} // namespace fernhill
