#include "life/PlannedPlayer.h"
#include "life/RandomPlayer.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>

namespace fernhill::tests {
namespace {

int Setting(const char* name, int usual)
{
    const char* const value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}

TEST(LongLife, APlannedPlayerMeetsNoFault)
{
    const int days = Setting("FERNHILL_LIFE_DAYS", 2), touches = Setting("FERNHILL_LIFE_TOUCHES", 150);
    const uint64_t seed = uint64_t(Setting("FERNHILL_LIFE_SEED", 1));
    const char* const save = std::getenv("FERNHILL_LIFE_SAVE");
    const int first = Setting("FERNHILL_LIFE_DAY", 1);
    Life life(seed, first, save ? save : "");
    PlannedPlayer player(life);
    for (int day = first; day <= days; ++day) {
        for (int sitting = 0; sitting < 3; ++sitting) {
            player.Sit(touches);
            life.CheckBalances();
            std::cout << "day " << life.Day() << ", level " << LocalUser::Current()->MergeLevel() << ", pop-ups "
                      << player.popUpsBeforePlay << ", touches " << life.touches << ", " << player.greetings << "\n";
            if (sitting == 1)
                life.CheckRestart();
            const TimeSpan away = TimeSpan::Seconds(3600 * (sitting == 2 ? 14 : 5));
            const int how = life.random.Range(0, 4);
            if (const char* const folder = std::getenv("FERNHILL_LIFE_SAVES")) {
                GameApp::Instance->SaveGame(true);
                std::filesystem::copy_file(Files::UserFolder() / "fernhill.save",
                                           std::filesystem::path(folder) /
                                               Format("{0}_{1}_{2}.save", seed, life.Day(), sitting),
                                           std::filesystem::copy_options::overwrite_existing);
            }
            how == 0 ? life.Kill(away) : how == 1 ? life.Forget(away) : life.Leave(away);
        }
    }
    std::string missing;
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        if (!life.seenWindows.contains(type.name))
            missing += " " + type.name;
    }
    std::cout << "Never opened:" << missing << "\n";
}

TEST(RandomLife, ARandomPlayerMeetsNoFault)
{
    const char* const save = std::getenv("FERNHILL_LIFE_SAVE");
    Life life(uint64_t(Setting("FERNHILL_LIFE_SEED", 1)), Setting("FERNHILL_LIFE_DAY", 1), save ? save : "");
    RandomPlayer player(life);
    player.Play(Setting("FERNHILL_LIFE_TOUCHES", 1000));
}

} // namespace
} // namespace fernhill::tests
