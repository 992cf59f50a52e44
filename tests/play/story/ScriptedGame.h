#pragma once

#include "engine/scene/Template.h"
#include "game/city/map/MapGlobal.h"
#include "game/story/runtime/Script.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {

// The game on its map, for tests that run a few story actions of their own.
class ScriptedGame : public testing::Test {
protected:
    explicit ScriptedGame(Game::Pictures pictures = Game::NoPictures) : game(pictures) { game.RunToMap(); }

    // One state for each text, which holds actions as JSON with single quotes. The last state is "End".
    static Ref<Script> Start(const std::vector<std::string>& steps)
    {
        std::string states;
        for (size_t i = 0; i < steps.size(); ++i) {
            const std::string next = i + 1 < steps.size() ? ToText(i + 1) : "End";
            states +=
                "{'name': '" + ToText(i) + "', 'actions': [" + steps[i] + "], 'on': {'finished': '" + next + "'}},";
        }
        const std::string tree =
            "{'name': 'Test', 'components': [{'type': 'Script', 'plan': {'states': [" + states + "{'name': 'End'}]}}]}";
        return NodeTemplate::Build(Value::Parse(Replace(tree, "'", "\"")), *MapGlobal::fsmParent).Get<Script>();
    }

    Game game;
    MissionPlayer player{game};
};

} // namespace fernhill::tests
