#include "game/city/map/camera/Glide.h"

namespace fernhill {

namespace {

constexpr float Step = 0.001f;

} // namespace

void Glide::Start(Vec2 velocity)
{
    const float v = velocity.Length();
    isAcceleration = v > 0 && std::isfinite(v);
    if (!isAcceleration)
        return;
    speedVec = velocity / v;
    t = 0.13f * std::pow(v, 0.25f);
    k = std::pow(v, 0.1f) * DragRate;
    n = (std::sqrt(v * v * t * t + 4 * v * k * t) - v * t) / (2 * v);
    m = k / (t + n);
    x = m_unusedTime = 0;
}

Vec2 Glide::Advance(float seconds)
{
    float way = 0;
    for (m_unusedTime += seconds; isAcceleration && m_unusedTime >= Step; m_unusedTime -= Step) {
        x += Step;
        way += std::max(k / (x + n) - m, 0.f) * Step;
        isAcceleration = x < t;
    }
    return speedVec * way;
}

} // namespace fernhill
