#pragma once

#include "engine/base/values/Math.h"
#include "framework/Engine.h"

#include <vector>

namespace fernhill {

// Points on curves and circles, for flights.
class BezierUtils {
public:
    // The quadratic Bezier curve from p0 to p2 with control point p1; t from 0 to 1.
    static Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2);

    // Without the start, with the end.
    static std::vector<Vec3> GetBeizerList(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint, int segmentNum);

    // Every 10 degrees on full turns that begin at localPos. circleDir: 1 = counter-clockwise, -1 = clockwise.
    static std::vector<Vec3> GetCirclePoint(Vec2 localPos, float defaultAngle, float circleDir, float r,
                                            int circleCount, Vec3& circlePoint);

    // --- Nobody uses this yet: for flights that meet in the middle of their curve.
    static Vec3 GetBeizerCenter(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint);
};

} // namespace fernhill
