#pragma once

#include "engine/canvas/Graphic.h"

#include <string>
#include <vector>

namespace fernhill {

class HeadlessGame;

// The labels whose text is larger than their box, even after shrinking, one line each. A text without placeholders is
// measured in every language.
std::string OverflowingTexts(const std::vector<engine::Ref<engine::Label>>& labels);

// The labels with letters too small to be read on a landscape screen of 768 pixels in height, one line each; an
// upright screen has none.
std::string SmallPrint(const std::vector<engine::Ref<engine::Label>>& labels);

// Those of all windows' layouts in the current language, with every part shown. Needs all bundles.
std::string OverflowingWindows(HeadlessGame& game);

} // namespace fernhill
