#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "simulation/BingoPlayer.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

// Weeks of a daily player, from the first minute on.
class Weeks {
public:
    explicit Weeks(RulesGame& game) : m_game(game) { m_player.emplace(); }

    void PlayWeek()
    {
        for (int day = 0; day < 7; ++day, m_midnight = m_midnight.AddDays(1)) {
            for (const int hour : {8, 13, 19}) {
                m_game.Pass((m_midnight.AddSeconds(3600 * hour) - GameApp::ProtectLocalTime()).TotalSeconds());
                m_player->Bingo().SaveUserData();
                m_player.reset();
                m_game.Restart();
                m_player.emplace();
                m_game.Pass(1);
                m_game.Pass(1);
                Sit();
            }
        }
    }

    void Sit()
    {
        int idle = 0;
        for (int actions = 0; actions < 3000 && idle < 10; ++actions) {
            handIns += m_player->HandIn();
            const Player::Choice choice = m_player->Choose();
            if (!choice) {
                if (!HeartManager::Instance->CanUseHeart(1))
                    return;
                ++idle;
                m_game.Pass(10);
                continue;
            }
            idle = 0;
            choice->Perform(m_game);
            m_game.Flights().RunAll();
            if (actions % 4 == 0)
                m_game.Pass(5);
        }
    }

    int handIns = 0;
    DateTime m_midnight = GameApp::ProtectLocalTime().Midnight();
    RulesGame& m_game;
    std::optional<BingoPlayer> m_player;
};

TEST(BingoPace, Print)
{
    RulesGame game;
    game.StartNewPlayer(1);
    Weeks weeks(game);
    for (int week = 0; week < 16; ++week) {
        const int before = weeks.handIns;
        weeks.PlayWeek();
        std::cout << "week " << week << " level " << LocalUser::Current()->MergeLevel() << " handins "
                  << weeks.handIns - before << " round " << weeks.m_player->Bingo().GetRoundStr() << " "
                  << weeks.m_player->Bingo().GetProgressStr() << " skin " << weeks.m_player->Bingo().GetSkinId()
                  << " stars " << LocalUser::Current()->Star() << std::endl;
    }
    for (auto& e : game.Errors())
        std::cout << e << "\n";
}

} // namespace
} // namespace fernhill::simulation
