#pragma once

namespace fernhill::engine {

void InstallDraw();

} // namespace fernhill::engine
