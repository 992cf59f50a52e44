#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/wiring/Instance.h"
#include "ui/animation/UIAgileObject.h"

#include <array>

namespace fernhill {

// Animated hand hints on a board, at world positions. A new hint replaces an older one of its kind and drops that one's
// completion.
class FingerManager final : public Single<FingerManager>, public Object {
public:
    void PlayFingerDrag(Vec3 from, Vec3 to, Completion onComplete);
    void PlayClickFinger(Vec3 startPos, Completion onComplete);
    void PlayDoubleClickFinger(Vec3 startPos, Completion onComplete);
    void HideAllFinger(); // runs their completions

private:
    enum Hint { Drag, Click, DoubleClick, Count };
    UIAgileObject& Show(Hint hint, Vec3 place, Completion onComplete);

    std::array<Ref<Node>, Count> m_fingers; // created lazily
};

} // namespace fernhill
