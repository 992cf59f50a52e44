/*
 * Steps the game through virtual time while touches are sent to it, and turns errors and broken
 * balances into test failures. Most actions end in Pass, which steps frames, waits for workers and
 * the network and then calls Look, where a failed program is thrown as an error. Did feeds the
 * trail that Report prints, so an action is noted before it is carried out. Closing and reopening
 * tells the server its new time first and calls Reopened last, since a new game has lost zone,
 * window size and subscriptions. The checks read the saved values or running totals and pass what
 * does not fit to Report.
 */
#include "life/Life.h"

#include "cloud/account/GameCloud.h"
#include "engine/base/tasks/WorkerPool.h"
#include "engine/device/OpenRequests.h"
#include "framework/save/SaveCycle.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/HeartManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/shop/store/UIWaitting.h"
#include "services/analytics/AnalyticsSink.h"
#include "simulation/PackedSave.h"
#include "support/TestServer.h"
#include "tutorial/FtueManager.h"

#include <cstdlib>
#include <cstring>
#include <ctime>
#include <iostream>
#include <malloc.h>
#include <regex>
#include <thread>

namespace fernhill::tests {

namespace {

// The variable needs only to exist; its value is not read.
const bool s_traces = std::getenv("FERNHILL_LIFE_TRACE");
const char* const s_pictures = std::getenv("FERNHILL_LIFE_PICTURES"); // their folder

const DateTime FirstDay = HeadlessGame::Options().start;

// A start sets some countdowns anew and greets the player.
std::string WithoutPassingThings(const std::string& value)
{
    // Cuts a whole entry together with the comma before it. The entry ends at its first closing
    // brace, so it must not hold nested objects.
    static const std::regex countdowns(
        R"re(,?\{"key":"(GenerateHotAirBloonTime|(LittleGame)?Heart(Full)?Countdown\w*|InfiniteReward)re"
        R"re(Interval|(LittleGame)?AddHeart|MaterialCarNumFullCountdown|TaskDailyRewardCountDown)"[^}]*\})re");
    static const std::regex greetings(R"re("(popupToday|popStart|hasPopUpStart|needPopStart|waitPopUnlock)":\w+)re");
    // Without this, two texts that hold different numbers of countdowns could still differ after
    // the cut.
    static const std::regex lengths(R"re(,"length":\d+)re");
    return std::regex_replace(std::regex_replace(std::regex_replace(value, countdowns, ""), greetings, ""), lengths,
                              "");
}

// The server tells whole seconds, so countdowns end a moment earlier or later after each start.
bool IsSame(const std::string& before, const std::string& after)
{
    // Holds in one direction only, from state 2 to state 3. The cut removes these states from both
    // texts, so the inner call cannot come here again and the recursion ends after one step.
    if (before.find(R"("m_state":2)") != std::string::npos && after.find(R"("m_state":3)") != std::string::npos) {
        // The lorry has arrived meanwhile, with what it brings.
        static const std::regex arrival(R"re("m_state":[23]|"m_listRewardItems":.*?"m_nEventID":\d+)re"
                                        R"re(|"m_listFixedEventMapID":\[[^\]]*\])re");
        return IsSame(std::regex_replace(before, arrival, ""), std::regex_replace(after, arrival, ""));
    }
    // In ticks, and the limit itself is excluded: ends 1.9 s apart count as the same, ends 2 s
    // apart do not.
    constexpr int64_t Moment = 2 * TimeSpan::TicksPerSecond;
    static const std::regex ends(R"re("endTime":(\d+))re");
    // With the ends cut out, the rest has to be equal to the letter; only the ends have some
    // tolerance.
    if (std::regex_replace(before, ends, "") != std::regex_replace(after, ends, ""))
        return false;
    const auto ticks = [](const std::smatch& end) { return ParseInt64(end[1].str()).value_or(0); };
    // The empty braces stand for the end iterator. Since both ranges have an end, texts with
    // different numbers of countdowns are unequal instead of being read too far.
    return std::equal(std::sregex_iterator(before.begin(), before.end(), ends), {},
                      std::sregex_iterator(after.begin(), after.end(), ends),
                      [&](const auto& one, const auto& other) { return std::abs(ticks(one) - ticks(other)) < Moment; });
}

