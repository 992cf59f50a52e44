#pragma once

namespace fernhill {

// Makes the widgets known to layouts. Called by InstallUi.
void InstallWidgets();

} // namespace fernhill
