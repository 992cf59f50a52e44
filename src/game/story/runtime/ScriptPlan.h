#pragma once

#include "engine/base/records/Record.h"
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

// A script as the content compiler writes it, shared by all copies of its template:
//
//     {"variables": {"done": false},
//      "states": [{"name": "Wait", "actions": [{"action": "Wait", "time": 1, "at": "stories/1.yaml:7: "}],
//                  "on": {"finished": "Next"}}, ...]}
//
// The first state is the start state.
struct ScriptPlan {
    static constexpr std::string_view Finished = "finished"; // the event of a state whose actions have all finished

    struct State {
        std::string name;
        std::vector<Value> actions;
        std::map<std::string, size_t, std::less<>> transitions; // from an event to the index of a state
    };

    ScriptVariables variables; // with their first values
    std::vector<State> states;

    // Tries every action once. Mistakes are logged with file and line, which fails the content check, and left out.
    static ScriptPlan Read(const Value& json);
    void Check() const; // the costlier checks of all actions, once the content is loaded; logged in the same way
};

class ScriptPlanKind final : public CustomKind {
public:
    void Write(JsonWriter& out, const void*) const override { out.None(); }
    bool Read(const Value& json, void* plan, RecordContext*) const override;
    void Copy(void* to, const void* from, RecordContext*) const override;
};

} // namespace fernhill

template <>
struct fernhill::engine::CustomKindOf<std::shared_ptr<const fernhill::ScriptPlan>> {
    static constexpr ScriptPlanKind kind{};
};
