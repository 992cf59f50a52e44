/*
 * Fills the panel of orders with many features at once and checks where its row stands after
 * opening, sorting and a finished deed. Positions are compared as boxes on the screen, so the
 * order in which the panel is scrolled and left to settle decides what each check means. A second
 * test reaches a mission that needs materials and expects the lorry to be in view.
 */
#include "game/car/rules/MapMaterialManager.h"
#include "game/car/windows/CarEntries.h"
#include "game/events/challenge/UIWeekChallengeItem.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "play/extras/ExtrasGame.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {

TEST(CrowdedBoard, OpensAtTheRowsBeginningAFinishedDeedIsShownAndNoButtonCoversAnother)
{
    constexpr int Wednesday = 2; // two races
    ExtrasGame game(25, Game::WithPictures, Wednesday);
    game.Restart(ExtrasGame::Hours(2));
    game.RunToMap();
    game.User().AddStar(100, "Test", true);
    game.OpenBoard();
    MapMaterialManager::Instance->SetOpen();
    game.Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, ExtrasGame::Tulip}, true, "Test");
    game.Run(3);
    game.CloseOthers();
    // The features were added to an open board, so it is closed and opened again to measure the
    // panel as it stands on opening.
    game.CloseBoard();
    game.OpenBoard();
    game.Run(1);
    game.CloseOthers();
    game.Picture("Board_Crowded");

    const Ref<Node> panel = game.Panel().transform;
    const Box shelf = Canvas::OnScreen(*NamesChildren::Find("Shelf", panel)), screen = Canvas::OnScreen(*panel);
    auto& deeds = *game.Panel().GetEntry<UIWeekChallengeItem>("WeekChallenge");
    EXPECT_TRUE(game.Panel().IsInView(*deeds.GetTransform())) << "no order is complete";
    const Ref<Node> first = game.Panel().TaskItems().front()->GetObject();
    game.Click("UIMergeTop/MoreRight");
    game.Run(0.5);
    // Measured half a second after the press, when the row has come to rest. All later checks
    // compare the first order with this place.
    const float place = Canvas::OnScreen(*first).x;
    EXPECT_GE(place, shelf.Right());
    EXPECT_LE(Canvas::OnScreen(*first).Right(), screen.Right());
    for (const bool comes : {false, true}) { // two buttons are a column
        for (const char* button : {"BuildItem", "GiftItems"})
            NamesChildren::Find(button, panel)->SetActive(comes);
        game.Panel().TrySortItem();
        // Looking at every frame for half a second catches a jump that would have settled by the
        // end.
        for (int frame = 0; frame < 30; ++frame) {
            game.Run(1 / 60.0);
            ASSERT_NEAR(Canvas::OnScreen(*first).x, place, 2) << "comes " << comes << ", frame " << frame;
        }
    }

    // The deed has to be out of view first, or finding it in view after it is finished would prove
    // nothing.
    ASSERT_FALSE(game.Panel().IsInView(*deeds.GetTransform()));
    deeds.OnFinishDayChallenge(WeekChallengeManager::Instance->GetPlayingTask().front(), {});
    game.Run(1);
    EXPECT_TRUE(game.Panel().IsInView(*deeds.GetTransform()));
    game.RunUntil([&] { return !deeds.IsCelebrating(); });
    game.Run(1);
    EXPECT_NEAR(Canvas::OnScreen(*first).x, place, 2) << "the player was among the orders";

    game.Panel().MoveScroll(0, false);
    game.Run(0.5);
    game.Picture("Board_Crowded_Features");
    std::vector<std::pair<std::string, Box>> buttons;
    for (const char* place : {"ButtonContent", "ButtonContent1", "ButtonContent2", "ButtonContent3", "Extras"}) {
        for (Node* button : NamesChildren::Find(place, panel)->Children()) {
            if (button->IsActiveInTree())
                buttons.emplace_back(button->Name(), Canvas::OnScreen(*button));
        }
    }
    // Without a lower bound the check below would also pass on an empty list.
    EXPECT_GE(buttons.size(), 11u);
    for (const auto& [name, box] : buttons) {
        // A button counts as covered when its centre lies inside another one's box, so boxes that
        // merely overlap at the edge are accepted. The name keeps a button from matching itself.
        const auto touches = [&](const auto& other) {
            return other.first != name && other.second.Contains(box.Center());
        };
        EXPECT_TRUE(std::ranges::none_of(buttons, touches)) << name;
    }

    game.Panel().MoveScroll(7, false);
    game.Run(0.5);
    game.Picture("Board_Crowded_Car");
}

TEST(CrowdedBoard, ShowsTheLorryToWhomeverLacksMaterials)
{
    ExtrasGame game(25);
    MissionPlayer player(game);
    player.JumpTo(5, 2);
    ASSERT_FALSE(player.Next().needs.empty());
    // The exact price of the next mission is given before it is started, so stars can't hold it
    // back.
    game.User().AddStar(player.Next().star, "Test", true);
    player.StartNext();
    game.RunUntil([&] { return game.Board().IsPlaying() && !game.Board().IsPlayingAnim(); });
    game.Run(2);
    EXPECT_TRUE(game.Panel().IsInView(*UISubTaskCar::Find()->GetTransform()));
}

} // namespace fernhill::tests
