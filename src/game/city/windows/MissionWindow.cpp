#include "game/city/windows/MissionWindow.h"

#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

const NameFamily ChapterTitles{NameFamily::Text, "ChapterTitile_{0}", MissionManager::ListChapters};
constexpr char TitleAtTheEnd[] = "UIMission_AtHome"; // of the tale

} // namespace

void MissionWindow::OnCreate()
{
    m_closeBtn->OnClick([this] { CloseThis(); });
    m_buttonMask->OnClick([this] { CloseThis(); });
    m_buttonBox->OnClick([this] { ShowChapterReward(); });
}

void MissionWindow::OnPreShow()
{
    UI::OnPreShow();
    itemSelEnable = true;
    m_showRoles = TownHub::Instance->HideRoles();
    const MissionManager& missions = *MissionManager::Instance;
    SetActive(Ref<Button>(m_buttonBox), !missions.CurrentMissions().empty());
    RefreshProgress();
}

void MissionWindow::OnPreHide()
{
    UI::OnPreHide();
    OnRelease();
}

void MissionWindow::OnRelease()
{
    m_showRoles();
}

void MissionWindow::OnBackKey()
{
    if (itemSelEnable)
        CloseThis();
}

void MissionWindow::RefreshProgress()
{
    const float progress = MissionManager::Instance->ChapterProgress();
    m_processMask->SetFillAmount(progress);
    _RefreshProgress(progress);
}

void MissionWindow::IncProgress()
{
    const float progress = MissionManager::Instance->ChapterProgress();
    m_processMask->SetFillAmount(std::min(progress, m_processMask->FillAmount()));
    _RefreshProgress(progress);
}

void MissionWindow::_RefreshProgress(float progress)
{
    const MissionManager& missions = *MissionManager::Instance;
    const int chapter = std::min(missions.CurrentChapter(), missions.MaxChapter());
    m_processText->SetText(ToText(int(progress * 100)) + "%");
    m_textTitle->SetText(
        Localization::Get(missions.GetChapterReward(chapter) ? ChapterTitles(chapter) : TitleAtTheEnd));
}

void MissionWindow::ShowChapterReward()
{
    const auto* chapter = MissionManager::Instance->GetChapterReward(MissionManager::Instance->CurrentChapter());
    if (!chapter || !itemSelEnable)
        return;
    std::vector<TipReward> tips;
    for (const MergeReward& reward : chapter->m_listRewards)
        tips.push_back({reward.GetRewardIcon(), reward.GetCountStr()});
    OpenRewardTip(tips, m_tipsRoot);
}

} // namespace fernhill
