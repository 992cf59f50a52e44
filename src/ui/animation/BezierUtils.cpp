/*
 * Computes points on quadratic curves and on circles; the methods keep no state.
 */
#include "ui/animation/BezierUtils.h"

namespace fernhill {

Vec3 BezierUtils::CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2)
{
    // The weights add up to 1: at t = 0.25 they are 0.5625, 0.375 and 0.0625.
    return p0 * ((1 - t) * (1 - t)) + p1 * (2 * (1 - t) * t) + p2 * (t * t);
}

std::vector<Vec3> BezierUtils::GetBeizerList(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint, int segmentNum)
{
    std::vector<Vec3> points;
    // Four segments give t = 0.25, 0.5, 0.75 and 1; a count below 1 gives no points.
    for (int i = 1; i <= segmentNum; ++i)
        points.push_back(CalculateCubicBezierPoint(float(i) / float(segmentNum), startPoint, controlPoint, endPoint));
    return points;
}

Vec3 BezierUtils::GetBeizerCenter(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint)
{
    return CalculateCubicBezierPoint(0.5f, startPoint, controlPoint, endPoint);
}

std::vector<Vec3> BezierUtils::GetCirclePoint(Vec2 localPos, float defaultAngle, float circleDir, float r,
                                              int circleCount, Vec3& circlePoint)
{
    const auto at = [r](float degrees) {
        const float angle = degrees * 0.0174532925f;
        return Vec3(std::cos(angle), std::sin(angle)) * r;
    };
    const float start = 360 - defaultAngle;
    // Places the centre so that the first point is localPos. circleDir also scales the radius, so
    // it must be 1 or -1.
    circlePoint = Vec3(localPos) - at(start) * circleDir;
    std::vector<Vec3> points;
    // One turn gives 37 points, the last meeting the first.
    for (int degrees = 0; degrees <= std::abs(circleCount) * 360; degrees += 10)
        points.push_back(circlePoint + at(start + float(degrees) * circleDir) * circleDir);
    return points;
}

} // namespace fernhill
