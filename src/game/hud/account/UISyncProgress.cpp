/*
 * Shows the local and the cloud town side by side and reports which one the player picks. SetSaves
 * fills both cards and stores the callback, so it has to run before a button can be pressed. Each
 * button passes its choice through Choose, which closes the window and hands the callback on once.
 */
#include "game/hud/account/UISyncProgress.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

std::string PlayedAgo(DateTime time)
{
    constexpr double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    const double seconds = (GameApp::ProtectUTCTime() - time).TotalSeconds();
    const auto text = [seconds](std::string_view key, double unit) {
        return Format(Localization::Get(key), int(seconds / unit));
    };
    // The default time means that the save doesn't tell, so the line stays empty instead of
    // claiming centuries.
    if (time == DateTime())
        return {};
    // Also catches a negative difference, when the save's time lies ahead of this clock.
    if (seconds < Minute)
        return Localization::Get("UISyncProgress_PlayedNow");
    // The largest unit that fits is used and the cast cuts off the rest: 5400 seconds are 1.5
    // hours and read as 1 hour, 172800 seconds as 2 days.
    return seconds < Hour  ? text("UISyncProgress_PlayedMinutes", Minute)
           : seconds < Day ? text("UISyncProgress_PlayedHours", Hour)
                           : text("UISyncProgress_PlayedDays", Day);
}

// A view onto the nodes of one card. It keeps nothing about the town, so SetSaves can build one
// just for the call.
class SaveCard final : public NamesChildren {
public:
    using NamesChildren::NamesChildren;

    void Show(const TownFacts& town, bool isAhead) const
    {
        const SaveProgress progress = town.progress;
        const int needed = MergeLevelManager::Instance->GetLevelExp(progress.level);
        // 30 of 120 fills a quarter. 150 of 120 is capped at a full ring, though the text still
        // says 150 / 120, and a level that needs nothing shows an empty one instead of dividing by
        // zero.
        const float share = needed > 0 ? std::min(float(progress.exp) / float(needed), 1.f) : 0;
        m_ahead->SetActive(isAhead);
        m_aheadTag->SetActive(isAhead);
        m_badgeText->SetText(ToText(progress.level));
        m_level->SetText(Format(Localization::Get("UISyncProgress_Level"), progress.level));
        m_expText->SetText(Format("{0} / {1}", progress.exp, needed));
        m_ring->SetFillAmount(share);
        m_fill->SetFillAmount(share);
        m_played->SetText(PlayedAgo(town.playedAt));
        m_missions->SetText(Format(Localization::Get("UISyncProgress_Missions"),
                                   TownHub::Instance->CountMissions(town.missionProgress, town.missionsFinished),
                                   town.stars));
        m_cafe->SetText(town.cafe.empty() ? Localization::Get("UISyncProgress_NoCafe")
                                          : Format(Localization::Get("UISyncProgress_Cafe"), town.cafe));
    }

private:
    Child<Node> m_ahead{this, "Ahead"}, m_aheadTag{this, "AheadTag"}, m_badge{this, "Badge"}, m_exp{this, "Exp"};
    Child<Label> m_badgeText{m_badge, "Text"}, m_expText{m_exp, "Text"}, m_level{this, "Level"};
    Child<Label> m_played{this, "Played"}, m_missions{this, "Missions"}, m_cafe{this, "Cafe"};
    Child<Image> m_ring{m_badge, "Ring"}, m_fill{m_exp, "Fill"};
};

} // namespace

void UISyncProgress::SetSaves(const TownFacts& local, const TownFacts& cloud, Callback<GameCloud::SyncCase> onChoice)
{
    // Both comparisons are strict, so with equal level and experience neither card is marked as
    // ahead.
    SaveCard(m_local).Show(local, local.progress > cloud.progress);
    SaveCard(m_cloud).Show(cloud, cloud.progress > local.progress);
    m_onChoice = std::move(onChoice);
}

void UISyncProgress::OnCreate()
{
    m_buttonLocal->OnClick({*this, [this] { Choose(GameCloud::SyncCase::UseLocal); }});
    m_buttonCloud->OnClick({*this, [this] { Choose(GameCloud::SyncCase::UseServer); }});
}

void UISyncProgress::Choose(GameCloud::SyncCase choice)
{
    CloseThis();
    // The member is emptied before the callback runs, so the window no longer holds on to it, and
    // a callback that calls SetSaves again wouldn't have its new one wiped.
    std::exchange(m_onChoice, {})(choice);
}

} // namespace fernhill
