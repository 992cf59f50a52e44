/*
 * Runs the player's card season: works out which season the calendar calls for, loads the saved
 * album with its table, and hands out rewards, red dots and pop-ups. DetectActive is the hub; it
 * runs at construction, when the clock is set back, when the countdown ends, and after a claim,
 * restart or settlement. Once it has set m_isActive, both the archive and the config are there,
 * and much of the code relies on that. The archive is what gets saved; reminders and waiting group
 * rewards are rebuilt from it by Load.
 */
#include "game/events/cards/rules/CardSeasonManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/Period.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/text/Config.h"
#include "game/core/text/Localization.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

// Both keys name saved data, so renaming one loses what players have stored under it.
constexpr char Tag[] = "CardSeasonManager", KEY_ARCHIVE[] = "CardSeasonArchive",
               KEY_POP_UNLOCK[] = "CardSeasonPopUnlock";
const std::string KEY_COUNT_DOWN = "CardSeasonCountDown"; // a string, so that asking for it allocates nothing
constexpr char Bundle[] = "ui/ui_card_season";
constexpr auto Local = CountDownManager::CountDownType::Local;

const CardSettingData& Setting()
{
    return *CardSettingData::Instance;
}

int64_t Now()
{
    return GameApp::ProtectLocalTime().ticks;
}

} // namespace

const RedDotRemind::Path CardSeasonManager::Reminders{"CardSeason"};

CardSeasonManager::CardSeasonManager()
    : Single("重复的单例：CardSeasonManager"), m_popUnlock(DB::GetInt(KEY_POP_UNLOCK))
{
    MessageCenter::AddListener(MessageName::ON_CLOCK_SET_BACK, Callback<>(this, &CardSeasonManager::DetectActive));
    DetectActive();
}

CardSeasonManager::~CardSeasonManager()
{
    m_onPackageComplete.Drop();
}

// ---- Schedule

DateTime CardSeasonManager::GetStartDate()
{
    return DateTime::Of(Setting().startYear, Setting().startMonth, Setting().startDay);
}

std::optional<CardSeasonManager::SeasonDate> CardSeasonManager::GetActiveSeasonDate()
{
    const auto& seasons = Setting().cardSeasons;
    // Also keeps the division by duration and the modulo by the season count below from meeting a
    // zero.
    if (seasons.empty() || Setting().duration <= 0 || Now() < GetStartDate().ticks)
        return {};
    // With a duration of 28 days and three seasons, day 100 is in round 3: it starts on day 84,
    // ends on day 112 and uses season 3 % 3 = 0 of the list, the first one again.
    const int round = (GameApp::ProtectLocalTime() - GetStartDate()).Days() / Setting().duration;
    const DateTime start = GetStartDate().AddDays(double(round) * Setting().duration);
    return SeasonDate{seasons[size_t(round) % seasons.size()].seasonId, start.ticks,
                      start.AddDays(Setting().duration).ticks};
}

void CardSeasonManager::DetectActive()
{
    const std::optional<SeasonDate> season = GetActiveSeasonDate();
    // Load comes last, so nothing is loaded while the module is off, the level is too low or no
    // season is scheduled.
    m_isActive = ModuleSwitch::Instance->CardSeason.IsActive() &&
                 LocalUser::Current()->MergeLevel() >= Setting().openLevel && season && Load(*season);
    if (!m_isActive)
        return;
    if (Period{{season->startTicks}, {season->endTicks}}.CorrectEnd(m_archive->endTicks, {Now()}))
        m_archive->startTicks = season->startTicks;
    // Asked for before the check for the end, so packages left over from a season that has ended
    // get their turn too.
    TryPopPackageWindow(WindowMode::Pop, {}, false);
    // An ended album gets only its end window: no countdown, no start or unlock window. It stays
    // loaded until Settlement drops it.
    if (!IsRunning()) {
        AskFor("UICardSeasonEnd", 0, [this] { return !IsRunning(); }, [this] { Open(Screen::End, WindowMode::Pop); });
        return;
    }

    CountDownManager& countDowns = *CountDownManager::Instance;
    // Counts to the archive's end, not the schedule's. When it completes, DetectActive runs again
    // and, with the end passed, asks for the end window.
    countDowns.StartCountDown(KEY_COUNT_DOWN, TimeSpan{m_archive->endTicks - Now()}.TotalSeconds(), Local);
    countDowns.OnComplete(KEY_COUNT_DOWN, Local, {this, &CardSeasonManager::DetectActive});
    MessageCenter::SendMessage(MessageName::ON_CARD_SEASON_ACTIVE);

    // The condition repeats the test because the window opens later, and by then the player may
    // have seen it or the season may have changed.
    if (!PopUnlock())
        AskFor(
            "UICardSeasonUnlock", -1, [this] { return !PopUnlock(); },
            [this] { Open(Screen::Unlock, WindowMode::Pop); });
    if (!m_archive->hasPopOpen)
        AskFor(
            "UICardSeasonStart", -2, [this] { return !m_archive->hasPopOpen; },
            [this] { Open(Screen::Start, WindowMode::Pop); });
    if (m_archive->claimed)
        AskFor(
            "UICardSeasonReStart", JustWon, [this] { return NeedRestartSeason(); },
            [this] { Open(Screen::Season, WindowMode::Pop); });
}

