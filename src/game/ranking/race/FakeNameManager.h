#pragma once

#include "engine/base/records/Record.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <vector>

namespace fernhill {

// Names for simulated players: the table in a shuffled order that is saved, so none comes twice before all were used.
class FakeNameManager final : public Single<FakeNameManager> {
public:
    struct FakeNameUserData {
        int currentIndex = 0;          // names given out of this order
        std::vector<int> shuffNameIds; // indices into the table

        DESCRIBED(FakeNameUserData, void, currentIndex, shuffNameIds)
    };

    FakeNameManager();

    std::string GetFakeName(); // the key of its text

private:
    bool FitsTable() const;
    void ShuffNames();

    FakeNameUserData CurrentData;
    std::vector<std::string> AllNames;
};

} // namespace fernhill
