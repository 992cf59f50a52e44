/*
 * Lets googletest print vectors and boxes in failures, and moves a frame on by a tenth of a second
 * at a time.
 */
#pragma once

#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace fernhill::engine {

inline void PrintTo(const Vec2& v, std::ostream* out)
{
    *out << v.x << ", " << v.y;
}
inline void PrintTo(const Vec3& v, std::ostream* out)
{
    *out << v.x << ", " << v.y << ", " << v.z;
}
inline void PrintTo(const Box& b, std::ostream* out)
{
    *out << b.x << ", " << b.y << ": " << b.width << " x " << b.height;
}

// A world that tests step by hand.
class SceneTest : public testing::Test {
protected:
    void Step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i)
            frame.Step(0.1);
    }

    // Declared before the world, which is built from it.
    Frame frame;
    World world{frame};
};

} // namespace fernhill::engine