bool CardSeasonManager::IsRunning() const
{
    // Looks at the archive alone, so it says nothing about m_isActive. The end tick itself still
    // belongs to the season.
    return m_archive && Now() <= m_archive->endTicks;
}

void CardSeasonManager::AskFor(const std::string& window, int order, std::function<bool()> condition,
                               std::function<void()> pop)
{
    MapPopManager::Instance->Add(window)
        .SetPriority(order == JustWon ? MapPopManager::PopPriority::High : MapPopManager::PopPriority::Normal)
        .SetOrder(order)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([this, condition = std::move(condition)] {
            // m_isActive is tested first, as the conditions and windows count on a loaded season.
            // An empty condition counts as met.
            return m_isActive && GameBundleManager::HasLoaded(Bundle) && (!condition || condition());
        })
        .SetPop({this, std::move(pop)});
}

// ---- The player's season

bool CardSeasonManager::Load(const SeasonDate& season)
{
    // A loaded album stays, even when the schedule has moved on to another season. Settlement and
    // RestartSeason therefore reset m_archive before they call DetectActive.
    if (m_archive)
        return true;

    CardSeasonArchive archive;
    const std::string oldKey = Format("{0}_{1}", KEY_ARCHIVE, Setting().oldSeasonId);
    const bool isOld = DB::HasKey(oldKey);
    if (isOld)
        archive = ArchiveLoader::Load<CardSeasonArchive>(oldKey);
    // The save under the old season's key goes first; the usual key is read only if that gave no
    // season.
    if (archive.seasonId == 0)
        archive = ArchiveLoader::Load<CardSeasonArchive>(KEY_ARCHIVE);
    // Still no season means a new album, which takes the id and dates of the scheduled one.
    if (archive.seasonId == 0) {
        archive.seasonId = season.seasonId;
        archive.startTicks = season.startTicks;
        archive.endTicks = season.endTicks;
    }
    // An album that has a season but lacks a date gets the dates of the very first round.
    if (archive.startTicks == -1 || archive.endTicks == -1) {
        archive.startTicks = GetStartDate().ticks;
        archive.endTicks = GetStartDate().AddDays(Setting().duration).ticks;
    }
    // The table follows the album's season, which may differ from the scheduled one. A failure
    // returns before any save is touched and leaves m_archive empty.
    m_config = LoadConfig(archive.seasonId);
    if (!m_config)
        return false;
    if (isOld) {
        ArchiveLoader::Clean(oldKey);
        ArchiveLoader::Save(KEY_ARCHIVE, archive);
    }

    m_archive = std::move(archive);
    // Card stars and the totals aren't saved, so Init needs the table before the groups are
    // checked below.
    m_archive->Init(*m_config);
    // Red dots and waiting groups aren't saved either. They are cleared first, or a reload after
    // RestartSeason would keep those of the earlier album.
    m_redDotRemind.Clear();
    m_needClaimGroups.clear();
    m_barrenPackages.clear(); // this season's table may have them
    for (const CardSeasonArchive::CardGroup& group : m_archive->cardGroups) {
        CheckGroupRewards(group.groupId);
        for (const CardSeasonArchive::CardItem& card : group.cards) {
            if (card.state == CardSeasonArchive::New)
                AddReminder(group.groupId, card.cardId);
        }
    }
    return true;
}

