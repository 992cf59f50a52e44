/*
 * Opens and closes the two developer panels and fills each with a DevRowList for its own sections.
 * The rows are built once in OnCreate; OnPreShow then has them read the game's state again.
 */
#include "game/develop/DevPanels.h"

#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "game/core/states/MapState.h"

namespace fernhill {

using enum DevelopHub::Section;

void UIDevelop::Open()
{
    if (GameApp::DevelopMode())
        Windows().Pop<UIDevelop>();
}

void UIDevelop::FollowTabKey()
{
    if (!GameApp::DevelopMode() || !MapState::LoadMapOver())
        return;
    const Ref<TouchRouter> touches = TouchRouter::Of(World::Current());
    if (!touches || !touches->GetInput().IsPressed(Key::Tab))
        return;
    // Tab acts on the current window. With none, the panel opens; a developer panel closes; over
    // another window the panel is added, unless UIDevelop is already active, which would put it
    // there twice.
    const Ref<UIWindow> current = Windows().CurrentPop();
    if (!current)
        Open();
    else if (dynamic_cast<UIDevelop*>(current.Get()) || dynamic_cast<UITest*>(current.Get()))
        Windows().ClosePop();
    else if (!Windows().IsActive<UIDevelop>())
        Windows().PopSub<UIDevelop>(); // the covered window comes back: a story may be waiting for it
}

void UIDevelop::OnCreate()
{
    m_buttonClose->OnClick({this, &UIDevelop::OnBackKey});
    const auto sections = {Player, Missions, Board, Features, Ranking, Adverts, Data, Diagnostics, Unused};
    // The list keeps references to this window and to `m_parts`, which is declared before `m_rows`
    // and so outlives it.
    m_rows.emplace(*this, m_parts, sections,
                   [this](Ref<Button> button, Callback<> run) { AddClickEvent(button, run); });
}

void UITest::ShowOrHideUITest()
{
    if (Windows().IsActive<UITest>())
        Windows().ClosePop();
    else
        Windows().Pop<UITest>();
}

void UITest::OnCreate()
{
    m_closeBtn->OnClick({this, &UITest::OnBackKey});
    const auto sections = {Missions, Map, Car, Switches};
    m_rows.emplace(*this, m_parts, sections,
                   [this](Ref<Button> button, Callback<> run) { AddClickEvent(button, run); });
}

void UITest::OnPreShow()
{
    UI::OnPreShow();
    m_rows->Refresh();
}

} // namespace fernhill
