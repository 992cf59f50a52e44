/*
 * Takes loading screens through their states, driven by one static Update a frame. ShowLoading
 * enters Showing, and the end of the subclass's animation leads to Show, where FollowProgress
 * fills the bar from bundle progress or elapsed time. When minimum time, full bar and condition
 * all agree, LoadingUpdate starts the hiding, which passes through Hiding to Hide. A hidden screen
 * stays in the shared list until TryDestory disposes of it.
 */
#include "ui/windows/GameLoading.h"

#include "engine/base/time/FrameTime.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr std::string_view Tag = "GameLoading";
constexpr float OuterSpeed = 0.3f; // of the bar, a second
constexpr float TimeOut = 15;      // seconds without progress

} // namespace

GameLoading::~GameLoading() = default;

// ---- The screens

GameLoading* GameLoading::FindScreen(std::type_index type)
{
    // A screen that has lost its node but is not yet erased by Update doesn't count, so Get makes
    // a new one.
    const auto found = std::find_if(m_loadings.begin(), m_loadings.end(), [&](const auto& screen) {
        return screen->loadingTrans && typeid(*screen) == type;
    });
    return found == m_loadings.end() ? nullptr : found->get();
}

GameLoading& GameLoading::Add(std::unique_ptr<GameLoading> made)
{
    GameLoading& screen = *made;
    GameDebug::Log(Tag, "CreateView:" + screen.ClassName());
    screen.CreateView();
    if (!screen.loadingTrans)
        throw GameError("loadingTrans is null 应在CreateView中赋值!");
    // Stored only after the check: a screen whose CreateView set no node is destroyed along with
    // the exception.
    m_loadings.push_back(std::move(made));
    return screen;
}

void GameLoading::SetView(Ref<Node> view)
{
    loadingTrans = view;
    // Missing required children are only logged; the screen is still used, with those members
    // empty.
    for (const std::string& child : FindChildren(view))
        LogError("cloud not found " + child);
}

Task<> GameLoading::TryDestory(std::type_index type)
{
    const Ref<GameLoading> screen = FindScreen(type);
    if (!screen)
        co_return;
    // A screen that was never shown goes at once. Otherwise this waits for Hide, or for the screen
    // to vanish; it doesn't start the hiding itself.
    if (screen->m_loadingState != LoadingState::None)
        co_await Until([screen] { return !screen || screen->m_loadingState == LoadingState::Hide; });
    if (screen)
        screen->Dispose();
}

// Destroys the node but not the object, which stays in m_loadings until Update finds loadingTrans
// empty.
void GameLoading::Dispose()
{
    m_loadingState = LoadingState::Destory;
    m_bundleProgress.End();
    Guarded(Tag, [&] { OnDestory(); });
    if (loadingTrans)
        loadingTrans->Destroy();
    GameDebug::Log(Tag, "Destory:" + ClassName());
}

void GameLoading::Update()
{
    std::erase_if(m_loadings, [](const auto& screen) { return !screen->loadingTrans; });
    for (size_t i = 0; i < m_loadings.size(); ++i) { // an update may bring a new one
        // The reference stays valid when an update adds a screen, since a growing vector moves
        // only the pointers. An iterator would not.
        GameLoading& screen = *m_loadings[i];
        if (screen.loadingTrans && screen.m_loadingState != LoadingState::Hide)
            Guarded(Tag, [&] { screen.LoadingUpdate(); });
    }
}

// ---- Set up by the caller

GameLoading& GameLoading::OnShowOver(Callback<> onShowOver)
{
    m_onShowOver = std::move(onShowOver);
    // If the minimum time is already over, the callback runs inside this call; otherwise
    // EndShowing or a later LoadingUpdate runs it.
    BeginFurtherLoading();
    return *this;
}

GameLoading& GameLoading::OnHideOver(Callback<> onHideOver)
{
    SafeCall(m_onHideOver);
    m_onHideOver = std::move(onHideOver);
    return *this;
}

