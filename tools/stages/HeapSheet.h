#pragma once

#include "content/stages/StageBook.h"

namespace fernhill::content {

// Draws the figures of these stages side by side into a PNG, with covered tiles dimmed as in the game.
void DrawHeapSheet(std::span<const AuthoredStage> stages, const std::filesystem::path& file);

} // namespace fernhill::content
