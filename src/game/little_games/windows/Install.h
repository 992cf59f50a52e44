#pragma once

namespace fernhill {

void InstallLittleGameWindows();

} // namespace fernhill
