/*
 * Fetches the remote flags, chooses each value by the player's test group and mirrors the result
 * into the save store, which answers the reads. Init runs the fetch and leaves its result in
 * m_fetched; a later Update writes it, so the state goes from None through Fetching and
 * FetchComplete to WriteToLocal. A failed fetch goes back to None and leaves the earlier mirror in
 * place. The names of the mirrored flags are saved beside them, so that the next mirror can delete
 * those the backend no longer sends.
 */
#include "services/flags/FireBaseFlag.h"

#include "engine/base/records/Json.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "framework/data/SerializableContainers.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

using Flags = OrderedMap<std::string, std::string>;
using KeyList = SerializableList<std::string>;

constexpr char KeyListKey[] = "FireBaseFlag_LocalKeys";
constexpr double ConditionDelay = 30; // seconds

std::string SaveKey(std::string_view key)
{
    return FireBaseFlag::Tag + std::string(key);
}

std::string TextOf(const Value& value)
{
    if (value.GetKind() == Value::Kind::Bool)
        return value.AsBool() ? "1" : "0";
    // A number, list or object becomes its JSON text, so 300 turns into "300", which Store reads
    // back as a number.
    return value.IsText() || value.IsNone() ? value.AsText() : value.ToJson();
}

// {"results": [{"key": "a", "valueA": 300}, {"key": "b", "abTest": true, "valueA": 1, "valueB": "x"}]}
Flags ReadFlags(std::string_view reply)
{
    const Value json = Value::Parse(reply);
    if (!json["results"].IsList())
        throw GameError("The reply has no list of flags");
    const bool isGroupB = GameApp::AB == int(GameApp::ABUser::B);
    Flags flags;
    for (const Value& flag : json["results"].Items()) {
        // In the example above group B gets "x" for b and everyone else gets "1"; a has no abTest,
        // so both get "300". An empty key is skipped, and of a repeated key the last value stays.
        if (const std::string key = flag["key"].AsText(); !key.empty())
            flags[key] = TextOf(flag[isGroupB && flag["abTest"].AsBool() ? "valueB" : "valueA"]);
    }
    return flags;
}

Task<Flags> FetchFlags()
{
    Backend& backend = GameApp::Instance->Cloud();
    // No backend gives an empty result, not an error: Fetch still reaches FetchComplete, and
    // Update can finish.
    if (!backend.IsConfigured())
        co_return {};
    co_await Until([&backend] { return backend.HasLoginHistory(); });
    const Backend::Reply reply = co_await backend.GetRemoteConfig();
    if (!reply)
        throw GameError("The request failed");
    co_return ReadFlags(*reply);
}

KeyList StoredKeys()
{
    try {
        // A list that can't be read counts as empty. Mirror then finds no old flags to delete but
        // still writes the new ones.
        return FromRecordJson<KeyList>(DB::GetString(KeyListKey)).value_or(KeyList());
    } catch (const std::exception&) {
        return {};
    }
}

void Store(const std::string& saveKey, const std::string& text)
{
    // A blank value removes the flag, so that an int read falls back to its default.
    if (IsBlank(text))
        return DB::DeleteKey(saveKey);
    if (const std::optional<int64_t> number = ParseInt64(text))
        DB::SetInt(saveKey, int32_t(*number)); // its low 32 bits
    else
        DB::SetString(saveKey, text);
    GameDebug::Log(FireBaseFlag::Tag, "Key = " + saveKey + " Value = " + text);
}

void Mirror(const Flags& flags)
{
    // The old names are needed here, so this loop must run before the list is overwritten at the
    // end. Flags in both lists are skipped and rewritten below.
    for (const std::string& key : StoredKeys()) {
        if (flags.Contains(key))
            continue;
        DB::DeleteKey(SaveKey(key));
        GameDebug::Log(FireBaseFlag::Tag, "Key = " + SaveKey(key) + " has remove in remote!");
    }
    KeyList keys;
    for (const auto& [key, text] : flags) {
        keys.push_back(key);
        Store(SaveKey(key), text);
    }
    DB::SetString(KeyListKey, ToRecordJson(keys));
}

} // namespace

Task<> FireBaseFlag::Init()
{
    if (m_state != State::Fetching)
        co_await Fetch();
}

Task<> FireBaseFlag::Fetch()
{
    // Set before the first wait, so that an Init in the meantime returns at once and starts no
    // second fetch.
    m_state = State::Fetching;
    try {
        m_fetched = co_await FetchFlags();
        GameDebug::Log("FireBaseFlag", Format("RemoteConfig:{0}  result = {1}", m_fetched.Size(), !m_fetched.Empty()));
        m_state = State::FetchComplete;
    } catch (const std::exception& error) {
        GameDebug::DebugTrace("FireBaseFlag", std::string("FirebaseRemoteConfig Error:") + error.what());
        m_state = State::None;
    }
}

void FireBaseFlag::Update()
{
    if (m_state == State::WriteToLocal)
        return;
    // While a condition is set, a finished fetch isn't written either. The condition is cleared
    // before the fetch starts, so it leads to one fetch only.
    if (m_condition) {
        if (!IsConditionalFetchDue())
            return;
        m_condition = nullptr;
        m_tasks.Start(Fetch(), Tag);
    }
    if (m_state != State::FetchComplete || DB::GetLockState()) // locked while another save is adopted
        return;
    // An empty result must not reach Mirror, which would delete every flag it had saved before.
    if (!m_fetched.Empty())
        Mirror(std::exchange(m_fetched, {}));
    m_state = State::WriteToLocal;
}

bool FireBaseFlag::IsConditionalFetchDue()
{
    const double now = FrameTime();
    // The condition is asked only until it first holds; after that the time stands, even if the
    // condition fails again. If it holds at 100 s, the fetch is due at 130 s.
    if (!m_conditionFetchStartTime && m_condition())
        m_conditionFetchStartTime = now + ConditionDelay;
    return m_conditionFetchStartTime && now >= *m_conditionFetchStartTime;
}

void FireBaseFlag::SetLoadCondition(std::function<bool()> condition)
{
    m_condition = std::move(condition);
    // A new condition gets a delay of its own, not what is left of the previous one.
    m_conditionFetchStartTime.reset();
}

int FireBaseFlag::GetIntFlag(std::string_view key, int defaultValue) const
{
    return DB::GetInt(SaveKey(key), defaultValue);
}

std::string FireBaseFlag::GetStringFlag(std::string_view key) const
{
    return DB::GetString(SaveKey(key));
}

void FireBaseFlag::ClearCache()
{
    for (const std::string& key : StoredKeys()) {
        GameDebug::Log(Tag, Format("Delete Key = {0} hasValue = {1}", SaveKey(key), DB::HasKey(SaveKey(key))));
        DB::DeleteKey(SaveKey(key));
    }
    DB::DeleteKey(KeyListKey);
}

} // namespace fernhill
