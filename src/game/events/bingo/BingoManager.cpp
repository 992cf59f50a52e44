/*
 * Decides when the weekly event runs and keeps the archive with the player's place in it. A check
 * tests the conditions, keeps or replaces the archived event, loads its bundles and only then
 * marks it active; OnChange fires both before and after the loading. A loaded archive is fitted to
 * the table before the first check, because its group and round are used as indices. Update asks
 * for a new check once the running event's time is over.
 */
#include "game/events/bingo/BingoManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/WeekPeriod.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/hud/map/HudManager.h"

namespace fernhill {

namespace {

constexpr char KEY_ARCHIVE[] = "BingoArchive";
constexpr int PopOrder = 100;

const BingoConfig& Config()
{
    return *BingoConfig::Instance;
}

TimeSpan Length()
{
    return TimeSpan::Seconds(3600.0 * Config().duration);
}

std::string SkinBundle(int skinId)
{
    return "ui/ui_bingo_skin" + ToText(skinId);
}

// The bundles of all skins, because the next event may have any of them.
bool AreBundlesHere()
{
    return GameBundleManager::ExistInLocal(BingoManager::CommonBundle) &&
           std::ranges::all_of(std::array{1, 2},
                               [](int skinId) { return GameBundleManager::ExistInLocal(SkinBundle(skinId)); });
}

} // namespace

BingoManager::BingoManager()
    : Single("BingoManager already exists"), m_archive(ArchiveLoader::Load<BingoArchive>(KEY_ARCHIVE))
{
    FitToTable();
    DetectActive();
}

// Also a finished event, so that its last hand-in doesn't pay again after a restart.
void BingoManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_ARCHIVE, m_archive);
}

void BingoManager::Update()
{
    // IsOver may also move the archived start, so this is more than a test.
    if (IsActive() && IsOver(GameApp::ProtectLocalTime()))
        DetectActive();
}

void BingoManager::PreDayLogic()
{
    // Clears the flag that the start window's condition tests, so that the window may come again
    // on a new login day.
    if (IsActive())
        m_archive.popStart = false;
}

void BingoManager::ResetBingo()
{
    m_archive = {};
    DetectActive();
}

// The table may lack what an older save refers to.
void BingoManager::FitToTable()
{
    const BingoConfig::BingoSkin* const skin = GetSkinConfig();
    if (!skin || skin->groups.empty())
        return;
    // Comes first, since the round check below looks up the group. The value -1, for no choice
    // yet, is kept.
    if (m_archive.groupIndex >= std::ssize(skin->groups))
        m_archive.groupIndex = 0;
    // A card of another size counts as not dealt, which also makes it count as not full.
    m_archive.initGrid &= m_archive.grids.size() == BingoConfig::Cells;
    // A full card keeps its round: if the table shrinks from five rounds to three, a player who
    // finished at index 4 stays finished, while one with an open card starts again at 0.
    if (!IsBingoAllGrid() && m_archive.roundIndex >= std::ssize(Group()->rounds))
        m_archive.roundIndex = 0;
}

// ---- When it runs

void BingoManager::DetectActive()
{
    // Stopping the old check first keeps two of them from setting the flag in turn.
    m_check.StopAll();
    m_check.Start(CheckActive(), "BingoManager");
}

Task<> BingoManager::CheckActive()
{
    m_isActive = false;
    // TryLoadSkin stands last because it may overwrite the archive, which must not happen while
    // another condition fails.
    const bool isDue = ModuleSwitch::Instance->Bingo.IsActive() &&
                       LocalUser::Current()->MergeLevel() >= Config().openLevel && AreBundlesHere() &&
                       TryLoadSkin(GameApp::ProtectLocalTime());
    OnChange();
    if (!isDue)
        co_return;

    const std::vector<std::string> bundles{CommonBundle, SkinBundle(m_archive.skinId)};
    // Both loads start before the wait, so neither waits for the other.
    for (const std::string& bundle : bundles)
        GameBundleManager::LoadBundle(bundle).Start();
    co_await Until([bundles] { return std::ranges::all_of(bundles, &GameBundleManager::HasLoaded); });
    m_isActive = true;
    OnChange();
}

// Events begin each week at midnight of the open day. Keeps the current one, or starts the one that runs at this time.
bool BingoManager::TryLoadSkin(DateTime date)
{
    const DateTime firstDay = DateTime::Of(Config().startYear, Config().startMonth, Config().startDay);
    if (date < firstDay)
        return false;
    // The skin must still be in the table; otherwise a running event is replaced as if it were
    // over.
    if (!IsOver(date) && GetSkinConfig())
        return true;

    std::vector<int> skins;
    for (const BingoConfig::BingoSkin& skin : Config().skins) {
        if (skin.active)
            skins.push_back(skin.skinId);
    }
    const WeekPeriod week(Config().openWeek, Length(), date);
    // Between two events nothing starts and the old archive stays. An empty list must leave here
    // too, as its size is the divisor below.
    if (skins.empty() || date > week.end)
        return false;
    // Skins take turns by full weeks since the first day: 15 days give 2 weeks, and with two
    // active skins 2 % 2 picks the first again.
    const auto weeksBefore = size_t((date - firstDay).Days() / WeekPeriod::Days);
    // Fields not named here fall back to their defaults, which drops the old group, round and
    // card.
    m_archive = {.startTicks = week.start.ticks, .skinId = skins[weeksBefore % skins.size()]};
    TryPopStart();
    return true;
}

void BingoManager::TryPopStart()
{
    MapPopManager::Instance->Add("UIBingoStart")
        .SetPriority(MapPopManager::PopPriority::Normal)
        .SetOrder(PopOrder)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([this] {
            // Waits until the map or the board is on the screen.
            const bool isOnScreen = (HudManager::Instance && HudManager::Instance->IsActive()) ||
                                    (MergeLogic::Instance && MergeLogic::Instance->IsPlaying());
            return IsActive() && !m_archive.popStart && isOnScreen;
        })
        .SetPop({this, [this] { ShowStart(); }});
}

DateTime BingoManager::EndDate() const
{
    return DateTime{m_archive.startTicks} + Length();
}

bool BingoManager::IsOver(DateTime date)
{
    const WeekPeriod week(Config().openWeek, Length(), date);
    int64_t end = EndDate().ticks;
    // When the week corrects the end, the start moves with it, so that EndDate and the countdown
    // agree.
    if (week.CorrectEnd(end, date))
        m_archive.startTicks = week.start.ticks;
    return date.ticks > end;
}

bool BingoManager::IsActive() const
{
    return m_isActive && !IsCompleteAllRound();
}

int64_t BingoManager::RunningWeek() const
{
    // Reads the flag rather than IsActive, which turns false when the last card is full.
    return m_isActive ? m_archive.startTicks : 0;
}

std::string BingoManager::GetCountdownStr() const
{
    return AppExtensions::GetCountdownStr(LeftTime());
}

TimeSpan BingoManager::LeftTime() const
{
    return EndDate() - GameApp::ProtectLocalTime();
}

bool BingoManager::IsAlwaysBingo() const
{
    return m_alwaysBingo && GameApp::DevelopMode();
}

} // namespace fernhill
