#pragma once

#include "framework/Engine.h"

namespace fernhill {

// Keeps a second copy of the game out of the save folder. The system lifts the lock when the process ends.
class SaveFolderLock {
public:
    SaveFolderLock(); // throws PlayerError when another copy holds it or the folder can't be opened
    ~SaveFolderLock();
    SaveFolderLock(const SaveFolderLock&) = delete;
    SaveFolderLock& operator=(const SaveFolderLock&) = delete;

private:
    int m_folder = -1;
};

} // namespace fernhill
