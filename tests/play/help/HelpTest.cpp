/*
 * Checks the help pages and the reward codes by tapping through the game's windows. The first test
 * walks from the login screen to the contact window while a web hook turns each request into a
 * failure. The others type codes into the contact window with a backend that lives in memory: it
 * notes each code it is asked for and gives the answer that the test has set before. What the
 * player gets to see is judged by the tip and by the window on top.
 */
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIGameTips.h"
#include "play/hud/HudGame.h"
#include "services/analytics/ShuShuSDK.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill::tests {

namespace {

std::string Tip()
{
    return Windows().Get<UIGameTips>()->transform->FindDeep("TextTips")->Get<Label>()->Text();
}

std::vector<std::string> UnfoldedAnswers()
{
    // Relies on folded answers staying out of the search: once the open question is tapped again,
    // this list has to be empty.
    std::vector<std::string> answers;
    for (const Ref<Label>& label : Windows().CurrentPop()->transform->GetAllInChildren<Label>()) {
        if (label->GetNode().Name() == "Answer")
            answers.push_back(label->Text());
    }
    return answers;
}

bool ShowsOnlyAnswer(std::string_view key)
{
    const std::vector<std::string> answers = UnfoldedAnswers();
    // Exactly one, so unfolding a question must also fold the one that was open before.
    return answers.size() == 1 && answers[0] == Localization::Get(key);
}

TEST(Help, OpensFromTheLoginScreenAndTheSettingsWithoutARequest)
{
    // Set before the game exists, so that requests during its start are caught too. The hook is
    // not bound to this game, hence the reset at the end of the test.
    Web::SetAnswers([](const WebRequest& request) {
        ADD_FAILURE() << "a request to " << request.url;
        return WebReply();
    });
    Game game(Game::WithPictures);
    const auto tap = [&game](std::string_view part) {
        game.Click(part);
        game.Run(0.7);
    };
    game.RunToLogin();
    tap("UILogin/BtnSupport");
    game.Picture("Help_Support");
    tap("UISupport/ButtonAccount");
    EXPECT_TRUE(ShowsOnlyAnswer("Help_Saving_Answer"));
    tap("UIHelpCenter/Privacy");
    EXPECT_TRUE(ShowsOnlyAnswer("Help_Privacy_Answer"));
    game.Picture("Help_Save");
    tap("UIHelpCenter/ButtonClose");
    tap("UISupport/ButtonRecharge");
    EXPECT_TRUE(ShowsOnlyAnswer("Help_Money_Answer"));
    game.Picture("Help_Offers");
    tap("UIHelpCenter/ButtonClose");
    tap("UISupport/ButtonClose");

    game.RunToMap(); // the login screen is still there
    game.RunUntil([] { return HudManager::Instance->IsShowOver(); });
    tap("UIHud/m_buttonSetting");
    tap("UISetting/SupportBtn");
    game.Picture("Help_Contact");
    EXPECT_FALSE(Windows().CurrentPop()->transform->FindDeep("UserId")->IsActive()) << "there is no id to copy";
    tap("UIContactUs/BtEmail");
    EXPECT_TRUE(ShowsOnlyAnswer("Help_Merge_Answer"));
    game.Picture("Help_Playing");
    // This question is already unfolded on arrival from the contact window, so the tap folds it.
    tap("UIHelpCenter/Merge");
    EXPECT_TRUE(UnfoldedAnswers().empty());
    tap("UIHelpCenter/Tab1");
    EXPECT_TRUE(ShowsOnlyAnswer("Help_Money_Answer"));
    tap("UIHelpCenter/ButtonCopy");
    EXPECT_TRUE(Device::Clipboard().starts_with("Fernhill " + GameApp::Version())) << Device::Clipboard();
    EXPECT_EQ(Device::Clipboard().find(GameApp::Instance->GetAccount().Result()), std::string::npos) << "a secret";
    tap("UIHelpCenter/ButtonClose");
    EXPECT_EQ(Game::Pop(), "UIContactUs");
    Web::SetAnswers(nullptr);
}

class RewardCodes : public HudGame {
protected:
    // UseCode answers with whatever reply holds at that moment, so a test sets it before it
    // redeems. The untouched reply counts as a refusal.
    struct CodeBackend final : Backend {
        std::string Url() const override { return "http://backend.test"; }
        std::string GetUserId() const override { return "4711"; }
        Task<Reply> UseCode(std::string code) override
        {
            asked.push_back(code);
            co_return reply;
        }
        Reply reply;
        std::vector<std::string> asked;
    };

