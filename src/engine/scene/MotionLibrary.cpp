/*
 * Holds one shelf per kind of asset for the whole program, each built on its first use, so callers
 * don't depend on the order in which statics are initialised.
 */
#include "engine/scene/MotionLibrary.h"

#include "engine/scene/Animator.h"
#include "engine/scene/Particles.h"

namespace fernhill::engine {

Shelf<Clip>& MotionLibrary::Clips()
{
    static Shelf<Clip> clips;
    return clips;
}

Shelf<AnimatorPlan>& MotionLibrary::Plans()
{
    static Shelf<AnimatorPlan> plans;
    return plans;
}

Shelf<ParticlePlan>& MotionLibrary::Particles()
{
    static Shelf<ParticlePlan> particles;
    return particles;
}

} // namespace fernhill::engine
