/*
 * Steps a whole game by hand, on virtual time and with made-up touches. Run and RunUntil advance
 * the program in frames of at most FrameTime; the waits for the login, the map and the end of the
 * pop-ups are built on them. A click goes from the name of a part through ScreenPointOf to a
 * pixel, and from there through TapAt to Touch. Touch steps a frame itself, so clicking also moves
 * the game's time.
 */
#include "game/HeadlessGame.h"

#include "engine/canvas/Canvas.h"
#include "framework/save/DB.h"
#include "game/MergeLoader.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/screens/UILogin.h"
#include "game/core/states/MapState.h"
#include "game/story/dialogue/MapUIDialog.h"

#include <thread>
#include <unistd.h>

namespace fernhill {

namespace {
constexpr double FrameTime = 0.05;
}

// The variable and the folder's name belong to the process, so two games alive at once in one
// process would share both.
HeadlessGame::SaveFolder::SaveFolder(const std::filesystem::path& given)
{
    if (given.empty())
        m_own = std::filesystem::temp_directory_path() / ("fernhill-" + std::to_string(getpid()));
    ::setenv("FERNHILL_USER", (given.empty() ? m_own : given).c_str(), 1);
}

HeadlessGame::SaveFolder::~SaveFolder()
{
    ::unsetenv("FERNHILL_USER");
    // Only a folder made here is deleted; one that was given in the options stays with its save.
    if (!m_own.empty())
        std::filesystem::remove_all(m_own);
}

// m_save is declared before m_program, so the variable is set before the program is built, and the
// folder goes only after the program is gone. The subscriptions are declared last and end first,
// while the program they use still exists.
HeadlessGame::HeadlessGame(const Options& options)
    : m_save(options.save),
      m_program({.window = {.width = int(options.size.x),
                            .height = int(options.size.y),
                            .offscreen = true,
                            .drawing = options.drawing},
                 .silent = !options.heard,
                 .virtualTime = options.start})
{
    // The flag is read anew in each frame, so limitsPopUps may be switched while the game runs. As
    // long as it is off, a new row begins every frame and the limit is never reached.
    m_beforeFrame = m_program.GetFrame().On(Stage::Input, [this] {
        DB::FinishSaves(); // virtual time doesn't wait for the disk
        if (MapPopManager::Instance && !limitsPopUps)
            MapPopManager::Instance->BeginRow();
    });
    if (options.heard) {
        // Sleeps until real time has caught up with the time played since construction. A game
        // that lags behind finds that moment already past and runs on without a pause until it is
        // level again.
        m_keepPace = m_program.GetFrame().On(Stage::Input, [this, begun = std::chrono::steady_clock::now()] {
            const std::chrono::duration<double> played(m_program.GetFrame().Time().UnscaledTime());
            std::this_thread::sleep_until(begun + played);
        });
    }
    m_program.Start<MergeLoader>(m_program.GetSound(), options.lessons).PlaysIntro = options.intro;
}

// The last step is only what is left: 0.12 seconds become steps of 0.05, 0.05 and 0.02. Zero or
// less steps nothing. Unlike RunUntil, this doesn't look at the program's failure.
void HeadlessGame::Run(double seconds)
{
    for (; seconds > 0; seconds -= FrameTime)
        m_program.Step(std::min(seconds, FrameTime));
}

// Bundles and tables are loaded by other threads, in real time.
void HeadlessGame::RunUntil(const std::function<bool()>& holds)
{
    // The condition is asked before each step, so one that already holds costs no frame. The limit
    // counts game time, 120 / 0.05 = 2400 frames, without the frames that the condition itself may
    // step.
    for (double waited = 0; !holds(); waited += FrameTime) {
        if (!m_program.Failure().empty())
            throw GameError(m_program.Failure());
        if (waited > 120)
            throw GameError("The game waits for ever");
        m_program.Step(FrameTime);
        // Leaves the loading threads some real time in each frame; without it the two virtual
        // minutes could pass before they are done.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void HeadlessGame::RunToLogin()
{
    RunUntil([] {
        const Ref<UILogin> login =
            UIWindowManager::Instance ? UIWindowManager::Instance->Get<UILogin>("UILogin") : nullptr;
        return login && login->State() == UIWindowManager::UIWindowState::Show &&
               login->ActiveDuration() > 1; // its button comes late
    });
}

void HeadlessGame::RunToMap()
{
    if (!MapState::Instance) {
        RunToLogin();
        Click("UILogin/BtnLogin");
    }
    // This condition acts as well as asks: each time it finds the new player's story, it taps on
    // through the dialogue, which steps two frames.
    RunUntil([this] {
        if (MapUIDialog::Instance && MapState::IsNewPlayerStory())
            Click("MapUIDialog/NextBtn");
        return MapState::IsInitOver() && !MapState::IsNewPlayerStory();
    });
}

void HeadlessGame::ClosePopUps()
{
    // By the back key. One that doesn't take it, or comes back after a question, is closed without an answer.
    std::vector<Ref<UIWindow>> answered;
    // Ends after some two seconds, twenty rounds of 0.1, without a pop-up; each one found starts
    // the count again.
    for (int quiet = 0; quiet < 20; ++quiet, Run(0.1)) {
        const Ref<UIWindow> window = UIWindowManager::Instance->CurrentPop();
        if (!window) {
            answered.clear();
            continue;
        }
        quiet = 0;
        Run(0.6); // it takes no key at first
        // A window is remembered when it gets the back key. If it is on top again, it is found
        // here, forgotten and closed directly, so a window that ignores the key can't hold the
        // loop up.
        if (std::erase(answered, window)) {
            UIWindowManager::Instance->ClosePop();
        } else {
            window->TriggerBackKey();
            answered.push_back(window);
        }
    }
}

Vec2 HeadlessGame::ScreenPointOf(std::string_view part) const
{
    const size_t slash = part.find('/');
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(part.substr(0, slash));
    // The name before the first slash is looked up among the windows first, then under the HUD's
    // node; the dialogue is reached through its own instance. The rest is the path below that
    // root.
    Ref<Node> root = window ? window->transform : GlobalVars::uiHudRenderNode->FindPath(part.substr(0, slash));
    if (!root && MapUIDialog::Instance && part.starts_with("MapUIDialog/"))
        root = MapUIDialog::Instance->GetNode();
    const Ref<Node> node = root ? NamesChildren::Find(part.substr(slash + 1), root) : nullptr;
    if (!node || !node->IsActiveInTree())
        throw GameError("There is no " + std::string(part) + " to click");
    return GlobalVars::cameraUI->WorldToScreen(node->Rect()->WorldCenter());
}

void HeadlessGame::Touch(Finger::Phase phase, Vec2 screenPoint)
{
    m_program.GetInput().PushFinger(0, phase, screenPoint);
    m_program.Step(FrameTime);
}

void HeadlessGame::Click(std::string_view part)
{
    TapAt(ScreenPointOf(part));
}

void HeadlessGame::TapAt(Vec2 screenPoint)
{
    // Two calls and so two frames: the game sees the finger go down in one and lift in the next.
    Touch(Finger::Phase::Began, screenPoint);
    Touch(Finger::Phase::Ended, screenPoint);
}

void HeadlessGame::TapAt(const Node& part)
{
    if (!part.IsActiveInTree())
        throw GameError(part.Name() + " can't be tapped: it is switched off");
    TapAt(Canvas::OnScreen(part).Center());
}

} // namespace fernhill
