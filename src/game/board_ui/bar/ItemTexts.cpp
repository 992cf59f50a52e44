/*
 * Turns durations, levels and item configs into the sentences and clock texts of the bar. Times
 * are whole seconds, split into hours, minutes and seconds, and levels count from 0. Describe
 * picks a sentence's variant for the top of a merge chain by adding "Max" to its key.
 */
#include "game/board_ui/bar/ItemTexts.h"

#include "game/board/items/MergeDataManager.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

constexpr int Minute = 60, Hour = 3600;

std::string Part(int64_t count, char unit)
{
    return count > 0 ? ToText(count) + unit : std::string();
}

int EntryAt(const std::vector<int>& byLevel, int level)
{
    // Levels past the end use the last entry: {5, 10, 20} at level 7 gives 20.
    return byLevel.empty() ? 0 : byLevel[std::min(size_t(level), byLevel.size() - 1)];
}

const NameFamily ResourceNames{NameFamily::Text, "UIMergeItemBar_{0}", NameFamily::OfEnum<MergeData::CollectType>};

} // namespace

std::string ItemTexts::MinutesAndSeconds(int64_t seconds)
{
    return Part(seconds / Minute, 'm') + Part(seconds % Minute, 's');
}

std::string ItemTexts::Duration(int64_t seconds)
{
    // Parts that are 0 vanish: 3605 gives "1h5s", and 0 gives an empty text.
    return Part(seconds / Hour, 'h') + MinutesAndSeconds(seconds % Hour);
}

std::string ItemTexts::Countdown(int64_t seconds)
{
    // Unlike Duration, this keeps zeros after the leading part, so 3605 gives "1h0m5s" and 60
    // gives "1m0s"; 0 is still empty.
    if (seconds >= Hour)
        return Format("{0}h{1}m{2}s", seconds / Hour, seconds % Hour / Minute, seconds % Minute);
    if (seconds >= Minute)
        return Format("{0}m{1}s", seconds / Minute, seconds % Minute);
    return Part(seconds, 's');
}

std::string ItemTexts::Level(int groupId, int mergeLevel)
{
    const int maxLevel = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    if (mergeLevel == maxLevel)
        return Localization::Get("UIMergeItemBar_MaxLevel");
    // Level 2 with a max level of 7 reads "3/8".
    return Format(Localization::Get("UIMergeItemBar_Level"), Format("{0}/{1}", mergeLevel + 1, maxLevel + 1));
}

std::string ItemTexts::Describe(std::string_view key, bool isMax)
{
    return Localization::Get(std::string(key) + (isMax ? "Max" : ""));
}

std::string ItemTexts::Special(MergeData::SpecialGameItem kind, int mergeLevel, bool isMax)
{
    using enum MergeData::SpecialGameItem;
    const MergeAppSettingData& settings = *MergeAppSettingData::Instance;
    const auto withMinutes = [](std::string_view key, int seconds) {
        // Rounds up, so 90 seconds read as 2 minutes and 60 as 1.
        return Format(Localization::Get(key), (seconds + Minute - 1) / Minute);
    };
    switch (kind) {
    case Refill:
        return Format(Localization::Get("UIMergeItemBar_Additional"), EntryAt(settings.refillItemConfig, mergeLevel));
    case Scissor: return Localization::Get("UIMergeItemBar_Scissors_Short");
    case CopyCam:
        // One more than the table entry, so an empty table still gives 1.
        return Format(Describe("UIMergeItemBar_CopyCam", isMax), EntryAt(settings.copyCamConfig, mergeLevel) + 1);
    case InfiniteHeart:
        if (!isMax)
            return Localization::Get("UIMergeItemBar_ItemTip");
        return withMinutes("UIMergeItemBar_InfiniteHeart", settings.infiniteEnergyDuration);
    case MagicHat: return withMinutes("UIMergeItemBar_MagicHat", settings.magicHatDuration);
    case UniversalCard: return Localization::Get("UIMergeItemBar_UniversalCard");
    case CardPackage: return Localization::Get("UIMergeItemBar_CardPackage");
    }
    return {};
}

std::string ItemTexts::Collect(const MergeData::CollectItem& config, int groupId, bool isMax)
{
    const std::string kindKey = ResourceNames(EnumName(config.type));
    // kindKey serves twice: as the noun in this sentence and, for a material at its top level, as
    // the start of its own key.
    if (!isMax || config.type != MergeData::CollectType::Material)
        return Format(Describe("UIMergeItemBar_SpItem", isMax), config.count, Localization::Get(kindKey));

    // A material may have a sentence of its own; an unknown key comes back as it is.
    const std::string ownKey = kindKey + "_" + ToText(groupId), own = Localization::Get(ownKey);
    return own != ownKey ? own : Localization::Get("UIMergeItemBar_MaterialMax");
}

} // namespace fernhill
