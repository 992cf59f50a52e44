#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// A top-level state of the game: the start or the map. It subscribes bundles and loading conditions; when all are met,
// its completion hooks run in order, and then its updates. The first object of each class is kept; a later one only
// passes its parameters.
class State : public Object {
public:
    enum class StateFlow { None, Loading, Completing, Complete, ReLoad, ReLoading };

    // Marks a state that the game may start in. It completes only after the core bundles have loaded.
    class IEnterState {};

    class StateUI;         // framework/states/StateUI.h
    class StateObjectPool; // framework/states/StateObjectPool.h

    ~State() override;

    const std::string& ClassName() const { return m_name; }
    StateUI& UI() const { return *m_ui; }             // the windows of this state
    StateObjectPool& Pool() const { return *m_pool; } // this state's object pool

    bool IsComplete() const { return m_flow == StateFlow::Complete; }
    bool IsBlockLoadingComplete() const { return m_isStateLoadingComplete; } // only the completion hooks are left

    int TotalLoadTime() const; // 1, 5, 10, 15, 20 or 30 seconds, for statistics

    // --- Nobody uses these yet: for a loading screen that tells what it waits for, and differs the first time.
    StateFlow GetFlow() const { return m_flow; }
    int TargetCount() const { return m_targetCount; } // bundles that this load needs
    int LoadedCount() const { return m_loadedCount; }
    float WaitDuration() const { return m_waitTime; }
    double TargetTime() const { return m_waitEndTime; }
    bool isFirstLoad() const { return m_isFirstLoad; }

protected:
    explicit State(std::string className);

    // --- For the loading
    void SubscribeBundle(std::string bundle, bool autoLoadAtlas = true); // the first subscription of a name counts
    void SubscribeBundleWitchCondition(std::string bundle, std::function<bool()> loadCondition,
                                       bool autoLoadAtlas = true);
    void UnSubscribeBundle(std::string_view bundle);
    void UnLoadSubscribeBundle(std::string_view bundle, bool unSubscribe);
    void AddWaitBundleQueue(std::string needLoad, std::string needwait); // the first one loads only after the second
    void CleanWaitBundleQueue();
    void SetMinLoadTime(float time);
    void SetLoadingFinishedCondition(std::function<bool()> condition); // polled in order, each until it is true once

    // Requests the subscribed bundles that aren't loaded and returns their number. With nothing to load, a nameless
    // bundle is reported in the next frame, so the load still completes.
    virtual int LoadSubscribeBundles();
    void CountPreLoad(const std::string& bundle);
    void CountLoaded(const std::string& bundle);

    // --- Hooks
    virtual void OnPreLoad(State& fromState) { (void)fromState; }
    virtual void OnLoadStateParameters(State& newState) { (void)newState; } // copy the new object's parameters
    virtual void OnFirstLoadStart() {}
    virtual void OnSecondLoadStart() {} // also for a reload
    virtual void OnSubscribeBundleLoadComplete(const std::string& bundle, int targetCount, int loadedCount);
    virtual Task<> OnReloadComplete();
    virtual Task<> OnLoadComplete();  // the previous state is unloaded
    virtual Task<> OnAfterComplete(); // the state is already being updated
    virtual Task<> OnUnLoad();
    virtual void OnUpdate() {}
    virtual void OnFixUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnLoadingUpdate() {}
    virtual void OnLoadingFixUpdate() {}
    virtual void OnLoadingLateUpdate() {}

    // --- Nobody uses this yet: for a state that frees all its bundles before the next one loads.
    void UnLoadAllSubscribeBundle(bool unSubscribe);

private:
    friend class GameApp;

    struct StateBundle {
        bool autoLoadAtlas;
        std::string bundle;
        std::function<bool()> loadCondition;
    };
    struct WaitRule {
        std::string bundle, waitsFor;
        bool isReleased = false;
    };

    void Load(bool isFirstLoad);
    void ReLoad();
    Task<> Unload() { return OnUnLoad(); }
    void Update();
    void FixUpdate();
    void LateUpdate();
    void ChangeFlow(StateFlow flow);

    bool IsSubscribed(std::string_view bundle) const;
    void Request(const StateBundle& entry, Callback<const std::string&> onStart);
    void RequestReleased(); // one request per frame
    bool MustWait(std::string_view bundle) const;
    void Release(std::string_view bundle); // unblocks the bundles that wait for this one
    void TestBlockLoading();
    Task<> Complete();

    std::string m_name;
    std::unique_ptr<StateUI> m_ui;
    std::unique_ptr<StateObjectPool> m_pool;

    StateFlow m_flow = StateFlow::None;
    int m_targetCount = 0, m_loadedCount = 0;
    std::vector<StateBundle> m_subscribeBundles, m_heldBack;
    std::vector<WaitRule> m_waitRules;
    std::vector<std::function<bool()>> m_loadingFinishedCondition;
    float m_waitTime = 0;
    double m_waitEndTime = 0, m_startLoadTime = 0, m_endLoadTime = 0;
    bool m_isStateLoadingComplete = false, m_asyncCompleting = false, m_isFirstLoad = false;
};

} // namespace fernhill
