#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/states/MapState.h"
#include "play/tutorial/LessonGame.h"

namespace fernhill::tests {
namespace {

// ---- Faults at every step

enum class Fault { None, Kill, Error, Resize, TimeOut, PauseAndKill };

// Does what its step does, and throws.
struct FailingStep final : IFtueBehaviour {
    explicit FailingStep(std::unique_ptr<IFtueBehaviour> failing) : step(std::move(failing)) {}

    void Execute(Callback<>) override
    {
        step->Execute({});
        throw GameError("Provoked");
    }
    void OnTap(Vec2) override {}
    void Update() override {}
    float GetTimeOut() const override { return 0; }
    void OnTimeOut() override {}

    std::unique_ptr<IFtueBehaviour> step;
};

// All that a lesson could lose or double.
std::string CommonGoods()
{
    std::multiset<int> bag, gifts, board;
    for (const ItemBagManager::BagGrid& slot : ItemBagManager::Instance->GetGrids()) {
        if (slot.item)
            bag.insert(slot.item->MergeId());
    }
    for (const MergeLogic::RewardItem& gift : LessonGame::Board().GetRewardItems())
        gifts.insert(gift.mergeId);
    for (const Position cell : BoardCells) {
        if (const MergeBoard::Item* const item = LessonGame::Board().GetFreeItem(cell))
            board.insert(item->MergeId());
    }
    return Format(
        "energy {0}, stars {1}, diamonds {2}, mission {3}, order {4}, items {5}", HeartManager::Instance->HeartCount(),
        LocalUser::Current()->GetStar(), LocalUser::Current()->Diamond(), MissionPlayer::Next().id,
        MergeTaskManager::Instance->GetCurrentGroupId(), testing::PrintToString(std::tuple(board, bag, gifts)));
}

struct Case {
    size_t lessonIndex, step;
    Fault fault;
};

// One run of a lesson with one fault at one of its steps.
class FaultyRun {
public:
    explicit FaultyRun(Case which) : m_case(which), m_id(Lesson().id) { m_game.Prepare(m_id); }

    void Play()
    {
        if (m_case.fault == Fault::Error)
            MakeStepFail();
        m_game.RunUntil([] { return Pupil::Lesson() != 0; });
        FollowHandUntil([this] { return &FtueManager::Instance->GetCurrentBehaviour() == Step().get(); });
        Strike();
        m_game.Run(SettleTime);
        EXPECT_EQ(m_errors, m_case.fault == Fault::Error ? 1 : 0);
    }

    std::string Goods() const
    {
        const auto ofFeature = LessonSetup::Of(m_id).goods;
        return CommonGoods() + (ofFeature ? ", " + ofFeature() : "");
    }

    void DropStepsAfterOverlay()
    {
        PolyList<IFtueBehaviour>& steps = Lesson().Behaviours;
        while (steps.size() > 1 && steps.back()->StepName() != "EndFtue")
            steps.pop_back();
    }

    void PlayOnToFirstBuilding()
    {
        for (const LessonGame::Ftue* const lesson : m_game.Table()) {
            if (lesson->id > m_id)
                FtueManager::Instance->Restart(lesson->id);
        }
        if (HeartManager::Instance->HeartCount() == 0) // the refill was missed, and waiting for energy takes long
            HeartManager::Instance->AddHeart(50, "Test", true);
        EXPECT_NO_THROW(m_pupil.PlayUntil(&Pupil::HasFirstBuilding, 600)) << Goods();
    }

private:
    static constexpr double SettleTime = 3; // seconds until all that was earned has arrived

    // A restart reads the table anew.
    LessonGame::Ftue& Lesson() const { return const_cast<LessonGame::Ftue&>(*m_game.Table().at(m_case.lessonIndex)); }
    std::unique_ptr<IFtueBehaviour>& Step() const { return Lesson().Behaviours.at(m_case.step); }

    void MakeStepFail()
    {
        Step() = std::make_unique<FailingStep>(std::move(Step()));
        Log::SetSink(
            [this](LogLevel level, std::string_view, std::string_view) { m_errors += level == LogLevel::Error; });
    }

    // Frame by frame; also stops at the end of the lesson.
    void FollowHandUntil(const std::function<bool()>& holds)
    {
        constexpr int FramesBetweenTouches = 50;
        for (int frame = 1; Pupil::Lesson() != 0 && !holds(); ++frame)
            frame % FramesBetweenTouches == 0 ? m_pupil.FollowHand() : m_game.Step();
    }

    void Finish()
    {
        FollowHandUntil([] { return false; });
        EXPECT_FALSE(FtueManager::Instance->WasCutShortWithin(1));
    }