    static CodeBackend& Connect()
    {
        GameApp::Instance->SetBackend(std::make_unique<CodeBackend>());
        // The game owns the backend, and the reference lives no longer than that. The tests read
        // it for the last time before a kill.
        return static_cast<CodeBackend&>(GameApp::Instance->Cloud());
    }

    static std::string ReplyWith(const std::string& reward)
    {
        // The reward travels as a string inside the reply, JSON within JSON, so its quotes are
        // escaped once more by ToJson.
        Value reply = Value::Object();
        reply.Set("Data", reward);
        return reply.ToJson();
    }

    // Returns the tip that follows.
    std::string Redeem(const std::string& code)
    {
        if (Game::Pop() != "UIContactUs") {
            Tap("UIHud/m_buttonSetting");
            Tap("UISetting/SupportBtn");
        }
        // Wipes out the tip of the code before. Two refusals in a row read the same, and without
        // this a code that shows no tip at all would pass as refused.
        Windows().Get<UIGameTips>()->ShowTextTips("no tip", 0);
        Part("UIContactUs", "InputCode")->Get<TextField>()->SetText(code);
        Tap("UIContactUs/BtRewardCode");
        return Tip();
    }
};

TEST_F(RewardCodes, AreRefusedWithoutAServerWhichNeverSeesTheHiddenOnes)
{
    EXPECT_EQ(Redeem("spring50"), Localization::Get("UIContactUs_CodeError"));
    const CodeBackend& backend = Connect();
    EXPECT_EQ(Redeem("  "), Localization::Get("UIContactUs_CodeError"));
    EXPECT_EQ(Redeem("fern7ok1moss4go"), Localization::Get("UIContactUs_DevelopOn"));
    EXPECT_TRUE(GameApp::DevelopMode());
    // The same code in capitals: case does not matter, and the second use switches the mode off
    // again. HasOpenDev stays true all the same.
    EXPECT_EQ(Redeem("FERN7OK1MOSS4GO"), Localization::Get("UIContactUs_DevelopOff"));
    EXPECT_TRUE(ShuShuSDK::HasOpenDev());
    EXPECT_EQ(Redeem("qa_stats_mode"), Localization::Get("UIContactUs_TestAnalytics"));
    EXPECT_TRUE(GamePurchase::Instance->TestAnalytics);
    // Neither the blank code nor the three hidden ones may have reached the backend.
    EXPECT_TRUE(backend.asked.empty());
}

TEST_F(RewardCodes, OnlyASoundRewardIsCreditedAndItSurvivesAKill)
{
    CodeBackend& backend = Connect();
    const int diamonds = User().Diamond();
    EXPECT_EQ(Redeem("refused"), Localization::Get("UIContactUs_CodeError"));
    EXPECT_TRUE(Part("UIContactUs", "UserId")->IsActive());
    EXPECT_EQ(Part("UIContactUs", "UserId")->Get<Label>()->Text(), "UID:4711");
    // In turn: no JSON, no Data, an empty reward, a negative count, the largest int, which would
    // overflow any purse that is not empty, an unknown type and an unknown item.
    for (const std::string& reply :
         {std::string("<html>"), std::string("{}"), ReplyWith("{}"), ReplyWith(R"({"type": 1, "count": -5})"),
          ReplyWith(R"({"type": 1, "count": 2147483647})"), ReplyWith(R"({"type": 200})"),
          ReplyWith(R"({"type": 4, "mergeId": 987654})")}) {
        backend.reply = reply;
        EXPECT_EQ(Redeem("odd"), Localization::Get("UIContactUs_CodeError")) << reply;
        EXPECT_FALSE(GameRewardManager::Instance->HasReward()) << reply;
    }

    backend.reply = ReplyWith(R"({"type": 1, "count": 50})");
    // The blank and the capital are there on purpose: the backend must get the code trimmed and in
    // small letters.
    Redeem(" Spring50");
    EXPECT_EQ(backend.asked.back(), "spring50");
    EXPECT_EQ(Game::Pop(), "UINewItem");
    // Killed while the reward is still on show, so the 50 must have been saved before it was
    // collected. The sum also proves that none of the odd replies paid.
    game.Kill();
    Enter();
    EXPECT_EQ(User().Diamond(), diamonds + 50);
}

} // namespace
} // namespace fernhill::tests
