#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace fernhill::engine {

// A canvas of 1000 x 2000 units on a screen of as many pixels, and fingers to touch it with.
class CanvasTest : public testing::Test {
protected:
    using Phase = Finger::Phase;

    CanvasTest()
    {
        world.Motion();
        world.SetScreenSize({1000, 2000});
        Node& eye = world.AddRoot("Camera");
        eye.SetPosition({300, 70, 0}); // interfaces hang on their camera, wherever that stands
        camera = eye.Add<Camera>();
        camera->SetHalfHeight(1000);
        canvas = MakeCanvas("UI");
    }

    Ref<Canvas> MakeCanvas(std::string name)
    {
        Canvas& made = world.AddRoot(std::move(name)).Add<Canvas>();
        made.SetReferenceSize({1000, 2000});
        return made;
    }

    // A rectangle whose lower left corner and size are given in the units of its parent, counted from there.
    static Node& Add(Node& parent, std::string name, Box box)
    {
        Node& node = parent.AddChild(std::move(name));
        RectTransform& rect = node.Add<RectTransform>();
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetSizeDelta(box.Size());
        rect.SetAnchoredPosition({box.x, box.y});
        return node;
    }
    static Node& AddImage(Node& parent, std::string name, Box box)
    {
        Node& node = Add(parent, std::move(name), box);
        node.Add<Image>();
        return node;
    }
    Node& Root() { return canvas->GetNode(); }

    void Step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i)
            frame.Step(0.02);
    }
    void Finger1(Phase phase, Vec2 at, int finger = 0)
    {
        input.PushFinger(finger, phase, at);
        Step();
    }
    void Tap(Vec2 at)
    {
        Finger1(Phase::Began, at);
        Finger1(Phase::Ended, at);
    }
    // Moves evenly, then lifts.
    void Drag(Vec2 from, Vec2 to, int steps = 5, int rest = 0)
    {
        Finger1(Phase::Began, from);
        for (int i = 1; i <= steps; ++i)
            Finger1(Phase::Moved, Lerp(from, to, float(i) / float(steps)));
        Step(rest);
        Finger1(Phase::Ended, to);
    }

    Frame frame;
    World world{frame};
    Input input{frame};
    TouchRouter router{world, input};
    Ref<Camera> camera;
    Ref<Canvas> canvas;
};

} // namespace fernhill::engine
