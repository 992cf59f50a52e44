#include "engine/draw/Install.h"

#include "engine/draw/ParticleRenderer.h"
#include "engine/draw/PictureProperties.h"

namespace fernhill::engine {

void InstallDraw()
{
    RegisterComponent<ParticleRenderer>("ParticleRenderer");
    RegisterComponent<SortingGroup>("SortingGroup");
    RegisterComponent<SpriteRenderer>("SpriteRenderer");

    RegisterColor<SpriteRenderer>();
    RegisterFrames<SpriteRenderer>();
}

} // namespace fernhill::engine
