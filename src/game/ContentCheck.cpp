/*
 * Starts a headless game, loads all bundles and gathers what layouts, tables and sources name but
 * nothing provides. Faults arrive in two ways: the checks insert them into one shared set, and the
 * log sink adds errors that are logged meanwhile, so a check may simply let an error be logged.
 * The lookups ask the running game, so the bundles must be loaded before any of the checks. The
 * set sorts the faults and merges equal ones, such as those found again in another language.
 */
#include "game/ContentCheck.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/Lists.h"
#include "engine/device/Archive.h"
#include "engine/device/Files.h"
#include "engine/scene/MotionLibrary.h"
#include "framework/data/LocalizationManager.h"
#include "game/AllBundles.h"
#include "game/HeadlessGame.h"
#include "game/TextFit.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/util/NameFamily.h"
#include "game/story/runtime/Script.h"
#include "services/ads/AdsPlaySetting.h"
#include "ui/animation/AgileDB.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>
#include <regex>
#include <set>

namespace fernhill {

namespace {

std::set<std::string> s_faults;

// ---- What can be named

bool HasSprite(const std::string& name)
{
    return SpriteLibrary::Find(name) != nullptr;
}
bool HasText(const std::string& key)
{
    // A lookup that hands back the key itself counts as a missing text.
    return LocalizationManager::GetLocalizationStr(key) != key;
}
bool HasSound(const std::string& name)
{
    return !GameBundleManager::FindSound(name).empty();
}
bool HasTemplate(const std::string& name)
{
    return bool(GameBundleManager::GetPrefab(name));
}
bool HasClip(const std::string& name)
{
    return MotionLibrary::Clips().Find(name) != nullptr;
}
bool HasMotion(const std::string& name)
{
    // Code may name either an entry of the AgileDB or a clip, so one of them is enough.
    return AgileDB::Instance->Contains(name) || HasClip(name);
}
bool HasAdvertRule(const std::string& point)
{
    const AdLogicUnit* const rule = AdsPlaySetting::Instance->GetUnit(point);
    // A rule for another type of advert counts as none.
    return rule && rule->type == AdType::Video;
}

// Ties a kind of name to the lookup that proves it exists. CheckFamily leaves the function empty,
// as it picks its entry by kind.
struct Naming {
    std::string_view by; // a function whose first argument it is
    const char* kind;
    bool (*isThere)(const std::string& name);
};

// Compared with the whole function name that CheckSource finds. A name with colons must also be
// written out in the pattern there, since \w+ stops at a colon.
constexpr Naming Functions[] = {
    {"PlaySound", "sound", HasSound},
    {"PlayMusic", "sound", HasSound},
    {"GetLocalizationStr", "text", HasText},
    {"Localization::Get", "text", HasText},
    {"Tip::Show", "text", HasText},
    {"CreatePrefab", "template", HasTemplate},
    {"GetPrefab", "template", HasTemplate},
    {"GetInstantiatePrefab", "template", HasTemplate},
    {"GetSprite", "picture", HasSprite},
    {"SetSprite", "picture", HasSprite},
    {"Play", "motion", HasMotion},
    {"Mode1", "motion", HasMotion},
    {"Mode2", "motion", HasMotion},
    {"Mode3", "motion", HasMotion},
    {"ShowAds", "video rule", HasAdvertRule},
    {"IsAdvertReady", "video rule", HasAdvertRule},
    {"SetAdsPoint", "video rule", HasAdvertRule},
};

void Expect(const Naming& naming, const std::string& name, const std::string& place)
{
    // An empty name asks for nothing, so it passes.
    if (!name.empty() && !naming.isThere(name))
        s_faults.insert(place + ": there is no " + naming.kind + " " + name);
}

template <class Use>
void ForEachFile(const std::filesystem::path& folder, std::string_view extension, Use&& use)
{
    // Subfolders are included. The extension is given with its dot, as path::extension() returns
    // it.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == extension)
            use(entry.path());
    }
}

// ---- Layouts: what they name was checked when they were compiled

void CheckTemplate(const std::string& name)
{
    // A template that is missing or has no script is passed over here. Errors from the script's
    // check become faults through the log sink.
    const Ref<Node> tree = GameBundleManager::GetPrefab(name);
    if (const Ref<Script> script = tree ? tree->Get<Script>() : nullptr)
        script->Plan().Check();
}

void CheckLayouts(const std::filesystem::path& file)
{
    const auto archive = Archive::Open(file);
    for (const std::string& entry : archive->Names()) {
        if (entry.ends_with(".prefab"))
            Guarded("Layout", [&entry] { CheckTemplate(entry); }); // an error is logged
    }
}

// ---- Texts, in every language. Stories measure their own lines.

void CheckLanguage(HeadlessGame& game, GameLanguage language)
{
    // The language and its texts have to be in place before the checks below measure anything.
    LocalizationManager::SetCurLanguage(language);
    LocalizationManager::Load().Result();
    // Repeated for each language, because the stories in the layouts measure their lines in the
    // current one.
    ForEachFile(Files::ContentFolder(), ".bundle", &CheckLayouts);
    // The windows' faults come as one text with a line for each. An empty answer can still give an
    // empty piece, which is no fault.
    for (const std::string& fault : Split(OverflowingWindows(game), '\n')) {
        if (!fault.empty())
            s_faults.insert(fault);
    }
}

// ---- Names that the code puts together

void CheckFamily(const NameFamily& family)
{
    // Indexed by the family's kind, so the order here must match the values of that enum.
    constexpr Naming ByKind[] = {
        {{}, "picture", HasSprite}, {{}, "text", HasText}, {{}, "sound", HasSound}, {{}, "template", HasTemplate}};
    const std::string place = Format("The family \"{0}\"", family.Pattern());
    const std::vector<std::string> names = family.Names();
    // Without this, a family with no members would pass, as the loop below would have nothing to
    // check.
    if (names.empty())
        s_faults.insert(place + " has no members");
    for (const std::string& name : names)
        Expect(ByKind[family.GetKind()], name, place);
}

// ---- The code, as it is written

void CheckSource(const std::filesystem::path& file)
{
    // Function, `Format(` if there is one, the literal, and what follows it. SetSprite may get its image first.
    static const std::regex call(
        R"re((Localization::Get|Tip::Show|\w+)\((?:[\w.>*-]+, )?(Format\()?"([^"]+)"([,)]| \+))re");
    // PlaySound("click") gives PlaySound, no Format, click and a bracket.
    // PlaySound(Format("step_{0}", i)) gives PlaySound, Format(, step_{0} and a comma.
    const std::string text = Files::Read(file).value_or("");
    for (std::sregex_iterator found(text.begin(), text.end(), call), end; found != end; ++found) {
        for (const Naming& naming : Functions) {
            if (found->str(1) != naming.by)
                continue;
            // With Format or a following plus, the literal is just a piece of the name and can't
            // be looked up. It is reported even if a fitting family exists: the code has to take
            // the name from the family, whose members CheckFamily looks up.
            const bool isPutTogether = (*found)[2].matched || found->str(4) == " +";
            if (!isPutTogether)
                Expect(naming, found->str(3), file.filename());
            else if (naming.isThere != HasTemplate) // scripts name these, and their actions check them
                s_faults.insert(Format("{0}: \"{1}\" needs a NameFamily", file.filename().string(), found->str(3)));
        }
    }
}

// ---- Tables: items that they pay or ask for

void CheckItems(const std::filesystem::path& file)
{
    // There is no room for spaces around the colon, so the tables must be written compactly.
    static const std::regex item(R"re("mergeId":(\d+))re");
    const auto archive = Archive::Open(file);
    for (const std::string& entry : archive->Names()) {
        // Entries that aren't JSON give an empty text, in which nothing is found.
        const std::string text(entry.ends_with(".json") ? archive->Read(entry) : "");
        for (std::sregex_iterator found(text.begin(), text.end(), item), end; found != end; ++found) {
            if (!MergeDataManager::Instance->IsAvailableItem(std::stoi(found->str(1))))
                s_faults.insert(Format("{0}: there is no item {1}", entry, found->str(1)));
        }
    }
}

// ---- Tables: each look of the board, face and frame is paid by one, or everybody has it. The player who checks is
// new.

void CheckLooks()
{
    using enum MergeReward::RewardType;
    // The type must stand before the skinId, and excluding braces keeps both in the same object:
    // {"type":"Skin","count":1,"skinId":7} gives Skin and 7.
    static const std::regex paid(R"re("type":"(\w+)"[^{}]*"skinId":(\d+))re");
    // Pairs, because a board, a face and a frame may share an id.
    std::set<std::pair<std::string, int>> given;
    ForEachFile(Files::ContentFolder(), ".bundle", [&](const std::filesystem::path& file) {
        const auto archive = Archive::Open(file);
        for (const std::string& entry : archive->Names()) {
            const std::string text(entry.ends_with(".json") ? archive->Read(entry) : "");
            for (std::sregex_iterator found(text.begin(), text.end(), paid), end; found != end; ++found)
                given.emplace(found->str(1), std::stoi(found->str(2)));
        }
    });
    const auto check = [&](MergeReward::RewardType type, int id, bool isEverybodys) {
        // The tables write the type as the enum's name, so renaming an enum value breaks this
        // match.
        const bool isGiven = given.contains({std::string(EnumName(type)), id});
        // Exactly one of the two must hold. Both true means a reward that is worth nothing, both
        // false a look that nobody can get.
        if (isGiven == isEverybodys)
            s_faults.insert(Format(isGiven ? "{0} {1} is given, but everybody has it" : "nobody gives {0} {1}",
                                   EnumName(type), id));
    };
    // What this new player already has counts as everybody's.
    const SkinManager& skins = *SkinManager::Instance;
    for (const auto& look : SkinConfig::Instance->skins)
        check(Skin, look.id, Contains(skins.GetMergeSkins(), look.id));
    for (const auto& head : SkinConfig::Instance->heads)
        check(HeadSkin, head.id, skins.IsHeadIconGet(head.id));
    for (const auto& frame : SkinConfig::Instance->frames)
        check(HeadFrameSkin, frame.id, skins.IsHeadFrameGet(frame.id));
}

} // namespace

// Returns 0 when there are no faults and 1 otherwise. With an empty path the sources are skipped
// and the other checks still run.
int CheckContent(const std::filesystem::path& sources)
{
    // Set before the game is created, so errors during its start and the loading count too.
    Log::SetSink([](LogLevel level, std::string_view tag, std::string_view text) {
        if (level == LogLevel::Error || tag == "Records") // it warns of unknown steps and triggers
            s_faults.insert(std::string(tag) + ": " + std::string(text));
    });
    HeadlessGame game;
    game.RunToMap();
    // Otherwise names from features that a new player hasn't reached would be reported as missing.
    LoadAllBundles(game);
    // The last language stays set, so the later lookups of texts are made in that one.
    for (const GameLanguage language : LocalizationSettingData::Instance->activeLanguages)
        CheckLanguage(game, language);
    for (const std::string& fault : UIWindowTypes::Check())
        s_faults.insert(fault);
    ForEachFile(Files::ContentFolder(), ".bundle", &CheckItems);
    CheckLooks();
    // Checks that were registered from elsewhere; they return their faults as texts.
    for (const auto& check : ContentHub::Instance->checks) {
        for (const std::string& fault : check())
            s_faults.insert(fault);
    }
    for (const NameFamily* const family : NameFamily::All())
        CheckFamily(*family);
    if (!sources.empty())
        ForEachFile(sources, ".cpp", &CheckSource);

    // Asked while the game is still alive, since a place counts as empty once its owner has died.
    for (const std::string& place : MergeApp::RealInstance().Hubs().AllEmptyPlaces())
        s_faults.insert(place + ": nobody fills this place");
    for (const std::string& fault : s_faults)
        std::cout << fault << "\n";
    std::cout << (s_faults.empty() ? "The content has all that is named.\n" : "");
    // Decided before the game is torn down, so errors logged during that don't change the result.
    return s_faults.empty() ? 0 : 1;
}

} // namespace fernhill
