#include "game/board_ui/orders/TaskNpcIDManager.h"

#include "game/core/app/hubs/TownHub.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

class TaskNpcIDManagerTest : public SessionTest {
protected:
    TaskNpcIDManagerTest()
    {
        TownHub::Instance->ChapterNpcs.Fill([] { return std::vector{4, 7, 99}; }); // nobody has drawn 99
        portraits.emplace();
    }

    std::set<int> Create(int firstOrder, int count)
    {
        std::set<int> given;
        for (int order = firstOrder; order < firstOrder + count; ++order)
            given.insert(portraits->CreateNpcID(order));
        return given;
    }

    std::optional<TaskNpcIDManager> portraits;
};

TEST_F(TaskNpcIDManagerTest, TheChaptersPeopleComeFirstAndNobodyTwiceUntilAllAreTaken)
{
    EXPECT_EQ(Create(100, 2), (std::set{4, 7}));
    EXPECT_EQ(Create(200, 10), (std::set{1, 2, 3, 5, 6, 8, 9, 10, 11, 12}));
    EXPECT_EQ(Create(300, 2), std::set{1});

    const int released = portraits->CreateNpcID(100);
    portraits->RemoveTask(100);
    EXPECT_EQ(portraits->CreateNpcID(400), released);
}

TEST_F(TaskNpcIDManagerTest, AnOrderKeepsItsPortraitOverARestart)
{
    const int first = portraits->CreateNpcID(100);
    portraits.emplace();
    EXPECT_EQ(portraits->CreateNpcID(101), 4 + 7 - first);
    EXPECT_EQ(portraits->CreateNpcID(100), first);
}

} // namespace fernhill::tests
