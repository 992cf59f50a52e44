#pragma once

namespace fernhill::engine {

// Throws PlayerError when the system has no font at all: no text could be drawn, not even an error message.
void RequireFonts();

} // namespace fernhill::engine
