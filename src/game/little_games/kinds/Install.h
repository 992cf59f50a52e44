#pragma once

namespace fernhill {

void InstallLittleGameKinds(); // their rules, without windows

} // namespace fernhill
