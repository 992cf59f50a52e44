/*
 * Runs at most one tutorial at a time and records which ones are finished. Each Update moves the
 * present run on, clears it away if it is over, and then looks for another, which can therefore
 * start in the same frame. The id is stored as finished before the FtueRun is created. LoadData
 * has to come first, since it fills the list that Choose searches. Views are kept as plain
 * pointers that the manager doesn't own, so each must be removed before it is destroyed.
 */
#include "tutorial/FtueManager.h"

#include "engine/base/time/FrameTime.h"
#include "engine/device/Input.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "tutorial/FtueStep.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "FtueManager";
constexpr const char *FinishedKey = "FtueFinishedList", *LogicPointKey = "FtueLogicPoint";

} // namespace

void FtueManager::LoadData(Input& input)
{
    m_finishedIdList = DB::GetIntArray(FinishedKey);
    m_logicPoins = DB::GetList<std::string>(LogicPointKey);
    // The list points into the table, so the table's vectors must not change while it is in use.
    // Loading again also brings back the tutorials that Choose has dropped.
    m_ftues.clear();
    for (const FtueSettingData::FtueSetting& group : FtueSettingData::Instance->ftueSettings) {
        for (const Ftue& ftue : group.Ftues)
            m_ftues.push_back(&ftue);
    }
    if (m_ftues.empty())
        GameDebug::LogError(Tag, "m_ftue.Count = 0");

    const auto onTap = [this](const Finger& finger) {
        if (m_run)
            m_run->OnTap(finger.position);
    };
    m_tap = input.OnFingerTap.Subscribe({*this, onTap});
}

void FtueManager::Update()
{
    if (m_run)
        m_run->Update();
    // A run only marks its own end. It is destroyed here, after its Update has returned, so a step
    // can end the run without deleting the object that is calling it.
    EndIfOver();
    if (!m_run)
        TryStart();
}

void FtueManager::TryStart()
{
    GameApp& app = *GameApp::Instance;
    if (m_run || !CanStart() || app.Flow() != GameApp::AppFlow::Normal || !app.CurentState())
        return;
    // From here until m_run is set HasCharge() is true, which covers the save and the OnFtueStart
    // handlers.
    m_currentFtue = Choose();
    if (!m_currentFtue)
        return;

    // The board isn't saved during a tutorial, so this save must take it now, not at the end of the frame.
    app.ForceSave();
    Guarded(Tag, [this] { OnFtueStart(); });
    m_finishedIdList.push_back(m_currentFtue->id);
    SaveFinished();
    m_run = std::make_unique<FtueRun>(*m_currentFtue);
}

// The order of the table is the priority: the first unfinished tutorial whose triggers all hold
// wins, and the later ones aren't asked.
const FtueManager::Ftue* FtueManager::Choose()
{
    for (size_t i = 0; i < m_ftues.size(); ++i) {
        const Ftue& ftue = *m_ftues[i];
        try {
            if (!IsFinishedFTUE(ftue.id) && Validate(ftue))
                return &ftue;
        } catch (const std::exception& error) {
            GameDebug::LogError(Tag, Format("Ftue{0} ValidateError:{1}", ftue.id, error.what()));
            // The next tutorial moves into the freed place, so the index steps back. At i = 0 it
            // wraps round and the loop's ++i brings it to 0 again.
            m_ftues.erase(m_ftues.begin() + std::ptrdiff_t(i--));
        }
    }
    return nullptr;
}

bool FtueManager::Validate(const Ftue& ftue)
{
    // all_of is true for an empty list, so without the first check a tutorial with no triggers
    // would start at once. An empty trigger entry counts as not holding.
    return !ftue.Triggers.empty() && !ftue.Behaviours.empty() &&
           std::ranges::all_of(ftue.Triggers, [](const auto& trigger) { return trigger && trigger->Validate(); });
}

void FtueManager::EndIfOver()
{
    if (!m_run || !m_run->IsOver())
        return;
    m_endTime = FrameTime();
    if (m_run->IsAborted())
        m_abortTime = m_endTime;
    // Cleared before the run, because HasCharge() is true for a chosen tutorial without a run.
    m_currentFtue = nullptr;
    // Destroying the run gives back all that its steps still hold. This comes before the handlers
    // and the save, so both see the game without the tutorial's changes.
    m_run.reset();
    Guarded(Tag, [this] { OnFtueComplete(); });
    GameApp::Instance->SaveGame();
}

IFtueBehaviour& FtueManager::GetCurrentBehaviour() const
{
    IFtueBehaviour* const step = m_run ? m_run->CurrentStep() : nullptr;
    return step ? *step : ftue::Sys_EmptyBehaviour::Empty();
}

FtueRun& FtueManager::Run() const
{
    if (!m_run)
        throw GameError("No tutorial is running");
    return *m_run;
}

bool FtueManager::HasEndedWithin(double seconds) const
{
    // Empty until a tutorial ends in this session, and then the answer is no. After an end at 100
    // s, a call with 30 is true at 120 s and false at 130 s.
    return m_endTime && FrameTime() - *m_endTime < seconds;
}

bool FtueManager::WasCutShortWithin(double seconds) const
{
    return m_abortTime && FrameTime() - *m_abortTime < seconds;
}

// ---- Progress

void FtueManager::FinishAll()
{
    for (const Ftue* const ftue : m_ftues) {
        if (!IsFinishedFTUE(ftue->id))
            m_finishedIdList.push_back(ftue->id);
    }
}

void FtueManager::Restart(int id)
{
    std::erase(m_finishedIdList, id);
    SaveFinished();
}

void FtueManager::SaveFinished() const
{
    if (m_finishedIdList.empty()) // the store doesn't write an empty array
        DB::DeleteKey(FinishedKey);
    else
        DB::SetIntArray(FinishedKey, m_finishedIdList);
}

void FtueManager::PassLogicPoint(const std::string& logicPoint)
{
    if (IsPassLogicPoint(logicPoint))
        return;
    m_logicPoins.push_back(logicPoint);
    DB::SetList(LogicPointKey, m_logicPoins);
}

// ---- Views

void FtueManager::AppendView(IFtueView& view)
{
    if (std::ranges::count(m_ftueViews, &view) == 0)
        m_ftueViews.push_back(&view);
}

void FtueManager::RemoveView(IFtueView& view)
{
    // A view may go while it is shown, so it leaves both lists. HideView() isn't called on it.
    std::erase(m_ftueViews, &view);
    std::erase(m_currentViews, &view);
}

IFtueView* FtueManager::GetView(std::string_view viewName) const
{
    // When two views share a name, the one registered first is found.
    const auto found = std::ranges::find(m_ftueViews, viewName, &IFtueView::ViewName);
    return found == m_ftueViews.end() ? nullptr : *found;
}

void FtueManager::ShowView(IFtueView& view)
{
    if (std::ranges::count(m_currentViews, &view) > 0)
        throw GameError("当前已经有一个" + view.ViewName() + "在显示了!");
    // Listed before it is shown, so if ShowView() throws, HideView can still take it away.
    m_currentViews.push_back(&view);
    view.ShowView();
}

void FtueManager::HideView(IFtueView& view)
{
    if (std::erase(m_currentViews, &view) > 0)
        view.HideView();
}

} // namespace fernhill
