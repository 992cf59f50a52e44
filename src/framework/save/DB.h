#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/tasks/Task.h"
#include "engine/base/values/Math.h"
#include "framework/save/SaveContent.h"

#include <deque>
#include <filesystem>
#include <unordered_set>

namespace fernhill {

// The persistent key-value store: typed values under flat keys, which each feature names itself. Reads and writes touch
// only memory; the save cycle writes the whole store to disk. Main thread only.
class DB {
public:
    // Loads the save file, or starts empty when there is none; call it first. Throws PlayerError, and touches nothing,
    // when the file can't be opened or is of a newer version. When every copy is damaged, it starts empty and returns
    // the names under which the first save will set them aside.
    static std::vector<std::filesystem::path> Init();

    // A missing key or a value of another type gives the default; numbers convert when they fit.
    static bool HasKey(std::string_view key);
    static int GetInt(std::string_view key, int defaultValue = 0);
    static int64_t GetLong(std::string_view key, int64_t defaultValue = 0);
    static float GetFloat(std::string_view key, float defaultValue = 0);
    static double GetDouble(std::string_view key, double defaultValue = 0);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});

    static std::vector<int> GetIntArray(std::string_view key);
    static std::vector<std::string> GetStringArray(std::string_view key);

    // At least `defaultSize` long, and never empty: a stored array is padded with 0, a missing one is all
    // `defaultValue`.
    static std::vector<int> GetIntArray(std::string_view key, int defaultValue, int defaultSize);

    // While the store is locked, setters do nothing; those that return bool return false.
    static void SetInt(std::string_view key, int value);
    static void SetLong(std::string_view key, int64_t value);
    static void SetFloat(std::string_view key, float value);
    static void SetDouble(std::string_view key, double value);
    static void SetString(std::string_view key, std::string value);

    static bool SetIntArray(std::string_view key, const std::vector<int>& values); // refuses an empty one
    static bool SetStringArray(std::string_view key, const std::vector<std::string>& values);

    // Collections of anything that a record may hold.
    template <class T>
    static std::vector<T> GetList(std::string_view key)
    {
        return Get<std::vector<T>>(key, {});
    }

    template <class T>
    static void SetList(std::string_view key, const std::vector<T>& list)
    {
        SetRecord(key, list);
    }

    template <class K, class V>
    static OrderedMap<K, V> GetDictionary(std::string_view key)
    {
        return Get<OrderedMap<K, V>>(key, {});
    }

    template <class K, class V>
    static void SetDictionary(std::string_view key, const OrderedMap<K, V>& map)
    {
        SetRecord(key, map);
    }

    // These work also while the store is locked.
    static void DeleteKey(std::string_view key);
    static bool DeleteAll(); // returns when every copy on disk is gone; false when one could not be deleted

    // Writes the store to disk and waits. False when that failed or the store is locked.
    static bool Save();

    // Takes a snapshot now and writes it on another thread. An older snapshot never replaces a newer one.
    static Task<bool> SaveInBackground();

    // Waits for the newest background save; false when it failed. Later changes are not written.
    static bool FinishSaves();

    // Called on the main thread with the reason, before the failed save returns.
    static inline Callback<const std::filesystem::filesystem_error&> OnIOError;
    static inline Callback<const std::filesystem::filesystem_error&> OnSecurityError; // access refused

    // The write lock keeps the old session from writing into a save that was just adopted.
    static void LockWrite();
    static void UnlockWrite();
    static bool GetLockState();

    // The whole store: as it is now, and in its portable raw form.
    static const SaveContent& Content();
    static std::string LoadRawBytes();

    // Replaces the whole store with a raw save, also while locked. Throws GameError, and changes nothing, for invalid
    // bytes.
    static void AppendRaw(std::string_view data);

    // --- Nobody uses these yet: for features that save such values by themselves, and tools that read a save.
    static Vec3 GetVector3(std::string_view key);
    static std::optional<std::string> GetByte(std::string_view key);
    static std::optional<std::string> GetImage(std::string_view key); // encoded, as it was given
    static std::vector<bool> GetBoolArray(std::string_view key);
    static std::vector<float> GetFloatArray(std::string_view key);
    static bool SetVector3(std::string_view key, Vec3 value);
    static void SetByte(std::string_view key, std::string bytes);
    static void SetImage(std::string_view key, std::string encoded);
    static bool SetBoolArray(std::string_view key, const std::vector<bool>& values); // refuses an empty one
    static bool SetFloatArray(std::string_view key, const std::vector<float>& values);
    static void DeleteKeyByContainString(std::string_view str);
    static std::string LoadStringData(); // the raw form in Base64
    template <class T>
    static std::unordered_set<T> GetHashSet(std::string_view key)
    {
        return GetItems<std::unordered_set<T>>(key);
    }
    template <class T>
    static std::deque<T> GetQueue(std::string_view key)
    {
        return GetItems<std::deque<T>>(key);
    }
    template <class T>
    static std::vector<T> GetStack(std::string_view key)
    {
        return GetList<T>(key);
    } // the top comes last
    template <class T>
    static void SetHashSet(std::string_view key, const std::unordered_set<T>& set)
    {
        SetItems<T>(key, set);
    }
    template <class T>
    static void SetQueue(std::string_view key, const std::deque<T>& queue)
    {
        SetItems<T>(key, queue);
    }
    template <class T>
    static void SetStack(std::string_view key, const std::vector<T>& stack)
    {
        SetRecord(key, stack);
    }
    // Reads one key of a raw save without touching the store. Throws GameError for invalid bytes.
    template <class T>
    static T ReadFromRaw(std::string_view data, std::string_view key, T defaultValue = {})
    {
        return SaveContent::FromRaw(data).Get<T>(key).value_or(std::move(defaultValue));
    }

private:
    static bool Set(std::string_view key, SaveContent::Value value); // false while locked

    template <class T>
    static T Get(std::string_view key, T defaultValue)
    {
        return Content().Get<T>(key).value_or(std::move(defaultValue));
    }
    template <class T>
    static bool SetRecord(std::string_view key, const T& value)
    {
        return !GetLockState() && Set(key, ToRecordJson(value));
    }

    template <class Items>
    static Items GetItems(std::string_view key)
    {
        const auto list = GetList<typename Items::value_type>(key);
        return Items(list.begin(), list.end());
    }
    template <class T, class Items>
    static void SetItems(std::string_view key, const Items& items)
    {
        SetRecord(key, std::vector<T>(items.begin(), items.end()));
    }
};

} // namespace fernhill
