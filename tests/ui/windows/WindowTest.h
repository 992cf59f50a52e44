/*
 * Sets up what a window needs to live in a test: a scene, a bundle written to a temporary folder,
 * short animations, input and the manager itself. The constructor turns short layout texts into
 * prefabs, writes them into the bundle and steps until it is loaded, so a test can create its
 * windows at once. Tests then call Step or Run to move time, and read the errors that were logged
 * on the way.
 */
#pragma once

#include "bundles/GameBundleManager.h"
#include "bundles/GameObjectPool.h"
#include "engine/canvas/Install.h"
#include "engine/scene/Install.h"
#include "engine/scene/World.h"
#include "support/TemporaryFolder.h"
#include "ui/Install.h"
#include "ui/animation/AgileDB.h"
#include "ui/windows/UIWindow.h"
#include "ui/windows/UIWindowAnimation.h"

#include <gtest/gtest.h>

namespace fernhill {

using WindowState = UIWindowManager::UIWindowState;
using WindowMode = UIWindowManager::WindowMode;

// A scene with the usual places for windows, and a bundle with the layouts that a test brings. Windows take 0.2 s to
// show and to hide.
class WindowTest : public testing::Test {
protected:
    // The members are already built when this body runs. The source of bundles knows just the
    // folder, so the file has to be written before LoadBundle.
    explicit WindowTest(std::initializer_list<const char*> layouts = {})
    {
        InstallScene();
        InstallCanvas();
        InstallUi();
        Log::SetSink([this](LogLevel level, std::string_view tag, std::string_view text) {
            if (level == LogLevel::Error)
                errors.push_back(std::string(tag) + ": " + std::string(text));
        });

        Node& ui = world.AddRoot("UI");
        ui.AddChild("PopUp");
        ui.AddChild("Normal");

        ArchiveWriter archive;
        for (const std::string layout : layouts)
            archive.Add(layout.substr(0, layout.find('.')) + ".prefab", Layout(layout));
        archive.Write(folder.Path() / "windows.bundle");
        GameBundleManager::LoadBundle("windows").Start();
        while (!GameBundleManager::HasLoaded("windows"))
            Step();
    }
    // The sink writes into `errors` through `this`, so it has to go before the members do.
    ~WindowTest() override { Log::SetSink(nullptr); }

    // "UIShop.BtnBuy.BtnClose" is a window with two buttons.
    static std::string Layout(const std::string& names)
    {
        std::vector<std::string> parts = Split(names, '.');
        std::string children;
        // The first part names the window itself, so buttons start at 1, and a comma comes before
        // each button but the first.
        for (size_t i = 1; i < parts.size(); ++i)
            children += (i > 1 ? R"(, {"name": ")" : R"({"name": ")") + parts[i] +
                        R"(", "rect": {}, "components": [{"type": "Button"}]})";
        return R"({"name": ")" + parts[0] +
               R"(", "rect": {}, "components": [{"type": "UIWindowAnimation", "UseDefaultAnimation": true}], "children": [)" +
               children + "]}";
    }

    static AgileTables Animations()
    {
        AgileTables tables;
        // The start is 1.5 less the end: Show grows from 0.5 to 1, and Hide shrinks from 1 to 0.5.
        for (const auto& [name, size] : {std::pair("Show", 1.0f), std::pair("Hide", 0.5f)}) {
            TweenerData_Scale scale;
            scale.id = name;
            scale.duration = 0.2f;
            scale.scaleType = ScaleType::ScaleToAbsoluteValue;
            scale.from = Vec3::All(1.5f - size);
            scale.to = Vec3::All(size);
            tables.scale.push_back(scale);

            Agile agile;
            agile.Name = name;
            agile.datas.emplace_back().name = name;
            agile.datas[0].useScale = true;
            tables.agiles.push_back(agile);
        }
        UIWindowSchema schema;
        // Sets the default and the schema to one name; windows with UseDefaultAnimation find their
        // animations through it.
        schema.objectId = UIWindowAnimation::DefaultAnimation = "Test";
        schema.Show = "Show";
        schema.Hide = "Hide";
        tables.windows.push_back(schema);
        return tables;
    }

    void Step(double seconds = 0.05)
    {
        // Time moves first, so that bundles and windows see the new frame.
        frame.Step(seconds);
        GameBundleManager::Update();
        if (UIWindowManager::Instance)
            UIWindowManager::Instance->Update();
    }
    void Run(double seconds)
    {
        // 0.4 seconds are about eight frames, twice the length of an animation.
        for (; seconds > 0; seconds -= 0.05)
            Step();
    }

    // Built from top to bottom and destroyed in reverse: the manager goes before the animations,
    // bundles and world that it works with, and the folder goes last.
    tests::TemporaryFolder folder;
    std::vector<std::string> errors;
    Frame frame;
    World world{frame};
    Input input{frame};
    TouchRouter touches{world, input};
    GameBundleManager bundles{world, std::make_unique<LocalBundles>(folder.Path())};
    AgileDB animations{Animations()};
    UIWindowManager windows{world};
};

} // namespace fernhill
