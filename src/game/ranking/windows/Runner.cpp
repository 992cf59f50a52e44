/*
 * Shows participants: their heads, a line for developers, and their things moving along a track.
 * Refresh places a runner at oldScore and PlayAddScoreAnim moves it to score; TrackWindow does
 * this for its runners, finding each participant by id in the race's data. When a move ends,
 * oldScore takes the score shown, so the next opening starts there.
 */
#include "game/ranking/windows/Runner.h"

#include "engine/base/calls/Share.h"
#include "engine/base/errors/Log.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/player/SkinManager.h"
#include "ui/effects/NumberEffect.h"

namespace fernhill {

namespace {
constexpr float RunTime = 1; // seconds
}

HeadCard::HeadCard(Ref<Node> root, const Names& names)
    : NamesChildren(root),
      Portrait(this, names.head),
      Frame(this, names.frame),
      FrameMask(this, "FrameMask", Optional),
      Name(this, names.name)
{
}

void HeadCard::Show(const LocalRankingManager::RankingUser& user)
{
    const std::string frame = SkinManager::Instance->GetFrameIcon(LocalRankingManager::GetUserHeadFrame(user));
    SetSprite(Portrait, SkinManager::Instance->GetHeadIcon(LocalRankingManager::GetUserHead(user)));
    SetSprite(Frame, frame);
    if (FrameMask)
        SetSprite(FrameMask, frame);
    Name->SetText(std::string(Trim(LocalRankingManager::GetUserName(user))));
}

void ShowRobot(const Node& row, const LocalRankingManager::RankingUser& user)
{
    const Ref<Node> plate = row.FindDeep("DebugBg");
    if (!plate)
        return;
    plate->SetActive(GameApp::DevelopMode());
    if (!GameApp::DevelopMode())
        return;
    const std::string next = LocalRankingManager::GetRankingUserNextUpdateTime(user);
    // Only robots have their config looked up; the player's own row shows just the time.
    const std::string kind = user.isSelf ? std::string() : LocalRankingManager::GetRobotConfig(user.robotLevelId).name;
    row.FindDeep("DebugStr")
        ->Get<Label>()
        ->SetText(user.isSelf ? next : Format("{0}: {1}\n{2}", user.robotLevelId, kind, next));
}

// ---- One runner

Runner::Runner(Ref<Node> root, const std::string& thing)
    : UIBase(root),
      m_thing(this, thing),
      m_start(this, thing + "Start"),
      m_end(this, thing + "End"),
      m_win(this, thing + "Win")
{
}

// Start and end are mixed by the score's progress: with scales 0.4 and 1, half way gives 0.7. From
// a share of 1 the position aims at m_win, while the scale still ends at that of m_end.
Runner::Spot Runner::SpotOf(LocalRankingManager& race, int score) const
{
    const float share = race.GetScoreProgress(score);
    const Vec3 from = m_start->WorldPosition(), to = (share < 1 ? m_end : m_win)->WorldPosition();
    const float small = m_start->Scale().x, large = m_end->Scale().x;
    return {from + (to - from) * share, small + (large - small) * share};
}

void Runner::Refresh(LocalRankingManager& race, const RankingUser& user)
{
    // The copy holds the id that UserId returns, so a runner needs one Refresh before TrackWindow
    // can find its participant.
    m_rankingUser = user;
    ScoreText->SetText(ToText(user.score));
    if (Progerss)
        Progerss->SetValue(race.GetScoreProgress(user.score));
    const Spot spot = SpotOf(race, user.oldScore);
    m_thing->SetWorldPosition(spot.position);
    m_thing->SetScale({spot.scale, spot.scale, 1});
    ShowRobot(*GetObject(), user);
}

void Runner::PlayAddScoreAnim(LocalRankingManager& race, const RankingUser& user, Completion onComplete)
{
    // All three effects last RunTime, so the completion hangs on the move alone.
    const Spot spot = SpotOf(race, user.score);
    NumberEffect::DONumber(ScoreText, user.score, RunTime, {}, user.oldScore);
    Tween::Scale(*m_thing, {spot.scale, spot.scale, 1}, RunTime).SetEase(Ease::InOutQuad);
    Tween::Move(*m_thing, spot.position, RunTime).SetEase(Ease::InOutQuad).OnComplete(std::move(onComplete));
}

// ---- All of them

void TrackWindow::RefreshScores()
{
    for (const std::unique_ptr<Runner>& runner : m_RankingUsers) {
        if (const RankingUser* const user = Find(Race(), runner->UserId()))
            runner->Refresh(Race(), *user);
    }
}

void TrackWindow::PlayScoreChange(Completion onComplete)
{
    Share allMoved(std::move(onComplete));
    bool hasChange = false;
    for (const std::unique_ptr<Runner>& runner : m_RankingUsers) {
        const RankingUser* const user = Find(Race(), runner->UserId());
        if (!user || user->oldScore == user->score)
            continue;
        hasChange = true;
        // The race may have ended or its list changed during the run, so the entry is found anew
        // by id. Only the score shown is noted: when 10 runs to 15 and the score is 18 by then,
        // oldScore becomes 15 and 3 points are left to show.
        runner->PlayAddScoreAnim(Race(), *user, {this, [this, allMoved, id = user->id, shown = user->score]() mutable {
                                                     RankingUser* const moved = HasRace() ? Find(Race(), id) : nullptr;
                                                     if (moved)
                                                         moved->oldScore = shown;
                                                     allMoved();
                                                 }});
    }
    if (!hasChange)
        engine::Log::Info("LocalRankingManager", "不需播放");
    // The method's own share, given up after the loop: the completion can't run before the loop is
    // over, and without changes it runs here.
    allMoved();
}

} // namespace fernhill
