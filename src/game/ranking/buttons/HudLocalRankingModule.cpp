#include "game/ranking/buttons/HudLocalRankingModule.h"

#include "framework/helpers/AppExtensions.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill {

namespace {

LocalRankingManager* FindRace(EActivityType activityType)
{
    const auto& races = AllLocalRankingManager::Instance;
    return races ? &races->GetLocalRankingManager(activityType) : nullptr;
}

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
    m_uiObject->SetActive(IsShown(activityType));
    if (!IsVisible())
        return;
    SetSprite(m_icon, Race().CurrentUI->GetSkinImage("icon"));
    if (m_iconSub)
        SetSprite(m_iconSub, Race().CurrentUI->GetSkinImage("pionts"));
    m_place->SetActive(Race().Variant().userCount > 1);
    m_rankTxt->SetText(ToText(std::max(Race().GetSelf()->ranking, 1)));
    ShowProgress();
    OnUpdatePerSec();
}

void HudLocalRankingModule::ShowProgress()
{
    if (Race().GetWinCond() == LocalRankingManager::WinCond::Time)
        return;
    const int score = Race().GetSelf()->score;
    m_expTxt->SetText(Format("{0}/{1}", score, Race().GetCurrentLevelMaxScore()));
    m_expProgress->SetFillAmount(Race().GetScoreProgress(score));
}

void HudLocalRankingModule::OnUpdatePerSec()
{
    const bool hasRound = Race().Variant().HasRounds() && Race().HasConfirmStart();
    m_textRefreshCd->SetText(GetCountdownStr(hasRound ? Race().GetRoundLeftTime() : Race().GetLeftTime()));
}

} // namespace fernhill
