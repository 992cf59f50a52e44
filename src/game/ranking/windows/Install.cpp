/*
 * Connects the races to their windows: one function registers components and windows, the other
 * builds the binder through which a race of a given kind shows itself. Registration belongs before
 * the first race that shows anything.
 */
#include "game/ranking/windows/Install.h"

#include "game/ranking/windows/ChangeSkinMono.h"
#include "game/ranking/windows/RankingBinders.h"
#include "game/ranking/windows/RankingHelp.h"
#include "game/ranking/windows/SoloRankingWindow.h"
#include "game/ranking/windows/UILocalRankingA2.h"
#include "game/ranking/windows/UILocalRankingB1.h"
#include "game/ranking/windows/UILocalRankingB2.h"
#include "game/ranking/windows/UILocalRankingB3.h"
#include "game/ranking/windows/UILocalRankingReward.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallRankingWindows()
{
    // The names are strings of their own, so renaming a class doesn't change them.
    RegisterComponent<ChangeSkinMono>("ChangeSkinMono");
    RegisterComponent<VerticalAvatarScroller>("VerticalAvatarScroller");

    // The windows, notices and help windows that RankingVariant::All names have their classes
    // here. A new kind needs its lines here and a case in CreateRankingUI.
    RegisterWindow<UILocalRankingA1>();
    RegisterWindow<UILocalRankingA2>();
    RegisterWindow<UILocalRankingB1>();
    RegisterWindow<UILocalRankingB2>();
    RegisterWindow<UILocalRankingB3>();
    RegisterWindow<UILocalRankingB1_Notice>();
    RegisterWindow<UILocalRankingB2_Notice>();
    RegisterWindow<UILocalRankingB3_Notice>();
    RegisterWindow<UILocalRankingHelpA1>();
    RegisterWindow<UILocalRankingHelpA2>();
    RegisterWindow<UILocalRankingHelpB1>();
    RegisterWindow<UILocalRankingHelpB2>();
    RegisterWindow<UILocalRankingHelpB3>();
    RegisterWindow<UILocalRankingReward>();
}

// The caller owns the binder, which keeps a reference to the manager, so the manager must outlive
// it.
std::unique_ptr<LocalRankingUI> CreateRankingUI(LocalRankingManager& manager, EActivityType activityType,
                                                const std::string& skinId)
{
    // Without a default, a compiler can warn about a kind that has no case. A number cast to the
    // enum may still match none and ends at the log.
    switch (activityType) {
    case EActivityType::A1: return std::make_unique<LocalRankingUI_A1>(manager, skinId);
    case EActivityType::A2: return std::make_unique<LocalRankingUI_A2>(manager, skinId);
    case EActivityType::B1: return std::make_unique<LocalRankingUI_B1>(manager, skinId);
    case EActivityType::B2: return std::make_unique<LocalRankingUI_B2>(manager, skinId);
    case EActivityType::B3: return std::make_unique<LocalRankingUI_B3>(manager, skinId);
    }
    Log::Error("LocalRankingUI", Format("错误本地排行榜类型：{0}", int(activityType)));
    return nullptr;
}

} // namespace fernhill
