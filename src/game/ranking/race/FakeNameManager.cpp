/*
 * Deals out names for rivals from a shuffled, saved order, so a name row comes up again only after
 * a new shuffle. The constructor loads the order and the table; GetFakeName checks one against the
 * other, takes the next name and saves.
 */
#include "game/ranking/race/FakeNameManager.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/GameDebug.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/tables/GenData.h"
#include "game/core/text/Config.h"
#include "game/core/util/GameMapUtils.h"

#include <numeric>

namespace fernhill {

namespace {

constexpr char SaveKey[] = "FakeNameUserData", NoName[] = "Neighbour";

} // namespace

FakeNameManager::FakeNameManager() : CurrentData(ArchiveLoader::Load<FakeNameUserData>(SaveKey))
{
    const auto table = ConfigLoader::Load<JsonTemplate<GenData::FakeName>>("FakeName");
    if (!table) {
        GameDebug::LogError("LocalRankingManager", "没有Excel配置表：FakeName");
        // AllNames stays empty, and GetFakeName then returns NoName without touching the saved
        // order.
        return;
    }
    for (const GenData::FakeName& row : table->values)
        AllNames.emplace_back(Trim(row.robot_name));
}

std::string FakeNameManager::GetFakeName()
{
    if (AllNames.empty())
        return NoName;
    if (!FitsTable())
        ShuffNames();
    // The index moves on before saving, so a restart doesn't deal the same entry again. With the
    // order 2, 0, 1 the fourth call finds index 3 past the end and shuffles first.
    const int name = CurrentData.shuffNameIds[size_t(CurrentData.currentIndex++)];
    ArchiveLoader::Save(SaveKey, CurrentData);
    return AllNames[size_t(name)];
}

// The saved order has a name left, and an update of the game hasn't taken any of its names away.
bool FakeNameManager::FitsTable() const
{
    // The names bind by position, so the fields of FakeNameUserData must keep their order. A
    // longer table still fits; its new names join at the next shuffle.
    const auto& [next, order] = CurrentData;
    const auto isName = [this](int index) { return index >= 0 && index < int(AllNames.size()); };
    return next >= 0 && next < int(order.size()) && std::ranges::all_of(order, isName);
}

void FakeNameManager::ShuffNames()
{
    CurrentData.currentIndex = 0;
    CurrentData.shuffNameIds.resize(AllNames.size());
    std::iota(CurrentData.shuffNameIds.begin(), CurrentData.shuffNameIds.end(), 0);
    GameMapUtils::Shuffle(CurrentData.shuffNameIds);
}

} // namespace fernhill
