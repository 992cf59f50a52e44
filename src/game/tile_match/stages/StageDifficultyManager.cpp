/*
 * Adapts a stage's colour count to how often the player had to open recent stages.
 * GetCurStageColorCount counts the open first and then asks GetChangeColorCount for an offset,
 * which follows from the average of the recorded counts or from many opens of the present stage.
 * The running count and the recorded ones are saved in DB; the stage number and the open time are
 * not. OnStageFailed can take an open back and relies on the time AddStageOpenCount noted.
 */
#include "game/tile_match/stages/StageDifficultyManager.h"

#include "engine/base/errors/Log.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/Tiers.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/tile_match/stages/GameUitil.h"

#include <numeric>

namespace fernhill {

namespace {

constexpr std::string_view OpenCountKey = "CurStageOpenCount", RecordedCountsKey = "BeforeTenStageOpenCount";
constexpr std::string_view Tag = "GetChangeColorCount";
constexpr int RecordedStages = 10;
constexpr int FirstAdjustedStage = 10;

// `StageUpperLimit` is the lower bound. Both thresholds are 0 for a stage that no section covers.
DynamicDifficulty::SingleDificultySection SectionOf(int stage)
{
    const DynamicDifficulty& table = *DynamicDifficulty::Instance;
    // The last section has no upper end, so it is tested apart from the others.
    if (stage > table.LastDificultySection.StageUpperLimit)
        return table.LastDificultySection;
    for (const auto& section : table.DificultySections) {
        // The lower bound is excluded and the upper one included: with 20 and 50, stage 20 is
        // outside and stage 50 inside.
        if (section.StageUpperLimit < stage && stage <= section.StageLowerLimit)
            return section;
    }
    return {};
}

} // namespace

StageDifficultyManager::StageDifficultyManager(std::function<int()> petStage)
    : Single("重复的单例：StageDifficultyManager"), m_petStage(std::move(petStage))
{
    Init();
}

void StageDifficultyManager::Init()
{
    m_CurStageOpenCount = DB::GetInt(OpenCountKey);
    m_beforeTenOpenCount = DB::GetIntArray(RecordedCountsKey);
}

// ---- Counting opens

void StageDifficultyManager::SetCurStageOpenCount(int count)
{
    m_CurStageOpenCount = count;
    DB::SetInt(OpenCountKey, count);
}

// The running count grows while the stage stays the same. A higher number closes it and moves it
// to the recorded counts; a lower one drops it unrecorded.
void StageDifficultyManager::AddStageOpenCount()
{
    m_openTime = GameApp::ProtectLocalTime();
    const int stage = m_petStage();
    const int counted = std::exchange(m_stageNum, stage);
    // A counted number of 0 is treated like the same stage, so the count loaded from DB goes on.
    if (counted == 0 || counted == stage)
        return SetCurStageOpenCount(m_CurStageOpenCount + 1);

    if (counted < stage) { // a lower number means another pet
        // The oldest count leaves before the new one enters, which keeps the list at ten.
        if (HasTenCounts())
            m_beforeTenOpenCount.erase(m_beforeTenOpenCount.begin());
        m_beforeTenOpenCount.push_back(m_CurStageOpenCount);
        DB::SetIntArray(RecordedCountsKey, m_beforeTenOpenCount);
    }
    // The open under way is already the first of the new stage.
    SetCurStageOpenCount(1);
}

void StageDifficultyManager::OnStageFailed()
{
    // After a change of stage or pet the running count belongs to another stage and must not
    // shrink.
    if (GameApp::DevelopMode() || m_stageNum != m_petStage())
        return;
    const double seconds = (GameApp::ProtectLocalTime() - m_openTime).TotalSeconds();
    // A quick failure does not count as a try, but the count never drops below 1 here: 2 becomes
    // 1, and 1 stays.
    if (seconds < DynamicDifficulty::Instance->failLimit && m_CurStageOpenCount >= 2)
        SetCurStageOpenCount(m_CurStageOpenCount - 1);
}

bool StageDifficultyManager::HasTenCounts() const
{
    return std::ssize(m_beforeTenOpenCount) >= RecordedStages;
}

float StageDifficultyManager::Average() const
{
    // Divides by ten whatever the list's length, so this is a true mean only once HasTenCounts
    // holds: ten counts with a sum of 25 give 2.5.
    return std::accumulate(m_beforeTenOpenCount.begin(), m_beforeTenOpenCount.end(), 0.f) / RecordedStages;
}

bool StageDifficultyManager::IsBeCounted() const
{
    return m_petStage() > RecordedStages && HasTenCounts();
}

// ---- Grades

int StageDifficultyManager::GetUserNoob() const
{
    // The result is the enum value less one, so it depends on the order of StageDifficulty.
    return int(SetCurStageDifficulty(Average(), m_petStage())) - 1;
}

int StageDifficultyManager::GetCurStageColorCount(int stageNum, int colorCount)
{
    // Counted even while the module is switched off, so the history goes on growing, and before
    // the offset is chosen, so that choice includes this open.
    AddStageOpenCount();
    if (!ModuleSwitch::Instance->DynamicDifficulty.IsActive())
        return colorCount;
    const int change = GetChangeColorCount(stageNum, colorCount);
    if (GameApp::DevelopMode())
        LogChange(colorCount, change);
    // Keeps the result within the existing colours: 17 with a change of 3 gives 18, and 2 with a
    // change of -4 gives 1.
    return std::clamp(colorCount + change, 1, GameUitil::MaxColorCount);
}

int StageDifficultyManager::GetChangeColorCount(int stageNum, int colorCount)
{
    const DynamicDifficulty& table = *DynamicDifficulty::Instance;
    // The order of the cases matters: many opens of the present stage outrank the average, but
    // neither is looked at below stage 10 or before ten counts exist.
    if (stageNum < FirstAdjustedStage)
        m_curStageDifficulty = StageDifficulty::Normal;
    else if (!HasTenCounts())
        Log::Trace(Tag, "当前不足10关");
    else if (stageNum == m_stageNum && m_CurStageOpenCount > table.failCount)
        m_curStageDifficulty = StageDifficulty::DDifficulty;
    else
        m_curStageDifficulty = SetCurStageDifficulty(Average(), stageNum);

    switch (m_curStageDifficulty) {
    case StageDifficulty::ADifficulty: return table.A_DificultyColor;
    case StageDifficulty::BDifficulty: return table.B_DificultyColor;
    case StageDifficulty::CDifficulty: return table.C_DificultyColor;
    case StageDifficulty::DDifficulty: return GetFailColor(colorCount);
    default: return 0;
    }
}

StageDifficultyManager::StageDifficulty StageDifficultyManager::SetCurStageDifficulty(float beforeTenDif, int stageNum)
{
    const auto section = SectionOf(stageNum);
    // Few opens grade as A and many as C, and both bounds themselves belong to B. With bounds 1.5
    // and 3, averages of 1.2, 3 and 3.4 give A, B and C.
    if (beforeTenDif < section.ADifficulty)
        return StageDifficulty::ADifficulty;
    return beforeTenDif > section.CDifficulty ? StageDifficulty::CDifficulty : StageDifficulty::BDifficulty;
}

int StageDifficultyManager::GetFailColor(int colorCount)
{
    using Row = DynamicDifficulty::FailColorConfig;
    const Row* row = FindEntry(DynamicDifficulty::Instance->FailColorConfigs, &Row::sourceColor, colorCount);
    // The sign is turned, so a changeColor of 2 takes two colours away; a count without a row
    // stays as it is.
    return row ? -row->changeColor : 0;
}

void StageDifficultyManager::LogChange(int colorCount, int change) const
{
    std::string counts;
    for (const int count : m_beforeTenOpenCount)
        counts += ToText(count) + "-";
    // The last number is the sum before clamping and can differ from the count the stage gets.
    Log::Info(Tag, Format("动态难度调整： 当前重试次数为：{0} 前十关的进入次数为：{1} 当前系数为：{2} 当前难度为：{3}"
                          " 初始颜色为：{4} 改变颜色为：{5} 最终颜色为：{6}",
                          m_CurStageOpenCount, counts, Average(), EnumName(m_curStageDifficulty), colorCount, change,
                          colorCount + change));
}

} // namespace fernhill
