/*
 * Plays the profile window that opens from the level button: names, avatar, medals, rewards of the
 * next level and the user id of an account. Most tests start on the map, set up the player through
 * the managers or saved values, open the window and compare its texts with that data. The medal
 * test starts on the merge board instead, and the last one needs a cloud account in sync before
 * the map is reached.
 */
#include "engine/device/Device.h"
#include "framework/states/StateUI.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/player/SkinManager.h"
#include "game/hud/profile/UIUserInfo.h"
#include "play/account/CloudGame.h"
#include "play/board_ui/BoardGame.h"

namespace fernhill::tests {
namespace {

class Profile : public testing::Test {
protected:
    Profile()
    {
        game.RunToMap();
        game.Run(1);
    }

    void Click(const std::string& part)
    {
        game.Click(part);
        game.Run(0.6);
    }

    // Searches the topmost window only, so the same call means another window as soon as one opens
    // above the profile.
    static Ref<Node> Part(const std::string& name) { return Windows().CurrentPop()->transform->FindDeep(name); }

    Game game{Game::WithPictures};
};

TEST_F(Profile, NamesStayLockedUntilTheStoryGivesThemAndAnyTouchClosesTheTip)
{
    LocalUser::Current()->SetGiveRestaurantName();
    LocalUser::Current()->AddMergeExp(2, "Test", true);
    Click("UIResPanel/ButtonLevel");
    EXPECT_FALSE(Part("UserIdLine")->IsActive()) << "without an account";
    // This name is still locked, so the tap opens nothing and the profile stays on top. The other
    // name was released by SetGiveRestaurantName and opens its editor.
    Click("UIUserInfo/InputName1");
    EXPECT_EQ(Game::Pop(), "UIUserInfo");

    Click("UIUserInfo/InputName");
    ASSERT_EQ(Game::Pop(), "UIChangeName");
    Part("NameTxt")->Get<TextField>()->SetText(std::string(17, 'a'));
    EXPECT_TRUE(Part("TooLongTip")->IsActiveInTree());
    // The tags have to appear as typed: the label shows the player's text and doesn't read it as
    // markup.
    LocalUser::Current()->SetNickName("<b>Juniper</b>");
    Click("UIChangeName/CloseBtn");
    EXPECT_EQ(Part("TextRoleName")->Get<Label>()->Text(), "<b>Juniper</b>");

    Click("UIUserInfo/ButtonReward");
    EXPECT_TRUE(Part("Reward1")->IsActiveInTree());
    EXPECT_FALSE(Part("Reward_ContainerStore")->IsActive());
    game.Picture("profile");
    Click("UIUserInfo/TextPet");
    EXPECT_FALSE(Part("PanelReward")->IsActive());

    // The valid name comes first. The others are too short with 2 letters, blank, or too long with
    // 21, and each must leave Ada in place.
    for (const std::string& name : {std::string("Ada"), std::string("Al"), std::string("   "), std::string(21, 'a')}) {
        Windows().Get<UIUserInfo>()->OnChangeName(name);
        EXPECT_EQ(LocalUser::Current()->NickName(), "Ada") << name;
    }
}

TEST_F(Profile, TheTipShowsAllRewardsOfTheNextLevel)
{
    const auto rewardsOf = [](int level) { return MergeLevelManager::Instance->GetLevelReward(level, false).size(); };
    int richest = 1;
    // Finds the level below 40 with the most rewards; on a tie the lowest stays, as only a larger
    // count replaces it.
    for (int level = 1; level < 40; ++level)
        richest = rewardsOf(level) > rewardsOf(richest) ? level : richest;
    DB::SetInt("MergeLevel", richest);
    LocalUser::Current()->AddBingo(3, "Test");
    Click("UIResPanel/ButtonLevel");
    EXPECT_EQ(Part("TextBingo")->Get<Label>()->Text(), "3");
    Click("UIUserInfo/ButtonReward");

    size_t shown = 0;
    // Reward parts count from 1. The existence test comes first, because after the last one there
    // may be no node to ask.
    while (Part("Reward" + ToText(int(shown) + 1)) && Part("Reward" + ToText(int(shown) + 1))->IsActiveInTree())
        ++shown;
    EXPECT_EQ(shown, rewardsOf(richest));
    game.Picture("profile_all_rewards");
}

TEST_F(Profile, AnOwnedAvatarCountsOnceItIsSaved)
{
    const auto avatar = [] {
        return std::pair(SkinManager::Instance->GetHeadId(), SkinManager::Instance->GetFrameId());
    };
    SkinManager::Instance->AddHeadFrameSkin(5);
    Click("UIResPanel/ButtonLevel");
    // The first round leaves without saving, so the check at the start of the second still finds
    // head 1 and frame 1. Only the second round saves.
    for (const std::string leave : {"ButtonClose", "ButtonSave"}) {
        EXPECT_EQ(avatar(), std::pair(1, 1));
        Click("UIUserInfo/ButtonEditHead");
        Click("UIChangeHead/Cell3");
        // A tap on a locked head must not replace the choice of Cell3. Cells count from 0 and ids
        // from 1, so the saved pair is head 4 and frame 5.
        Click("UIChangeHead/Cell4"); // locked
        game.Picture("profile_heads");
        Click("UIChangeHead/ButtonFrame");
        Click("UIChangeHead/Cell4");
        game.Picture("profile_frames");
        Click("UIChangeHead/" + leave);
    }
    game.Picture("profile_new_avatar");
    game.Kill();
    game.RunToMap();
    EXPECT_EQ(avatar(), std::pair(4, 5));
}

TEST(ProfileOnTheBoard, CountsTheMedalsAndBingoBallsThatAreCollected)
{
    BoardGame game(Game::WithPictures);
    Position cell{1, 5};
    // Each item gets a cell of its own, from x 1 to 4, and is gone after the second tap. Every
    // counter must then read 1, so no item may count twice or for another.
    for (const int mergeId : {5700, 5701, 5702, 5800}) {
        BoardGame::Put(cell, mergeId);
        game.Run(0.5);
        game.Tap(cell);
        if (mergeId == 5702)
            game.Picture("board_medal");
        game.Tap(cell);
        EXPECT_FALSE(BoardGame::Board().GetMergeItem(cell)) << mergeId;
        ++cell.x;
    }
    game.Run(3);
    game.Click("UIResPanel/ButtonLevel");
    game.Run(1);
    for (const char* points : {"TextGold", "TextSilver", "TextCopper", "TextBingo"})
        EXPECT_EQ(Windows().CurrentPop()->transform->FindDeep(points)->Get<Label>()->Text(), "1") << points;
    game.Picture("profile_won");
}

struct ProfileOnline : CloudGame {
    ProfileOnline() : CloudGame(Game::WithPictures) {}
};

TEST_F(ProfileOnline, ATapCopiesTheUserIdAndTheTipAnnouncesARetiredMaker)
{
    OpenInSync("home");
    game.RunToMap();
    game.Run(1);
    ContainerStoreManager& store = *ContainerStoreManager::Instance;
    // Retiring the first group is what makes its line appear in the reward tip; without it that
    // line stays hidden.
    store.SetItemState(store.GetAllStoreGroups().front(), ContainerStoreManager::ItemState::Disused);
    for (const char* part : {"UIResPanel/ButtonLevel", "UIUserInfo/TextUserId", "UIUserInfo/ButtonReward"}) {
        game.Click(part);
        game.Run(0.6);
    }
    game.Picture("profile_online");

    const Ref<Node> window = Windows().CurrentPop()->transform;
    // Checked first, since the clipboard and the label prove something only when there is an id to
    // compare.
    ASSERT_NE(Cloud().GetUserId(), "");
    EXPECT_EQ(Device::Clipboard(), Cloud().GetUserId());
    EXPECT_EQ(window->FindDeep("TextUserId")->Get<Label>()->Text(), "UID:" + Cloud().GetUserId());
    EXPECT_TRUE(window->FindDeep("Reward_ContainerStore")->IsActiveInTree());
}

} // namespace
} // namespace fernhill::tests
