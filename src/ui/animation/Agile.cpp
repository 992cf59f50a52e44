/*
 * Tells whether the records of an animation contain anything to play, and how long a step takes.
 * Each kind of tween has its own test for being empty, and Valid combines them for a step. The
 * times all go through Longest, which differs only in what it measures.
 */
#include "ui/animation/Agile.h"

namespace fernhill {

namespace {

bool IsNothing(Vec3 v)
{
    return v.Length() < 1e-5f;
}

bool IsWhite(Color c)
{
    return c == Color();
}

// The largest of what `measure` says about the tweens that the step uses.
template <class F>
float Longest(const AnimationData& step, F measure)
{
    float longest = 0;
    // A tween counts only when the step uses it and its table has the record; with none the result
    // stays 0.
    const auto take = [&](bool used, const TweenerData* data) {
        if (used && data)
            longest = std::max(longest, measure(*data));
    };
    take(step.useAlpha, step.alphaData);
    take(step.useColor, step.colorData);
    take(step.usePos, step.posData);
    take(step.useRotation, step.rotateData);
    take(step.useScale, step.scaleData);
    return longest;
}

} // namespace

bool TweenerData_Pos::IsEmpty() const
{
    // Zero vectors mean nothing only for a relative move; for the other types they can be a real
    // place, such as the origin.
    return duration == 0 || (posType == MoveType::MoveToRelativePos && IsNothing(from) && IsNothing(to));
}

bool TweenerData_Scale::IsEmpty() const
{
    return duration == 0 || (scaleType == ScaleType::ScaleToRelativeValue && IsNothing(from) && IsNothing(to));
}

bool TweenerData_Rotation::IsEmpty() const
{
    return duration == 0 || (rotateType == RotateType::RotateToRelativeValue && IsNothing(from) && IsNothing(to));
}

bool TweenerData_Alpha::IsEmpty() const
{
    return duration == 0 || (from == 0 && to == 0);
}

bool TweenerData_Color::IsEmpty() const
{
    return duration == 0 || (IsWhite(from) && IsWhite(to));
}

// A step without a position record is valid as soon as it uses anything: existing tables rely on that.
bool AnimationData::Valid() const
{
    const auto moves = [](const auto* data) { return data && !data->IsEmpty(); };
    if (!usePos && !useScale && !useAlpha && !useRotation && !useColor)
        return false;
    // With a position record of duration 0, an alpha from 0 to 1 in 0.3 seconds still makes the
    // step valid; without any such tween it isn't.
    return !posData || moves(posData) || moves(scaleData) || moves(alphaData) || moves(rotateData) || moves(colorData);
}

float AnimationData::GetMaxPlayTime() const
{
    return Longest(*this, [](const TweenerData& data) { return data.duration; });
}

float AnimationData::GetMaxDelyTime() const
{
    return Longest(*this, [](const TweenerData& data) { return data.dely; });
}

float AnimationData::GetMaxTime(bool skiploop) const
{
    // Delay and duration are added per tween before the largest is taken: 0.5 + 0.2 and 0 + 0.6
    // give 0.7, not 1.1. With skiploop, a loop of 2 seconds after a delay of 0.3 counts as 0.3.
    return Longest(*this, [skiploop](const TweenerData& data) {
        const bool endless = data.type == TweenerData::Style::Loop;
        return data.dely + (skiploop && endless ? 0 : data.duration);
    });
}

const AgileData* Agile::GetData(std::string_view dataName) const
{
    // The first of several steps with the same name wins. The pointer leads into datas and is
    // valid only while that vector stays unchanged.
    for (const AgileData& data : datas) {
        if (data.name == dataName)
            return &data;
    }
    return nullptr;
}

} // namespace fernhill