// An order that promised no play items may do so after a start, when better producers have come meanwhile.
std::string WithoutNewPlayItems(const std::string& before, std::string after)
{
    // End is what follows the opening bracket directly when the list is empty, so finding it there
    // means that no items were promised.
    constexpr std::string_view Items = R"("m_rewardLittleItem":[)", End = R"(],"m_sIcon")";
    size_t from = before.find(Items), to = after.find(Items);
    // Walks through both texts list by list, pairing the first with the first and so on. Cutting
    // at the current position of the second text leaves that position valid for the next search.
    for (; from != std::string::npos && to != std::string::npos;
         from = before.find(Items, from), to = after.find(Items, to)) {
        from += Items.size();
        to += Items.size();
        // Only a list that was empty before is emptied again. One that already had items stays as
        // it is, so a change in it is still found.
        if (before.compare(from, End.size(), End) == 0)
            after.erase(to, after.find(End, to) - to);
    }
    return after;
}

// Where two texts part.
std::string Difference(std::string_view before, std::string_view after)
{
    // The excerpt begins up to 60 characters before the first difference: at 100 it starts at 40,
    // at 20 it starts at 0. If one text is the beginning of the other, they part at the end of the
    // shorter one, which is still a valid start for both.
    constexpr size_t Context = 60, Most = 400;
    const auto at = size_t(std::ranges::mismatch(before, after).in1 - before.begin());
    const size_t start = at - std::min(at, Context);
    return Format("from ...{0}\n  to ...{1}", before.substr(start, Most), after.substr(start, Most));
}

// Each name brings its own leading blank, which is why the report in AwaitThings has none after
// "open:".
std::string OpenWindows()
{
    std::string names;
    for (const auto& window : UIWindowManager::Instance->GetUIWindows()) {
        if (window->Activite())
            names += " " + window->Name();
    }
    return names;
}

// What lies over the middle of the screen.
std::string Cover()
{
    // Climbs from the touched node to its root and puts each parent in front, so the path reads
    // from the root downwards.
    std::string path;
    for (Ref<Node> part = Canvas::At(World::Current(), World::Current().ScreenSize() / 2); part; part = part->Parent())
        path = part->Name() + "/" + path;
    return path.empty() ? "nothing" : path;
}

// Counts the node itself too, so a node without children gives 1.
size_t CountNodes(const Node& root)
{
    size_t count = 1;
    for (const Node* const child : root.Children())
        count += CountNodes(*child);
    return count;
}

// Local time, so the day changes at midnight in the zone that SetZone has chosen.
DateTime DeviceTime()
{
    return Frame::Current().Time().DeviceLocal();
}

// Keeps the present UTC moment and changes only the offset; zone 2 is 7200 seconds.
void SetZone(int hours)
{
    Clocks& clocks = Frame::Current().Time();
    clocks.UseVirtualTime(clocks.DeviceUtc(), TimeSpan::Seconds(3600 * hours));
}

} // namespace

// The version is put directly behind the day, so it has to bring its own separator.
std::filesystem::path SaveOf(int day, const std::string& version)
{
    return Format("{0}/day_{1}{2}.save.gz", FERNHILL_SAVES, day, version);
}

// Day 1 adds nothing to the first day, so Day() gives back the number passed here.
Life::Life(uint64_t seed, int day, const std::filesystem::path& save)
    : game(FirstDay.AddDays(day - 1), s_pictures ? Game::WithPictures : Game::NoPictures, Game::WithLessons),
      random(seed),
      m_seed(seed)
{
    // The save must lie unpacked in the folder before the game moves there.
    if (!save.empty()) {
        UnpackSave(save, m_folder / "fernhill.save");
        game.MoveTo(m_folder.Path());
    }
    // The game's shared generator gets the same seed as the player's own. Both have to be set for
    // a seed to repeat a life.
    Random::Shared().Seed(seed);
    // The sink holds this object, so the destructor has to remove it. From here on, a logged error
    // counts as a fault, apart from the time-out named below.
    Log::SetSink([this](LogLevel level, std::string_view tag, std::string_view text) {
        // In virtual time, 15 s may pass before a real backend has sent the remote flags.
        if (level == LogLevel::Error && text.find("InitTimeOut:FireBaseFlag") == std::string_view::npos)
            Report(Format("{0}: {1}", tag, text));
    });
}

