#pragma once

#include "game/ranking/windows/RankingWindow.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The head of a participant in its frame, with its name.
class HeadCard final : public NamesChildren {
public:
    struct Names {
        std::string head = "Portrait", frame = "Frame", name = "Name";
    };
    explicit HeadCard(Ref<Node> root) : HeadCard(root, {}) {}
    HeadCard(Ref<Node> root, const Names& names);

    void Show(const LocalRankingManager::RankingUser& user);

    Child<Image> Portrait, Frame, FrameMask;
    Child<Label> Name;
};

// What a row tells developers about its participant; players don't see it.
void ShowRobot(const Node& row, const LocalRankingManager::RankingUser& user);

// A participant on its track, as a car or a horse: from THINGStart to THINGEnd, and on to THINGWin when it has reached
// the target. It has the size of these points, so that a car grows as it comes nearer.
class Runner : public UIBase {
public:
    using RankingUser = LocalRankingManager::RankingUser;

    Runner(Ref<Node> root, const std::string& thing);

    int UserId() const { return m_rankingUser.id; }
    void Refresh(LocalRankingManager& race, const RankingUser& user); // where the player saw it last
    void PlayAddScoreAnim(LocalRankingManager& race, const RankingUser& user, Completion onComplete);

private:
    struct Spot {
        Vec3 position;
        float scale;
    };
    Spot SpotOf(LocalRankingManager& race, int score) const;

    Child<Node> m_thing, m_start, m_end, m_win;
    Child<Label> ScoreText{this, "ScoreText"};
    Child<Slider> Progerss{this, "Progerss", Optional};
    RankingUser m_rankingUser;
};

// What B1 and B2 share: several runners, who all move before the level is settled.
class TrackWindow : public RankingWindow {
protected:
    void PlayScoreChange(Completion onComplete) override;
    void RefreshScores() override;

    std::vector<std::unique_ptr<Runner>> m_RankingUsers; // in the participants' order
};

} // namespace fernhill
