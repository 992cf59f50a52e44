#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// Keeps at most one running reaction script a role: what somebody does when the player taps a building.
class FeedbackManager final : public Single<FeedbackManager> {
public:
    void OnFeedback(const std::string& name, const std::string& role); // the same script keeps running
    void ClearFeedback();

private:
    struct Feedback {
        Ref<Node> fsm;
        std::string name;

        void Clear();
    };

    std::map<std::string, Feedback> current; // by role
};

// Names the reaction to a tap on the building part beside it.
class BuildingFeedback final : public Component {
public:
    void OnFeedback() const { FeedbackManager::Instance->OnFeedback(fsmName, role); }

private:
    COMPONENT(BuildingFeedback, Component, fsmName, role)

    std::string fsmName, role;
};

} // namespace fernhill
