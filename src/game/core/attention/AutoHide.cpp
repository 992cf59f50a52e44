/*
 * Keeps a shared set of hiding conditions and switches nodes by it. The per-frame update begins or
 * ends each condition from the current state, and only a real change of the set raises the signal
 * on which the nodes check their own lists again.
 */
#include "game/core/attention/AutoHide.h"

#include "framework/app/GameApp.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

void AutoHideManager::BeginCondition(Condition condition)
{
    if (m_conditions.insert(condition).second)
        OnConditionChange();
}

void AutoHideManager::EndCondition(Condition condition)
{
    if (m_conditions.erase(condition) > 0)
        OnConditionChange();
}

void AutoHideManager::Update()
{
    const auto follow = [](Condition condition, bool holds) {
        holds ? BeginCondition(condition) : EndCondition(condition);
    };
    follow(Condition::LowDevice, GameApp::Instance->IsLowDevice());
    follow(Condition::PopWindow, bool(UIWindowManager::Instance->CurrentPop()));
}

void AutoHideObject::OnCreate()
{
    m_changes = AutoHideManager::OnConditionChange.Subscribe({this, &AutoHideObject::OnConditionChange});
    // Conditions that already hold raise no signal for a new node, so it has to look once by
    // itself.
    OnConditionChange();
}

void AutoHideObject::OnConditionChange()
{
    // With an empty list none_of is true, so the node stays on.
    GetNode().SetActive(std::ranges::none_of(HideConditions, &AutoHideManager::HasCondition));
}

} // namespace fernhill
