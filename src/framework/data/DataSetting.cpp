/*
 * Loads a table in three steps: fetch its text, parse it into a fresh object, and make that object
 * the table's instance. The table passed in is only a prototype that supplies the name, the mode
 * and the text, and creates the others. Counted loads run without being awaited and leave their
 * errors in s_failures; WaitThreadLoadComplete waits until none is running and throws one error
 * for all that failed.
 */
#include "framework/data/DataSetting.h"

#include "engine/base/values/Text.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"

#include <map>

namespace fernhill {

namespace {

int s_onTheirWay = 0;                          // counted loads
std::map<std::string, std::string> s_failures; // of counted loads, by table, until the table is there

// Counts the loads that are running, also when one is cancelled.
struct Counted {
    Counted() { ++s_onTheirWay; }
    ~Counted() { --s_onTheirWay; }
};

} // namespace

DataSetting::~DataSetting() = default;

Task<> DataSetting::Load(std::unique_ptr<DataSetting> table, Parse parse)
{
    const std::shared_ptr<DataSetting> asked = std::move(table);
    const std::string name(asked->Name());
    const auto asset = co_await asked->GetTextAssetAsync(name);
    if (!asset) {
        const char* const ending = parse == Parse::Here ? ".json或.bytes" : ".json";
        throw GameError("资源" + name + ending + "找不到！请检查路径是否正确！ ");
    }

    // This relies on the order of DataMode: the two tunable modes come first.
    const bool isTunable = asked->GetMode() <= DataMode::ObjectJson;
    const std::string remote = isTunable ? CloudFlag::GetString(name) : "";
    // The captures keep the prototype and the text's memory alive while a worker parses.
    const auto read = [asked, asset, remote] { return Parsed(*asked, remote, asset->text); };
    std::unique_ptr<DataSetting> loaded;
    if (parse == Parse::OnWorker)
        loaded = co_await OnWorker(read);
    else
        loaded = read();

    GameDebug::Log("DataSetting", name + " Deserialize!");
    loaded->OnRuntimeLoadComplete();
    DataSetting& self = *loaded;
    self.BecomeInstance(std::move(loaded));
    // A later success clears an earlier failure, so a table can be loaded again before the next
    // wait.
    s_failures.erase(name);
}

// The remote text counts only when it holds a table: a slip in it must not stop the game.
std::unique_ptr<DataSetting> DataSetting::Parsed(const DataSetting& table, std::string_view remote,
                                                 std::string_view shipped)
{
    try {
        // Each attempt gets its own object, since a text that breaks off halfway may have filled
        // some fields. An empty remote text makes Read return false and leads on to the shipped
        // one.
        std::unique_ptr<DataSetting> tuned = table.MakeAnother();
        if (tuned->Read(remote))
            return tuned;
    } catch (const std::exception&) {
    }

    std::string reason = "the text is empty";
    try {
        std::unique_ptr<DataSetting> own = table.MakeAnother();
        if (own->Read(shipped))
            return own;
    } catch (const std::exception& error) {
        reason = error.what();
    }
    throw GameError(std::string(table.Name()) + " Deserialize Failed! " + reason);
}

Task<> DataSetting::StartCounted(std::unique_ptr<DataSetting> table)
{
    LoadCounted(std::move(table)).Forget("DataSetting");
    co_return;
}

Task<> DataSetting::LoadCounted(std::unique_ptr<DataSetting> table)
{
    const Counted counted;
    // Copied now, because the table has been moved away by the time an error is recorded.
    const std::string name(table->Name());
    try {
        co_await Load(std::move(table), Parse::OnWorker);
    } catch (const std::exception& error) {
        s_failures[name] = error.what();
    }
}

Task<> DataSetting::WaitThreadLoadComplete()
{
    co_await Until([] { return s_onTheirWay == 0; });
    // The failures aren't cleared by throwing: waiting again throws again until those tables have
    // loaded.
    if (s_failures.empty())
        co_return;
    std::string message = "These tables could not be loaded:";
    for (const auto& [name, reason] : s_failures)
        message += "\n" + name + ": " + reason;
    throw GameError(message);
}

} // namespace fernhill
