/*
 * Runs the game's rules without drawing or sound, on a virtual clock. The constructor boots a
 * small app that loads the tables, then installs the rules into hubs that last as long as the
 * object. On top of them sessions come and go: StartNewPlayer and Restart end the old one and
 * build the next from a save, and Pass moves time on for the current one. Clock, random numbers,
 * database and log are shared by the process, so order matters wherever they are set or reset.
 */
#include "simulation/RulesGame.h"

#include "bundles/GameBundleManager.h"
#include "bundles/Install.h"
#include "framework/app/AppLoader.h"
#include "framework/data/GameProject.h"
#include "framework/time/CountDownManager.h"
#include "game/board/Install.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/RequiredTable.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/NullScreens.h"
#include "game/board/rewards/HeartManager.h"
#include "game/car/rules/MapMaterialSettingData.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/Install.h"
#include "game/core/app/GameSettingLoader.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/CoreTables.h"
#include "game/events/bingo/BingoConfig.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "game/events/jigsaw/rules/JigsawPuzzleSettingData.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "game/little_games/game/Install.h"
#include "game/little_games/kinds/Install.h"
#include "game/ranking/race/LocalRankingSettingData.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/piggy/PiggyBankSettingData.h"
#include "services/Install.h"

#include <thread>
#include <unistd.h>

namespace fernhill::simulation {

namespace {

const DateTime FirstMorning = DateTime::Of(2026, 6, 1, 8);

// Of the features that are simulated.
using FeatureTables =
    TableList<BingoConfig, CardSettingData, EnergyGiftSettingData, JigsawPuzzleSettingData, LocalRankingSettingData,
              MapMaterialSettingData, PiggyBankSettingData, TaskDailyRewardSettingData>;

// Loads the tables and enters no state, so the save cycle never writes.
class RulesApp final : public GameApp {
public:
    RulesApp(World& world, Sound& sound) : m_world(world), m_sound(sound) {}
    // Turns true only after the tables are in; Boot waits for exactly this.
    bool CanControl() override { return m_hasTables; }

private:
    Task<const GameProject*> OnAppInit(AppLoader&) override
    {
        InstallBundles(*this, m_world, m_sound);
        InstallServices(*this);
        co_await DataSetting::RuntimeLoad<GameProjectSetting>(); // names the schedule of the features
        co_await LoadServiceSettings();                          // prices
        co_return GameProjectSetting::GetCurrent();
    }
    Task<> OnAppRun(AppLoader&) override
    {
        static constexpr char Tables[] = "datas/gamedatas";
        co_await Bundles().Init(BundleServerType(), {}, {});
        GameBundleManager::LoadBundle(Tables).Start();
        // Start only sets the loading going, so the tables may be read only after this wait.
        co_await Until([] { return GameBundleManager::HasLoaded(Tables); });
        co_await OnAppCoreBundleLoaded();
        m_hasTables = true;
    }
    Task<> OnAppCoreBundleLoaded() override
    {
        const GameHubs hubs;
        InstallCoreTables();
        FeatureTables::ForEach([]<class T>() { ContentHub::Instance->AddTable<T>(); });
        return GameSettingLoader::LoadSettingData();
    }
    bool CanSaveGame() override { return false; }
    void OnSaveGame() override {}
    void OnPause(int) override {}
    void OnResume(int) override {}

    World& m_world;
    Sound& m_sound;
    bool m_hasTables = false;
};

class RulesLoader final : public AppLoader {
public:
    explicit RulesLoader(Sound& sound) : m_sound(sound) {}

private:
    std::unique_ptr<GameApp> CreateApp() override { return std::make_unique<RulesApp>(GetWorld(), m_sound); }