// A season without a usable table leaves the cards switched off; that is logged once.
std::optional<CardSeasonConfig> CardSeasonManager::LoadConfig(int seasonId)
{
    // Keeps later DetectActive calls from loading and logging the same refused table again. Only
    // the last refused season is remembered.
    if (m_unusableSeason == seasonId)
        return {};
    std::optional<CardSeasonConfig> config;
    Guarded(Tag, [&] { config = ConfigLoader::Load<CardSeasonConfig>("CardSeasonConfig_" + ToText(seasonId)); });
    // CardCount is 0 until Init has counted, so this has to come before the check. Refusing a
    // table without cards also keeps GetSeasonProgress from dividing by zero.
    if (config)
        config->Init();
    if (config && config->CardCount() > 0)
        return config;
    Log::Error(Tag, Format("Season {0} has no cards", seasonId));
    m_unusableSeason = seasonId;
    return {};
}

void CardSeasonManager::SaveUserData()
{
    if (m_isActive)
        ArchiveLoader::Save(KEY_ARCHIVE, *m_archive);
}

void CardSeasonManager::Settlement()
{
    // Both the loaded and the stored album must go, or Load would keep the one or read back the
    // other. DetectActive then starts an album for the scheduled season.
    m_archive.reset();
    ArchiveLoader::Clean(KEY_ARCHIVE);
    DetectActive();
    GameRewardManager::Instance->SaveAtFrameEnd();
}

void CardSeasonManager::RestartSeason()
{
    if (!m_isActive)
        return;
    // The reset album is saved before it is dropped, because DetectActive reads it back from the
    // save. Going through Load rebuilds the red dots and waiting groups and asks for the pop-ups
    // anew.
    m_archive->ResetData();
    SaveUserData();
    m_archive.reset();
    DetectActive();
    GameRewardManager::Instance->SaveAtFrameEnd();
}

void CardSeasonManager::SetPopUnlock(bool shown)
{
    // Stored at once under its own key, outside the album, so it outlasts Settlement.
    m_popUnlock = shown ? 1 : 0;
    DB::SetInt(KEY_POP_UNLOCK, m_popUnlock);
}

void CardSeasonManager::SetPopOpen(bool active)
{
    // Belongs to the album, so a new season is announced again. It reaches the save only with the
    // next SaveUserData.
    if (m_archive)
        m_archive->hasPopOpen = active;
}

std::string CardSeasonManager::GetSeasonCountdownStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_COUNT_DOWN, Local);
}

TimeLeft CardSeasonManager::GetSeasonTimeLeft() const
{
    return {GetSeasonCountdownStr(), CountDownManager::Instance->GetCountDownTimeSpan(KEY_COUNT_DOWN, Local)};
}

std::string CardSeasonManager::GetSeasonName() const
{
    const auto& seasons = Setting().cardSeasons;
    const auto season =
        std::ranges::find(seasons, m_archive ? m_archive->seasonId : 0, &CardSettingData::CardSeason::seasonId);
    return season == seasons.end() ? "" : Localization::Get(season->seasonName);
}

// ---- New cards

void CardSeasonManager::AddRemindListener(RedDotRemind::Listener listener, const RedDotRemind::Path& paths)
{
    m_redDotRemind.AddListener(std::move(listener), paths);
}

int CardSeasonManager::GetRemindCount(const RedDotRemind::Path& paths) const
{
    // Points may remain while the cards are switched off; they aren't shown then.
    return m_isActive ? m_redDotRemind.GetCount(paths) : 0;
}

void CardSeasonManager::AddReminder(int groupId, int cardId)
{
    // The path is season, group, card, as in CardSeason, 3, 7, so that a group's cards can be
    // counted by the first two parts.
    m_redDotRemind.AddPoint({Reminders.front(), ToText(groupId), ToText(cardId)});
}

void CardSeasonManager::RefreshCardState(int groupId)
{
    CardSeasonArchive::CardGroup* const group = m_archive ? m_archive->GetGroup(groupId) : nullptr;
    if (!group)
        return;
    for (CardSeasonArchive::CardItem& card : group->cards) {
        // Only a new card has a point, so each is removed once. As Viewed, the card gets none at
        // the next Load.
        if (card.state == CardSeasonArchive::New) {
            card.state = CardSeasonArchive::Viewed;
            m_redDotRemind.RemovePoint({Reminders.front(), ToText(groupId), ToText(card.cardId)});
        }
    }
}

// ---- Rewards

void CardSeasonManager::CheckGroupRewards(int groupId)
{
    const CardGroup* const group = m_config->GetGroup(groupId);
    const CardSeasonArchive::CardGroup* const held = m_archive->GetGroup(groupId);
    // Comparing sizes works because doubles raise a card's count instead of adding an entry: nine
    // entries for nine cards is complete. The search keeps a group from waiting twice.
    if (group && held && held->cards.size() == group->cards.size() && !held->claimed &&
        std::ranges::find(m_needClaimGroups, groupId) == m_needClaimGroups.end())
        m_needClaimGroups.push_back(groupId);
}

