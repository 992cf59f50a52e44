/*
 * Holds the whole save in memory and answers the getters from there; the disk is read by Init and
 * written by Save and SaveInBackground. Setters go through Set, which respects the write lock and
 * counts changes in s_state, and that number accompanies the content to SaveFile. Init comes
 * before other use, since it replaces the content. Errors of the disk end up in Report, which
 * tells the listeners and the log.
 */
#include "framework/save/DB.h"

#include "engine/base/records/MathFields.h"
#include "engine/device/Device.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/SaveFile.h"

#include <future>

namespace fernhill {

namespace {

SaveContent s_content;
uint64_t s_state = 0; // counts the changes
bool s_lockWrite = false;
SaveFile s_file;
using Writer = std::shared_future<void>;
// Weak, because the running save task owns the writer: once the task is gone, FinishSaves finds
// nothing to wait for.
std::weak_ptr<Writer> s_newestWriter;

void Report(const std::filesystem::filesystem_error& error)
{
    const std::error_code& code = error.code();
    // A refused access goes to OnSecurityError, anything else, such as a full disk, to OnIOError.
    const bool isRefused = code == std::errc::permission_denied || code == std::errc::operation_not_permitted ||
                           code == std::errc::read_only_file_system;
    (isRefused ? DB::OnSecurityError : DB::OnIOError)(error);
    GameDebug::LogError("DB", error.what());
}

// Turns exceptions into false. The filesystem error is caught first because it is itself a
// std::exception, and only it reaches the listeners.
bool Succeeds(const std::function<void()>& work)
{
    try {
        work();
        return true;
    } catch (const std::filesystem::filesystem_error& error) {
        Report(error);
    } catch (const std::exception& error) { // no memory, no thread
        GameDebug::LogError("DB", error.what());
    }
    return false;
}

} // namespace

std::vector<std::filesystem::path> DB::Init()
{
    s_lockWrite = false;
    std::optional<SaveContent> loaded = s_file.Load(++s_state);
    s_content = loaded ? std::move(*loaded) : SaveContent();
    // An empty list after a good load. Otherwise the content starts empty and the caller gets the
    // names from SaveFile.
    return loaded ? std::vector<std::filesystem::path>() : s_file.SetAsideNames();
}

const SaveContent& DB::Content()
{
    return s_content;
}

bool DB::Set(std::string_view key, SaveContent::Value value)
{
    // A locked write is dropped. The setters without a result don't tell their caller.
    if (s_lockWrite)
        return false;
    s_state += s_content.Set(key, std::move(value));
    return true;
}

bool DB::HasKey(std::string_view key)
{
    return s_content.Has(key);
}
int DB::GetInt(std::string_view key, int defaultValue)
{
    return Get(key, defaultValue);
}
int64_t DB::GetLong(std::string_view key, int64_t defaultValue)
{
    return Get(key, defaultValue);
}
float DB::GetFloat(std::string_view key, float defaultValue)
{
    return Get(key, defaultValue);
}
double DB::GetDouble(std::string_view key, double defaultValue)
{
    return Get(key, defaultValue);
}
std::string DB::GetString(std::string_view key, std::string_view defaultValue)
{
    return Get(key, std::string(defaultValue));
}
Vec3 DB::GetVector3(std::string_view key)
{
    return Get(key, Vec3());
}
std::optional<std::string> DB::GetByte(std::string_view key)
{
    return s_content.Get<std::string>(key);
}
std::optional<std::string> DB::GetImage(std::string_view key)
{
    return s_content.Get<std::string>(key);
}
std::vector<int> DB::GetIntArray(std::string_view key)
{
    return GetList<int>(key);
}
std::vector<bool> DB::GetBoolArray(std::string_view key)
{
    return GetList<bool>(key);
}
std::vector<float> DB::GetFloatArray(std::string_view key)
{
    return GetList<float>(key);
}
std::vector<std::string> DB::GetStringArray(std::string_view key)
{
    return GetList<std::string>(key);
}

std::vector<int> DB::GetIntArray(std::string_view key, int defaultValue, int defaultSize)
{
    // At least one value comes back, even for a size of 0 or less. A longer stored list keeps its
    // full length.
    const size_t size = size_t(std::max(defaultSize, 1));
    std::vector<int> values = Get(key, std::vector<int>(size, defaultValue));
    values.resize(std::max(size, values.size()));
    return values;
}

void DB::SetInt(std::string_view key, int value)
{
    Set(key, value);
}
void DB::SetLong(std::string_view key, int64_t value)
{
    Set(key, value);
}
void DB::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}
void DB::SetDouble(std::string_view key, double value)
{
    Set(key, value);
}
void DB::SetString(std::string_view key, std::string value)
{
    Set(key, std::move(value));
}
bool DB::SetVector3(std::string_view key, Vec3 value)
{
    return SetRecord(key, value);
}
void DB::SetByte(std::string_view key, std::string bytes)
{
    Set(key, std::move(bytes));
}
void DB::SetImage(std::string_view key, std::string encoded)
{
    Set(key, std::move(encoded));
}
bool DB::SetIntArray(std::string_view key, const std::vector<int>& values)
{
    // An empty list is refused and the stored one stays. Bool arrays do the same, while float and
    // string arrays may be stored empty.
    return !values.empty() && SetRecord(key, values);
}
bool DB::SetBoolArray(std::string_view key, const std::vector<bool>& values)
{
    return !values.empty() && SetRecord(key, values);
}
bool DB::SetFloatArray(std::string_view key, const std::vector<float>& values)
{
    return SetRecord(key, values);
}
bool DB::SetStringArray(std::string_view key, const std::vector<std::string>& values)
{
    return SetRecord(key, values);
}

