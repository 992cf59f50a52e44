/*
 * Moves one player's town between two computers, "A" and "B", mostly by clicking through the
 * game's own windows against a test server. The fixture's helpers tap parts, wait for windows and
 * boil a town down to one line of text, so that what A had can be compared with what B shows. One
 * test carries the town over by its typed key; the other lets the cloud and the local save drift
 * apart and answers the question both ways. OpenInSync chooses the computer, and what DB, the
 * managers and Part give afterwards belongs to that one.
 */
#include "game/city/missions/MissionManager.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/hud/account/TownNews.h"
#include "game/hud/account/UISyncProgress.h"
#include "game/hud/map/HudManager.h"
#include "play/account/CloudGame.h"
#include "play/board_ui/BoardGame.h"

namespace fernhill::tests {

namespace {

class TwoComputers : public CloudGame {
protected:
    TwoComputers() : CloudGame(Game::WithPictures) {}

    // The half second after the click lets its effect show before the next tap or picture.
    void Tap(std::string_view part)
    {
        game.Click(part);
        game.Run(0.5);
    }

    // Waits for the map and for the end of the HUD's entrance, then closes what popped up. The
    // question window is spared, because the tests answer it themselves.
    void EnterMap()
    {
        game.RunToMap();
        game.RunUntil([] { return HudManager::Instance->IsShowOver(); });
        game.CloseOthers("UISyncProgress");
    }

    void OpenSaveProgress()
    {
        Tap("UIHud/m_buttonSetting");
        Tap("UISetting/ButtonSaveProgress");
    }

    // Empties the field first, since a test types several keys into it. The text itself goes
    // through the program's input, as typing would.
    void TypeKey(const std::string& text)
    {
        Tap("UISaveProgress/KeyField");
        Part("KeyField")->Get<TextField>()->SetText({});
        game.GetProgram().GetInput().PushText(text);
        game.Run(0.2);
    }

    void Answer(std::string_view button)
    {
        game.CloseOthers("UISyncProgress");
        game.RunUntil([] { return IsOpen("UISyncProgress"); });
        game.Run(0.5);
        game.Click(button);
        Settle();
    }

    // Needs the UISaveProgress window to have been opened before, because the result of the lookup
    // is used at once.
    static Ref<Node> Part(std::string_view name)
    {
        return UIWindowManager::Instance->TryGetWindow("UISaveProgress")->transform->FindDeep(name);
    }

    // Two towns count as equal when these texts are equal. Empty cells are skipped and no cell is
    // named, so the text tells which items lie on the board and in what order, but not where.
    static std::string Town()
    {
        std::string town = Format(
            "level {0}, chapter {1}, mission {2}, bag {3}, board", Level(), MissionManager::Instance->CurrentChapter(),
            MissionManager::Instance->CurrentMissions().at(0)->id, bool(ItemBagManager::Instance->GetItemGrid(1, 4)));
        for (const Position cell : BoardCells) {
            if (const MergeBoard::Item* const item = MergeLogic::Instance->GetMergeItem(cell))
                town += Format(" {0}.{1}", item->groupId, item->mergeLevel);
        }
        return town;
    }

