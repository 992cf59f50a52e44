/*
 * Turns a role and an expression into the name of a portrait template. A number picks a fine
 * expression name from the role's list, that name is reduced to a mood, and the role's name plus
 * the mood give the template. The steps share nothing but constant tables, so a caller can start
 * at whichever one fits what it has.
 */
#include "game/story/dialogue/Expressions.h"

#include <map>

namespace fernhill {

namespace {

using Names = std::vector<std::string_view>;

// clang-format off
const std::map<Role, Names> ByRole{
    {Role::MainRole, {"Afraid", "Amazed", "Anger", "CallExcite", "CallSmile", "CallWorry", "Concern", "CallCurious",
        "Doubt", "Embarrasse", "Excite1", "Excite2", "Flustered", "Laugh1", "Laugh2", "Nervous", "NervousSmile",
        "Pround", "Scare", "Serious", "Shrug", "Sigh1", "Sigh2", "Sleepy", "Smile1", "Smile2", "Sorry", "Surprise",
        "Think", "Worry", "ReadMenu", "ReadMenu2"}},
    {Role::Tolvan, {"Amaze1", "Amaze2", "Anger", "Call", "Delicious", "Dislike", "Distress", "Doubt", "Excite", "Hope1",
        "Hope2", "Laugh1", "Laugh2", "PickEyebrows", "Pride", "Serious", "Sigh", "Sleepy", "Smile1", "Smile2",
        "Surprise", "Think1", "Think2", "Worry", "Call2", "Wonder", "Amaze3", "Call3"}},
    {Role::Butler, {"Afraid", "Anger", "Anger2", "Blush", "Dig", "Disdain", "Doubt", "Laugh1", "Nervous", "Sad",
        "Shock", "Smile", "TearsOfJoy", "Worry", "Call1", "Call2"}},
    {Role::Customer1, {"Smile", "Other", "Diss", "Excite", "Shock", "Unhappy", "Happy", "Think"}},
    {Role::Customer2, {"Smile", "Other", "Diss", "Excite", "Shock"}},
    {Role::Customer3, {"Smile", "Surprised", "Anger", "Think", "Scorn"}},
    {Role::Customer4, {"Smile", "Amazed", "Anger", "call"}},
    {Role::Parrot, {"Smile", "Other", "Arrogance", "Laugh", "Resolute", "Sad", "Scared"}},
    {Role::Contractor, {"Amazed", "Excite", "Pround", "Smile", "Think", "Worry", "PhoneCall", "PhoneCall2"}},
    {Role::Deliveryman, {"Other", "Amazed", "Excite", "Suspect", "Think"}},
    {Role::Aviator, {"Other", "Excite"}},
    {Role::Baker, {"Other", "Embarrassed", "Laugh", "Scared", "Serious", "Sleepy", "Think", "Worry"}},
    {Role::Farmer, {"CallExcite", "CallThink", "Excite", "Flirt", "Scare", "Serious", "Smile", "Sorry", "Think"}},
    {Role::Robot, {"Other"}},
};

// Without the digit at the end of a name.
const std::map<std::string_view, Names> ByMood{
    {"Happy", {"Call", "call", "CallSmile", "Hope", "NervousSmile", "Other", "PhoneCall", "Smile"}},
    {"Laugh", {"CallExcite", "Delicious", "Excite", "Laugh", "TearsOfJoy"}},
    {"Surprised", {"Afraid", "Amaze", "Amazed", "Flustered", "Scare", "Scared", "Shock", "Surprise", "Wonder"}},
    {"Thinking", {"Anger", "CallCurious", "CallThink", "Dig", "Disdain", "Dislike", "Diss", "Doubt", "ReadMenu",
        "Resolute", "Scorn", "Serious", "Shrug", "Suspect", "Think"}},
    {"Sad", {"CallWorry", "Concern", "Distress", "Embarrasse", "Embarrassed", "Nervous", "Sigh", "Sleepy", "Sorry",
        "Unhappy", "Worry"}},
    {"Wink", {"Arrogance", "Blush", "Flirt", "PickEyebrows", "Pride", "Pround"}},
};
// clang-format on

} // namespace

// The number is a position in the role's list, counted from 0, so the order of a list is part of
// its meaning.
std::string_view Expressions::NameOf(Role role, int number)
{
    // A role without a list and a number past the end both give an empty name. A negative number
    // becomes a huge size_t and fails the same test.
    const auto names = ByRole.find(role);
    return names != ByRole.end() && size_t(number) < names->second.size() ? names->second[size_t(number)] : "";
}

std::string_view Expressions::MoodOf(std::string_view head)
{
    // "Amaze3" has its last other character at 4, so the first 5 are kept: "Amaze". If there are
    // only digits, or nothing at all, npos + 1 wraps to 0 and the stem is empty, which is in no
    // list.
    const std::string_view stem = head.substr(0, head.find_last_not_of("0123456789") + 1);
    for (const auto& [mood, names] : ByMood) {
        if (std::ranges::find(names, stem) != names.end())
            return mood;
    }
    // Names that are moods already, such as "Sad", end up here and stay as they are. The result
    // then views the caller's text, which has to outlive it.
    return head;
}

std::string Expressions::Portrait(Role role, std::string_view head)
{
    // Contractor with "PhoneCall2" loses the digit, finds "PhoneCall" under Happy and becomes
    // "ContractorHappy".
    return std::string(EnumName(role)).append(MoodOf(head));
}

} // namespace fernhill
