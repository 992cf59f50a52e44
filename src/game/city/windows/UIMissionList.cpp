/*
 * Fills a scrolling list with the current missions and, beside it, a grid with one step for each
 * mission of the current chapter. OnPreShow takes the list of current missions first, because both
 * the rows and the steps are worked out from that copy. ShowSteps also runs on its own when
 * WideWindow reports a change, and then reuses the same copy. Tapping a row's button hands its
 * mission to UIMission.
 */
#include "game/city/windows/UIMissionList.h"

#include "game/city/windows/UIMission.h"

namespace fernhill {

namespace {

struct UIMissionCell : UIBase {
    using UIBase::UIBase;
    Child<Button> m_button{this, "ButtonGet"};
    Child<Label> m_textName{this, "TextName"}, m_textHint{this, "TextHint"};
    Child<Image> m_imageIcon{this, "ImageIcon"};
    Child<Node> m_price{this, "Price"};
    Child<Label> m_textPrice{m_price, "Text"};
};

} // namespace

void UIMissionList::OnCreate()
{
    MissionWindow::OnCreate();
    WideWindow::OnChange(*this, {this, &UIMissionList::ShowSteps});
}

void UIMissionList::OnPreShow()
{
    MissionWindow::OnPreShow();
    m_currentMissions = MissionManager::Instance->CurrentMissions();
    m_list->SetCount(int(m_currentMissions.size()), [this](int index, Node& cell) { OnScrollGroupCell(cell, index); });
    m_list->ScrollToIndex(0);
    ShowSteps();
}

void UIMissionList::ShowSteps()
{
    const MissionManager& missions = *MissionManager::Instance;
    const MissionManager::Chapter* const chapter = missions.GetChapter(missions.CurrentChapter());
    const bool areSeen = WideWindow::PlacesParts(*m_stepGrid);
    // Without a chapter the count is 0, so the callback, which dereferences the chapter, has
    // nothing to run for.
    m_steps.Show(*m_stepGrid, chapter ? int(chapter->missions.Size()) : 0, [&](const Step& step, int index) {
        const MissionManager::Mission& mission = (chapter->missions.begin() + index)->second;
        // Missions are compared by address, so a step counts as current only if the copied list
        // points to this very entry of the chapter.
        const bool isNow = std::ranges::find(m_currentMissions, &mission) != m_currentMissions.end();
        // A step is current, finished or later. If missions 0 and 1 are finished and 2 is current,
        // steps 0 and 1 get a tick, step 2 gets the mark for now, and from step 3 on the sketch
        // stands in for the picture.
        const bool isLater = !isNow && !missions.IsMissionFinished(mission);
        step.now->SetActive(isNow);
        step.place->SetActive(!isLater);
        step.later->SetActive(isLater);
        step.tick->SetActive(!isNow && !isLater);
        if (areSeen)
            UIMission::ShowPicture(isLater ? *step.sketch : *step.picture, mission);
    });
}

void UIMissionList::OnScrollGroupCell(Node& cell, int index)
{
    const MissionManager::Mission& mission = *m_currentMissions.at(size_t(index));
    const UIMissionCell row(cell);
    row.m_textName->SetText(MissionManager::GetMissionName(mission));
    row.m_textHint->SetText(MissionManager::GetMissionHint(mission));
    row.m_textPrice->SetText(ToText(mission.star));
    UIMission::ShowPicture(*row.m_imageIcon, mission);
    // The listener keeps a reference to the mission, not to the row, which ends with this call.
    // The mission must therefore outlive the listener.
    row.m_button->SetListener({this, [&mission] { UIMission::PopFor(mission); }});
}

} // namespace fernhill
