#include "life/PlannedPlayer.h"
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
    Life life(seed);
    PlannedPlayer player(life);
    for (int day = 1; day <= days; ++day) {
        for (int sitting = 0; sitting < 3; ++sitting) {
            player.Sit(touches);
            life.CheckBalances();
            std::cout << "day " << life.Day() << ", level " << LocalUser::Current()->MergeLevel() << ", pop-ups "
                      << player.popUpsBeforePlay << ", touches " << life.touches << "\n";
            const TimeSpan away = TimeSpan::Seconds(3600 * (sitting == 2 ? 14 : 5));
            const int how = life.random.Range(0, 4);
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

} // namespace
} // namespace fernhill::tests
