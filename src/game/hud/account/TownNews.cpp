/*
 * Keeps one pending piece of news in the preferences and shows it in a message box when
 * MapPopManager lets it pop. The value is either the word for a newer town or up to three file
 * names, one per line. File names outrank the word.
 */
#include "game/hud/account/TownNews.h"

#include "engine/device/Files.h"
#include "framework/states/StateUI.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIMessageBox.h"

namespace fernhill {

namespace {

constexpr char NewsKey[] = "TownNews", Newer[] = "newer"; // else names of files

void Show()
{
    const std::string news = Preferences::Get(NewsKey);
    const bool isNewer = news == Newer;
    // The key goes only once the letter was seen, so until then a later Tell finds it again.
    MapPopManager::Instance->WhenSeen([] { Preferences::Delete(NewsKey); });
    Windows().Pop(UIMessageBox::Note(Localization::Get(isNewer ? "TownNews_NewerTitle" : "TownNews_ReplacedTitle"),
                                     isNewer ? Localization::Get("TownNews_NewerTip")
                                             : Format(Localization::Get("TownNews_ReplacedTip"), news)));
}

} // namespace

void TownNews::KeepReplaced(const std::string& copy)
{
    std::string unseen = Preferences::Get(NewsKey);
    // Two line breaks mean three names: "a\nb\nc" loses "a\n" here, and adding d gives "b\nc\nd".
    if (std::ranges::count(unseen, '\n') >= 2) // the letter has room for three
        unseen.erase(0, unseen.find('\n') + 1);
    Preferences::Set(NewsKey, unseen.empty() || unseen == Newer ? copy : unseen + "\n" + copy);
}

void TownNews::KeepNewer()
{
    // Whatever is still untold stays, above all the names of copies.
    if (!Preferences::Has(NewsKey))
        Preferences::Set(NewsKey, Newer);
}

void TownNews::Tell()
{
    if (!Preferences::Has(NewsKey) || !MapPopManager::Instance)
        return;
    MapPopManager::Instance->Add("TownNews")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([] { return true; })
        .SetPop(&Show);
}

void TownNews::TellFailure()
{
    UIMessageBox::Note(Localization::Get("TownNews_FailedTitle"), Localization::Get("TownNews_FailedTip"))
        ->ShowMessage();
}

} // namespace fernhill
