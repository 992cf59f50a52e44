#pragma once

#include "engine/base/Record.h"
#include "game/ranking/windows/RankingBinder.h"

namespace fernhill {

// The binders of the five variants.

class LocalRankingUI_A1 final : public SoloBinder {
public:
    using SoloBinder::SoloBinder;

private:
    Ref<RaceWindow> MainWindow() const override;
    Ref<RaceWindow> HelpWindow() const override;
};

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

private:
    Ref<RaceWindow> MainWindow() const override;
    Ref<RaceWindow> HelpWindow() const override;
};

class LocalRankingUI_B1 final : public NoticeBinder {
public:
    using NoticeBinder::NoticeBinder;

private:
    Ref<RaceWindow> MainWindow() const override;
    Ref<RaceWindow> HelpWindow() const override;
    Ref<RankingNotice> NoticeWindow() const override;
};

class LocalRankingUI_B2 final : public NoticeBinder {
public:
    using NoticeBinder::NoticeBinder;

private:
    Ref<RaceWindow> MainWindow() const override;
    Ref<RaceWindow> HelpWindow() const override;
    Ref<RankingNotice> NoticeWindow() const override;
};

// A round starts only when the player confirms it; until then the button offers it again.
class LocalRankingUI_B3 final : public NoticeBinder {
public:
    using NoticeBinder::NoticeBinder;

private:
    Ref<RaceWindow> MainWindow() const override;
    Ref<RaceWindow> HelpWindow() const override;
    Ref<RankingNotice> NoticeWindow() const override;
    void ShowNotice(ENoticeType type, Callback<> onFinish) override;
};

} // namespace fernhill
