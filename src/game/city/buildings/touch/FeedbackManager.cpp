/*
 * Loads a reaction prefab for a role and destroys the one it replaces, while a repeated request
 * for the running one changes nothing.
 */
#include "game/city/buildings/touch/FeedbackManager.h"

#include "game/city/map/MapGlobal.h"
#include "game/core/util/Util.h"

namespace fernhill {

void FeedbackManager::OnFeedback(const std::string& name, const std::string& role)
{
    Feedback& feedback = current[role];
    if (feedback.fsm && feedback.name == name)
        return;
    feedback.Clear();
    feedback = {Util::LoadPrefabAtParent("Map/Feedback/" + name, MapGlobal::fsmParent), name};
    // The entry stays without a node after a failed load, so the same request tries again next
    // time.
    if (!feedback.fsm)
        return;
    Log::Trace("Role", Format("{0} add feedback {1})", role, name));
    feedback.fsm->SetName("Feedback_" + feedback.fsm->Name());
}

void FeedbackManager::ClearFeedback()
{
    for (auto& [role, feedback] : std::exchange(current, {}))
        feedback.Clear();
}

void FeedbackManager::Feedback::Clear()
{
    if (fsm)
        fsm->Destroy();
}

} // namespace fernhill
