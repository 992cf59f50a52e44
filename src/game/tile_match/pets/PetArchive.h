#pragma once

#include "game/tile_match/stages/StageData.h"

namespace fernhill {

// One unlocked pet.
struct PetItemArchive {
    int id = 0;
    int level = 0;             // from 0; the player sees one more
    int exp = 0;               // within the level
    bool isNew = false;        // until the player first enters its stages
    bool waitPopUnlock = true; // its announcement is still due
    int stageId = 1;           // its next stage
    StageArchive stage;        // in progress; none while its `stageId` is -1
    std::vector<int> claimedLevels;
};
RECORD(PetItemArchive, id, level, exp, isNew, waitPopUnlock, stageId, stage, claimedLevels)

struct PetArchive {
    int currentPetId = 1;
    std::vector<PetItemArchive> items; // in the order they were unlocked

    const PetItemArchive* GetPetArchive(int id) const; // null for a locked pet
    PetItemArchive* GetPetArchive(int id);
    void AddPetArchive(int id) { items.push_back({.id = id, .isNew = true}); }
};
RECORD(PetArchive, currentPetId, items)

} // namespace fernhill
