/*
 * Turns a progress or a time into a value, either by a named ease or by a keyed curve. The named
 * eases share one table of ease-in functions, and the other two variants of a family are computed
 * from its entry by flipping time and result. The keyed form finds the two keys around the time
 * and blends their values and slopes.
 */
#include "engine/scene/Tween.h"

#include <numbers>

namespace fernhill::engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float OutBounce(float t)
{
    constexpr float Height = 7.5625f, Width = 2.75f;
    // Picks the parabola that t falls into. At t = 0.5, between 0.36 and 0.73, middle is 1.5 and
    // floor 0.75, so the result is 7.5625 * 0.045 * 0.045 + 0.75, about 0.766.
    const float middle = t < 1 / Width ? 0 : t < 2 / Width ? 1.5f : t < 2.5f / Width ? 2.25f : 2.625f;
    const float floor = t < 1 / Width ? 0 : t < 2 / Width ? 0.75f : t < 2.5f / Width ? 0.9375f : 0.984375f;
    t -= middle / Width;
    return Height * t * t + floor;
}

// The ease-in curve of each family, in the order of the enum; ease-out and ease-in-out are mirrored from it.
using SettingOff = float (*)(float t);
constexpr SettingOff Families[] = {
    [](float t) { return 1 - std::cos(t * Pi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return 1 - OutBounce(1 - t); },
};

} // namespace

float Evaluate(Ease ease, float t)
{
    // The ends are exact here, which the curves alone don't give: the exp2 one starts at 2^-10,
    // not at 0.
    if (ease == Ease::Linear || t <= 0 || t >= 1)
        return std::clamp(t, 0.0f, 1.0f);
    // Enum value 5 gives place 4: family 1, t * t, as ease-out. At t = 0.5 that is 1 - 0.25 =
    // 0.75.
    const int place = int(ease) - 1;
    const SettingOff in = Families[place / 3];
    switch (place % 3) {
    case 0: return in(t);
    case 1: return 1 - in(1 - t);
    default: return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

float Evaluate(std::span<const CurveKey> keys, float time)
{
    if (keys.empty())
        return 0;
    // Needs keys sorted by time. The key found is strictly later than the time and the one before
    // it is not, so the width below is never 0, even with two keys at one time.
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float at, const CurveKey& key) { return at < key.time; });
    if (next == keys.begin())
        return next->value;
    const CurveKey& a = *(next - 1);
    if (next == keys.end())
        return a.value;

    const CurveKey& b = *next;
    const float width = b.time - a.time;
    const float t = (time - a.time) / width, t2 = t * t, t3 = t2 * t;
    // A cubic Hermite blend. The slopes are per unit of time while t runs from 0 to 1, hence the
    // factor width.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * width * a.outSlope + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * width * b.inSlope;
}

} // namespace fernhill::engine
