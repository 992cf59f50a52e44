/*
 * Lets the player try heads and frames on two pages that share one set of cells. SwitchPage sets
 * m_pageType, and Entries, GetSelectId and SetSelectId all follow it, so it must be set before any
 * cell is refreshed. Clicks change only the two selected ids kept here; OnClickSave hands them to
 * SkinManager and saves the game.
 */
#include "game/hud/profile/UIChangeHead.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Tip.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

void UIChangeHead::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonHead->OnClick([this] { SwitchPage(PageType::Head); });
    m_buttonFrame->OnClick([this] { SwitchPage(PageType::Frame); });
    m_buttonSave->OnClick([this] { OnClickSave(); });
    m_cellTemplate->SetActive(false);
}

void UIChangeHead::OnPreShow()
{
    // Starts from the skins in use, which drops picks left unsaved last time. Both ids must be set
    // before SwitchPage, whose cells read them.
    m_selectHeadId = SkinManager::Instance->GetHeadId();
    m_selectFrameId = SkinManager::Instance->GetFrameId();
    SwitchPage(PageType::Head);
}

void UIChangeHead::OnBackKey()
{
    UIWindow::OnBackKey();
    CloseThis();
}

const std::vector<SkinData>& UIChangeHead::Entries() const
{
    return m_pageType == PageType::Head ? SkinManager::Instance->GetHeadList() : SkinManager::Instance->GetFrameList();
}

void UIChangeHead::SetSelectId(int id)
{
    (m_pageType == PageType::Head ? m_selectHeadId : m_selectFrameId) = id;
    RefreshCells();
}

void UIChangeHead::SwitchPage(PageType page)
{
    m_pageType = page;
    const bool showsHeads = page == PageType::Head;
    SetActive(m_buttonHead, !showsHeads);
    m_tabHead->SetActive(showsHeads);
    SetActive(m_buttonFrame, showsHeads);
    m_tabFrame->SetActive(!showsHeads);
    // Cells are added but never removed. With 12 heads and 8 frames there are 12 cells, and
    // RefreshCells hides the last four on the frame page.
    while (m_cells.size() < Entries().size())
        AddCell();
    RefreshCells();
    m_listView->SetNormalizedPosition({0, 1});
}

void UIChangeHead::AddCell()
{
    const size_t index = m_cells.size();
    Node& node = m_cellTemplate->Copy(m_cellTemplate->Parent());
    node.SetName(Format("Cell{0}", int(index)));
    // The click keeps the index, not the entry, since the same cell serves both pages. The deque
    // matters too: growing at the end leaves earlier cells in place, and their children were built
    // with a pointer to the cell.
    AddClickEvent(m_cells.emplace_back(node).button, [this, index] { OnClickCell(index); });
}

void UIChangeHead::RefreshCells()
{
    const bool showsHeads = m_pageType == PageType::Head;
    for (size_t i = 0; i < m_cells.size(); ++i) {
        UICell& cell = m_cells[i];
        cell.node->SetActive(i < Entries().size());
        if (!cell.node->IsActive())
            continue;
        const SkinData& entry = Entries()[i];
        // The half that this page doesn't offer comes from the current pick, so each cell previews
        // the whole avatar.
        cell.avatar.Show(showsHeads ? entry.m_id : m_selectHeadId, showsHeads ? m_selectFrameId : entry.m_id);
        cell.select->SetActive(entry.m_id == GetSelectId());
        cell.lock->SetActive(!entry.m_bGet);
    }
}

void UIChangeHead::OnClickCell(size_t index)
{
    const SkinData& entry = Entries().at(index);
    // An entry not yet owned can't be selected; a click on it at most shows a tip.
    if (entry.m_bGet)
        return SetSelectId(entry.m_id);
    if (const std::string key = SkinManager::Instance->GetFromKey(int(m_pageType), entry.m_id); !key.empty())
        Tip::Show(key);
}

void UIChangeHead::OnClickSave()
{
    SkinManager::Instance->SetHeadId(m_selectHeadId);
    SkinManager::Instance->SetFrameId(m_selectFrameId);
    GameApp::Instance->SaveGame();
    CloseThis();
    Windows().Get<UIResPanel>()->RefreshHead();
    onSaved();
}

} // namespace fernhill
