#include "content/stories/Stories.h"
#include "content/town/Town.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

// Scenes on the shipped maps, in a chapter of one mission that leaves the town's bridge a ruin.
TEST(Scenes, WhatWouldFreezeOrLookWrongIsRefusedWithItsLine)
{
    const std::filesystem::path shipped = FERNHILL_ROOT "/content";
    Names names;
    const Atlases atlases(shipped / "art", shipped / "../tools/art", names);
    const Town town(shipped, atlases, names);
    names.Add("animation", "talk");

    const tests::TemporaryFolder folder;
    std::filesystem::copy(shipped / "town", folder / "town");
    std::filesystem::create_directories(folder / "stories/tale");
    std::ofstream(folder / "stories/1.yaml")
        << "{chapter: 1, title: One, missions: {1-1: {title: A, hint: a, stars: 1, restore: Bakery}}}";
    std::ofstream(folder / "stories/tale/cast.yaml")
        << "{Rosa: {role: Baker}, Bram: {role: Butler, rounds: {1-1: [Jetty talk]}}}";

    const std::pair<std::string, std::string> cases[] = {
        {"here: Rosa, Rosa sad talk: Hello, walk: Rosa to Inn", ""},
        {"here: Rosa, walk: Rosa to Station", "there is no route to 'Station' in step 1-1"},
        {"here: Bram", "there is no route to 'Jetty' in step 1-1"}, // afterwards, to his round
        {"here: Rosa, RoleMove: {role: Baker, target: [900, 900], isRouting: true}",
         "there is no route to '[900,900]' in step 1-1"},
        {"here: Rosa, change, RoleMove: {role: Baker, target: [900, 900]}", ""},
        {"here: Bram, leave: Bram", ""},
        {"walk: Rosa Rosa", "'Baker' walks twice at once"},
        {"walk: Rose", "'Rose' is not in the cast"},
        {"Rosa: Hello", "'Rosa' is not in this scene yet"},
        {"here: Rosa, Rosa cross: Hello", "'cross' is neither a mood nor a clip"},
        {"dance: Rosa", "there is no beat 'dance'"},
        {"FsmDialogList: {roleL1: Baker}", "nothing closes this dialogue box"},
        {"FsmDialogList: {}, here: Rosa, Rosa: Hello", "the dialogue box is still open"},
    };
    for (const auto& [beats, message] : cases) {
        std::ofstream(folder / "stories/tale/1.yaml") << "1-1-1: [" << beats << "]";
        std::string refusal;
        try {
            Names known = names;
            Stories(folder.Path(), std::bind_front(&Town::Walks, &town), known);
        } catch (const engine::GameError& error) {
            refusal = error.what();
        }
        EXPECT_EQ(refusal, message.empty() ? "" : "tale/1.yaml:1: " + message) << beats;
    }
}

} // namespace
} // namespace fernhill::content
