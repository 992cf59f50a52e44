#pragma once

#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace fernhill::engine {

// A world that tests step by hand.
class SceneTest : public testing::Test {
protected:
    void Step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i)
            frame.Step(0.1);
    }

    Frame frame;
    World world{frame};
};

} // namespace fernhill::engine
