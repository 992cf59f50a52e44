#pragma once

#include "art/people/Folk.h"

namespace fernhill::art {

// The parrot, in the units of the townsfolk and with their joints, so that it can play all their clips.
void DrawParrotCrest(Canvas& canvas, const Townsperson& parrot);
void DrawParrotHead(Canvas& canvas, const Townsperson& parrot, Mood mood);
void DrawParrotBody(Canvas& canvas, const Townsperson& parrot);
void DrawParrotNape(Canvas& canvas, const Townsperson& parrot);
void DrawParrotBack(Canvas& canvas, const Townsperson& parrot);
void DrawParrotWing(Canvas& canvas, const Townsperson& parrot);
void DrawParrotLeg(Canvas& canvas, const Townsperson& parrot);
void DrawParrotFoot(Canvas& canvas, const Townsperson& parrot);

void DrawParrotBust(Canvas& canvas, const Townsperson& parrot, Mood mood);
void DrawSpeakingParrot(Canvas& canvas, const Townsperson& parrot, Mood mood, double tilt, const Framed& inFrame);

} // namespace fernhill::art
