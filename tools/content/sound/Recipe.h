#pragma once

#include "content/Source.h"
#include "content/sound/Stereo.h"

namespace fernhill::content {

// Sounds a recipe of content/sounds: a few notes, on instruments or of soft tones and filtered noise, in a small room.
// The first lines of common.yaml explain how one is written.
Stereo SoundRecipe(const std::string& name, const Source& recipe);

} // namespace fernhill::content
