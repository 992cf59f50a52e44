/*
 * Owns the adapters of outside services and brings them up one by one in the order they were
 * added. Load starts a task that awaits the settings and then runs InitSDK, which waits a limited
 * time for each adapter before it goes on. Update drives the adapters once the settings are
 * loaded.
 */
#include "services/registry/GameSDKManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "SDKManager";
constexpr double InitWindow = 15; // seconds, for all adapters together; only a time-out starts it anew

// Takes the name by value, because this task can outlive the loop step that started it.
Task<> ReportFailure(Task<> init, std::string name)
{
    try {
        co_await std::move(init);
    } catch (const std::exception& error) {
        GameDebug::LogError(Tag, "InitError:" + name + " " + error.what());
    }
}

} // namespace

std::string GameSDKManager::GameSDK::ClassName() const
{
    return ReadableTypeName(typeid(*this));
}

// Later adapters may use earlier ones until they end.
GameSDKManager::~GameSDKManager()
{
    // The tasks end first, since they use adapters that are destroyed below, last added first.
    m_tasks.reset();
    while (!m_sdks.empty()) {
        const std::unique_ptr<GameSDK> last = std::move(m_sdks.back());
        m_sdks.pop_back();
    }
}

GameSDKManager::GameSDK& GameSDKManager::Add(std::unique_ptr<GameSDK> sdk)
{
    GameDebug::Log(Tag, sdk->ClassName() + " prepare");
    return *m_sdks.emplace_back(std::move(sdk));
}

GameSDKManager::GameSDK* GameSDKManager::Find(const std::type_info& type) const
{
    for (const std::unique_ptr<GameSDK>& sdk : m_sdks) {
        // Matches the exact class: an adapter derived from the wanted type is not found.
        if (GameSDK& adapter = *sdk; typeid(adapter) == type)
            return &adapter;
    }
    return nullptr;
}

void GameSDKManager::Load(std::function<Task<>()> loadSettings)
{
    if (m_sdks.empty())
        return GameDebug::LogError(Tag, "No SDK Prepare!");
    m_tasks->Start(LoadAndInit(std::move(loadSettings)), Tag);
}

Task<> GameSDKManager::LoadAndInit(std::function<Task<>()> loadSettings)
{
    try {
        co_await loadSettings();
        // Set before InitSDK, so that Update already runs while adapters are still starting.
        m_isLoaded = true;
        co_await InitSDK();
    } catch (const std::exception& error) {
        GameDebug::LogError("GameApp", std::string("GameSDKManager inner error:") + error.what());
    }
}

Task<> GameSDKManager::InitSDK()
{
    // The window is shared: if the first adapter takes 10 seconds, the second has 5 left. If that
    // one runs out of time, the third gets a full 15.
    double initMaxTime = FrameTime();
    // Index and size are checked afresh after each wait, so an adapter added meanwhile gets its
    // turn too.
    for (size_t i = 0; i < m_sdks.size(); ++i) {
        GameSDK& sdk = *m_sdks[i];
        if (sdk.IsInitialized())
            continue;
        const std::string name = sdk.ClassName();
        GameDebug::Log(Tag, "TryInit:" + name);
        // Init runs as its own task, so one that hangs can't block the rest and may still finish
        // after its time-out. The loop below watches only IsInitialized: an Init that throws is
        // logged, yet waited for until the window closes if the adapter stays uninitialized.
        m_tasks->Start(ReportFailure(sdk.Init(), name), Tag);

        while (!sdk.IsInitialized() && FrameTime() - initMaxTime < InitWindow)
            co_await NextFrame();
        if (FrameTime() - initMaxTime >= InitWindow)
            initMaxTime = FrameTime();

        if (sdk.IsInitialized())
            GameDebug::Log(Tag, "InitSuccess:" + name);
        else
            GameDebug::LogError(Tag, "InitTimeOut:" + name + " go to init next sdk!");
    }
}

void GameSDKManager::Update()
{
    if (!m_isLoaded)
        return;
    // Each adapter has its own guard, so an exception in one doesn't keep the others from
    // updating.
    for (const std::unique_ptr<GameSDK>& sdk : m_sdks)
        Guarded(Tag, [&] { sdk->Update(); });
}

} // namespace fernhill
