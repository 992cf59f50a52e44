#pragma once

#include "engine/base/values/OrderedMap.h"
#include "framework/data/CloudFlag.h"
#include "services/registry/GameSDKManager.h"

namespace fernhill {

// An adapter that answers CloudFlag. Both bases are Objects, so the provider is a member.
class FlagAdapter : public GameSDKManager::GameSDK {
public:
    virtual int GetIntFlag(std::string_view key, int defaultValue = 0) const = 0;
    virtual std::string GetStringFlag(std::string_view key) const = 0;

protected:
    void BecomeProvider() { CloudFlag::Load(m_provider); }

private:
    struct Provider final : CloudFlagInterface {
        explicit Provider(FlagAdapter& adapter) : adapter(adapter) {}
        int GetIntFlag(std::string_view key, int byDefault) override { return adapter.GetIntFlag(key, byDefault); }
        std::string GetStringFlag(std::string_view key) override { return adapter.GetStringFlag(key); }
        void Update() override { adapter.Update(); }
        FlagAdapter& adapter;
    };
    Provider m_provider{*this};
};

// Fetches the backend's remote flags once a launch and mirrors them into the save store, which answers every read. So
// they hold without a network, and travel with the cloud save. Without a backend there are no keys.
class FireBaseFlag final : public FlagAdapter {
public:
    enum class State { None, Fetching, FetchComplete, WaittingComplete, WriteToLocal };
    static constexpr char Tag[] = "FirebaseFlag"; // also the prefix of the saved flags

    FireBaseFlag() { BecomeProvider(); }

    Task<> Init() override;
    bool IsInitialized() const override { return m_state == State::WriteToLocal; }
    void Update() override;

    // A flag of the other kind gives the default.
    int GetIntFlag(std::string_view key, int defaultValue = 0) const override;
    std::string GetStringFlag(std::string_view key) const override;

    // --- Nobody uses these yet: for flags that are fetched once more after the first lesson.
    static void ClearCache(); // deletes all mirrored flags
    // Asks for one more fetch, 30 s after the condition first holds, unless the flags are mirrored by then.
    void SetLoadCondition(std::function<bool()> condition);
    void LoadServerFlag(std::string_view /*serverdata*/) {} // this provider fetches its own

private:
    Task<> Fetch();
    bool IsConditionalFetchDue();

    State m_state = State::None;
    OrderedMap<std::string, std::string> m_fetched;
    std::function<bool()> m_condition;
    std::optional<double> m_conditionFetchStartTime;
    TaskScope m_tasks;
};

// A provider without a remote source: every read gives the default.
class EmptyCloudFlag final : public FlagAdapter {
public:
    Task<> Init() override { co_return BecomeProvider(); }
    bool IsInitialized() const override { return true; }
    void Update() override {}

    int GetIntFlag(std::string_view, int defaultValue = 0) const override { return defaultValue; }
    std::string GetStringFlag(std::string_view) const override { return {}; }

    // --- Nobody uses these yet: for code that asks whether flags are there, also without a provider.
    bool IsLoadComplete() const { return true; }
    bool IsActive() const { return true; }
};

} // namespace fernhill
