#pragma once

#include "engine/base/records/MathFields.h"
#include "engine/base/records/Record.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// The records of the animation tables. A named animation, an agile, is a sequence of steps. A step's name is its key in
// the tables for position, scale, rotation, alpha and colour. The sources are in content/motions.

enum class PosMode : int32_t { Default, AutoScreen };
enum class MoveType : int32_t {
    MoveToRelativePos,
    MoveToTarget,
    MoveToShake,
    MoveToPunch,
    MoveToXYZ,
    MoveToXYZTarget,
    MoveToCircle
};
enum class ScaleType : int32_t {
    ScaleToRelativeValue,
    ScaleToTarget,
    ScaleToShake,
    ScaleToPunch,
    ScaleToEdge,
    ScaleToAbsoluteValue,
    ScaleToXYZ,
    ScaleToXYZTarget
};
enum class RotateType : int32_t {
    RotateToRelativeValue,
    RotateToTarget,
    RotateToShake,
    RotateToPunch,
    RotateToAbsoluteValue,
    RotateToTargetNear,
    RotateToTargetPosition
};
enum class TweenEffectSorting : int32_t { None, Front, Back };
ENUM_NAMES(MoveType, MoveToRelativePos, MoveToTarget, MoveToShake, MoveToPunch, MoveToXYZ, MoveToXYZTarget,
           MoveToCircle)
ENUM_NAMES(ScaleType, ScaleToRelativeValue, ScaleToTarget, ScaleToShake, ScaleToPunch, ScaleToEdge,
           ScaleToAbsoluteValue, ScaleToXYZ, ScaleToXYZTarget)
ENUM_NAMES(RotateType, RotateToRelativeValue, RotateToTarget, RotateToShake, RotateToPunch, RotateToAbsoluteValue,
           RotateToTargetNear, RotateToTargetPosition)

// An effect that comes with a tween.
struct TweenerEffectData {
    std::string effect; // its template; blank = none
    float delay = 0;
    TweenEffectSorting sort = TweenEffectSorting::None;
    bool asChild = false;
    Vec3 scale = Vec3::All(1), offset;
};
RECORD(TweenerEffectData, effect, delay, sort, asChild, scale, offset)

// --- Tweens: what the fields mean depends on the kind; see UIAgileObject_Tweens.cpp.

struct TweenerData {
    enum class Style : int32_t { Once, Loop, PingPong };

    std::string id; // of the steps that use it
    std::vector<CurveKey> curve{{0, 0, 0, 1}, {1, 1, 1, 0}};
    Style type = Style::Once;
    float duration = 0, dely = 0;
    TweenerEffectData effect;
};
RECORD(TweenerData, id, curve, type, duration, dely, effect)

struct TweenerData_Pos : TweenerData {
    bool useCurve = false; // along a curve through curveMoves
    PosMode mode = PosMode::Default;
    std::vector<CurveKey> curve1 = curve; // of the other axis
    MoveType posType = MoveType::MoveToRelativePos;
    Vec3 from, to, curveMoves;

    bool IsEmpty() const;
};
RECORD_OF(TweenerData_Pos, TweenerData, useCurve, mode, curve1, posType, from, to, curveMoves)

struct TweenerData_Scale : TweenerData {
    std::vector<CurveKey> curve1 = curve;
    ScaleType scaleType = ScaleType::ScaleToRelativeValue;
    Vec3 from, to;

    bool IsEmpty() const;
};
RECORD_OF(TweenerData_Scale, TweenerData, curve1, scaleType, from, to)

struct TweenerData_Rotation : TweenerData {
    RotateType rotateType = RotateType::RotateToRelativeValue;
    Vec3 from, to;

    bool IsEmpty() const;
};
RECORD_OF(TweenerData_Rotation, TweenerData, rotateType, from, to)

struct TweenerData_Alpha : TweenerData {
    float from = 0, to = 0;

    bool IsEmpty() const;
};
RECORD_OF(TweenerData_Alpha, TweenerData, from, to)

struct TweenerData_Color : TweenerData {
    Color from, to;
    bool hdr = false; // colours the material

    bool IsEmpty() const;
};
RECORD_OF(TweenerData_Color, TweenerData, from, to, hdr)

// --- Steps

struct AnimationData {
    std::string name;
    std::vector<std::string> endTriggerObj, endTrigger; // nodes, and the agiles to play on them when the step ends
    int endTriggerCount = 0;
    std::vector<std::string> startTriggerObj, startTrigger;
    int startTriggerCount = 0;
    bool usePos = false, useScale = false, useAlpha = false, useRotation = false, useColor = false;

    // The tables' entries of the same name; null where a table has none.
    const TweenerData_Pos* posData = nullptr;
    const TweenerData_Scale* scaleData = nullptr;
    const TweenerData_Alpha* alphaData = nullptr;
    const TweenerData_Rotation* rotateData = nullptr;
    const TweenerData_Color* colorData = nullptr;

    bool Valid() const;
    float GetMaxTime(bool skiploop) const; // both together; an endless one counts its delay at most

    // --- Nobody uses these yet: for an editor that draws a motion's time line.
    float GetMaxPlayTime() const; // seconds, of the longest tween
    float GetMaxDelyTime() const;
};
RECORD(AnimationData, name, endTriggerObj, endTrigger, endTriggerCount, startTriggerObj, startTrigger,
       startTriggerCount, usePos, useScale, useAlpha, useRotation, useColor)

struct AgileData : AnimationData {
    std::string clipName; // played with the tweens

    bool CanPlayPos() const { return usePos && posData; }
    bool CanPlayScale() const { return useScale && scaleData; }
    bool CanPlayRotate() const { return useRotation && rotateData; }
    bool CanPlayAlpha() const { return useAlpha && alphaData; }
    bool CanPlayColor() const { return useColor && colorData; }
};
RECORD_OF(AgileData, AnimationData, clipName)

struct Agile {
    enum class Mode : int32_t { Customer, Window, WindowSub };

    std::string Name, Id;
    int animId = 0;
    Mode type = Mode::Customer;
    std::vector<AgileData> datas;

    // --- Nobody uses this yet: for an editor that opens one step of a motion.
    const AgileData* GetData(std::string_view dataName) const; // none when it has no such step
};
RECORD(Agile, Name, Id, animId, type, datas)

// --- Windows

// Which agiles a window plays: on its root, and on objects inside by their id.
struct UIWindowSchema {
    struct SubSchema {
        std::string objectId, agile;
    };

    std::string objectId, window;
    std::string Show, Hide, Idle, agileSetting;
    std::vector<SubSchema> ShowSubs, HideSubs, IdleSubs;
};
RECORD(UIWindowSchema::SubSchema, objectId, agile)
RECORD(UIWindowSchema, objectId, window, Show, Hide, Idle, agileSetting, ShowSubs, HideSubs, IdleSubs)

// All of them, as they are loaded.
struct AgileTables {
    std::vector<TweenerData_Pos> pos;
    std::vector<TweenerData_Scale> scale;
    std::vector<TweenerData_Rotation> rotate;
    std::vector<TweenerData_Alpha> alpha;
    std::vector<TweenerData_Color> color;
    std::vector<UIWindowSchema> windows;
    std::vector<Agile> agiles;
};

} // namespace fernhill