Life::~Life()
{
    // Must come before the members are destroyed: the game goes after this body and may still log
    // while it closes.
    Log::SetSink(nullptr);
    if (m_server)
        ::unsetenv("FERNHILL_SERVER");
}

// The size is also remembered, because Reopened has to give it to the window of the next game.
void Life::UseScreen(int width, int height)
{
    m_screen = {width, height};
    game.GetProgram().GetWindow().Resize(width, height);
}

void Life::Connect(TestServer& server)
{
    ::setenv("FERNHILL_SERVER", server.Url().c_str(), 1);
    ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
    // Set before Leave, which tells the server its time through this pointer. The server is not
    // owned and has to outlive this object. The restart lets the game begin with the variables set
    // above.
    m_server = &server;
    Leave(TimeSpan::Seconds(1));
}

// Follows the computer's clock, so MoveClock, Forget and Travel can change it, also backwards.
int Life::Day() const
{
    return DeviceTime().DayNumber() - FirstDay.DayNumber() + 1;
}

// ---- Touches

void Life::Pass(double seconds)
{
    TellServerTime();
    constexpr double LongFrame = 0.1;
    // Pass(0.25) steps 0.1, 0.1 and 0.05 s. The small limit keeps a rounding remainder from
    // becoming one more frame.
    for (; seconds > 0.001; seconds -= LongFrame) {
        game.GetProgram().Step(std::min(seconds, LongFrame));
        while (WorkerPool::Current().IsBusy()) // the frames would outrun it
            std::this_thread::yield();
    }
    // Look comes last, so it also sees the windows that an answer from the network has opened.
    AwaitNetwork();
    Look();
}

// It needs real time; the game's clock nearly stands still meanwhile.
void Life::AwaitNetwork()
{
    // Gives up after 20 s of real time without reporting a fault. Each round sleeps at least 200
    // µs and steps the game by 10 µs, so even 100,000 rounds add no more than one second to the
    // game's clock.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    const auto isBusy = [] {
        const auto& cloud = GameCloud::Instance;
        return CountOpenRequests() > 0 || (cloud && cloud->IsConfigured() && !cloud->IsIdle());
    };
    while (isBusy() && std::chrono::steady_clock::now() < end) {
        game.GetProgram().Step(1e-5);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
}

// If the computer is an hour ahead, clockError is one hour and the server tells an hour less. A
// caller about to move the clock passes that span as away, so that the server is already right
// when the game comes back. Without a server nothing happens.
void Life::TellServerTime(TimeSpan away)
{
    if (m_server)
        m_server->time = int64_t((Frame::Current().Time().DeviceUtc() + away - clockError).UnixSeconds());
}

void Life::Look()
{
    // A failed program cannot be played on, so this ends the test instead of being one more
    // reported fault.
    if (!game.GetProgram().Failure().empty())
        throw GameError(game.GetProgram().Failure());
    // More than one pair since the start means that a date has changed on one of the two clocks;
    // CheckRestart relies on this.
    m_dates.emplace(Day(), Frame::Current().Time().TrustedLocal().DayNumber());
    // Tried at each look, because the sink may not exist yet shortly after a start.
    ListenToBookings();
    if (!UIWindowManager::Instance)
        return;
    // The insertion stands before the test for traces, so the set is filled without them too.
    for (const auto& window : UIWindowManager::Instance->GetUIWindows()) {
        if (window->Activite() && seenWindows.insert(window->Name()).second && s_traces)
            std::cerr << Format("{0} meets {1} at level {2}\n", Where(), window->Name(), DB::GetInt("MergeLevel"));
    }
}

