#include "framework/save/DB.h"

#include "engine/base/Log.h"
#include "engine/base/MathFields.h"
#include "engine/device/Device.h"
#include "framework/save/SaveFile.h"

namespace fernhill {

namespace {

SaveContent s_content;
uint64_t s_state = 0; // counts the changes
bool s_lockWrite = false;
SaveFile s_file;
std::weak_ptr<const std::string> s_onItsWay; // the newest content that another thread brings to disk
uint64_t s_stateOnItsWay = 0;

void Report(const std::filesystem::filesystem_error& error)
{
    const std::error_code& code = error.code();
    const bool isRefused = code == std::errc::permission_denied || code == std::errc::operation_not_permitted ||
                           code == std::errc::read_only_file_system;
    (isRefused ? DB::OnSecurityError : DB::OnIOError)(error);
    Log::Error("DB", error.what());
}

bool WriteNow(const std::string& raw, uint64_t state)
{
    try {
        s_file.Write(raw, state);
        return true;
    } catch (const std::filesystem::filesystem_error& error) {
        Report(error);
        return false;
    }
}

} // namespace

void DB::Init()
{
    s_lockWrite = false;
    s_content = s_file.Load(++s_state).value_or(SaveContent());
}

const SaveContent& DB::Content()
{
    return s_content;
}

bool DB::Set(std::string_view key, SaveContent::Value value)
{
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
    s_content = {};
    try {
        s_file.DeleteAll(++s_state);
        return true;
    } catch (const std::filesystem::filesystem_error& error) {
        Report(error);
        return false;
    }
}

bool DB::Save()
{
    return !s_lockWrite && WriteNow(s_content.ToRaw(), s_state);
}

Task<bool> DB::SaveInBackground()
{
    if (s_lockWrite)
        co_return false;
    const auto raw = std::make_shared<const std::string>(s_content.ToRaw());
    s_onItsWay = raw;
    s_stateOnItsWay = s_state;
    try {
        co_await OnWorker([raw, state = s_state] { s_file.Write(*raw, state); });
        co_return true;
    } catch (const std::filesystem::filesystem_error& error) {
        Report(error);
        co_return false;
    }
}

bool DB::FinishSaves()
{
    const auto raw = s_onItsWay.lock();
    return !raw || WriteNow(*raw, s_stateOnItsWay);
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

void DB::AppendRaw(std::string_view data)
{
    s_content = SaveContent::FromRaw(data);
    ++s_state;
}

} // namespace fernhill