    void WaitForEnd()
    {
        constexpr double LongestTimeOut = 60;
        const double end = Pupil::Now() + LongestTimeOut * double(Lesson().Behaviours.size());
        while (Pupil::Lesson() != 0 && Pupil::Now() < end)
            m_game.Step();
    }

    void Strike()
    {
        switch (m_case.fault) {
        case Fault::None: return Finish();
        case Fault::Error: return;
        case Fault::Resize:
            m_game.Resize(1600, 900);
            Finish();
            return m_game.Resize(900, 2400);
        case Fault::TimeOut: return WaitForEnd();
        case Fault::PauseAndKill: m_game.GetProgram().Pause(true); [[fallthrough]];
        case Fault::Kill: return KillAndReturn();
        }
    }

    // After a hard kill the lesson may come again, since its start isn't on disk yet. A pause has saved it.
    void KillAndReturn()
    {
        m_game.Kill(TimeSpan::Seconds(1));
        m_game.RunToLogin();
        if (m_case.fault == Fault::PauseAndKill)
            EXPECT_EQ(std::ranges::count(DB::GetIntArray("FtueFinishedList"), m_id), 1);
        m_game.RunToMap();
    }

    LessonGame m_game;
    Pupil m_pupil{m_game};
    const Case m_case;
    const int m_id;
    int m_errors = 0;
};

std::vector<Case> AllCases()
{
    const LessonGame game;
    std::vector<Case> cases;
    for (size_t index = 0; const LessonGame::Ftue* const lesson : game.Table()) {
        for (size_t step = 0; step < lesson->Behaviours.size(); ++step) {
            for (const Fault fault : {Fault::Kill, Fault::Error, Fault::Resize})
                cases.push_back({index, step, fault});
            if (lesson->Behaviours[step]->Waits())
                cases.insert(cases.end(), {{index, step, Fault::TimeOut}, {index, step, Fault::PauseAndKill}});
        }
        ++index;
    }
    return cases;
}

// The goods after a run without a fault.
std::string SoundGoods(size_t lessonIndex, bool withStepsAfterOverlay)
{
    static std::map<std::pair<size_t, bool>, std::string> known;
    std::string& goods = known[{lessonIndex, withStepsAfterOverlay}];
    if (goods.empty()) {
        FaultyRun run({lessonIndex, 0, Fault::None});
        if (!withStepsAfterOverlay)
            run.DropStepsAfterOverlay();
        run.Play();
        goods = run.Goods();
    }
    return goods;
}

// The goods are as the lesson found them or as it leaves them, never in between. Only a present that it gives after
// the overlay has closed may be missed.
void Check(Case which, bool playsOn)
{
    std::string before, goods;
    {
        FaultyRun run(which);
        before = run.Goods();
        run.Play();
        LessonGame::ExpectPlayerIsFree();
        goods = run.Goods();
        if (playsOn)
            run.PlayOnToFirstBuilding();
    }
    const bool isCutShort = which.fault != Fault::Resize;
    if (!isCutShort || (goods != before && goods != SoundGoods(which.lessonIndex, false)))
        EXPECT_EQ(goods, SoundGoods(which.lessonIndex, true)) << "before: " << before;
}

constexpr size_t FaultParts = 16;
class AFaultAtAnyStep : public testing::TestWithParam<size_t> {};

TEST_P(AFaultAtAnyStep, LeavesThePlayerFreeAndWithAllGoods)
{
    constexpr size_t QuickSample = 31; // one in so many; a prime, so that it meets all faults
    const std::vector<Case> cases = AllCases();
    for (size_t i = 0; i < cases.size() && !HasFailure(); i += IsLongRun() ? 1 : QuickSample) {
        const auto [lessonIndex, step, fault] = cases[i];
        if (lessonIndex % FaultParts != GetParam())
            continue;
        SCOPED_TRACE(Format("case {0} of {1}: lesson index {2}, step {3}, fault {4}", i, cases.size(), lessonIndex,
                            step, int(fault)));
        Check(cases[i], IsLongRun() || i == 0);
    }
}

INSTANTIATE_TEST_SUITE_P(Lessons, AFaultAtAnyStep, testing::Range<size_t>(0, FaultParts));

// ---- Players who don't read

constexpr double TimeOut = 45, LeadIn = 2; // seconds

// Taps, drags and presses back at random; now and then it happens to hit what the hand shows.
class RandomPlayer {
public:
    RandomPlayer(Game& game, uint64_t seed) : m_game(game), m_random(seed) { Random::Shared().Seed(seed); }

