#include "framework/save/UserBigSave.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/save/TownMark.h"

#include <map>
#include <mutex>
#include <ranges>
#include <set>

namespace fernhill {

namespace {

TownMark MarkIn(const std::filesystem::path& save)
{
    try {
        return TownMark::Of(SaveContent::FromRaw(Files::Read(save).value_or("")));
    } catch (const GameError&) { // damaged
        return {};
    }
}

// No copy goes before the player can have missed it, however many come in one evening. Later, a town that was replaced
// once must not go because another one is replaced again and again. Nor must most of its own play, when the player took
// an older save for it by mistake.
void RemoveOldCopies(const std::map<int64_t, std::filesystem::path>& byTime, DateTime now)
{
    constexpr size_t Kept = 10;
    const auto old = int64_t(now.AddDays(-60).UnixSeconds());
    if (byTime.size() <= Kept || byTime.begin()->first >= old)
        return;
    struct Town {
        int64_t newest = 0;
        std::pair<int, int64_t> mostPlayed; // touches and time
    };
    std::map<std::string, Town> towns;
    for (const auto& [time, file] : byTime) {
        const TownMark mark = MarkIn(file);
        Town& town = towns[mark.Town()];
        town.newest = time;
        town.mostPlayed = std::max(town.mostPlayed, {mark.touches, time});
    }
    std::set<int64_t> staying;
    for (const Town& town : towns | std::views::values)
        staying.insert({town.newest, town.mostPlayed.second});
    size_t left = byTime.size();
    for (const auto& [time, file] : byTime) {
        if (left-- > Kept && time < old && !staying.contains(time))
            Files::Disk().Remove(file);
    }
}

} // namespace

UserBigSave UserBigSave::Of(std::string_view raw)
{
    return {Device::Base64(raw)};
}

std::optional<std::string> UserBigSave::RawBytes() const
{
    if (IsBlank(SavedData))
        return std::nullopt;
    std::optional<std::string> bytes = Device::FromBase64(SavedData);
    if (!bytes)
        throw GameError("The save from the backend is damaged");
    return bytes;
}

void UserBigSave::Adopt() const
{
    DB::AppendRaw(RawBytes().value_or(""));
    DB::Save();
    DB::LockWrite();
}

std::string UserBigSave::SetAside(std::string_view raw, Moment now)
{
    const std::string prefix = "fernhill.save.aside-"; // a wipe removes all that is named like the save
    static std::mutex mutex;                           // a worker may still write that of the account before
    const std::lock_guard lock(mutex);

    std::map<int64_t, std::filesystem::path> files;
    for (const std::filesystem::path& file : Files::Disk().List(Files::UserFolder())) {
        const std::string name = file.filename().string();
        if (const auto time = name.starts_with(prefix) ? ParseInt64(name.substr(prefix.size())) : std::nullopt)
            files.emplace(*time, file);
    }
    auto time = int64_t(now.time.UnixSeconds());
    if (!files.empty()) {
        const auto& [lastTime, last] = *files.rbegin();
        if (Files::Read(last) == raw) // a start whose upload fails loses against the same one again
            return last.filename().string();
        time = std::max(time, lastTime + 1); // two may come in a second, and the clock may have been ahead
    }
    const std::string name = prefix + ToText(time);
    files.emplace(time, Files::UserFolder() / name);
    Files::WriteSafely(files.at(time), raw);
    if (now.isServers)
        Guarded("UserBigSave", [&] { RemoveOldCopies(files, now.time); });
    return name;
}

bool CloudSaveGuard::AllowsUpload(int buildVersionNum) const
{
    if (appVer && buildVersionNum < *appVer) {
        GameDebug::LogError(
            "GameCloud", Format("client version lower then server! client:{0} server:{1}", buildVersionNum, *appVer));
        return false;
    }
    return true;
}

} // namespace fernhill
