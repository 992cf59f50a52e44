#pragma once

#include "../board_ui/BoardGame.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/tables/BoardTables.h"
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
    static constexpr int Wheat = 100, Loaf = 103, Present = 2200, Scissors = 3100, Trolley = 5400, Popper = 5600;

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
        Arrange(id);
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

private:
    // A feature that brings a lesson adds its case.
    void Arrange(int id)
    {
        if (id == 1)
            return;
        if (id == 7) {
            MissionPlayer::Afford(MissionPlayer::Next());
            return MissionPlayer(*this).Open();
        }
        OpenBoard();
        switch (id) {
        case 2:
        case 4: return;
        case 3: return Drag({2, 4}, Position(3, 4));
        case 5: return Put(Loaf);
        case 6: MissionPlayer::Afford(MissionPlayer::Next()); return UIMergeTop::Existing()->RefreshActiveButtons();
        case 8: return Give(Present);
        case 9: return DB::SetInt("MergeLevel", 2);
        case 10: return DB::SetInt("MergeLevel", 3);
        case 11: return OpenBag();
        case 12: return RunOutOfEnergy();
        case 13: return Give(Trolley);
        case 14: return RetireFirstChain();
        case 15: return Put(Popper);
        case 16: return Put(Scissors);
        default: throw GameError(Format("Nothing brings lesson {0} about", id));
        }
    }

    static void Put(int mergeId)
    {
        BoardGame::Put({2, 6}, mergeId);
        Board().OnItemCountChange();
    }

    static void Give(int mergeId)
    {
        MergeReward gift;
        gift.type = MergeReward::RewardType::MergeItem;
        gift.mergeId = mergeId;
        gift.count = 1;
        Board().AddRewardItem(gift, true, "Test");
    }

    void OpenBag()
    {
        DB::SetInt("MergeLevel", 3);
        Board().DragToBag({2, 4});
        Click("UIMergeBottom/m_buttonBag");
    }

    void RunOutOfEnergy()
    {
        HeartManager::Instance->SetBuyTimes(5); // the free refills are used up
        HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);
        Tap({3, 3});
        Tap({3, 3});
    }

    static void RetireFirstChain()
    {
        const int group = ChainSettingData::Instance->chainTree.front().containerGroupId;
        ContainerStoreManager::Instance->SetItemState(group, ContainerStoreManager::ItemState::NewGrid);
        Put(MergeDataManager::GetMergeId(group, MergeDataManager::Instance->GetGroupMaxLevel(group)));
    }
};

} // namespace fernhill::tests
