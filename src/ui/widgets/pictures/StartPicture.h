#pragma once

#include "engine/base/time/FrameTime.h"
#include "engine/scene/ClipPlayer.h"
#include "framework/helpers/AppExtensions.h"

namespace fernhill {

// The screens before the town show the same picture. Its windmill goes on turning when one fades into the next.
inline void KeepSailsTurning(Ref<Node> screen)
{
    if (const Ref<ClipPlayer> sails = FindComponent<ClipPlayer>(screen, "Sails"))
        sails->SetTimeOf({}, float(FrameTime()));
}

} // namespace fernhill
