/*
 * Lists what a tap could reach at this moment. Things goes through the active windows, the town's
 * buttons and the dialogue, and AddThingsOf keeps the controls and triggers whose centre passes
 * IsReachable. That check asks the canvas what really lies at the point, so things behind another
 * window drop out without any knowledge of the order of windows.
 */
#include "life/Screen.h"

#include "engine/canvas/Controls.h"
#include "game/core/player/GlobalVars.h"
#include "game/story/dialogue/MapUIDialog.h"
#include "ui/windows/TouchTrigger.h"
#include "ui/windows/UIWindow.h"

namespace fernhill::tests::screen {

namespace {

// A tap goes to the nearest control above the part that it hits.
bool IsReachable(const Node& node, Vec2 point)
{
    const Vec2 size = World::Current().ScreenSize();
    if (point.x < 0 || point.y < 0 || point.x > size.x || point.y > size.y)
        return false;
    // Climbs from the part that was hit. A button's label leads up to the button, which is found;
    // another control on the way would take the tap first. The node is compared before that test,
    // since it is itself a control or trigger.
    for (Ref<Node> hit = Canvas::At(World::Current(), point); hit; hit = hit->Parent()) {
        if (hit.Get() == &node)
            return true;
        if (hit->Get<Control>() || hit->Get<TouchTrigger>())
            return false;
    }
    return false;
}

void AddThingsOf(const std::string& window, Node& root, bool isOfPopUp, std::vector<Thing>& things)
{
    const auto add = [&](Node& node) {
        const Vec2 point = Canvas::OnScreen(node).Center();
        if (IsReachable(node, point))
            things.push_back({window, node.Name(), point, node, isOfPopUp});
    };
    for (const Ref<Control>& control : root.GetAllInChildren<Control>()) {
        if (control->IsInteractable())
            add(control->GetNode());
    }
    for (const Ref<TouchTrigger>& trigger : root.GetAllInChildren<TouchTrigger>())
        add(trigger->GetNode());
}

} // namespace

std::vector<Thing> Things()
{
    std::vector<Thing> things;
    // Early in the start there is no window manager yet, and so nothing to touch.
    if (!UIWindowManager::Instance)
        return things;
    for (const auto& window : UIWindowManager::Instance->GetUIWindows()) {
        if (window->Activite() && window->transform)
            AddThingsOf(window->Name(), *window->transform, !window->IsHud(), things);
    }
    if (GlobalVars::uiHudRenderNode) {
        if (const Ref<Node> hud = GlobalVars::uiHudRenderNode->FindPath("UIHud"))
            AddThingsOf("UIHud", *hud, false, things);
    }
    if (MapUIDialog::Instance)
        AddThingsOf("MapUIDialog", MapUIDialog::Instance->GetNode(), true, things);
    return things;
}

} // namespace fernhill::tests::screen
