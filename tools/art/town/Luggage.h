#pragma once

#include "art/Canvas.h"

namespace fernhill::art {

// Each stands on 0, 0.
void DrawSuitcase(Canvas& canvas, double width, Colour leather);
void DrawLuggageHeap(Canvas& canvas);
void DrawBrassBed(Canvas& canvas);

} // namespace fernhill::art