// The set is shared by all lives of the program, so a window seen by an earlier test counts here
// as well.
void Life::ExpectSeen(std::initializer_list<const char*> windows) const
{
    for (const char* const window : windows)
        EXPECT_TRUE(seenWindows.contains(window)) << window << " has not opened; " << Where();
}

// Also counts what is no touch, such as closing the game. The trail keeps the last 14 entries.
void Life::Did(std::string what)
{
    constexpr size_t TrailLength = 14;
    ++touches;
    if (s_traces)
        std::cerr << Where() << " " << what << "\n";
    m_trail.push_back(std::move(what));
    if (m_trail.size() > TrailLength)
        m_trail.pop_front();
}

// Both phases are sent without a frame between them. Noting the touch and letting time pass is
// left to the caller.
void Life::Tap(Vec2 point)
{
    game->Touch(Finger::Phase::Began, point);
    game->Touch(Finger::Phase::Ended, point);
}

void Life::Press(const screen::Thing& thing)
{
    // Noted before the tap, so that a fault it causes already has this touch at the end of its
    // trail.
    Did(thing.Path());
    Tap(thing.point);
    Pass(0.4);
}

void Life::PressBack()
{
    Did("back");
    // Pressing and releasing get a frame each; with the rest below, a back key takes half a
    // second.
    for (const bool isDown : {true, false}) {
        game.GetProgram().GetInput().PushKey(Key::Back, isDown);
        Pass(0.1);
    }
    Pass(0.3);
}

void Life::Swipe(Vec2 from, Vec2 to)
{
    Did("swipe");
    game->Touch(Finger::Phase::Began, from);
    // All moves are sent before the next frame. A swipe from 0 to 100 passes 30 and 70 and reaches
    // 100 before the finger is lifted.
    for (const float way : {0.3f, 0.7f, 1.f})
        game->Touch(Finger::Phase::Moved, Lerp(from, to, way));
    game->Touch(Finger::Phase::Ended, to);
    Pass(0.4);
}

std::vector<screen::Thing> Life::AwaitThings()
{
    // A scene takes that long when it plays again, since the game was closed after its look had been chosen.
    constexpr double LongestSilence = 18, LongestPayment = 90;
    std::vector<screen::Thing> things;
    double start = Now(), paying = 0;
    // Silence beyond 18 s is a fault, but the loop goes on to 38 s, so the report can tell how
    // long it lasted and things that come late are still returned.
    while ((things = screen::Things()).empty() && Now() - start - paying < LongestSilence + 20) {
        Pass(0.2);
        // Moving the start forward keeps loading out of the silence.
        if (!MapState::LoadMapOver() || GlobalVars::IsLoading) // it takes real time
            start = Now();
        // The state is asked for first, because there may be none yet. Everything since the start
        // counts as payment while the window is open: if it closes after 30 s, the silence becomes
        // a fault after 48 s. Beyond 90 s the payment no longer excuses the wait.
        const bool isPaying = GameApp::Instance->CurentState() && Windows().IsActive<UIWaitting>();
        if (isPaying && Now() - start < LongestPayment) { // the server answers in real time
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            paying = Now() - start;
        }
        // An empty list without a fault, so callers have to expect one.
        if (FtueManager::Instance && FtueManager::Instance->IsRunning()) // it waits for its own touch, or a time-out
            return {};
    }
    if (const double waited = Now() - start - paying; waited > LongestSilence)
        Report(Format("Nothing could be touched for {0} s under {3}; open:{1}; locks: {2}", int(waited), OpenWindows(),
                      EventStateManager::Instance->GetEventLog(), Cover()));
    return things;
}

// ---- Between two sittings

