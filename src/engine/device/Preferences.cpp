#include "engine/base/errors/Log.h"
#include "engine/base/records/Record.h"
#include "engine/base/tasks/Task.h"
#include "engine/base/values/OrderedMap.h"
#include "engine/device/Files.h"

#include <mutex>

namespace fernhill::engine {

namespace {

// Only the main thread changes them; it locks `s_valuesMutex` for that, because a worker may be copying them.
struct Settings {
    std::filesystem::path file;
    OrderedMap<std::string, std::string> values;
    bool isChanged = false; // since the last write began
};
Settings s_settings;
std::mutex s_valuesMutex;
std::mutex s_fileMutex; // held from the copy to the end of the write, so that older values never replace newer ones

Settings& Load()
{
    const std::filesystem::path file = Files::UserFolder() / "preferences.json";
    if (s_settings.file == file)
        return s_settings;
    const std::lock_guard lock(s_valuesMutex);
    s_settings = {file, {}};
    try {
        ReadJson(Files::Read(file).value_or(""), s_settings.values);
    } catch (const std::exception& error) {
        Log::Warning("Preferences", std::string("Starting with new ones: ") + error.what());
    }
    return s_settings;
}

// True when this is the first change since the last write.
bool Change(std::string_view key, std::string_view value)
{
    Settings& settings = Load();
    const std::lock_guard lock(s_valuesMutex);
    std::string& place = settings.values[std::string(key)];
    if (place == value && !value.empty())
        return false;
    place = value;
    return !std::exchange(settings.isChanged, true);
}

std::optional<Settings> TakeChanged()
{
    const std::lock_guard lock(s_valuesMutex);
    return std::exchange(s_settings.isChanged, false) ? std::optional(s_settings) : std::nullopt;
}

} // namespace

std::string Preferences::Get(std::string_view key, std::string_view byDefault)
{
    const std::string* const value = Load().values.Find(std::string(key));
    return value ? *value : std::string(byDefault);
}

void Preferences::Set(std::string_view key, std::string_view value)
{
    Change(key, value);
    Flush();
}

void Preferences::SetInBackground(std::string_view key, std::string_view value)
{
    if (Change(key, value))
        OnWorker([] { Flush(); }).Forget("Preferences");
}

void Preferences::Flush()
{
    const std::lock_guard lock(s_fileMutex);
    try {
        if (const std::optional<Settings> changed = TakeChanged())
            Files::WriteSafely(changed->file, ToRecordJson(changed->values, Indent::Pretty), Files::Readers::Owner);
    } catch (const std::exception& error) {
        Log::Error("Preferences", error.what()); // they hold for this run
    }
}

bool Preferences::Has(std::string_view key)
{
    return Load().values.Contains(std::string(key));
}

void Preferences::Delete(std::string_view key)
{
    {
        Settings& settings = Load();
        const std::lock_guard lock(s_valuesMutex);
        settings.isChanged |= settings.values.Remove(std::string(key));
    }
    Flush();
}

void Preferences::DeleteAll()
{
    Settings& settings = Load();
    const std::scoped_lock lock(s_fileMutex, s_valuesMutex);
    settings.values.Clear();
    settings.isChanged = false;
    Files::Disk().Remove(settings.file);
}

} // namespace fernhill::engine
