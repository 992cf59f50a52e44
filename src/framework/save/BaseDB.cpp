/*
 * Registers the keys whose changes are counted and keeps the sums for int arrays, slot by slot.
 */
#include "framework/save/BaseDB.h"

namespace fernhill {

void BaseDB::InitCoreResourcesSyncField(const std::vector<std::string>& fields)
{
    m_coreResourceKeys.insert(fields.begin(), fields.end());
}

void BaseDB::ClearCoreResourceChange(std::string_view key) const
{
    if (CheckSyncKey(key))
        DeleteKey(ChangeKey(key));
}

bool BaseDB::SetIntArray(std::string_view key, const std::vector<int>& values) const
{
    if (m_isLocked || values.empty())
        return false;
    const std::vector<int> before = GetIntArray(key);
    if (CheckSyncKey(key) && !before.empty()) {
        std::vector<int> changes = GetIntArray(ChangeKey(key));
        // The longest of the three sizes, so that a shorter new array loses no earlier sum.
        changes.resize(std::max({changes.size(), before.size(), values.size()}));
        // A missing slot counts as 0: from {5, 3} to {7} adds 2 and -3.
        for (size_t i = 0; i < changes.size(); ++i)
            changes[i] += (i < values.size() ? values[i] : 0) - (i < before.size() ? before[i] : 0);
        DB::SetIntArray(ChangeKey(key), changes);
    }
    return DB::SetIntArray(key, values);
}

} // namespace fernhill
