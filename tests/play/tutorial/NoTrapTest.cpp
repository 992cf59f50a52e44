#include "LessonGame.h"
#include "game/board/orders/MergeTaskManager.h"

namespace fernhill::tests {
namespace {

// ---- Faults at every step

enum class Fault { Kill, Error, Resize, TimeOut, PauseAndKill };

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
std::string Goods()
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
    return Format("energy {0}, stars {1}, mission {2}, order {3}, items {4}", HeartManager::Instance->HeartCount(),
                  LocalUser::Current()->GetStar(), MissionPlayer::Next().id,
                  MergeTaskManager::Instance->GetCurrentGroupId(),
                  testing::PrintToString(std::tuple(board, bag, gifts)));
}

// One run of a lesson with one fault at one of its steps.
class FaultyRun {
public:
    FaultyRun(size_t lessonIndex, size_t step, Fault fault) : m_step(step), m_fault(fault)
    {
        m_lesson = const_cast<LessonGame::Ftue*>(m_game.Table().at(lessonIndex));
        m_id = m_lesson->id;
        m_game.Prepare(m_id);
        m_goods.insert(Goods());
    }

    void Play()
    {
        if (m_fault == Fault::Error)
            MakeStepFail();
        m_game.RunUntil([] { return Pupil::Lesson() != 0; });
        PlayUntil(
            [this] { return &FtueManager::Instance->GetCurrentBehaviour() == m_lesson->Behaviours[m_step].get(); });
        Strike();
        m_game.Run(1);
        m_game.ExpectPlayerIsFree();
        EXPECT_EQ(m_errors, m_fault == Fault::Error ? 1 : 0);
        EXPECT_TRUE(m_goods.contains(Goods())) << Goods() << " is none of " << testing::PrintToString(m_goods);
    }

    void PlayOnToFirstBuilding()
    {
        for (const LessonGame::Ftue* const lesson : m_game.Table()) {
            if (lesson->id > m_id)
                FtueManager::Instance->Restart(lesson->id);
        }
        if (HeartManager::Instance->HeartCount() == 0) // the refill was missed, and waiting for energy takes long
            HeartManager::Instance->AddHeart(50, "Test", true);
        m_pupil.PlayUntil(&Pupil::HasFirstBuilding, 600);
    }

private:
    void MakeStepFail()
    {
        std::unique_ptr<IFtueBehaviour>& step = m_lesson->Behaviours[m_step];
        step = std::make_unique<FailingStep>(std::move(step));
        Log::SetSink(
            [this](LogLevel level, std::string_view, std::string_view) { m_errors += level == LogLevel::Error; });
    }

    // Frame by frame, following the hand; notes every state of the goods that the player could see.
    void PlayUntil(const std::function<bool()>& holds)
    {
        for (int frame = 1; Pupil::Lesson() != 0 && !holds(); ++frame) {
            frame % 50 == 0 ? m_pupil.FollowHand() : m_game.Step();
            m_goods.insert(Goods());
        }
    }

    void Strike()
    {
        switch (m_fault) {
        case Fault::Error: return;
        case Fault::Resize:
            m_game.Resize(1600, 900);
            PlayUntil([] { return false; });
            EXPECT_FALSE(FtueManager::Instance->WasCutShortWithin(1));
            return m_game.Resize(900, 2400);
        case Fault::TimeOut: return m_game.RunUntil([] { return Pupil::Lesson() == 0; });
        case Fault::PauseAndKill: m_game.GetProgram().Pause(true); [[fallthrough]];
        case Fault::Kill: return KillAndReturn();
        }
    }

    // A lesson whose start wasn't saved may come again; here it is kept from doing so.
    void KillAndReturn()
    {
        m_game.Kill(TimeSpan::Seconds(1));
        m_game.RunToLogin();
        const std::vector<int> finished = DB::GetIntArray("FtueFinishedList");
        if (m_fault == Fault::PauseAndKill)
            EXPECT_EQ(std::ranges::count(finished, m_id), 1);
        m_game.RunToMap();
    }

    LessonGame m_game;
    Pupil m_pupil{m_game};
    LessonGame::Ftue* m_lesson;
    int m_id, m_errors = 0;
    size_t m_step;
    Fault m_fault;
    std::set<std::string> m_goods;
};

struct Case {
    size_t lessonIndex, step;
    Fault fault;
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

constexpr size_t Parts = 8;
class NoTrap : public testing::TestWithParam<size_t> {};

TEST_P(NoTrap, AFaultAtAnyStepLeavesThePlayerFreeAndWithAllGoods)
{
    constexpr size_t QuickSample = 31; // one in so many; a prime, so that it meets all faults
    const size_t stride = IsLongRun() ? 1 : QuickSample;
    const std::vector<Case> cases = AllCases();
    for (size_t i = GetParam() * stride; i < cases.size() && !HasFailure(); i += Parts * stride) {
        const auto [lessonIndex, step, fault] = cases[i];
        SCOPED_TRACE(Format("case {0} of {1}: lesson index {2}, step {3}, fault {4}", i, cases.size(), lessonIndex,
                            step, int(fault)));
        FaultyRun run(lessonIndex, step, fault);
        run.Play();
        if (IsLongRun() || i == 0)
            run.PlayOnToFirstBuilding();
    }
}

// ---- Players who don't read

// Taps, drags and presses back at random; now and then it happens to hit what the hand shows.
class RandomPlayer {
public:
    explicit RandomPlayer(uint64_t seed) : m_random(seed) { Random::Shared().Seed(seed); }

    void Play(double seconds)
    {
        const int obedience = m_random.Range(0, 4) * 10; // percent
        while (Pupil::Now() < seconds) {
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
        m_game.RunUntil([] { return Pupil::Lesson() == 0; });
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

    Game m_game{Game::WithLessons};
    Random m_random;
    int m_lesson = 0;
    double m_heldSince = 0;
    std::optional<double> m_lastInLesson;
};

TEST_P(NoTrap, NoRandomPlayerIsHeldLongerThanOneTimeOut)
{
    constexpr double TimeOut = 45, LeadIn = 2; // seconds
    const size_t players = IsLongRun() ? 1000 : Parts;
    double longest = 0;
    std::map<int, int> met;
    for (size_t seed = GetParam(); seed < players && !HasFailure(); seed += Parts) {
        SCOPED_TRACE(seed);
        RandomPlayer player(seed + 1);
        player.Play(150);
        EXPECT_LE(player.longestHold, TimeOut + LeadIn);
        longest = std::max(longest, player.longestHold);
        for (const int lesson : player.lessonsMet)
            ++met[lesson];
    }
    EXPECT_FALSE(met.empty());
    std::cout << "Longest hold " << longest << " s; players by lesson " << testing::PrintToString(met) << "\n";
}

INSTANTIATE_TEST_SUITE_P(Lessons, NoTrap, testing::Range<size_t>(0, Parts));

} // namespace
} // namespace fernhill::tests
