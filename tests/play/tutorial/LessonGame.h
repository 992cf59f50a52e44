#pragma once

#include "game/core/attention/EventStateManager.h"
#include "play/tutorial/LessonSetup.h"
#include "support/Pupil.h"

namespace fernhill::tests {

inline bool IsLongRun()
{
    return std::getenv("FERNHILL_LONG_TESTS") != nullptr;
}

// A new player's game in which one lesson of the shipped table can be brought about.
class LessonGame : public Game {
public:
    using Ftue = FtueSettingData::Ftue;

    explicit LessonGame(Pictures pictures = NoPictures) : Game(WithLessons, pictures)
    {
        Random::Shared().Seed(1);
        RunToLogin();
    }

    static std::vector<const Ftue*> Table()
    {
        std::vector<const Ftue*> lessons;
        for (const FtueSettingData::FtueSetting& group : FtueSettingData::Instance->ftueSettings) {
            for (const Ftue& lesson : group.Ftues)
                lessons.push_back(&lesson);
        }
        return lessons;
    }

    // Plays to the map and makes the lesson's triggers hold. It starts in the next frame; all others are finished.
    void Prepare(int id)
    {
        std::vector<int> all;
        std::ranges::transform(Table(), std::back_inserter(all), &Ftue::id);
        DB::SetIntArray("FtueFinishedList", all);
        RunToMap();
        LessonSetup::Of(id).Arrange(*this);
        Run(1);
        FtueManager::Instance->Restart(id);
    }

    // Puts these steps in the place of the first lesson's, and starts them.
    static void StartSteps(Game& game, const std::string& steps)
    {
        Ftue& lesson = const_cast<Ftue&>(*Table().front());
        ReadJson(R"({"Triggers": [{"$type": "FinishMapTrigger"}], "Behaviours": [)" + steps + "]}", lesson);
        FtueManager::Instance->Restart(lesson.id);
        game.RunUntil([] { return Pupil::Lesson() != 0; });
    }

    void Step() { Run(0.05); }
    void Resize(int width, int height) { GetProgram().GetWindow().Resize(width, height); }

    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static Ref<Node> OverlayPart(std::string_view name) { return Pupil::Overlay().transform->FindDeep(name); }

    // Once the fades are over.
    static void ExpectPlayerIsFree()
    {
        EXPECT_EQ(Pupil::Lesson(), 0);
        EXPECT_FALSE(EventStateManager::Instance->HasEvent(EventStateManager::EventType::Ftue));
        EXPECT_FALSE(UIWindowManager::EventLock());
        EXPECT_FALSE(Pupil::Overlay().transform->IsActive());
        EXPECT_EQ(OverlayPart("LightPanel")->ChildCount(), 0u);
        const World& world = World::Current();
        for (const char* const leftover : {"MergeMask", "FtueLitCell", "UIUnlockContainerStore"})
            EXPECT_FALSE(world.Find(leftover)) << leftover;
        for (const Position cell : BoardCells) {
            const BlockView* const tile = Board().GetMergeBlockView(cell);
            EXPECT_TRUE(!tile || tile->GetSortingOrder() != BlockView::BlockOrder::FTUE);
        }
        if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
            EXPECT_TRUE(FindComponent<ScrollView>(panel->transform)->IsEnabled());
    }
};

} // namespace fernhill::tests
