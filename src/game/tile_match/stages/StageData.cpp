/*
 * Loads stage records from the bundle and lets through only those whose structure holds together.
 * LoadStage turns the asked number into a file number, has the text read, parsed and checked, and
 * then lets Init replace the colour count of part 0. The colour table in s_colorConfigs is shared
 * by all stages and filled at the first need.
 */
#include "game/tile_match/stages/StageData.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/Log.h"
#include "framework/data/GameSerialization.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/tile_match/stages/LoopStageManager.h"

#include <map>

namespace fernhill {

namespace {

constexpr std::string_view Bundle = "ui/ui_tilematch";

std::optional<std::map<int, StageColorConfig>> s_colorConfigs; // by stage file; none until it is loaded

Asset<TextAsset> FindStageFile(int stage, int dimension)
{
    return GameBundleManager::GetAsset<TextAsset>(Bundle, Format("Stage{0}_{1}", stage, dimension));
}

std::optional<StageData> Parse(const std::optional<std::string>& text)
{
    std::optional<StageData> stage;
    if (text)
        Guarded(StageData::Tag, [&] { stage = FromRecordJson<StageData>(*text); });
    // Missing text and an unplayable record end in the same nullopt, which LoadStage logs.
    return stage && stage->IsPlayable() ? stage : std::nullopt;
}

bool FitsGrid(const MireoBlockLayer& layer)
{
    return layer.Rows() == GameUitil::BlockCountX && layer.Cols() == GameUitil::BlockCountY;
}

bool IsSound(const StagePart& part)
{
    const auto isWhole = [&](const BlindBlockGroup& stack) {
        // A holding stage must list exactly `count` colours per stack; in other stages the list
        // must still be empty. A stack of 3 thus has 3 blocks or none.
        return stack.viewPos.IsAvailable() && stack.count > 0 &&
               int(stack.blocks.size()) == (part.HoldingStage ? stack.count : 0);
    };
    // A part that will be dealt needs a colour count above 0 in the file itself, since this check
    // runs before Init applies the table.
    return std::ranges::all_of(part.BlockSettings, FitsGrid) && std::ranges::all_of(part.BlindBlockGroup, isWhole) &&
           (part.HoldingStage || part.IsEmpty() || part.ColorCount > 0);
}

} // namespace

std::optional<StageData> StageData::LoadStage(int stage)
{
    LoadColorConfig();
    const bool isInLoop = stage >= TileMatchConfig::Instance->startLoopLevel;
    const int real = isInLoop ? LoopStageManager::Instance->GetLoopStage(stage) : stage;
    std::optional<StageData> data = Parse(LoadNormalStage(real));
    if (!data) {
        Log::Error(Tag, Format("Not found StageData:{0}", stage));
        return std::nullopt;
    }
    data->StageNum = stage;
    data->RealStageNum = real;
    // Init looks up the colour table by RealStageNum, so the number must be set first.
    data->Init();
    return data;
}

std::optional<std::string> StageData::LoadNormalStage(int stage)
{
    Asset<TextAsset> file = FindStageFile(stage, DimensionCode);
    Log::Trace(Tag, Format("DimensionCode：{0}", DimensionCode));
    // Another layout falls back to variant 1; variant 1 has nothing to fall back to, so its
    // absence is an error.
    if (!file && DimensionCode == 1)
        Log::Error(Tag, Format("the stage {0}file is null", stage));
    else if (!file)
        file = FindStageFile(stage, 1);
    return file ? std::optional<std::string>(file->text) : std::nullopt;
}

void StageData::LoadColorConfig()
{
    if (s_colorConfigs)
        return;
    // Filled with an empty map before reading, so a missing or broken table is not read again at
    // every stage.
    s_colorConfigs.emplace();
    const Asset<TextAsset> table = GameBundleManager::GetTextAsset("StageColorConfig");
    if (!table || IsBlank(table->text))
        return Log::Error(Tag, "没有找到颜色配置数据，请生成配置颜色数据！");
    try {
        const auto rows = FromRecordJson<JsonTemplate<StageColorConfig>>(table->text).value();
        for (const StageColorConfig& row : rows.values) {
            // emplace does not overwrite: the first row of a stage wins and a duplicate is only
            // logged.
            if (!s_colorConfigs->emplace(row.stage, row).second)
                Log::Error(Tag, "关卡颜色配置数据错误：同一关存在多个配置");
        }
    } catch (const std::exception& error) {
        Log::Error(Tag, Format("关卡颜色配置数据错误：{0}", error.what()));
    }
}

void StageData::ResetColorConfig()
{
    s_colorConfigs.reset();
}

void StageData::Init()
{
    LoadColorConfig();
    const auto row = s_colorConfigs->find(RealStageNum);
    // Without a row the count from the file stays.
    if (row != s_colorConfigs->end() && !stageParts.empty())
        stageParts.front().ColorCount = row->second.color_android;
}

bool StageData::IsPlayable() const
{
    // all_of is true for an empty list, so a stage with no parts is rejected too, while an empty
    // part beside a filled one is allowed.
    return !std::ranges::all_of(stageParts, &StagePart::IsEmpty) && std::ranges::all_of(stageParts, IsSound);
}

} // namespace fernhill
