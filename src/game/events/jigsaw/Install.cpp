/*
 * Connects the jigsaws to the rest of the game through its hubs, so that other code reaches them
 * by callbacks. InstallJigsaw registers components, windows, tables and callbacks but doesn't
 * create the manager; Start does that when the hub calls it for a session. The callbacks therefore
 * look up the manager when they run. When a puzzle is finished, the manager's ShowFinished hook
 * leads through celebration, rewards and dialogue to GoOn, which shows the next puzzle.
 */
#include "game/events/jigsaw/Install.h"

#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/screens/UILoading.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/events/jigsaw/rules/JigsawCheck.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/events/jigsaw/windows/SideWindows.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"
#include "game/hud/dialogue/UILittleGameDialog.h"
#include "game/hud/map/HudManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

using Manager = JigsawPuzzleManager;

void OpenJigsaw()
{
    Windows().Show<UIJigsawPuzzle>();
}

// Shows the next puzzle, behind the loading screen, or the finished picture when there is none.
void GoOn(int finishedId)
{
    constexpr float LoadingTime = 0.5f;
    const Ref<UIJigsawPuzzle> window = UIJigsawPuzzle::Shown();
    // The page may have been closed during the rewards or the dialogue.
    if (!window)
        return;
    // The manager still names the finished puzzle as the current one, so there is no next one and
    // no loading screen is needed.
    if (Manager::Instance->GetCurrentPuzzleId() == finishedId)
        return window->ReloadPuzzle();
    // The hide condition is true at once, so only the minimum duration holds the screen.
    GameLoading::Get<UILoading>()
        .SetMinDuration(LoadingTime)
        .AutoHideCondition([] { return true; })
        .OnShowOver({*window, [window] { window->ReloadPuzzle(); }})
        .ShowLoading();
}

// Shows its rewards, then its dialogue.
void ShowFinished(const Manager::PuzzleConfig& config)
{
    // `config` is kept by reference until the rewards are over and has to live that long. The id
    // is copied, because GoOn runs later still.
    const auto talk = [&config] {
        Completion goOn(*Manager::Instance, [id = config.id] { GoOn(id); });
        // Without a dialogue nothing else would call the completion, and the page would stay on
        // the finished puzzle.
        if (config.dialogs.empty())
            return goOn();
        Windows()
            .Get<UILittleGameDialog>()
            ->SetOnComplete(std::move(goOn))
            .ShowDialog(config.dialogs, UIWindow::WindowMode::Pop);
    };
    // Only the celebration needs the page; the rewards are shown without it too.
    if (const Ref<UIJigsawPuzzle> window = UIJigsawPuzzle::Shown())
        window->Celebrate();
    GameRewardManager::Instance->OnAllComplete({*Manager::Instance, talk}).Show(GameRewardManager::WindowMode::Pop);
}

// Only in town, because the jigsaws can't open above a board.
void QueueInvitation()
{
    // The condition is a function, so it is judged by the state at the time it is asked and not by
    // that of queueing.
    MapPopManager::Instance->Add("UIPuzzleStart")
        .SetCondition([] {
            return Manager::IsActive() && Manager::Instance->NeedPopStart() && MapState::IsMapRunning() &&
                   UIWindowManager::Instance->IsNoUIWindows();
        })
        .SetPop({*Manager::Instance, [] {
                     MapPopManager::Instance->WhenSeen([] { Manager::Instance->OnPopStart(); });
                     Windows().Pop<UIPuzzleStart>();
                 }});
}

void Start(GameSession& session)
{
    // The hook is filled right after the manager is created, before a puzzle can be finished.
    session.Create<Manager>().ShowFinished.Fill(&ShowFinished);
    QueueInvitation();
}

void JoinHud()
{
    HudHub& hud = *HudHub::Instance;
    hud.buttons["m_buttonPuzzle"] = [] { return HudButton{.visible = Manager::IsActive(), .tap = &OpenJigsaw}; };
    hud.open.Fill("UIGetMorePuzzle", [] { Windows().Pop<UIGetMorePuzzle>(); });
    // Tests the instance, so the answer is false as long as there is no manager.
    hud.IsJigsawPlaying.Fill([] { return Manager::Instance && Manager::Instance->isPlaying; });
    BoardScreenHub::Instance->OpenJigsaw.Fill(&OpenJigsaw);
    // An empty result means that the jigsaws aren't active, which differs from having zero pieces.
    BoardScreenHub::Instance->GetJigsaw.Fill([] {
        using Jigsaw = BoardScreenHub::Jigsaw;
        return Manager::IsActive()
                   ? std::optional(Jigsaw{Manager::Instance->GetBlockCount(), Manager::Instance->NeedShowTip()})
                   : std::nullopt;
    });
    PlayerFacts::Instance->FinishedJigsaws.Fill([] { return Manager::Instance->GetFinishedCount(); });
}

} // namespace

void InstallJigsaw(GameHubs& hubs)
{
    JigsawPiece::DefineMaterial();
    RegisterComponent<JigsawPiece>("JigsawPiece");
    RegisterComponent<JigsawLines>("JigsawLines");
    RegisterWindow<UIJigsawPuzzle>();
    RegisterWindow<UIPuzzleStart>();
    RegisterWindow<UIGetMorePuzzle>();
    RegisterWindow<UIGetPuzzleHelp>();
    RegisterWindow<UIPuzzleHelp>();

    // Passed as a function, so the level is compared when the content hub asks and not once at
    // installation.
    const auto isNear = [] { return PlayerFacts::IsNear(JigsawPuzzleSettingData::Instance->openLevel, 4); };
    ContentHub& content = *ContentHub::Instance;
    content.AddTable<JigsawPuzzleSettingData>(
        [] { return CheckJigsaws(*JigsawPuzzleSettingData::Instance, *PetConfig::Instance); });
    content.bundles.push_back({.names = {"ui/ui_jigsawpuzzle"}, .soon = isNear});

    hubs.startManagers.Fill("JigsawPuzzleManager", &Start);
    hubs.save.Fill("JigsawPuzzleManager", IfThere(&Manager::SaveUserData));
    hubs.newDay.Fill("JigsawPuzzleManager", [](int) {
        // Runs before the invitation is queued, so that its condition meets the new day's state.
        Manager::Instance->PerDayLogic();
        QueueInvitation(); // the last one has left the queue
    });
    hubs.levelUp.Fill("JigsawPuzzleManager", [](int) {
        // Levels can rise while there is no HUD. The refresh matters because the button's
        // visibility comes from Manager::IsActive.
        if (HudManager::Instance)
            HudManager::Instance->RefreshButton("m_buttonPuzzle");
    });
    RewardHub::Instance->credit.Fill("Puzzle", [](MergeReward& reward, const std::string& source) {
        Manager::Instance->AddBlockCount(reward.count, source);
    });
    // This reward names one certain piece by its id, so its count isn't used.
    RewardHub::Instance->credit.Fill("PetPuzzle", [](MergeReward& reward, const std::string&) {
        Manager::Instance->AddPetPuzzle(reward.petPuzzleId);
    });
    JoinHud();
    AddJigsawDevRows();
}

} // namespace fernhill
