#pragma once

namespace fernhill {

// Registers the widgets for layouts. Called by InstallUi.
void InstallWidgets();

} // namespace fernhill