// The window shows the rewards itself, so the flow ends here.
const CardSeasonConfig::CardGroup* CardSeasonManager::TryClaimGroupReward()
{
    if (m_needClaimGroups.empty())
        return nullptr;
    const int groupId = m_needClaimGroups.front();
    m_needClaimGroups.erase(m_needClaimGroups.begin());
    // A waiting group was found in both table and album by CheckGroupRewards, so neither lookup is
    // tested here. The mark keeps it from being queued again.
    m_archive->GetGroup(groupId)->claimed = true;
    const CardGroup* const group = m_config->GetGroup(groupId);
    group->rewards.Accept("CardGroup");
    GameRewardManager::Instance->Finished();
    ShuShuSDK::Track_CardGroupFinish(groupId);
    return group;
}

bool CardSeasonManager::HasSeasonRewards() const
{
    // Doesn't ask whether the group rewards were claimed; those may still be waiting.
    return m_archive && !m_archive->claimed && m_archive->CardCount() == m_config->CardCount();
}

bool CardSeasonManager::TryClaimSeasonRewards()
{
    if (!HasSeasonRewards())
        return false;
    // Set before DetectActive, which offers the restart only for a claimed album. It also makes a
    // second call return false.
    m_archive->claimed = true;
    m_config->rewards.Accept("CardSeason");
    ShuShuSDK::Track_CardSeasonFinish();
    DetectActive(); // offers to start again
    return true;
}

bool CardSeasonManager::ShowSeasonRewards(WindowMode mode, Completion onComplete)
{
    // On false, onComplete is neither run nor kept, so the caller has to go on by itself.
    if (!TryClaimSeasonRewards())
        return false;
    GameRewardManager::Instance->SetTitle(RewardTitle::CardSeason).OnAllComplete(std::move(onComplete)).Show(mode);
    return true;
}

// ---- Stars

bool CardSeasonManager::IsEnoughStar(int star) const
{
    // The free switch must be tested the same way in ConsumeStar, or a purchase allowed here would
    // still take stars. Otherwise a price below 1 is refused.
    return (GameApp::DevelopMode() && DebugSwitch::Instance->CardPackageFree) || (star >= 1 && GetStar() >= star);
}

void CardSeasonManager::ConsumeStar(int star)
{
    // Whether the payment worked isn't passed on, so callers ask IsEnoughStar first.
    if (!(GameApp::DevelopMode() && DebugSwitch::Instance->CardPackageFree))
        m_archive->ConsumeStar(star);
}

// ---- For the windows

std::span<const CardSeasonConfig::CardGroup> CardSeasonManager::GetCardGroups() const
{
    // The span points into m_config and ends with it when a season is loaded anew.
    return m_isActive ? std::span<const CardGroup>(m_config->cardGroups) : std::span<const CardGroup>();
}

const CardSeasonArchive::CardGroup* CardSeasonManager::GetGroupArchive(int groupId) const
{
    return m_archive ? m_archive->GetGroup(groupId) : nullptr;
}

const CardSeasonConfig::CardBox* CardSeasonManager::GetCardBox(int index) const
{
    return m_isActive && index >= 0 && index < int(m_config->cardBoxes.size()) ? &m_config->cardBoxes[size_t(index)]
                                                                               : nullptr;
}

float CardSeasonManager::GetSeasonProgress() const
{
    return m_archive ? float(m_archive->CardCount()) / float(m_config->CardCount()) : 0;
}

std::string CardSeasonManager::GetSeasonProgressStr() const
{
    return m_archive ? Format("{0}/{1}", m_archive->CardCount(), m_config->CardCount()) : "";
}

float CardSeasonManager::GetGroupProgress(const CardGroup& group) const
{
    // A group without an entry in the album counts as 0.
    const CardSeasonArchive::CardGroup* const held = GetGroupArchive(group.groupId);
    return held ? float(held->cards.size()) / float(group.cards.size()) : 0;
}

std::string CardSeasonManager::GetGroupProgressStr(const CardGroup& group) const
{
    const CardSeasonArchive::CardGroup* const held = GetGroupArchive(group.groupId);
    return Format("{0}/{1}", held ? held->cards.size() : 0, group.cards.size());
}

} // namespace fernhill
