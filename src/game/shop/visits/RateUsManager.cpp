/*
 * Leads the player through two rating prompts by a saved step, m_rateIndex. DetectPopRateUs picks
 * the prompt from that step and the player's level, then queues it at MapPopManager. The last step
 * is set only when the store's review reports success.
 */
#include "game/shop/visits/RateUsManager.h"

#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/shop/visits/GpInAppRate.h"
#include "game/shop/visits/UIRateUs.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {
// These values are saved as "RateIndex", so renumbering them would change the meaning of existing
// saves.
enum RateStep { WindowDue, ReviewDue, Reviewed };
} // namespace

RateUsManager::RateUsManager()
    : m_rateStar(DB::GetInt("RateStar")), m_rateIndex(DB::GetInt("RateIndex")), m_ratedUser(DB::GetInt("RatedUser"))
{
}

void RateUsManager::DetectPopRateUs()
{
    if (!ModuleSwitch::Instance->RateUs.IsActive() || m_ratedUser == 1)
        return;
    const MergeAppSettingData& setting = *MergeAppSettingData::Instance;
    const int level = LocalUser::Current()->MergeLevel();
    Callback<> prompt;
    // The step decides before the level does. With levels 10 and 20 in the table, a player of
    // level 25 at WindowDue still gets the window first.
    if (m_rateIndex == WindowDue && level >= setting.firstRateUsLevel)
        prompt = [] { Windows().Pop<UIRateUs>(); };
    else if (m_rateIndex == ReviewDue && level >= setting.secondRateUsLevel)
        prompt = {this, [this] {
                      CommitRateUsByGPReview();
                      MapPopManager::Instance->NoSurprise(); // the review is no window of the game
                  }};
    else
        return;
    // The condition can be constant, as step and level were tested above.
    MapPopManager::Instance->Add("UIRateUs").SetCondition([] { return true; }).SetPop(prompt);
    MapPopManager::Instance->CheckPopWindow();
}

void RateUsManager::CommitRateUsByGPReview()
{
    GpInAppRate::LaunchReview({*this, [this](bool isSuccess) {
                                   // A failed review leaves the step at ReviewDue, so a later
                                   // DetectPopRateUs can ask again.
                                   if (!isSuccess)
                                       return;
                                   SetRateIndex(Reviewed);
                                   ShuShuSDK::Track_RateUs("2");
                               }});
}

void RateUsManager::SetRateStar(int stars)
{
    m_rateStar = stars;
    DB::SetInt("RateStar", stars);
}

void RateUsManager::SetRateIndex(int index)
{
    m_rateIndex = index;
    DB::SetInt("RateIndex", index);
}

void RateUsManager::SetRatedUser(int rated)
{
    m_ratedUser = rated;
    DB::SetInt("RatedUser", rated);
}

} // namespace fernhill
