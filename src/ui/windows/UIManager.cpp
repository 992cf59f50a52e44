/*
 * Looks up the interface's root nodes once and keeps the map's own windows in two lists: a stack,
 * whose last entry is the top, and the windows shown beside it. Push tells the old top that it is
 * covered, adds the new window and raises OnPush. Pop takes nothing off this stack but has
 * UIWindowManager close its pop-up; entries leave through ReleaseAll, ReleaseNotTop and
 * ForceDestory.
 */
#include "ui/windows/UIManager.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/World.h"
#include "framework/platform/GameAudioManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

UIManager::UIManager() : Single("重复的单例:UImanager")
{
    const World& world = World::Current();
    m_uguiParent = world.Find("UIRoot");
    m_uiPopUp0 = world.Find("PopUpMatchWidth");
    m_uguiTips = world.Find("TipsRoot");
    m_uguiWaiting = world.Find("WaitingRoot");
    if (const Ref<Node> camera = world.Find("UICamera"))
        m_uguiCameraUI = camera->Get<Camera>();
}

void UIManager::SetUICSInMap()
{
    const Ref<Canvas> canvas = m_uiPopUp0->Get<Canvas>();
    canvas->SetReferenceSize(canvas->ReferenceSize(), 0);
}

// No fixed camera size: the board would be cut off on screens of other proportions.
void UIManager::SetUICSInGame()
{
    ScreenAdaption::Instance->RefreshScreen();
}

Ref<UI> UIManager::Named(const Windows& windows, std::string_view name)
{
    // Empty references are skipped. Among equal names the earliest entry wins, which on the stack
    // is the lowest.
    const auto found = std::ranges::find_if(windows, [&](const Ref<UI>& ui) { return ui && ui->GetName() == name; });
    return found == windows.end() ? nullptr : *found;
}

Ref<UI> UIManager::GetUI(std::string_view name) const
{
    const Ref<UI> stacked = Named(m_uiStatck, name);
    return stacked ? stacked : Named(m_showUI, name);
}

void UIManager::Push(Ref<UI> ui)
{
    if (m_isNeedQuit)
        return;
    // Has to come before push_back, or GetTop would return the new window.
    if (const Ref<UI> top = GetTop())
        top->OnHide();
    m_uiStatck.push_back(ui);
    OnPush();
    GameAudioManager::PlaySound("26UIIn");
}

void UIManager::Pop()
{
    UIWindowManager::Instance->ClosePop();
}

void UIManager::PopIfName(std::string_view name)
{
    const Ref<UI> top = GetTop();
    if (!m_isNeedQuit && top && top->GetName() == name)
        Pop();
}

void UIManager::CloseAll()
{
    ReleaseNotTop();
    Pop();
}

void UIManager::ReleaseNotTop()
{
    // Of the windows A, B and C just C stays, and Close isn't called on the others. The stack must
    // not be empty, since end() - 1 needs an element.
    if (!m_uiStatck.empty())
        m_uiStatck.erase(m_uiStatck.begin(), m_uiStatck.end() - 1);
}

void UIManager::ForceDestory(std::string_view name)
{
    const Ref<UI> ui = GetUI(name);
    if (!ui)
        return;
    ui->Close();
    // Searched after Close, which may change the stack itself and would invalidate an earlier
    // iterator. A window found beside the stack stays in m_showUI.
    if (const auto stacked = std::ranges::find(m_uiStatck, ui); stacked != m_uiStatck.end())
        m_uiStatck.erase(stacked);
}

void UIManager::ShowUI(Ref<UI> ui)
{
    if (std::ranges::find(m_showUI, ui) == m_showUI.end())
        m_showUI.push_back(ui);
}

} // namespace fernhill
