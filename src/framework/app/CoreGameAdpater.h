#pragma once

#include "engine/base/tasks/Routine.h"
#include "framework/Engine.h"

namespace fernhill {

// A level-based game that a host application can load, start, save and leave: synchronously, as a routine or as a task.
class ICoreGame {
public:
    virtual ~ICoreGame() = default;

    virtual void LoadGameSync() = 0;
    virtual void SatrtGameSync() = 0;
    virtual void SaveGameSync() = 0;
    virtual void ExitGameSync() = 0;

    virtual Routine LoadGameCoroutine() = 0;
    virtual Routine SatrtGameCoroutine() = 0;
    virtual Routine SaveGameCoroutine() = 0;
    virtual Routine ExitGameCoroutine() = 0;

    virtual Task<> LoadGameAsync() = 0;
    virtual Task<> SatrtGameAsync() = 0;
    virtual Task<> SaveGameAsync() = 0;
    virtual Task<> ExitGameAsync() = 0;
};

// The host's callbacks for such a game. All are optional.
class CoreGameAdpater {
public:
    virtual ~CoreGameAdpater() = default;

    virtual void LoadGameSync() {}
    virtual void SatrtGameSync() {}
    virtual void SaveGameSync() {}
    virtual void ExitGameSync() {}
    virtual void EnterMetaSync() {}
    virtual int GetCurrentLevel() { return 0; }

    virtual Routine LoadGameCoroutine() { co_return; }
    virtual Routine SatrtGameCoroutine() { co_return; }
    virtual Routine SaveGameCoroutine() { co_return; }
    virtual Routine ExitGameCoroutine() { co_return; }
    virtual Routine EnterMetaCoroutine() { co_return; }

    virtual Task<> LoadGameAsync() { co_return; }
    virtual Task<> SatrtGameAsync() { co_return; }
    virtual Task<> SaveGameAsync() { co_return; }
    virtual Task<> ExitGameAsync() { co_return; }
    virtual Task<> EnterMetaAsync() { co_return; }

protected:
    CoreGameAdpater() = default;
};

} // namespace fernhill
