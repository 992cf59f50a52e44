/*
 * Hides a node while at least one of its HideConditions holds, checking once on creation and again
 * whenever the manager reports a change.
 */
#include "game/core/AutoHide.h"

namespace fernhill {

void AutoHideManager::BeginCondition(Condition condition)
{
    // Conditions are not counted: beginning one twice reports it once, and a single end lifts it.
    if (m_conditions.insert(condition).second)
        OnConditionChange();
}

void AutoHideManager::EndCondition(Condition condition)
{
    if (m_conditions.erase(condition) > 0)
        OnConditionChange();
}

void AutoHideObject::OnCreate()
{
    m_changes = AutoHideManager::OnConditionChange.Subscribe({this, &AutoHideObject::OnConditionChange});
    OnConditionChange();
}

void AutoHideObject::OnConditionChange()
{
    GetNode().SetActive(std::ranges::none_of(HideConditions, &AutoHideManager::HasCondition));
}

} // namespace fernhill
