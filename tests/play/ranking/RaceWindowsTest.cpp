#include "RaceGame.h"

namespace fernhill::tests {

namespace {

class RaceWindows : public ::testing::TestWithParam<std::tuple<int, int>> {};

// Every window of a skin, with a race half run.
TEST_P(RaceWindows, Look)
{
    constexpr int Days[] = {0, 2, 1, 3, 5}; // A1, A2, B1, B2, B3
    const auto [index, week] = GetParam();
    const RankingVariant& variant = RankingVariant::All()[size_t(index)];
    RaceGame game(variant.type, Days[index] + week * 7, Game::WithPictures);
    const std::string name = "Race_" + game.Race().CurrentData.Identifier;
    if (*variant.notice) {
        game.WaitFor(variant.notice);
        game.Picture(name + "_Notice");
        game.Press("BtnOK");
    }
    game.WaitFor(variant.window);
    game.Run(2.5);
    if (!IsWindowUp(variant.help))
        game.Press("BtnTips");
    game.Picture(name + "_Help");
    game.Click(std::string(variant.help) + "/ButtonMask");
    game.Run(0.6);
    game.Press("ButtonClose");

    const int target = game.Race().GetCurrentLevelMaxScore();
    std::vector<RaceGame::User>& users = game.Race().CurrentData.rankingUsers;
    for (size_t i = 0; i < users.size(); ++i)
        users[i].score = target * int(i * 37 % 64 + 30) / 100;
    game.PressHud("UIHud/ButtonLocalRanking" + std::string(variant.code));
    game.Run(1.4);
    game.Picture(name);
}

INSTANTIATE_TEST_SUITE_P(Skins, RaceWindows, ::testing::Combine(::testing::Range(0, 5), ::testing::Range(0, 2)));

} // namespace

} // namespace fernhill::tests
