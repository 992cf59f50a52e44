/*
 * Fills a race's button with its place, points and time left, and answers whether it is shown and
 * what a tap does. The static methods need no node, and IsShown and Click also cope with a missing
 * manager through FindRace. The private methods use Race(), which needs the manager to exist;
 * OnRefreshView therefore asks IsShown first.
 */
#include "game/ranking/buttons/HudLocalRankingModule.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/widgets/NamePlate.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill {

namespace {

LocalRankingManager* FindRace(EActivityType activityType)
{
    const auto& races = AllLocalRankingManager::Instance;
    return races ? &races->GetLocalRankingManager(activityType) : nullptr;
}

// The variant's code fills the gap, so code "A1" gives the text key "HUD_Race_A1".
const NameFamily Names{NameFamily::Text, "HUD_Race_{0}",
                       [] { return NameFamily::Of(RankingVariant::All(), &RankingVariant::code); }};

} // namespace

std::string HudLocalRankingModule::NameOf(EActivityType activityType)
{
    return std::string("ButtonLocalRanking") + RankingVariant::Of(activityType).code;
}

bool HudLocalRankingModule::IsShown(EActivityType activityType)
{
    const LocalRankingManager* const race = FindRace(activityType);
    return race && race->IsActive() && !race->IsUserWinAll();
}

void HudLocalRankingModule::Click(EActivityType activityType)
{
    if (LocalRankingManager* const race = FindRace(activityType))
        race->DoClickHUD();
}

const LocalRankingManager& HudLocalRankingModule::Race() const
{
    return AllLocalRankingManager::Instance->GetLocalRankingManager(activityType);
}

void HudLocalRankingModule::OnRefreshView(bool)
{
    // Set before the visibility test, so a hidden button stops there and its race isn't asked for
    // a skin or a place.
    m_uiObject->SetActive(IsShown(activityType));
    if (!IsVisible())
        return;
    SetSprite(m_icon, Race().CurrentUI->GetSkinImage("icon"));
    SetSprite(m_iconSub, Race().CurrentUI->GetSkinImage("pionts"));
    // A ranking below 1 is shown as 1: 0 gives "1", 4 stays "4".
    m_rankTxt->SetText(ToText(std::max(Race().GetSelf()->ranking, 1)));
    ShowProgress();
    // Called directly, so the name and the countdown needn't wait for the next beat.
    OnUpdatePerSec();
}

void HudLocalRankingModule::ShowProgress()
{
    // Only a race won by score has a maximum to measure against; the others show no ring and no
    // points.
    const bool hasTarget = Race().GetWinCond() == LocalRankingManager::WinCond::Score;
    m_ring->SetActive(hasTarget);
    m_score->SetActive(hasTarget);
    if (!hasTarget)
        return;
    const int score = Race().GetSelf()->score;
    m_expTxt->SetText(Format("{0}/{1}", score, Race().GetCurrentLevelMaxScore()));
    m_expProgress->SetFillAmount(Race().GetScoreProgress(score));
}

void HudLocalRankingModule::OnUpdatePerSec()
{
    m_name->SetText(Localization::Get(Names(Race().Variant().code)));
    // The round's time counts only once the start is confirmed. Until then, and in variants
    // without rounds, the whole race's time is shown.
    const bool hasRound = Race().Variant().HasRounds() && Race().HasConfirmStart();
    const TimeSpan left = hasRound ? Race().GetRoundLeftTime() : Race().GetLeftTime();
    ShowTimeLeft(*m_textRefreshCd, {Race().CurrentUI->CountdownText(left), left});
}

} // namespace fernhill