GameLoading& GameLoading::AutoHideCondition(std::function<bool()> condition)
{
    m_autoHideCondition = std::move(condition);
    return *this;
}

GameLoading& GameLoading::SetMinDuration(float duration)
{
    m_minDuration = std::max(duration, 0.5f);
    return *this;
}

GameLoading& GameLoading::InnerMaxProgress(float maxProgress)
{
    // A negative value gives the whole bar to the automatic part, as does 1 or more;
    // SetOuterProgress then throws.
    m_maxAutoProgressValue = maxProgress < 0 ? 1 : std::min(maxProgress, 1.0f);
    return *this;
}

void GameLoading::SetOuterProgress(float progress, std::string loadingTip)
{
    if (m_maxAutoProgressValue == 1)
        throw GameError("还没有设置 m_maxAutoProgressValue ,请调用 InnerMaxProgress,设置自动管理的进度条的最大值.");
    if (progress < m_maxAutoProgressValue)
        throw GameError("至少得比" + ToText(m_maxAutoProgressValue) + " 大!");
    m_bundleName = std::move(loadingTip);
    // Not below what the bar already shows, or FollowProgress would pull it back to the target.
    m_outerTargetProgress = std::max(progress, m_mergeProgress);
}

bool GameLoading::EndShow() const
{
    // The time counts from the end of the show animation or the last restart, not from
    // ShowLoading.
    return m_loadingState == LoadingState::Show &&
           (m_minDuration <= 0 || FrameTime() - m_progressShowTime > m_minDuration);
}

bool GameLoading::EndProgress() const
{
    // With an inner share below 1, this needs an outer progress of 1, so until then the screen
    // doesn't hide by itself.
    return m_mergeProgress >= 1;
}

// ---- Showing and hiding

void GameLoading::ShowLoading()
{
    if (!loadingTrans)
        throw GameError("loadingTrans is null 应在CreateView中赋值!");
    GameDebug::Log(Tag, "ShowLoading:" + ClassName());
    if (m_loadingState == LoadingState::Show || m_loadingState == LoadingState::Showing)
        return;

    m_bundleProgress = GameBundleManager::OnBundleProgressChange.Subscribe({this, &GameLoading::OnBundleProgress});
    m_progressChangeTime = FrameTime();
    m_hasTimedOut = false;
    m_loadingState = LoadingState::Showing;
    OnLoadingPreShow();
    ShowLoadingAnimation({*this, [this] { EndShowing(); }});
}

void GameLoading::EndShowing()
{
    // The animation may end after the state has moved on; its completion is then ignored.
    if (m_loadingState != LoadingState::Showing)
        return;
    m_loadingState = LoadingState::Show;
    m_progressShowTime = FrameTime();
    SafeCall(m_onShowOver);
    OnLoadingShowOver();
}

// A screen that is already up takes on the next loading.
void GameLoading::BeginFurtherLoading()
{
    if (!m_onShowOver || !EndShow())
        return;
    GameDebug::Log(Tag, "OnShowOver:" + ClassName() + " EndShow");
    // Reset before the callback runs, so that progress it brings about isn't wiped.
    m_totalBundleProgress = m_singleBundleProgress = m_mergeProgress = 0;
    m_progressShowTime = FrameTime();
    m_bundleName.clear();
    SafeCall(m_onShowOver);
}

void GameLoading::HideLoading()
{
    GameDebug::Log(Tag, "HideLoading:" + ClassName());
    m_bundleProgress.End();
    m_loadingState = LoadingState::Hiding;
    OnLoadingPreHide();
    HideLoadingAnimation({*this, [this] { EndHiding(); }});
}

void GameLoading::EndHiding()
{
    // ShowLoading during the hiding sets Showing, and the old animation's end must not turn that
    // into Hide.
    if (m_loadingState != LoadingState::Hiding)
        return;
    GameDebug::Log(Tag, "HideLoadingComplete:" + ClassName());
    // Zero means no minimum, so the duration has to be set again for the next showing.
    m_minDuration = 0;
    m_loadingState = LoadingState::Hide;
    SafeCall(m_onHideOver);
    OnLoadingHideOver();
}