    // The first computer plays into the first chapter, puts an item into its bag and reaches level 6.
    void PlayOnA()
    {
        OpenInSync("A");
        game.RunToMap();
        MissionManager::Instance->SetDataTest(1, 2);
        DB::SetInt("MergeLevel", 5);
        LocalUser::Current()->SetRestaurant5DoorName("Wonderland");
        // Chapter, level and door name were set directly in the data, so A is opened a second time
        // to start from them.
        OpenInSync("A");
        game.OpenBoard();
        BoardGame::ClearBoard();
        BoardGame::Put({2, 3}, BoardGame::Baguette);
        BoardGame::Put({4, 4}, BoardGame::Dough);
        game.Drag({2, 3}, "UIMergeBottom/m_buttonBag");
        game.Run(0.5);
        game.CloseBoard();
        // The town stands at level 5, so that level's whole requirement and 20 more carries it
        // into level 6.
        LocalUser::Current()->AddMergeExp(MergeLevelManager::Instance->GetLevelExp(5) + 20, "Test", true);
        Settle();
        ASSERT_EQ(InCloud("MergeLevel"), 6) << "a level-up uploads";
        OpenInSync("A");
        EnterMap();
    }
};

} // namespace

TEST_F(TwoComputers, ATownMovesWithItsKey)
{
    PlayOnA();
    const std::string town = Town();
    Tap("UIHud/m_buttonSetting");
    game.Picture("UISetting_Cloud");
    Tap("UISetting/ButtonSaveProgress");
    game.Picture("UISaveProgress");

    // Holds the sign-in back so that the loading state can be pictured. The wait makes sure that
    // the request has reached the server before the window is closed on it.
    server.Inject(Fault::Late, 1, "oauth2");
    Tap("UISaveProgress/ButtonGoogle");
    WaitFor([&] { return server.FaultsMet() == 1; });
    game.Picture("UISaveProgress_Loading");
    Tap("UISaveProgress/ButtonClose"); // the sign-in goes on
    server.Heal();
    Settle();
    Tap("UIHud/m_buttonSetting");
    EXPECT_EQ(UIWindowManager::Instance->TryGetWindow("UISetting")->transform->FindDeep("Hint")->Get<Label>()->Text(),
              Localization::Get("UISetting_HasLogined"));
    Tap("UISetting/ButtonSaveProgress");
    const std::string key = Part("KeyText")->Get<Label>()->Text();
    game.Picture("UISaveProgress_Success");
    Tap("UISaveProgress/ButtonCopy");
    Tap("UISaveProgress/ButtonContinue");
    Settle();
    EXPECT_EQ(InCloud(TownMark::TouchesKey), DB::GetInt(TownMark::TouchesKey)) << "or B soon asks which town to keep";

    OpenInSync("B");
    EnterMap();
    const std::string nickName = LocalUser::Current()->NickName();
    // These two values tell B's own town from A's: 8765 is looked for on the local card, and 3 in
    // the copy that remains after the replacement.
    DB::SetInt("MergeExp", 3);
    DB::SetInt("UserStar", 8765);
    OpenSaveProgress();
    const size_t requests = server.Requests("users").size();
    // Changes just the first character and surely makes it a different one: a key that begins with
    // 7 gets an 8, any other gets a 7. Such a key must be turned down without a request to the
    // server.
    TypeKey((key[0] == '7' ? "8" : "7") + key.substr(1));
    Tap("UISaveProgress/ButtonSignIn");
    EXPECT_TRUE(Part("Mistyped")->IsActiveInTree());
    EXPECT_EQ(server.Requests("users").size(), requests);
    game.Picture("UISaveProgress_Mistyped");

    server.Inject(Fault::InternalError, 1, "oauth2");
    // The key must also be accepted in small letters and without its hyphens. The first attempt
    // meets a server error, so this covers the retry as well, and the failure must leave B's
    // nickname alone.
    TypeKey(ToLower(Replace(key, "-", "")));
    Tap("UISaveProgress/ButtonSignIn");
    Settle();
    game.Picture("UISaveProgress_Failed");
    Tap("UISaveProgress/ButtonRetry");
    Settle();
    EXPECT_EQ(LocalUser::Current()->NickName(), nickName);
    Tap("UISaveProgress/ButtonContinue");

    game.RunUntil([] { return IsOpen("UISyncProgress"); });
    // The back key must not dismiss the question: the window is read and answered further down.
    game.GetProgram().GetInput().PushKey(Key::Back, true);
    game.GetProgram().GetInput().PushKey(Key::Back, false);
    game.Run(0.7);
    game.Picture("UISyncProgress");
    const Ref<Node> card = Windows().Get<UISyncProgress>()->transform->FindDeep("LocalCard");
    EXPECT_NE(card->FindDeep("Missions")->Get<Label>()->Text().find("8765"), std::string::npos);
    Upload();
    EXPECT_EQ(InCloud("MergeLevel"), 6) << "nothing is uploaded before the answer";
    for (int unseen = 0; unseen < 3; ++unseen)
        TownNews::KeepReplaced("fernhill.save.aside-1234567890");
    Answer("UISyncProgress/ButtonRight");
    game.Picture("Adopted_Loading");
    game.RunToMap();
    game.RunUntil([] { return IsOpen("UIMessageBox"); });
    game.Run(0.7);
    game.Picture("Adopted_Copy");
    EnterMap();
    EXPECT_EQ(Town(), town);
    game.Picture("Adopted_Town");
    game.OpenBoard();
    game.Run(1);
    game.Picture("Adopted_Board");
    ASSERT_EQ(SideFiles().size(), 1u);
    EXPECT_EQ(DB::ReadFromRaw(SideFiles()[0], "MergeExp", 0), 3);

    OpenInSync("B");
    EnterMap();
    EXPECT_EQ(Town(), town);
    OpenSaveProgress();
    EXPECT_EQ(Part("KeyText")->Get<Label>()->Text(), key);

    const std::string keyAccount = Cloud().GetUserId();
    Tap("UISaveProgress/ButtonOtherKey");
    game.Picture("UISaveProgress_OtherKey");
    Tap("UIMessageBox/ButtonRight");
    Settle();
    EXPECT_TRUE(Part("PanelLogin")->IsActiveInTree());
    OpenInSync("B");
    EXPECT_NE(Cloud().GetUserId(), keyAccount);
    // Leaving the key changes the account but not the town, which stays at A's level 6.
    EXPECT_EQ(Level(), 6);
}

TEST_F(TwoComputers, TheOneBehindReplacesTheOneAheadOnlyWhenItsPlayerSaysSo)
{
    OpenInSync("B");
    game.OpenBoard();
    DB::SetInt("MergeLevel", 6);
    // Puts a save of this town at otherLevel into the cloud and leaves with the question open. The
    // third upload shows that the cloud's save stays untouched while no answer is given.
    const auto fallBehind = [&](int otherLevel) {
        UploadFromElsewhere(ThisSaveAt(otherLevel));
        Upload(); // refused
        Upload(); // downloads and asks
        Upload();
        EXPECT_EQ(InCloud("MergeLevel"), otherLevel);
    };

    fallBehind(8);
    Answer("UISyncProgress/ButtonLeft");
    WaitFor([&] { return InCloud("MergeLevel") == 6; });
    EXPECT_EQ(DB::ReadFromRaw(SideFiles().at(0), "MergeLevel", 0), 8);

    // For 7 the question is raised over a save of level 6, and level 7 arrives before the answer;
    // for 9 it is 8 and then 9. The answer must load the later save, not the one that the question
    // was raised about.
    for (const int level : {7, 9}) { // the states run a second and a third time, left from an open board
        Settle();
        fallBehind(level - 1);
        const UserBigSave shown{CloudSaves().at(0).Get<std::string>("SavedData")};
        UploadFromElsewhere(PlayedOn(shown.RawBytes().value(), [=] { DB::SetInt("MergeLevel", level); }));
        Answer("UISyncProgress/ButtonRight");
        EXPECT_TRUE(Preferences::Get("TownNews").starts_with("fernhill.save.aside"));
        game.OpenBoard();
        EXPECT_EQ(LocalUser::Current()->MergeLevel(), level);
    }
    game.CloseOthers();
    MergeLogic::Instance->ClearAreaData();
    // The board must still work after the town was swapped beneath it: two wheat dragged together
    // leave exactly one dough.
    BoardGame::Put({2, 3}, BoardGame::Wheat);
    BoardGame::Put({3, 3}, BoardGame::Wheat);
    MergeLogic::Instance->userMergeData.mergedInfos[BoardGame::Dough] = UserMergeData::Claimed;
    game.Drag({2, 3}, {3, 3});
    game.Run(1);
    EXPECT_EQ(MergeLogic::Instance->GetAreaItemCount(BoardGame::Dough), 1);
    game.CloseBoard();
    game.Run(1);
    game.Picture("Adopted_FromBoard");

    fallBehind(8);
    Answer("UISyncProgress/ButtonLeft");
    WaitFor([&] { return InCloud("MergeLevel") == 9; }); // being ahead doesn't tell that it is the newer one
}

} // namespace fernhill::tests
