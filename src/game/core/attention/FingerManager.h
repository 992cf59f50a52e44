#pragma once

#include "engine/base/Completion.h"
#include "framework/wiring/Instance.h"
#include "ui/animation/UIAgileObject.h"

#include <array>

namespace fernhill {

// Shows the player with a moving hand what to do on a board; places are in the world. A new hint takes the place of an
// older one of its kind, and who waited for that is forgotten.
class FingerManager final : public Single<FingerManager>, public Object {
public:
    void PlayFingerDrag(Vec3 from, Vec3 to, Completion onComplete);
    void PlayClickFinger(Vec3 startPos, Completion onComplete);
    void PlayDoubleClickFinger(Vec3 startPos, Completion onComplete);
    void HideAllFinger(); // they count as over

private:
    enum Hint { Drag, Click, DoubleClick, Count };
    UIAgileObject& Show(Hint hint, Vec3 place, Completion onComplete);

    std::array<Ref<Node>, Count> m_fingers; // made when first needed
};

} // namespace fernhill
