#include "game/ranking/windows/Install.h"

namespace fernhill {

void InstallRankingWindows() {}

std::unique_ptr<LocalRankingUI> CreateRankingUI(LocalRankingManager&, EActivityType, const std::string&)
{
    return nullptr;
}

} // namespace fernhill
