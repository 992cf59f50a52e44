#pragma once

#include "framework/save/DB.h"

#include <set>

namespace fernhill {

// A view of the save store with a write lock of its own. For the keys of core resources it also sums up all changes,
// under the key + "_Change"; the first array of a key is no change. Reading and deleting are those of DB.
class BaseDB : public DB {
public:
    void InitCoreResourcesSyncField(const std::vector<std::string>& fields);
    bool CheckSyncKey(std::string_view key) const { return m_coreResourceKeys.contains(key); }
    void ClearCoreResourceChange(std::string_view key) const;

    void LockWrite() { m_isLocked = true; }
    void UnlockWrite() { m_isLocked = false; }
    bool Save() const { return !m_isLocked && DB::Save(); }

    // --- Counted
    void SetInt(std::string_view key, int value) const { SetNumber(key, value, &GetInt, &DB::SetInt); }
    void SetLong(std::string_view key, int64_t value) const { SetNumber(key, value, &GetLong, &DB::SetLong); }
    void SetFloat(std::string_view key, float value) const { SetNumber(key, value, &GetFloat, &DB::SetFloat); }
    bool SetIntArray(std::string_view key, const std::vector<int>& values) const;

    // Any other setter of DB behind this lock: `store.Write(&DB::SetString, "Name", name)`.
    template <class Setter, class T>
    void Write(Setter set, std::string_view key, T&& value) const
    {
        if (!m_isLocked)
            set(key, std::forward<T>(value));
    }

private:
    static std::string ChangeKey(std::string_view key) { return std::string(key) + "_Change"; }

    template <class N>
    void SetNumber(std::string_view key, N value, N (*get)(std::string_view, N), void (*set)(std::string_view, N)) const
    {
        if (CheckSyncKey(key))
            Write(set, ChangeKey(key), get(ChangeKey(key), 0) + value - get(key, 0));
        Write(set, key, value);
    }

    std::set<std::string, std::less<>> m_coreResourceKeys;
    bool m_isLocked = false;
};

using FileDB = BaseDB; // the store is always a file

} // namespace fernhill
