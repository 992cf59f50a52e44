/*
 * Plays the mission of the train and checks that its passengers vanish, that it drives off and
 * that it is missing after a restart. With the environment variable set, the test only takes
 * pictures of a chosen scene.
 */
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/people/RoleController3D.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {

class Train : public ScriptedGame {
protected:
    Train() : ScriptedGame(Game::WithPictures) {}

    static Ref<Node> Find(int id)
    {
        // Null without a mark, a loader or a loaded object; the check after the restart relies on
        // that.
        const Ref<JungleMark> mark = JungleObjectManager::Instance->GetById(id);
        return mark && mark->loader ? mark->loader->jungleObject : nullptr;
    }
};

// A film of it: train_SCENE_NUMBER. With FERNHILL_SCENE=21-1-1 it is that of another mission.
TEST_F(Train, DrivesOffWithWhoeverGotInAndIsGoneAfterARestart)
{
    constexpr int LastTrain = 2504;
    const char* const wanted = std::getenv("FERNHILL_SCENE");
    const std::string scene = wanted ? wanted : "25-5-1";
    player.JumpTo(scene);
    player.Afford(player.Next());
    player.StartNext();
    // Starting at 100 keeps the pictures in order by name up to 999. Without a wanted scene the
    // loop doesn't run.
    for (int number = 100; wanted && StoryManager::Instance->IsStoryMode(); ++number) {
        if (!Windows().CurrentPop())
            game.Picture(Format("train_{0}_{1}", scene, number));
        player.PlayMoment();
    }
    if (wanted)
        return;

    while (!JungleManager::Instance->IsClear(LastTrain))
        player.PlayMoment();
    for (const char* const passenger : {"Customer4", "Customer3", "Customer2", "Parrot"})
        EXPECT_FALSE(MapGlobal::Roles.at(passenger)->GetVisible()) << passenger;
    EXPECT_TRUE(MapGlobal::Roles.at("MainRole")->GetVisible());
    // Taken before the five seconds: from x 100 the train has to get beyond 700.
    const float platform = Find(LastTrain)->WorldPosition().x;
    game.Run(5);
    EXPECT_GT(Find(LastTrain)->WorldPosition().x, platform + 600);

    player.WaitUntilIdle();
    game.Restart();
    game.RunToMap();
    EXPECT_FALSE(Find(LastTrain));
}

} // namespace fernhill::tests