// ---- Progress

void GameLoading::OnBundleProgress(const BundleRequest& request, float total)
{
    using State = BundleRequest::State;
    const State state = request.GetState();
    if (state == State::HotUpgrade || state == State::Download)
        return;

    // Stays true once set, even for later requests that only load locally.
    m_isDownloading = m_isDownloading || state == State::ForceUpgrade || state == State::RemoteLoad;
    // An unchanged total doesn't restart the time-out clock, so requests that report without
    // advancing still time out.
    if (total == m_totalBundleProgress)
        return;
    m_progressChangeTime = FrameTime();
    m_bundleName = request.GetBundleName();
    m_totalBundleProgress = total;
    m_singleBundleProgress = request.GetProgress();
}

void GameLoading::LoadingUpdate()
{
    if (GameBundleManager::IsRequestClear()) {
        // Moves the clock along while no request is open, so idle time doesn't count towards the
        // time-out.
        m_progressChangeTime = FrameTime();
    } else if (!m_hasTimedOut && FrameTime() - m_progressChangeTime > TimeOut) {
        m_hasTimedOut = true;
        OnTimeOut();
    }
    BeginFurtherLoading();
    if (m_loadingState == LoadingState::Show)
        FollowProgress();
    if (EndShow() && m_autoHideCondition && EndProgress() && m_autoHideCondition()) {
        // Cleared before the hiding starts, so a new condition set by a hide callback is kept.
        m_autoHideCondition = nullptr;
        HideLoading();
    }
}

void GameLoading::FollowProgress()
{
    const float max = m_maxAutoProgressValue;
    // Example with max 0.5: a bundle total of 0.4 puts the bar at 0.2. Without bundle progress,
    // 0.5 s of a 2 s minimum gives 0.125, and with no minimum the part fills in one frame.
    if (m_mergeProgress <= max) {
        if (m_totalBundleProgress > 0) {
            m_mergeProgress = std::max(m_mergeProgress, max * m_totalBundleProgress);
        } else {
            const double time = m_minDuration > 0 ? (FrameTime() - m_progressShowTime) / m_minDuration : 1;
            m_mergeProgress = max * float(std::min(time, 1.0));
        }
        // The tiny excess makes the next frame take the outer branch. With max 0.5 and an outer
        // target of 0.8, the bar then climbs from 0.5001 to 0.8 in about a second. Without an
        // outer target it rests at max.
        if (m_mergeProgress >= max)
            m_mergeProgress = m_outerTargetProgress > 0 ? max + 0.0001f : max; // goes on in the outer part
        SetProgress(m_bundleName, m_singleBundleProgress, m_mergeProgress, m_isDownloading);
    } else if (m_outerTargetProgress > 0) {
        const float step = OuterSpeed * Frame::Current().Time().Delta();
        m_mergeProgress = std::min(m_mergeProgress + step, m_outerTargetProgress);
        SetProgress(m_bundleName, m_singleBundleProgress, m_mergeProgress, false);
    }
}

// ---- For the screens

void GameLoading::AddClickEvent(Ref<Button> button, Callback<> clickFunction)
{
    if (!button)
        return LogError("try append click event with null object!");
    // Exceptions are caught here so that the log names both the screen's class and the button.
    button->OnClick({*this, [this, button, clickFunction] {
                         try {
                             clickFunction();
                         } catch (const std::exception& error) {
                             LogError("Click Event Error: EventObj:" + button->GetNode().Name() +
                                      " ErrorMsg:" + error.what());
                         }
                     }});
}

void GameLoading::Log(const TextArg& msg) const
{
    GameDebug::Log(ClassName(), msg);
}

void GameLoading::LogError(const TextArg& msg) const
{
    GameDebug::LogError(ClassName(), msg.Text());
}

} // namespace fernhill
