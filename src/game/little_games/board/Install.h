#pragma once

namespace fernhill {

void InstallLittleBoard(); // its view, its item bar, and the map's button that leads there

} // namespace fernhill
