#pragma once

#include "engine/canvas/Install.h"
#include "engine/draw/Install.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Install.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "framework/Engine.h"
#include "ui/Install.h"

#include <gtest/gtest.h>

namespace fernhill {

// A world in which layouts can be built, with named sprites that have no pixels.
class WidgetTest : public testing::Test {
protected:
    explicit WidgetTest(std::initializer_list<const char*> spriteNames = {})
    {
        InstallScene();
        InstallDraw();
        InstallCanvas();
        InstallUi();
        frame.Time().UseVirtualTime(DateTime::Of(2026, 6, 1));
        std::vector<Sprite> sprites;
        for (const char* name : spriteNames)
            sprites.push_back(std::make_shared<SpriteData>(SpriteData{.name = name, .size = {100, 100}}));
        SpriteLibrary::Add("Test", sprites);
    }
    ~WidgetTest() override { SpriteLibrary::Remove("Test"); }

    Node& Build(const std::string& layout) { return NodeTemplate::Build(Value::Parse(layout), world); }

    // One component on a node of its own, with more components or children: Part<T>("T", R"("field": 1)").
    template <class T>
    T& Part(const std::string& type, const std::string& fields = {}, const std::string& more = {})
    {
        const std::string comma = fields.empty() ? "" : ", ";
        return *Build(R"({"name": "Part", "components": [{"type": ")" + type + "\"" + comma + fields + "}]" + more +
                      "}")
                    .Get<T>();
    }

    void Run(double seconds, double step = 0.05)
    {
        for (; seconds > step / 2; seconds -= step)
            frame.Step(step);
    }

    Frame frame;
    World world{frame};
};

} // namespace fernhill
