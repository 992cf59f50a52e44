#include "engine/scene/Install.h"

#include "engine/scene/Animator.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Particles.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

void InstallScene()
{
    RegisterComponent<Animator>("Animator");
    RegisterComponent<Camera>("Camera");
    RegisterComponent<ClipPlayer>("ClipPlayer");
    RegisterComponent<Particles>("Particles");
    RegisterComponent<RectTransform>("RectTransform");
}

} // namespace fernhill::engine
