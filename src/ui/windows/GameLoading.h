#pragma once

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Text.h"
#include "engine/canvas/Controls.h"
#include "ui/windows/Child.h"

#include <typeindex>

namespace fernhill {

// Base of loading screens: a progress bar that follows the bundle requests, or the time. A screen stays up for its
// minimum time and hides itself once the bar is full and its condition holds. It is no window: there is one per class,
// reached by `Get`, set up by chained calls and then shown.
//
//     GameLoading::Get<UIMapLoading>().SetMinDuration(2).AutoHideCondition(...).OnShowOver(...).ShowLoading();
class GameLoading : public Object, public NamesChildren {
public:
    enum class LoadingState : int32_t { None, Show, Showing, Hide, Hiding, Destory };

    template <class T>
    static T& Get(); // creates it when missing
    template <class T>
    static Task<> TryDestory()
    {
        return TryDestory(typeid(T));
    } // once it is hidden
    static void Update(); // once a frame

    ~GameLoading() override;

    void ShowLoading();

    // Runs when the screen has been shown. On a screen that is already up, it runs after the minimum time and restarts
    // the bar. Replaces a callback that has not run.
    GameLoading& OnShowOver(Callback<> onShowOver);
    GameLoading& AutoHideCondition(std::function<bool()> condition);
    GameLoading& SetMinDuration(float duration); // at least half a second

    // The share of the bar that fills by itself; the rest follows the outer progress.
    GameLoading& InnerMaxProgress(float maxProgress);
    void SetOuterProgress(float progress, std::string loadingTip);

    bool EndShow() const;     // its minimum time is over
    bool EndProgress() const; // the bar is full

    virtual void CreateView() = 0; // builds or finds the screen's node and calls SetView

    // --- Nobody uses these yet: for code that waits until the screen is gone.
    LoadingState State() const { return m_loadingState; }
    GameLoading& OnHideOver(Callback<> onHideOver); // runs a pending earlier callback now

protected:
    GameLoading() = default;

    void SetView(Ref<Node> view); // binds the Child members
    Ref<Node> loadingTrans;

    virtual void OnLoadingPreHide() {}
    virtual void OnLoadingPreShow() {}
    virtual void OnLoadingHideOver() {}
    virtual void OnLoadingShowOver() {}
    virtual void OnDestory() {}
    virtual void ShowLoadingAnimation(Completion showOver) = 0;
    virtual void HideLoadingAnimation(Completion hideOver) = 0;
    virtual void SetProgress(const std::string& bundle, float bundleProgress, float totalProgress,
                             bool isdownLoading) = 0;
    virtual void OnTimeOut() = 0; // a download has stalled for 15 s; once per show

    void AddClickEvent(Ref<Button> button, Callback<> clickFunction);

    void LogError(const TextArg& msg) const;

    // --- Nobody uses these yet: for loading screens that write a log, or have parts that no member names.
    template <class T>
    Ref<T> GetChildComponent(std::string_view name) const; // an unknown name is logged
    using NamesChildren::GetChildComponent;                // below another node, without a log
    template <class T>
    std::vector<Ref<T>> GetChildComponents(
        std::string_view transName = {}) const; // active ones in the branch at this path
    void Log(const TextArg& msg) const;

private:
    static GameLoading* FindScreen(std::type_index type);
    static GameLoading& Add(std::unique_ptr<GameLoading> screen);
    static Task<> TryDestory(std::type_index type);

    std::string ClassName() const { return ReadableTypeName(typeid(*this)); }
    void EndShowing();
    void HideLoading();
    void EndHiding();
    void BeginFurtherLoading();
    void OnBundleProgress(const BundleRequest& request, float total);
    void LoadingUpdate();
    void FollowProgress();
    void Dispose();

    static inline std::vector<std::unique_ptr<GameLoading>> m_loadings; // those without a node are destroyed

    LoadingState m_loadingState = LoadingState::None;
    Callback<> m_onShowOver, m_onHideOver;
    std::function<bool()> m_autoHideCondition;
    float m_minDuration = 0;
    double m_progressShowTime = 0;   // when it had been shown
    double m_progressChangeTime = 0; // of a running download
    bool m_hasTimedOut = false;
    float m_maxAutoProgressValue = 1, m_outerTargetProgress = 0;
    float m_mergeProgress = 0, m_totalBundleProgress = 0, m_singleBundleProgress = 0;
    bool m_isDownloading = false;
    std::string m_bundleName;
    Subscription m_bundleProgress;
};

template <class T>
T& GameLoading::Get()
{
    if (GameLoading* screen = FindScreen(typeid(T)))
        return static_cast<T&>(*screen);
    return static_cast<T&>(Add(std::make_unique<T>()));
}

template <class T>
Ref<T> GameLoading::GetChildComponent(std::string_view name) const
{
    if (loadingTrans && !Find(name, loadingTrans))
        LogError("cloud not found " + std::string(name));
    return GetChildComponent<T>(name, loadingTrans);
}

template <class T>
std::vector<Ref<T>> GameLoading::GetChildComponents(std::string_view transName) const
{
    const Ref<Node> branch = IsBlank(transName) ? loadingTrans : loadingTrans->FindPath(transName);
    return branch ? branch->GetAllInChildren<T>() : std::vector<Ref<T>>();
}

} // namespace fernhill