// Deleting doesn't ask for the write lock, here and in the two methods below.
void DB::DeleteKey(std::string_view key)
{
    s_state += s_content.Remove(key);
}

void DB::DeleteKeyByContainString(std::string_view str)
{
    s_state += s_content.RemoveContaining(str);
}

bool DB::DeleteAll()
{
    // Memory is emptied first, so the values are gone for the running game even when the files
    // can't be deleted and the result is false.
    s_content = {};
    return Succeeds([] { s_file.DeleteAll(++s_state); });
}

bool DB::Save()
{
    // Writes on the calling thread, which waits for the disk.
    return !s_lockWrite && Succeeds([] { s_file.Write(s_content.ToRaw(), s_state); });
}

// Has a thread of its own, so it never queues behind long jobs. Cancelling the task waits for that thread.
Task<bool> DB::SaveInBackground()
{
    if (s_lockWrite)
        co_return false;
    const auto writer = std::make_shared<Writer>();
    // The captures copy the content and its number before the thread starts, so changes made
    // during the save can't mix into it.
    const bool isStarted = Succeeds([&] {
        *writer =
            std::async(std::launch::async, [raw = s_content.ToRaw(), state = s_state] { s_file.Write(raw, state); });
    });
    if (!isStarted)
        co_return false;
    // Set only after the thread has started, so FinishSaves never meets a future without a state.
    s_newestWriter = writer;
    // Looks once a frame without blocking, so the game runs on during the save.
    do
        co_await NextFrame();
    while (writer->wait_for(std::chrono::seconds(0)) != std::future_status::ready);
    // get() throws the writer's exception again here, so it is reported from this task and not
    // from the writing thread.
    co_return Succeeds([&] { writer->get(); });
}

bool DB::FinishSaves()
{
    // Blocks until the save started last is done. With none running it returns true. The future is
    // shared, so the task can still fetch the same result afterwards.
    const auto writer = s_newestWriter.lock();
    try {
        if (writer)
            writer->get();
        return true;
    } catch (const std::exception&) { // the save's own task reports it
        return false;
    }
}

void DB::LockWrite()
{
    s_lockWrite = true;
}
void DB::UnlockWrite()
{
    s_lockWrite = false;
}
bool DB::GetLockState()
{
    return s_lockWrite;
}

std::string DB::LoadRawBytes()
{
    return s_content.ToRaw();
}
std::string DB::LoadStringData()
{
    return Device::Base64(LoadRawBytes());
}

// Replaces the whole content with the given data; nothing of the old one remains, and the write
// lock isn't asked.
void DB::AppendRaw(std::string_view data)
{
    s_content = SaveContent::FromRaw(data);
    ++s_state;
}

} // namespace fernhill
