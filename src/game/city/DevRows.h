#pragma once

#include "game/core/app/hubs/DevelopHub.h"

namespace fernhill {

void AddCityDevRows();

// The chapter and major step typed into a developer panel, where the jump and the automatic test lead.
struct DevMissionTarget {
    static std::vector<DevRow::Field> Fields();

    // Refuses a step that no table knows, and a town that is covered by a board or busy with a story.
    explicit DevMissionTarget(const DevInput& input);

    int chapter, step;
};

} // namespace fernhill
