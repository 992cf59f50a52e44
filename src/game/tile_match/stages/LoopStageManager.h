#pragma once

#include "engine/base/records/Record.h"
#include "framework/wiring/Instance.h"

#include <map>
#include <vector>

namespace fernhill {

// A row of the table of this name: a stage file and its pool.
struct StagePool {
    int id = 0, group = 0;
};
RECORD(StagePool, id, group)

// A row of the table of this name: a slot of the loop and the pool that fills it.
struct LoopPool {
    int id = 0, group = 0;
};
RECORD(LoopPool, id, group)

// Maps the stage numbers from `startLoopLevel` on to stage files. Each pool is dealt like a deck of cards and
// reshuffled when it is used up; a number always gives the same file.
class LoopStageManager final : public Single<LoopStageManager> {
public:
    LoopStageManager();

    void Init(); // reads both tables; without one of them there is no loop
    void Init(const std::vector<StagePool>& stages, const std::vector<LoopPool>& slots);

    int GetLoopStage(int level) const; // `level` itself before the loop, and when its slot has no pool
    int LoopInterval() const { return int(m_loopList.size()); }

private:
    std::map<int, std::vector<int>> m_stageMap; // the files of each pool
    std::vector<int> m_loopList;                // the pool of each slot
};

} // namespace fernhill
