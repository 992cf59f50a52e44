/*
 * Builds a tip in two steps: it draws a text key among the characters whose mission is finished,
 * then puts that line into the character's own format text. Once three or more are known, the two
 * latest speakers are kept in the save store and left out of the draw.
 */
#include "game/core/screens/LoadingTextManager.h"

#include "engine/base/values/Text.h"
#include "framework/save/DB.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

struct Group {
    std::string_view key;
    int variants;
    int chapter, majorProgress; // known from this mission on
};

constexpr Group LoadingText[] = {
    {"Loading_Tolven", 8, 40, 1}, {"Loading_Girl", 10, 40, 3},    {"Loading_Parrot", 15, 2, 8},
    {"Loading_Butler", 9, 3, 1},  {"Loading_Customer3", 8, 6, 3},
};

constexpr std::string_view NowKey = "LoadingText_Now", LastKey = "LoadingText_Last";

} // namespace

std::string LoadingTextManager::GetLoadingText()
{
    const std::string key = _GetLoadingText();
    if (key.empty())
        return key;
    // Cuts at the last underscore, since the speaker's key has one too: "Loading_Girl_7" becomes
    // "Loading_Girl".
    const std::string speaker = key.substr(0, key.rfind('_'));
    return Format(Localization::Get(speaker), Localization::Get(key));
}

std::string LoadingTextManager::_GetLoadingText()
{
    std::vector<Group> groups;
    std::ranges::copy_if(LoadingText, std::back_inserter(groups), [](const Group& group) {
        return PlayerFacts::Instance->IsFinishMission(group.chapter, group.majorProgress);
    });
    if (groups.empty())
        return {};

    const bool takeTurns = groups.size() >= 3;
    const std::string now = DB::GetString(NowKey);
    if (takeTurns) {
        const std::string last = DB::GetString(LastKey);
        // At least three go in and at most two come out, so the draw below has a candidate.
        std::erase_if(groups, [&](const Group& group) { return group.key == now || group.key == last; });
    }
    const Group& group = groups[size_t(random.Range(0, int(groups.size())))];
    if (takeTurns) {
        DB::SetString(LastKey, now);
        DB::SetString(NowKey, std::string(group.key));
    }
    // The upper bound is exclusive: 8 variants give the numbers 1 to 8.
    return Format("{0}_{1}", group.key, random.Range(1, group.variants + 1));
}

} // namespace fernhill
