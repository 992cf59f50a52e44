/*
 * Gives the player a lasting group in each running test. The constructor loads two saved
 * dictionaries, one for User tests and one for Func tests, drops the entries whose test has left
 * the table or is off on Android, and then joins the rest. Joining, changing and forgetting all
 * end in Save, which stores one dictionary and passes its complete list to analytics. Lookups by
 * name go through the table first, so ABTestSettingData must be loaded before the manager is
 * built.
 */
#include "game/core/player/ABTestManager.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/tables/ABTestSettingData.h"

namespace fernhill {

// An install of exactly FirstVersion already takes part. IsABTestUser comes last, so a test's own
// rule is asked only when the other two conditions hold.
bool ABTestManager::ABTestItem::TakesPart() const
{
    return IsUsingInAndroid && GameApp::InstallVersionNum >= androidSetting.FirstVersion && IsABTestUser();
}

ABTestManager::ABTestManager()
{
    // Both dictionaries must be filled before the tests are joined: TryCreateABTestGroup looks in
    // them first and would otherwise draw a new group for a returning player.
    for (Groups& groups : m_groups) {
        groups.byTest = ArchiveLoader::Load<SerializableDictionary<std::string, int>>(groups.key);
        ForgetOldTests(groups);
    }
    for (const auto& test : Tests()) {
        if (!test->IsPlatformAvailable())
            continue;
        // Init runs before joining, because TryCreateABTestGroup asks the test's IsABTestUser,
        // which a derived class may override.
        test->Init();
        TryCreateABTestGroup(*test);
    }
}

int ABTestManager::TryCreateABTestGroup(const ABTestItem& item)
{
    if (!item.TakesPart())
        return 0;
    Groups& groups = m_groups[IndexOf(item)];
    const int* group = groups.byTest.Find(item.TestName);
    // A forced group replaces an earlier draw: with 0 saved and AllUseGroup at 1, 1 is stored.
    // When they already match, nothing is saved or reported.
    if (item.androidSetting.IsAllUseOneGroup) {
        if (!group || *group != item.androidSetting.AllUseGroup)
            SetGroup(groups, item.TestName, item.androidSetting.AllUseGroup);
    } else if (!group) {
        // Drawn only when no group is saved, so later starts find this one and keep it.
        SetGroup(groups, item.TestName, Random::Shared().Range(0, item.GroupCount));
    }
    return groups.byTest.At(item.TestName);
}

int ABTestManager::GetABTestGroup(std::string_view testName) const
{
    // An unknown test and a player without a group both give 0, which a caller can't tell from a
    // real group 0.
    const ABTestItem* item = GetConfig(testName);
    const int* group = item ? m_groups[IndexOf(*item)].byTest.Find(item->TestName) : nullptr;
    return group ? *group : 0;
}

bool ABTestManager::SetABTestGroup(std::string_view testName, int group)
{
    const ABTestItem* item = GetConfig(testName);
    if (!item)
        return false;
    // A change here would not last, as the next TryCreateABTestGroup puts the forced group back.
    if (item->androidSetting.IsAllUseOneGroup) {
        Log::Error("ABTestManager", "ABTest已应用，不能再改变分组");
        return false;
    }
    if (group < 0 || group >= item->GroupCount)
        return false;
    Groups& groups = m_groups[IndexOf(*item)];
    const int* old = groups.byTest.Find(item->TestName);
    if (item->TestType == TestType::User && (!old || *old == group))
        return false;
    SetGroup(groups, item->TestName, group);
    return true;
}

const ABTestManager::ABTestItem* ABTestManager::GetConfig(std::string_view testName) const
{
    const auto found = std::ranges::find_if(Tests(), [&](const auto& test) { return test->TestName == testName; });
    return found != Tests().end() ? found->get() : nullptr;
}

const PolyList<ABTestManager::ABTestItem>& ABTestManager::Tests()
{
    return ABTestSettingData::Instance->ABTests;
}

std::vector<std::string> ABTestManager::NamesOf(const Groups& groups)
{
    std::vector<std::string> names;
    for (const auto& [name, group] : groups.byTest)
        names.push_back(name);
    return names;
}

void ABTestManager::ForgetOldTests(Groups& groups)
{
    bool changed = false;
    // Goes over a copy of the names, because entries are removed from the dictionary inside the
    // loop.
    for (const std::string& name : NamesOf(groups)) {
        const bool runs = std::ranges::any_of(
            Tests(), [&](const auto& test) { return test->TestName == name && test->IsPlatformAvailable(); });
        if (!runs)
            changed |= groups.byTest.Remove(name);
    }
    if (changed)
        Save(groups);
}

void ABTestManager::SetGroup(Groups& groups, const std::string& testName, int group)
{
    groups.byTest[testName] = group;
    Save(groups);
}

void ABTestManager::Save(const Groups& groups)
{
    ArchiveLoader::Save(groups.key, groups.byTest);
    std::vector<std::string> report;
    // Group 1 of a test named "Shop" is reported as "Shop_1".
    for (const auto& [name, group] : groups.byTest)
        report.push_back(name + "_" + ToText(group));
    groups.tell(std::move(report));
}

} // namespace fernhill