void Life::EndSitting(TimeSpan away)
{
    const char* const folder = std::getenv("FERNHILL_LIFE_SAVES");
    const std::filesystem::path save = Files::UserFolder() / "fernhill.save";
    if (folder && std::filesystem::exists(save)) {
        // Saves first, so that the copy holds the present state. For seed 7 on day 3 it is named
        // 7_day_3.save, and a later sitting of that day replaces it.
        GameApp::Instance->SaveGame(true);
        std::filesystem::copy_file(save, Format("{0}/{1}_day_{2}.save", folder, m_seed, Day()),
                                   std::filesystem::copy_options::overwrite_existing);
    }
    const int how = random.Range(0, 4);
    // 0 kills the game, 1 leaves it open, and other numbers close it in the usual way.
    how == 0 ? Kill(away) : how == 1 ? Forget(away) : Leave(away);
}

void Life::Leave(TimeSpan away)
{
    Did("closes the game");
    // Told before the restart, because the game may ask the server while it starts.
    TellServerTime(away);
    game.Restart(away);
    Reopened();
}

void Life::Kill(TimeSpan away)
{
    Did("the game is killed");
    TellServerTime(away);
    game.Kill(away);
    Reopened();
}

// The same game goes on, so Reopened is not called and the dates, the bookings and the coins of
// the last check stay. The clock moves between the two pauses, so a minimised game finds the new
// time when it returns. The span may be negative.
void Life::Forget(TimeSpan away)
{
    const bool isMinimised = random.Range(0, 2) == 0;
    Did(isMinimised ? "minimises the game" : "leaves the game open");
    TellServerTime(away);
    if (isMinimised)
        game.GetProgram().Pause(true);
    MoveClock(away);
    if (isMinimised)
        game.GetProgram().Pause(false);
    Pass(1);
}

// No time passes here, so the server is not told a new one.
void Life::MoveTo(const std::filesystem::path& computer)
{
    Did("goes to computer " + computer.filename().string());
    game.MoveTo(computer);
    Reopened();
}

void Life::EnterTown()
{
    // The comma runs AwaitNetwork at each poll and then yields whether the session exists.
    game.RunUntil([this] { return AwaitNetwork(), bool(GameSession::Instance); }); // the server answers in real time
    game.RunToLogin();
    Pass(1);
    game.RunToMap();
}

void Life::Reopened()
{
    SetZone(m_zone); // a new game begins at UTC
    if (m_screen)
        game.GetProgram().GetWindow().Resize(m_screen->first, m_screen->second);
    // These belong to one start. Ending the subscription lets ListenToBookings make a new one.
    // Without an old count of coins, the next check only takes a new base, so coins lost by a kill
    // are no fault.
    m_dates.clear();
    m_bookings.End();
    m_coinsAtLastCheck.reset();
}

// The server follows at the next Pass, as the computer's time minus clockError. To make only the
// computer's clock wrong, change clockError by the same span.
void Life::MoveClock(TimeSpan by)
{
    Clocks& clocks = Frame::Current().Time();
    clocks.SetVirtualUtc(clocks.DeviceUtc() + by);
}

void Life::Travel(int zone)
{
    Did(Format("travels to zone {0}", zone));
    // Kept because Reopened has to set the zone again for each new game.
    m_zone = zone;
    SetZone(zone);
}

// ---- Checks

std::string Life::Where() const
{
    // There may be no window manager yet, and a report must work then too.
    const Ref<UIWindow> pop = UIWindowManager::Instance ? UIWindowManager::Instance->CurrentPop() : nullptr;
    return Format("seed {0}, day {1}, touch {2}, {3}", m_seed, Day(), touches, pop ? pop->Name() : "no pop-up");
}

void Life::Report(const std::string& fault)
{
    std::string kind = fault;
    // Without digits, "-3 stars" and "-5 stars" are the same kind, and only the first is reported.
    std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
    if (!m_faults.insert(kind).second)
        return;
    std::string trail;
    for (const std::string& touch : m_trail)
        trail += "\n    " + touch;
    if (const auto picture = s_pictures ? game.GetProgram().GetRenderer().Capture() : nullptr)
        picture->WritePng(Format("{0}/{1}_{2}.png", s_pictures, m_seed, touches));
    // Does not stop the test, so one life can report several kinds of faults.
    ADD_FAILURE() << fault << "\n  " << Where() << "; the last touches:" << trail;
}

