/*
 * Fetches the remote flags and saves whole numbers, fractions and texts each as their own type, so
 * that reads go straight to the save store. Init waits for a login and checks that the reply holds
 * a list; ReplaceNames then deletes the flags that are gone, and Store writes the current ones.
 */
#include "services/flags/GameCloudFlag.h"

#include "engine/base/records/Json.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

std::string SaveKey(std::string_view key)
{
    return "GameCloudFlag_" + std::string(key);
}

// Stores the names of these flags, and deletes the flags that are not among them any more.
void ReplaceNames(const std::vector<Value>& flags)
{
    std::vector<std::string> names;
    for (const Value& flag : flags)
        names.push_back(flag["key"].AsText());
    // With "a|b|c" saved and a and c in the reply, only b is deleted, and the list becomes "a|c".
    // The old list must be read before the new one replaces it.
    for (const std::string& name : Split(DB::GetString(SaveKey("Keys")), '|')) {
        if (!Contains(names, name))
            DB::DeleteKey(SaveKey(name));
    }
    DB::SetString(SaveKey("Keys"), Join(names, "|"));
}

void Store(const Value& flag)
{
    const bool takesB = flag["abTest"].AsBool() && GameApp::AB == int(GameApp::ABUser::B);
    const Value& value = flag[takesB ? "valueB" : "valueA"];
    const std::string key = SaveKey(flag["key"].AsText());
    // Any other kind, such as a bool, is not written, and what is already saved under the key
    // stays.
    switch (value.GetKind()) {
    case Value::Kind::Int: DB::SetInt(key, value.AsInt()); break;
    case Value::Kind::Float: DB::SetFloat(key, value.AsFloat()); break;
    case Value::Kind::Text: DB::SetString(key, value.AsText()); break;
    default: return;
    }
    GameDebug::Log("GameCloudFlag", "CloudFlag key:" + key + " value:" + value.AsText(value.ToJson()));
}

} // namespace

Task<> GameCloudFlag::Init()
{
    Backend& backend = GameApp::Instance->Cloud();
    co_await Until([&backend] { return backend.HasLoginHistory(); });
    const Backend::Reply reply = co_await backend.GetRemoteConfig();
    const Value flags = Value::Parse(reply.value_or(""))["results"];
    // An empty list counts as success and removes the old flags. Without a list nothing is deleted
    // or written.
    m_isInitialized = flags.IsList();
    if (!m_isInitialized)
        co_return;
    ReplaceNames(flags.Items());
    for (const Value& flag : flags.Items())
        Store(flag);
}

bool GameCloudFlag::HasFlag(std::string_view key) const
{
    return DB::HasKey(SaveKey(key));
}

int GameCloudFlag::GetIntFlag(std::string_view key, int defaultValue) const
{
    return DB::GetInt(SaveKey(key), defaultValue);
}

std::string GameCloudFlag::GetStringFlag(std::string_view key) const
{
    return DB::GetString(SaveKey(key));
}

} // namespace fernhill