    Sound& m_sound;
};

void Boot(Program& program)
{
    constexpr int MostFrames = 60'000;
    program.Start<RulesLoader>(program.GetSound());
    // Gives up on a reported failure or after 60,000 frames, which at a millisecond or more each
    // is at least a minute of real time.
    for (int frame = 0; !GameApp::Instance || !GameApp::Instance->CanControl(); ++frame) {
        if (!program.Failure().empty() || frame > MostFrames)
            throw GameError("The tables don't load. " + program.Failure());
        program.Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // worker threads read them
    }
}

// For their table, once in a process.
void RegisterLittleGames()
{
    static bool isDone = false;
    // The exchange returns the old value: false on the first call, which registers, and true on
    // later ones.
    if (!std::exchange(isDone, true))
        RegisterKinds<LittleGameConfig, LittleGameConfig_Ball, LittleGameConfig_CollectItem,
                      LittleGameConfig_MergeChain>();
}

} // namespace

// The process id in the folder's name keeps games in parallel processes apart.
RulesGame::RulesGame(Rooms rooms)
    : m_folder(std::filesystem::temp_directory_path() / ("fernhill-rules-" + ToText(getpid())))
{
    ::setenv("FERNHILL_USER", m_folder.c_str(), 1);
    Log::SetSink([this](LogLevel level, std::string_view tag, std::string_view text) {
        if (level == LogLevel::Error)
            m_errors.push_back(Format("{0}: {1}", tag, text));
    });
    RegisterLittleGames();
    Boot(
        m_program.emplace(Program::Options{.window = {.drawing = false}, .silent = true, .virtualTime = FirstMorning}));
    // Taken before any session has run, so every new player can start from the same blank state.
    m_emptySave = DB::LoadRawBytes();

    InstallBoard(m_hubs.emplace());
    if (rooms == Rooms::BoardAndLittleGames) {
        InstallLittleGameRules(*m_hubs);
        InstallLittleGameKinds();
    }
    OrderHub::Instance->IsPetActive.Fill(
        [] { return LocalUser::Current()->MergeLevel() >= PetConfig::Instance->openLevel; });
    const auto hasCards = [] { return LocalUser::Current()->MergeLevel() >= CardSettingData::Instance->openLevel; };
    BoardHub::Instance->IsCardSeasonActive.Fill(hasCards);
    // Levels in a merge id start at 0, packages are reported from 1: id 1202 arrives as 3.
    BoardHub::Instance->SendCardPackage.Fill([this](int mergeId, const std::vector<int>&) {
        OnCardPackage(MergeDataManager::ParseMergeId(mergeId).second + 1);
        return true;
    });
    // The view puts its flights into m_flights, where this class can run or drop them.
    BoardHub::Instance->CreateView.Fill([this] {
        return std::make_unique<NullMergeView>(m_flights,
                                               Callback<>(MergeLogic::Instance.Get(), &MergeLogic::TryUnlockGrid));
    });
}

RulesGame::~RulesGame()
{
    // Taken down against the order of construction, since the session was built on the hubs and
    // the hubs were filled while the program ran. The log sink goes as well, because it holds a
    // pointer to this object.
    EndSession();
    m_hubs.reset();
    m_program.reset();
    Log::SetSink(nullptr);
    ::unsetenv("FERNHILL_USER");
    std::filesystem::remove_all(m_folder);
}

void RulesGame::StartNewPlayer(uint64_t seed)
{
    EndSession();
    m_errors.clear();
    // Seed and clock are set before the session starts, because its managers may already use both
    // while they are created. Together with the blank save this makes a run repeatable from its
    // seed.
    Random::Shared().Seed(seed);
    Frame::Current().Time().SetVirtualUtc(FirstMorning);
    // Otherwise the first Pass would take the first morning for a new day.
    m_today = FirstMorning.Midnight();
    StartSession(m_emptySave);
}

std::string RulesGame::Save()
{
    // The managers keep their state in memory; this writes it to the database, which is read next.
    m_hubs->save.Run();
    return DB::LoadRawBytes();
}

void RulesGame::Restart(const std::string& save)
{
    // Unlike StartNewPlayer, this keeps the clock, the random sequence, the current day and the
    // collected errors, as when a player closes the game and comes back.
    EndSession();
    StartSession(save);
}

std::string RulesGame::SavedState()
{
    m_hubs->save.Run();
    std::string state;
    for (const char* key : {"UserMergeData", "CurrentTasks", "AutoTask_UserData", "ProduceArchive", "ItemBagArchive",
                            "MaterialItemArchive"})
        state += Format("{0}: {1}\n", key, DB::GetString(key));
    return state;
}

void RulesGame::EndSession()
{
    // Flights go first, as they may still refer to managers that end with the session.
    m_flights = {};
    m_session.reset();
}

void RulesGame::StartSession(std::string_view save)
{
    // The save must be in the database before the managers are created, since they read their
    // state from it. Countdowns are loaded early for the same reason, but start only when all
    // managers exist.
    DB::AppendRaw(save);
    CountDownManager::Instance->Load();
    GameSession& session = m_session.emplace(*m_hubs);
    session.Create<EventStateManager>();
    session.Create<MapPopManager>();
    session.Create<ShopPopManager>();
    session.Create<MergeLevelManager>();
    session.Create<LocalUser>();
    m_hubs->startManagers.Run(session);
    m_hubs->mapManagers.Run(session);
    session.Create<MissionManager>(RequiredRows<GenData::Map_Mission>(), RequiredRows<GenData::Map_ChapterReward>());
    CountDownManager::Instance->StartWork();

    MergeLogic::Instance->ShowMergeArea();
    // A frame in which no time passes, so that the board settles before the first action; flights
    // that this started are finished too.
    m_program->Step(0);
    m_flights.RunAll();
}

void RulesGame::Pass(double seconds)
{
    // What the frames since the last action would have done: drop stopped countdowns, start the one for spent energy.
    CountDownManager::Instance->Update();
    HeartManager::Instance->Update();
    m_hubs->mapTick["LittleGameManager"](); // likewise
    m_program->Step(seconds);
    // Compares midnights, not hours passed: from 23:59 a step of two minutes is enough to begin a
    // new day.
    if (const DateTime today = GameApp::ProtectLocalTime().Midnight(); today != m_today) {
        m_today = today;
        m_hubs->newDay.Run(1);
        LocalUser::Current()->SetEnergyBubbleGenTimes(0);
    }
    // Runs after the change of day, so the board's own tick already sees the new one.
    MergeLogic::Instance->SecondUpdate();
    m_hubs->boardTick["LittleMergeLogic"]();
}

} // namespace fernhill::simulation