// Every value under its key, as it would lie on disk now.
Life::Belongings Life::ReadSave()
{
    constexpr size_t SizeOfHead = 12;
    // Writes everything out and waits, so that the bytes read next are the present state.
    GameApp::Instance->Saves().SaveAndWait();
    const std::string raw = DB::LoadRawBytes();
    std::string_view rest = std::string_view(raw).substr(SizeOfHead);
    // Copies the bytes before the view moves on. The size must not exceed what is left.
    const auto take = [&](size_t size) {
        const std::string_view taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return std::string(taken);
    };
    // A text is its length in four bytes, in the machine's own byte order, followed by that many
    // bytes.
    const auto text = [&] {
        uint32_t size = 0;
        std::memcpy(&size, take(sizeof size).data(), sizeof size);
        return take(size);
    };
    Belongings all;
    while (!rest.empty()) {
        const std::string key = text();
        // Kinds 0 to 3 are numbers of these sizes and kind 4 is a text. The table is read without
        // a check, so no higher kind may occur.
        constexpr size_t Sizes[] = {4, 8, 4, 8};
        const auto kind = size_t(take(1)[0]);
        if (kind == std::size(Sizes)) {
            all[key] = WithoutPassingThings(text());
            continue;
        }
        // The bytes of a number are only skipped; its value is asked from the live data under the
        // same key, as a whole number for kinds 0 and 1, else as a fraction.
        take(Sizes[kind]);
        all[key] = kind < 2 ? ToText(DB::GetLong(key)) : ToText(DB::GetDouble(key));
    }
    return all;
}

// Also after a midnight during play, when only what each start notes for the day differs.
void Life::CheckRestart()
{
    // Nothing is compared while chapters are owed.
    if (!MissionManager::Instance->OwedChapters().empty())
        return;
    // Keys that may differ after any start. A name matches anywhere in a key, so a short one like
    // LT excuses every key that contains it.
    static constexpr std::string_view Launches[] = {
        "AppCount",         "TodayLoginCount",      "LastLoginDate",   "PlayTime",           "LoadingText_",
        "UnlockChainCount", "LocalRankingUserData", "UserChainData",   "ContainerStoreData", "LT",
        "HeartCount",       "TotalGetEnergy",       "ExchangeRateTime"};
    const int day = Day();
    bool bringsGoods = false; // the shop's had been there for long enough
    // isNewDay is copied now, because the restart below clears the dates. bringsGoods is held by
    // reference, because it gets its value only after this line.
    const auto changes = [&, isNewDay = m_dates.size() > 1](const std::string& key) {
        return (isNewDay && (key == "EveryDayFlag" || key == "PerDayItems" || key == "ReturnGiftIndex")) ||
               (bringsGoods && (key == "FlashSalesArchive" || key == "CountDownString")) ||
               std::ranges::any_of(Launches, [&](auto name) { return key.find(name) != std::string::npos; });
    };
    for (int tries = 0; Windows().CurrentPop() && tries < 3; ++tries)
        PressBack();
    Pass(10); // rewards that wait until no window is open, and good deeds that follow one another
    const Belongings before = ReadSave();
    // With no such countdown in the save, the restart may bring new goods, and their two keys are
    // excused.
    bringsGoods = before.at("CountDownString").find("FlashSalesCountdown") == std::string::npos;
    Leave(TimeSpan::Seconds(1));
    EnterTown();
    Pass(1);
    const Belongings after = ReadSave();
    const std::string greeting = Windows().CurrentPop() ? Windows().CurrentPop()->Name() : "";
    static constexpr std::string_view Payers[] = {"UIBattlePassEnd", "UILocalRankingReward"}; // of what was won
    // Midnight may have passed during the restart, or a greeting may have paid something out; then
    // the two saves cannot be compared.
    if (Day() != day || greeting.starts_with("UICard") || std::ranges::find(Payers, greeting) != std::end(Payers))
        return;
    // Walks over the old keys only, so a key that first appears after the restart is no fault.
    for (const auto& [key, value] : before) {
        if (changes(key))
            continue;
        const auto found = after.find(key);
        if (found == after.end())
            Report("A restart has lost " + key + ": " + value.substr(0, 300));
        else if (const std::string now = WithoutNewPlayItems(value, found->second); !IsSame(value, now))
            Report("A restart has changed " + key + " " + Difference(value, now));
    }
}

