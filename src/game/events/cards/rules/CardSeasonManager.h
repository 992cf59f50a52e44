#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Text.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/attention/RedDotRemind.h"
#include "game/core/text/TimeLeft.h"
#include "game/events/cards/rules/CardSeasonArchive.h"
#include "game/events/cards/rules/CardSeasonConfig.h"
#include "ui/windows/UIWindowManager.h"

#include <set>

namespace fernhill {

// The card season: for some weeks the player opens packages, fills an album and trades doubles for boxes.
//
// The schedule decides whether it runs. The season that the player has begun ends at the archive's own dates, and stays
// until the player has seen its end.
class CardSeasonManager final : public Single<CardSeasonManager>, public Object {
public:
    using CardGroup = CardSeasonConfig::CardGroup;
    using CardPackage = CardSeasonConfig::CardPackage;
    using WindowMode = UIWindowManager::WindowMode;

    static constexpr int FTUE_ID = 30; // the lesson that opens the first package
    static const RedDotRemind::Path Reminders;

    struct SeasonDate {
        int seasonId = 0;
        int64_t startTicks = 0, endTicks = 0;
    };

    CardSeasonManager();
    ~CardSeasonManager() override;

    // --- The season
    void DetectActive(); // decides whether it runs, loads it and asks for its pop-ups
    bool IsActive() const { return m_isActive; }
    bool IsRunning() const;         // until the album's end; then it waits for its last window
    static DateTime GetStartDate(); // of the first one
    static std::optional<SeasonDate> GetActiveSeasonDate();
    std::string GetSeasonCountdownStr() const;
    TimeLeft GetSeasonTimeLeft() const;
    std::string GetSeasonName() const;
    void SaveUserData();
    void Settlement(); // the season is over: the album goes, and the next one begins
    bool NeedRestartSeason() const { return m_isActive && m_archive->claimed && IsRunning(); }
    void RestartSeason(); // the same album again; the stars stay
    bool PopUnlock() const { return m_popUnlock == 1; }
    void SetPopUnlock(bool shown);
    void SetPopOpen(bool active);

    // --- Packages: CardSeasonManager_Packages.cpp
    void AddCardPackage(const MergeReward& reward, const std::string& source);
    bool HasCardPackage() const;                      // one that can be opened
    const CardPackage* GetCardPackage(int packageId); // also for players who have no album yet

    struct Opened {
        const CardPackage* package; // gives its look
        std::vector<int> cards;     // group card ids
    };
    std::optional<Opened> TryOpenCardPackage(); // the oldest one that can be opened; its cards are in the album then

    // Immediately: opens the waiting packages; onComplete runs when the player has seen all that follows. Else they
    // open by themselves when nothing else is on, and onComplete isn't used.
    void TryPopPackageWindow(WindowMode mode, Completion onComplete, bool immediate);
    void TryCallPackageComplete() { std::exchange(m_onPackageComplete, {})(); }
    void SetCanPopUICardPackage(bool canPop); // whether they may open by themselves

    void TryAddFtuePackage(); // puts the first package into the gift area, once a season
    bool IsFtuePackage(const MergeReward& mergeReward) const;
    void SendCardPackage(int mergeLevel,
                         const std::vector<int>& products); // a package item is taken from the gift area

    // --- New cards
    void AddRemindListener(RedDotRemind::Listener listener, const RedDotRemind::Path& paths);
    int GetRemindCount(const RedDotRemind::Path& paths) const;
    int GetRemindCount(int groupId) const { return GetRemindCount({Reminders.front(), ToText(groupId)}); }
    void RefreshCardState(int groupId); // the player has seen its cards

    // --- Rewards
    bool HasGroupRewards() const { return !m_needClaimGroups.empty(); }
    const CardGroup* TryClaimGroupReward(); // of the first group that waits
    bool HasSeasonRewards() const;
    bool TryClaimSeasonRewards(); // the caller shows the reward window
    bool ShowSeasonRewards(WindowMode mode, Completion onComplete);

    // --- Stars
    int GetStar() const { return m_archive ? m_archive->StarCount() : 0; }
    int GetStarCount() const { return m_isActive ? GetStar() : 0; }
    bool IsEnoughStar(int star) const;
    void ConsumeStar(int star);

    // --- For the windows
    std::span<const CardGroup> GetCardGroups() const;
    const CardGroup* GetCardGroup(int groupId) const { return m_isActive ? m_config->GetGroup(groupId) : nullptr; }
    const CardSeasonArchive::CardGroup* GetGroupArchive(int groupId) const;
    const CardSeasonConfig::CardBox* GetCardBox(int index) const;
    const MergeRewards* GetSeasonRewards() const { return m_isActive ? &m_config->rewards : nullptr; }
    float GetSeasonProgress() const;
    std::string GetSeasonProgressStr() const;
    float GetGroupProgress(const CardGroup& group) const;
    std::string GetGroupProgressStr(const CardGroup& group) const;

    // --- Names of pictures and texts: CardSeasonManager_Names.cpp
    static std::string GetCardIcon(const std::string& groupName, int cardId);
    static std::string GetCardShape(const std::string& groupName, int cardId); // while the player lacks it
    static std::string GetCardGroupIcon(const std::string& groupName);
    static std::string GetCardPackageIcon(int packageId);
    static std::string GetGroupName(const std::string& groupName);
    static std::string GetCardName(const std::string& groupName, int cardId);

    // --- Developer tools
    void ResetDataByDev() { RestartSeason(); }
    void TestCardPackage(int packageId, int packageCount);

    // --- Opens a window of the season. Filled by the windows.
    enum class Screen { Package, GroupFinish, Season, Start, Unlock, End };
    Hook<void(Screen, WindowMode)> Open{"CardSeasonManager.Open"};

    // --- Nobody uses these yet: for a tip that says what a package holds, and tools that read the season's table.
    static std::string GetCardPackageTip(const CardPackage& package);
    const CardSeasonConfig* GetConfig() const { return m_config ? &*m_config : nullptr; }

private:
    bool Load(const SeasonDate& season);
    std::optional<CardSeasonConfig> LoadConfig(int seasonId);
    // Opens by itself when its turn has come. What the player has just won goes before everything else.
    static constexpr int JustWon = 100;
    void AskFor(const std::string& window, int order, std::function<bool()> condition, std::function<void()> pop);

    bool IsFtuePackage(int packageId) const { return packageId == m_config->ftuePackage.ftuePackageId; }
    const CardPackage* LookOf(int packageId) const; // the package that gives its look
    std::optional<Opened> Draw(int packageId);      // none when it can't be opened
    void AddCards(const std::vector<int>& cards);
    void AddReminder(int groupId, int cardId);
    void CheckGroupRewards(int groupId);

    bool m_isActive = false;
    std::optional<CardSeasonConfig> m_config;
    std::optional<CardSeasonArchive> m_archive; // both or none
    int m_unusableSeason = 0;                   // its table was refused, and that was logged
    RedDotRemind m_redDotRemind;
    int m_popUnlock = 0;
    std::set<int> m_barrenPackages;     // ids that can't be opened; they stay in the save and are passed over
    std::vector<int> m_needClaimGroups; // complete ones, in the order they were completed
    Completion m_onPackageComplete;
    bool m_bCanPopUICardPackage = true;
};

} // namespace fernhill
