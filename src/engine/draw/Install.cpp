/*
 * Registers the drawing components by name, then the colour and frame properties, which are set up
 * for SpriteRenderer alone. The names are the strings given here, independent of the C++ types.
 */
#include "engine/draw/Install.h"

#include "engine/draw/ParticleRenderer.h"
#include "engine/draw/PictureProperties.h"
#include "engine/draw/ThriftyView.h"

namespace fernhill::engine {

void InstallDraw()
{
    RegisterComponent<ParticleRenderer>("ParticleRenderer");
    RegisterComponent<SortingGroup>("SortingGroup");
    RegisterComponent<SpriteRenderer>("SpriteRenderer");
    RegisterComponent<ThriftyView>("ThriftyView");

    RegisterColor<SpriteRenderer>();
    RegisterFrames<SpriteRenderer>();
}

} // namespace fernhill::engine
