#include "play/ranking/RaceGame.h"

namespace fernhill::tests {

namespace {

class RaceWindows : public ::testing::TestWithParam<int> {};

// Pictures of every window in the skins of one week, with races that are half run.
TEST_P(RaceWindows, ShowARace)
{
    using enum EActivityType;
    const int monday = GetParam() * 7;
    RaceGame game(A1, monday, Game::WithPictures);
    int today = 0;
    for (const auto& [type, day] : {std::pair(A1, 0), {B1, 1}, {A2, 2}, {B2, 3}, {B3, 5}}) {
        game.Pass(TimeSpan::Days(day - std::exchange(today, day)));
        game.WaitForRace(type);
        LocalUser::Current()->SetNickName(type == B1 ? "Wilhelmina Wildflow" : "Fern"); // a duel has room for it
        const RankingVariant& variant = game.Race().Variant();
        const std::string name = "Race_" + game.Race().CurrentData.Identifier;
        if (*variant.notice) {
            game.WaitFor(variant.notice);
            game.Picture(name + "_Notice");
            game.Press("BtnOK");
            if (type == B1)
                game.Picture(name + "_Roll");
        }
        game.WaitFor(variant.window);
        game.Run(2.5);
        if (!IsWindowUp(variant.help))
            game.Press("BtnTips");
        game.Picture(name + "_Help");
        game.Click(std::string(variant.help) + "/ButtonMask");
        game.WaitFor("");

        const int target = game.Race().GetCurrentLevelMaxScore();
        std::vector<RaceGame::Participant>& users = game.Race().CurrentData.rankingUsers;
        for (size_t i = 0; i < users.size(); ++i)
            users[i].score = target * int(i * 37 % 64 + 30) / 100;
        game.PressHud("UIHud/ButtonLocalRanking" + std::string(variant.code));
        game.Run(1.4);
        game.Picture(name);
    }
}

INSTANTIATE_TEST_SUITE_P(Weeks, RaceWindows, ::testing::Values(0, 1));

} // namespace

} // namespace fernhill::tests