    void Play(double seconds)
    {
        const int obedience = m_random.Range(0, 4) * 10; // percent
        m_heldSince = Pupil::Now();
        for (const double end = Pupil::Now() + seconds; Pupil::Now() < end;) {
            const int lot = m_random.Range(0, 100);
            if (lot < obedience && Pupil::Lesson() != 0)
                Pupil(m_game).FollowHand();
            else if (lot >= 90)
                MissionPlayer(m_game).PressBack();
            else
                Touch(lot % 3 == 0);
            for (int frames = m_random.Range(1, 6); frames > 0; --frames)
                Step();
        }
        while (Pupil::Lesson() != 0 && longestHold <= 2 * TimeOut)
            Step();
    }

    double longestHold = 0; // seconds in which the player was in lessons without finishing one
    std::set<int> lessonsMet;

private:
    Vec2 AnyPoint()
    {
        constexpr Vec2 Often[] = {{540, 320}, {740, 140}, {540, 1080}, {170, 1800}}; // Play, Board, the board, Serve
        if (m_random.Range(0, 2) == 0)
            return {m_random.Range(0.f, 1080.f), m_random.Range(0.f, 2400.f)};
        return Often[m_random.Range(0, 4)] + Vec2(m_random.Range(-170.f, 170.f), m_random.Range(-130.f, 130.f));
    }

    void Touch(bool isDrag)
    {
        Vec2 point = AnyPoint();
        m_game->Touch(Finger::Phase::Began, point);
        if (isDrag)
            m_game->Touch(Finger::Phase::Moved, point = AnyPoint());
        m_game->Touch(Finger::Phase::Ended, point);
    }

    void Step()
    {
        m_game.Run(0.05);
        const int lesson = Pupil::Lesson();
        if (lesson == 0 || (lesson != m_lesson && !FtueManager::Instance->WasCutShortWithin(1)))
            m_heldSince = Pupil::Now();
        longestHold = std::max(longestHold, Pupil::Now() - m_heldSince);
        m_lesson = lesson;
        if (lesson != 0) {
            lessonsMet.insert(lesson);
            m_lastInLesson = Pupil::Now();
        } else if (m_lastInLesson && Pupil::Now() - *m_lastInLesson > 0.5) {
            m_lastInLesson.reset();
            LessonGame::ExpectPlayerIsFree();
        }
    }

    Game& m_game;
    Random m_random;
    int m_lesson = 0;
    double m_heldSince = 0;
    std::optional<double> m_lastInLesson;
};

constexpr size_t Parts = 8;
class NoTrap : public testing::TestWithParam<size_t> {};

TEST_P(NoTrap, NoRandomPlayerIsHeldLongerThanOneTimeOut)
{
    const size_t players = IsLongRun() ? 1000 : Parts;
    double longest = 0;
    std::map<int, int> met;
    for (size_t seed = GetParam(); seed < players && !HasFailure(); seed += Parts) {
        SCOPED_TRACE(seed);
        Game game(Game::WithLessons);
        RandomPlayer player(game, seed + 1);
        player.Play(150);
        EXPECT_LE(player.longestHold, TimeOut + LeadIn);
        longest = std::max(longest, player.longestHold);
        for (const int lesson : player.lessonsMet)
            ++met[lesson];
    }
    EXPECT_FALSE(IsLongRun() && met.empty()); // a single player may never get past the story
    std::cout << "Longest hold " << longest << " s; players by lesson " << testing::PrintToString(met) << "\n";
}

// From the first frame, chance rarely gets past the first few lessons.
TEST_P(NoTrap, NoLessonHoldsARandomPlayerLongerThanOneTimeOut)
{
    const uint64_t playersPerLesson = IsLongRun() ? 4 : 1;
    const size_t lessons = LessonGame().Table().size();
    for (size_t index = GetParam(); index < lessons; index += IsLongRun() ? Parts : lessons) {
        for (uint64_t seed = 1; seed <= playersPerLesson && !HasFailure(); ++seed) {
            SCOPED_TRACE(Format("lesson index {0}, seed {1}", index, seed));
            LessonGame game;
            game.Prepare(game.Table()[index]->id);
            game.RunUntil([] { return Pupil::Lesson() != 0; }); // it waits for a pause
            MapState::TryLoadBundle();                          // what the lesson's level has opened can be tapped, too
            RandomPlayer player(game, seed * lessons + index);
            player.Play(15);
            EXPECT_LE(player.longestHold, TimeOut + LeadIn);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Lessons, NoTrap, testing::Range<size_t>(0, Parts));

} // namespace
} // namespace fernhill::tests