Life::Weight Life::Weigh()
{
    constexpr int Rounds = 50, Frames = 4; // a busy machine slows most of them, and its threads hold memory for longer
    Leave(TimeSpan::Seconds(5));
    EnterTown();
    Pass(3);
    // The time begins at the largest number, so the first round replaces it. With pictures it
    // begins at 0 and stays there, as the smallest value wins.
    Weight weight{.bytes = mallinfo2().uordblks, .frame = s_pictures ? 0 : std::numeric_limits<double>::max()};
    for (const Scene* const scene : World::Current().Scenes()) {
        for (const Node* const root : scene->Roots())
            weight.nodes += CountNodes(*root);
    }
    for (int round = 0; round < Rounds; ++round) {
        const std::clock_t start = std::clock();
        for (int frame = 0; frame < Frames; ++frame)
            game.GetProgram().Step();
        // Processor time of the whole process, not time on the wall: 8 ms for the four frames of a
        // round give 2 ms. Only the best round counts.
        weight.frame = std::min(weight.frame, 1000. * double(std::clock() - start) / CLOCKS_PER_SEC / Frames);
        weight.bytes = std::min(weight.bytes, size_t(mallinfo2().uordblks));
    }
    return weight;
}

// The save has no totals of them, but the statistics name each booking.
void Life::ListenToBookings()
{
    // One subscription for each start; a second would book everything twice.
    if (m_bookings || !AnalyticsSink::Instance)
        return;
    m_bookings = AnalyticsSink::Instance->OnSend.Subscribe([this](const AnalyticsEvent& event) {
        if (event.name != "Resources:Get:TotalTileCoin" && event.name != "Resources:Cost:TotalTileCoin")
            return;
        // The event must carry its value as a float, otherwise this throws.
        const float count = std::get<float>(*event.data.Find("value"));
        m_coinsBooked += event.name.find("Get") != std::string::npos ? count : -count;
    });
}

void Life::CheckTileCoins()
{
    Pass(0.5); // statistics are sent some frames later
    const int coins = LocalUser::Current()->TileCoin();
    // With 100 coins at the last check, 30 gained and 10 spent since, 120 are expected. The first
    // check after a start has no base and only sets one.
    if (m_coinsAtLastCheck && *m_coinsAtLastCheck + int(m_coinsBooked) != coins)
        Report(
            Format("{0} tile coins and {1} booked since are not {2}", *m_coinsAtLastCheck, int(m_coinsBooked), coins));
    m_coinsAtLastCheck = coins;
    m_coinsBooked = 0;
}

void Life::CheckBalances()
{
    if (!HeartManager::Instance) // at the login
        return;
    Pass(1); // all bookings are sent
    CheckTileCoins();
    struct Balance {
        const char* name;
        int64_t got, spent, owned;
    };
    const LocalUser& user = *LocalUser::Current();
    const HeartManager& energy = *HeartManager::Instance;
    // Totals of the whole life, kept by the game itself: 50 got and 20 spent must leave 30.
    const Balance balances[] = {
        {"diamonds", DB::GetInt("TotalGetDiamond"), DB::GetInt("TotalCostDiamond"), user.Diamond()},
        {"stars", DB::GetLong("TotalGetStars"), DB::GetInt("TotalCostStars"), user.Star()},
        {"energy", energy.TotalGetEnergy(), energy.TotalSpendEnergy(), energy.HeartCount()},
    };
    for (const auto& [name, got, spent, owned] : balances) {
        if (got - spent != owned)
            Report(Format("Of {1} {0} got and {2} spent, {3} are left", name, got, spent, owned));
        // Checked separately, because a negative amount may still agree with its totals.
        if (owned < 0)
            Report(Format("{0} {1}", owned, name));
    }
}

} // namespace fernhill::tests
