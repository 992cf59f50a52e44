#pragma once

#include "engine/base/records/Record.h"
#include "game/ranking/windows/RankingBinder.h"

namespace fernhill {

// The binders of the five variants.

using LocalRankingUI_A1 = SoloBinder;
using LocalRankingUI_B1 = NoticeBinder;
using LocalRankingUI_B2 = NoticeBinder;

// It also keeps what the player has chosen to wear in each level, until the race ends.
class LocalRankingUI_A2 final : public SoloBinder {
public:
    struct LocalRankingClothData {
        struct LevelCloth {
            int level = 0;
            int cloth = 0;

            DESCRIBED(LevelCloth, void, level, cloth)
        };
        std::vector<LevelCloth> clothes; // at most one for each level

        DESCRIBED(LocalRankingClothData, void, clothes)
    };

    LocalRankingUI_A2(LocalRankingManager& manager, std::string skinId);

    void Clear() override;
    void SetCloth(int level, int cloth);
    int GetCloth(int level) const; // -1: none chosen

    LocalRankingClothData ClothData;
};

// A round starts only when the player confirms it; until then the button offers it again.
class LocalRankingUI_B3 final : public NoticeBinder {
public:
    using NoticeBinder::NoticeBinder;

    void ClickHUD() override;

private:
    void ShowNotice(ENoticeType type, Callback<> onFinish) override;
};

} // namespace fernhill
