/*
 * Shows a producer and compares what it makes at its level with what it made one level below.
 * SetData stores the group and level, OnPreShow turns them into a list of share changes, and
 * ShowProducts spreads that list over the cells that OnCreate built. In UINewContainer the first
 * tap lets the cells count to their new shares, and a later tap closes the window.
 */
#include "game/board_ui/windows/UINewContainer.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/attention/Glance.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "ui/effects/NumberEffect.h"

namespace fernhill {

namespace {

constexpr double CountSeconds = 0.5;

} // namespace

void ProducerWindow::SetData(int group, int level)
{
    groupId = group;
    mergeLevel = level;
}

void ProducerWindow::OnCreate()
{
    for (const Child<Node>& row : itemHor) {
        for (int i = 0; i < RowLength; ++i)
            m_cells.emplace_back(Find("Item_" + ToText(i), row));
    }
    closeBtn->OnClick([this] { OnTap(); });
}

void ProducerWindow::OnPreShow()
{
    MapPopManager::Instance->NoSurprise();
    Glance::Instance->Begin();
    const MergeDataManager& items = *MergeDataManager::Instance;
    // Without a config for this group and level, the picture, texts and cells stay as they were
    // and no sound plays.
    const MergeData::ContainerItem* const producer = items.GetContainerConfig(groupId, mergeLevel);
    if (!producer)
        return;
    const std::string icon = items.GetItemIcon(groupId, mergeLevel);
    SetSprite(mainIcon, SpriteLibrary::Find(icon + "_big") ? icon + "_big" : icon);
    m_textName->SetText(ItemName(MergeDataManager::GetMergeId(groupId, mergeLevel)));
    // Merge levels count from 0 but are displayed from 1, so mergeLevel 2 is shown as 3.
    levelText->SetText(Format(Localization::Get("UINewContainer_Level"), mergeLevel + 1));
    effectMidIdle->SetActive(false);

    // At level 0, or when the level below is no producer, the products are compared with an empty
    // list.
    const MergeData::ContainerItem* const below =
        mergeLevel > 0 ? items.GetContainerConfig(groupId, mergeLevel - 1) : nullptr;
    ShowProducts(ProductShares::Changes(below ? below->Makes() : ProductShares::Products(), producer->Makes()));
    GameAudioManager::PlaySound("sound_newcontainertip");
}

void ProducerWindow::OnShowOver()
{
    Glance::Instance->Begin();
    effectMidIdle->SetActive(true);
}

void ProducerWindow::ShowProducts(const std::vector<ProductShares::Change>& changes)
{
    const std::array<size_t, 2> rows = ProductShares::Rows(changes.size());
    auto next = changes.begin();
    for (size_t row = 0; row < rows.size(); ++row) {
        itemHor[row]->SetActive(rows[row] > 0);
        for (size_t i = 0; i < RowLength; ++i) {
            // Cells lie row by row: row 1, column 2 is m_cells[1 * 4 + 2], the seventh cell.
            GenerateItem& cell = m_cells[row * RowLength + i];
            cell.GetObject()->SetActive(i < rows[row]);
            // The iterator moves only for a cell in use, so the two row counts together must not
            // exceed the number of changes.
            if (i < rows[row])
                cell.Refresh(*next++, m_showsShares);
        }
    }
}

void ProducerWindow::OnPreHide()
{
    effectMidIdle->SetActive(false);
    for (GenerateItem& cell : m_cells)
        cell.HideEffect();
}

void ProducerWindow::GenerateItem::Refresh(const ProductShares::Change& shown, bool showsShare)
{
    m_change = shown;
    const bool isNew = shown.before == 0;
    HideEffect();
    ShowItem(icon, shown.mergeId);
    SetSprite(m_uiObject->Get<Image>(), isNew ? "c_newcontainer_inside" : "c_newcontainer_inside_0");
    newTrans->SetActive(isNew);
    upTrans->SetActive(showsShare && shown.before < shown.now);
    downTrans->SetActive(showsShare && shown.before > shown.now);
    normalTrans->SetActive(showsShare && shown.before == shown.now);
    // Starts at the old share, which CountToNewShare later counts up or down. ShareText chooses
    // the label from m_change, so m_change has to be set first.
    ShareText()->SetText(ToText(shown.before));
    if (!showsShare)
        m_uiObject->Rect()->SetSize(Vec2(1, 1) * m_uiObject->Rect()->Size().x); // no room for a number
}

Ref<Label> ProducerWindow::GenerateItem::ShareText() const
{
    // A share going from 20 to 35 uses upText, one going from 35 to 20 uses downText, and an equal
    // one uses normalText.
    return m_change.before < m_change.now ? upText : m_change.before > m_change.now ? downText : normalText;
}

bool ProducerWindow::GenerateItem::CountToNewShare(Completion onCounted)
{
    if (IsVisible() && m_change.before == 0)
        effect->SetActive(true);
    // A hidden or unchanged cell starts no animation. It drops the completion, and false tells
    // OnTap that this cell gives no reason to lock.
    if (!IsVisible() || m_change.before == m_change.now)
        return onCounted.Drop(), false;
    NumberEffect::DONumber(ShareText(), m_change.now, CountSeconds, std::move(onCounted));
    return true;
}

void UINewContainer::OnPreShow()
{
    Clicked = false;
    m_hint->SetActive(true);
    ProducerWindow::OnPreShow();
}

void UINewContainer::OnTap()
{
    bool isCounting = false;
    m_hint->SetActive(false);
    // The exchange returns the old flag, so the cells count only on the first tap of a showing.
    // The |= does not short-circuit, so each cell gets its call even after one has answered true.
    if (!std::exchange(Clicked, true)) {
        for (GenerateItem& cell : m_cells)
            isCounting |= cell.CountToNewShare({this, [this] { UnLockEvent(); }});
    }
    // If no cell has anything to count, even the first tap closes the window.
    isCounting ? LockEvent() : CloseThis();
}

} // namespace fernhill
