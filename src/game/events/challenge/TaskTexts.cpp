/*
 * Turns a task into a sentence in the player's language. The task's type picks a row of AllKeys,
 * the row gives a localization key for the plain or the picture form, and the need count is put
 * into the text found under it.
 */
#include "game/events/challenge/TaskTexts.h"

#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

using ChallengeType = WeekChallengeSettingData::ChallengeType;

struct Keys {
    ChallengeType type;
    // A row with one key uses it for both forms: DoMerge gets UIWeekChallenge_MergeTip with and
    // without a picture.
    std::string_view plain, withPicture = plain;
};

constexpr Keys AllKeys[] = {
    {ChallengeType::DoMerge, "UIWeekChallenge_MergeTip"}, // also for an unknown type
    {ChallengeType::UseDiamond, "UIWeekChallenge_SpendTip", "UIWeekChallenge_SpendTip_sprite"},
    {ChallengeType::GetStar, "UIWeekChallenge_StarTip", "UIWeekChallenge_StarTip_sprite"},
    {ChallengeType::FinishTask, "UIWeekChallenge_TaskTip"},
    {ChallengeType::SendMaterialCarNum, "Key_UIWeekChallenge_SendMaterialCarNum"},
};

const NameFamily PlainKeys{NameFamily::Text, "{0}", [] { return NameFamily::Of(AllKeys, &Keys::plain); }};
const NameFamily PictureKeys{NameFamily::Text, "{0}", [] { return NameFamily::Of(AllKeys, &Keys::withPicture); }};

// An unlisted type gets the first row, so DoMerge has to stay at the top of AllKeys.
const Keys& KeysOf(ChallengeType type)
{
    const auto found = std::ranges::find(AllKeys, type, &Keys::type);
    return found == std::end(AllKeys) ? AllKeys[0] : *found;
}

} // namespace

std::string TaskTexts::WithPicture(const WeekChallengeSettingData::ChallengeItem& task)
{
    return Format(Localization::Get(PictureKeys(KeysOf(task.type).withPicture)), task.needCount);
}

std::string TaskTexts::Plain(const WeekChallengeSettingData::ChallengeItem& task)
{
    return Format(Localization::Get(PlainKeys(KeysOf(task.type).plain)), task.needCount);
}

} // namespace fernhill
