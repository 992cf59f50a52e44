#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Record.h"
#include "engine/device/Files.h"

namespace fernhill::engine {

namespace {

struct Settings {
    std::filesystem::path file;
    OrderedMap<std::string, std::string> values;
};

Settings& Load()
{
    static Settings settings;
    const std::filesystem::path file = Files::UserFolder() / "preferences.json";
    if (settings.file == file)
        return settings;
    settings = {file, {}};
    try {
        ReadJson(Files::Read(file).value_or(""), settings.values);
    } catch (const std::exception& error) {
        Log::Warning("Preferences", std::string("Starting with new ones: ") + error.what());
    }
    return settings;
}

void Write(const Settings& settings)
{
    try {
        Files::WriteSafely(settings.file, ToRecordJson(settings.values, Indent::Pretty));
    } catch (const std::exception& error) {
        Log::Error("Preferences", error.what()); // they hold for this run
    }
}

} // namespace

std::string Preferences::Get(std::string_view key, std::string_view byDefault)
{
    const std::string* const value = Load().values.Find(std::string(key));
    return value ? *value : std::string(byDefault);
}

void Preferences::Set(std::string_view key, std::string_view value)
{
    Settings& settings = Load();
    std::string& place = settings.values[std::string(key)];
    if (place == value && !value.empty())
        return;
    place = value;
    Write(settings);
}

bool Preferences::Has(std::string_view key)
{
    return Load().values.Find(std::string(key)) != nullptr;
}

void Preferences::Delete(std::string_view key)
{
    if (Settings& settings = Load(); settings.values.Remove(std::string(key)))
        Write(settings);
}

void Preferences::DeleteAll()
{
    Settings& settings = Load();
    settings.values.Clear();
    Files::Disk().Remove(settings.file);
}

} // namespace fernhill::engine
