/*
 * Ties component classes to the text names that layouts use for them, so a name here has to stay
 * as it is while layouts contain it, even when its class is renamed.
 */
#include "engine/scene/Install.h"

#include "engine/scene/Animator.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Particles.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

void InstallScene()
{
    RegisterComponent<Animator>("Animator");
    RegisterComponent<BoxCollider>("BoxCollider");
    RegisterComponent<Camera>("Camera");
    RegisterComponent<ClipPlayer>("ClipPlayer");
    RegisterComponent<Particles>("Particles");
    RegisterComponent<PolygonCollider>("PolygonCollider");
    RegisterComponent<RectTransform>("RectTransform");
}

} // namespace fernhill::engine
