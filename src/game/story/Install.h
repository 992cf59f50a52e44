#pragma once

namespace fernhill {

void InstallStory();

} // namespace fernhill
