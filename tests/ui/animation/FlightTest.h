/*
 * Prepares a scene in which flights and effects can be played without the game. The constructor
 * writes a small bundle of prefabs, clips and particle plans into a temporary folder, opens it and
 * adds two animations to the tables. A test may add more, then calls PrepareFlights once and
 * advances everything with Run.
 */
#pragma once

#include "ui/animation/AgileTest.h"

#include "bundles/GameBundleManager.h"
#include "engine/draw/Install.h"
#include "support/TemporaryFolder.h"
#include "ui/animation/AgileGroups.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

// A scene with the layer on which things fly, and effects: "Sparks" for 0.3 s, "Glow" without end, "Wave" a clip.
class FlightTest : public AgileTest {
protected:
    FlightTest()
    {
        InstallDraw();
        ArchiveWriter archive;
        archive.Add("Sparks.particles", R"({"name": "Sparks", "duration": 0.3, "life": [0.1, 0.1], "rate": 50})");
        archive.Add("Glow.particles", R"({"name": "Glow", "loops": true, "rate": 50})");
        archive.Add("Wave.anim", R"({"name": "Wave", "length": 0.3, "tracks": [{"property": "x", "keys": [{}]}]})");
        archive.Add("Sparks.prefab", R"({"name": "Sparks", "components": [{"type": "Particles", "plan": "Sparks"}]})");
        archive.Add("Glow.prefab", R"({"name": "Glow", "components": [{"type": "Particles", "plan": "Glow"}]})");
        archive.Add("Wave.prefab", R"({"name": "Wave", "components": [{"type": "ClipPlayer", "clips": ["Wave"]}]})");
        // The two nodes that carriers are made from: one with a picture, one bare for objects.
        archive.Add("TweenAnimationPanel.prefab", R"({"name": "TweenAnimationPanel", "children": [
            {"name": "AgileSprite", "active": false, "components": [{"type": "SpriteRenderer"}]},
            {"name": "AgileObject", "active": false}]})");
        archive.Write(folder / "resources.bundle");
        // The bundle has to be written before it is opened, hence the optional that is filled
        // here.
        bundles.emplace(world, std::make_unique<LocalBundles>(folder.Path()));

        // This type flies between the points given to MoveFromTo; the record itself names none.
        Add(tables.pos, R"({"id": "Fly", "duration": 0.4, "posType": 1})");
        Add(tables.scale, R"({"id": "Grow", "duration": 0.4, "from": [1, 1, 1], "to": [2, 2, 1]})");
        AddAgile("Fly", {"Fly"});
        AddAgile("Grow", {"Grow"});
        layer.AddChild("AgileCamera").Add<Camera>();
    }

    void PrepareFlights()
    {
        // Moves the tables into the database, so whatever a test adds has to be there before.
        Publish();
        AgileManager::Init().Forget("test");
        // Checked without a frame in between, so Init must have come this far at once. An ASSERT
        // returns from its function, which is why this is not done in the constructor.
        ASSERT_TRUE(AgileManager::agileCamera);
    }

    // As the game does it, some managers twice.
    void Run(int frames = 1)
    {
        // However often the managers are updated, only one Step of time passes, so their results
        // must not depend on the number of calls.
        for (int i = 0; i < frames; ++i) {
            Step();
            AgileManager::Update();
            effects.Update();
            AgileManager::Update();
            effects.Update();
            AnimationExtensions::Update();
        }
    }

    // What is in the air.
    std::vector<Ref<Node>> Carriers() const
    {
        // Carriers whose flight is over are not among them.
        std::vector<Ref<Node>> carriers;
        for (const Ref<UIAgileObject>& object : layer.GetAllInChildren<UIAgileObject>())
            carriers.push_back(object->GetNode());
        return carriers;
    }

    // Declared before the bundles so that it is destroyed after them.
    tests::TemporaryFolder folder;
    std::optional<GameBundleManager> bundles;
    EffectManager effects;
    Node& layer = world.AddRoot("Agile");
};

} // namespace fernhill
