/*
 * Adds the card rows to the developer menu: two set values in DebugSwitch, one opens packages and
 * one restarts the season. The commands reach CardSeasonManager through Instance only when they
 * run, so the rows can be added before it exists.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/events/cards/Install.h"
#include "game/events/cards/rules/CardSeasonManager.h"

namespace fernhill {

namespace {

// "3-10": ten of package 3.
void TestPackages(const DevInput& input)
{
    // Text without exactly one dash is ignored without a message.
    const std::vector<std::string> parts = Split(input.texts.at(0), '-');
    if (parts.size() != 2)
        return;
    // A count that isn't a number becomes 0, which passes the range check and still reaches
    // TestCardPackage; 3-10 gives package 3 and count 10.
    const int count = ParseInt(parts[1]).value_or(0);
    if (count < 0 || count > 1000)
        throw DevRefusal("Between 0 and 1000 packages.");
    CardSeasonManager::Instance->TestCardPackage(ParseInt(parts[0]).value_or(0), count);
}

} // namespace

void AddCardDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Features, {.control = "m_togglePackageFree",
                       .label = "Card boxes for free",
                       .kind = DevRow::Kind::Toggle,
                       .isOn = [] { return DebugSwitch::Instance->CardPackageFree; },
                       .command = [](const DevInput& input) { DebugSwitch::Instance->CardPackageFree = input.isOn; }});
    hub.Add(Features,
            {.control = "m_inputPackageFinishGroup",
             .label = "Groups that a card package completes",
             .kind = DevRow::Kind::Field,
             .fields = {{"m_inputPackageFinishGroup"}},
             .command = [](const DevInput& input) { DebugSwitch::Instance->CardPackageFinishGroup = input.Number(); }});
    // The field takes text, since a number field would have no place for the dash.
    hub.Add(Features, {.control = "m_buttonTestCardPackage",
                       .label = "Open card packages",
                       .verb = "Open",
                       .fields = {{.name = "m_inputPackageCount", .hint = "3-10", .isNumber = false}},
                       .command = &TestPackages});
    hub.Add(Features,
            {.control = "m_buttonResetCardPackage", .label = "Card season", .verb = "Restart", .command = [](auto&) {
                 CardSeasonManager::Instance->ResetDataByDev();
             }});
}

} // namespace fernhill
