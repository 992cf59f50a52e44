/*
 * Turns the content folder into bundle files and rebuilds only those whose inputs differ from the
 * notes of the last run. Compile gathers each listed bundle first: its entries as finished bytes,
 * the names of its atlases, and an Origins map of fingerprints. Bundles whose map equals the
 * stored one drop out, and the rest get their sounds and pictures and are written in parallel.
 * Stale bundles are then deleted, and the two lists are made from the finished files. FindHomes
 * fills m_homes, which decides where a building's picture goes, so it has to run before anything
 * calls AtlasesOf.
 */
#include "content/Bundles.h"

#include "art/ForAll.h"
#include "bundles/network/BundleRecords.h"
#include "content/Lessons.h"
#include "engine/device/Files.h"
#include "engine/device/Hash.h"

#include <fstream>

namespace fernhill::content {

using engine::Value;

namespace {

// Folders of content/ whose files go to the bundle that their sub-folder names: layouts/ui_login/UILogin.yaml
// becomes "UILogin.prefab" in ui/ui_login. The ending tells the game what an entry is.
struct Folder {
    std::string_view name;
    // holds is the kind under which Gather registers a file's name with m_names. ending replaces
    // the file's own extension in the entry's name, for .txt sources as well.
    const char *holds, *ending;
};
constexpr Folder Folders[] = {
    {"layouts", "template", ".prefab"},   {"tables", "table", ".json"},        {"clips", "clip", ".anim"},
    {"animators", "plan", ".controller"}, {"particles", "plan", ".particles"},
};

// Change it when ArchiveWriter stores the same entries in another way: then all bundles are written anew.
constexpr const char* ArchiveForm = "+small-entries-first+equal-ones-once";

// Has to equal a bundle's name in bundles.yaml, or else the motion tables go into no bundle.
constexpr const char* MotionTables = "effect/game_animation";

// "ui/ui_login" gives "ui_login". Without a slash, rfind gives npos, npos + 1 wraps to 0, and the
// whole name comes back.
std::string LeafOf(const std::string& bundle)
{
    return bundle.substr(bundle.rfind('/') + 1);
}

// The names of the sub-folders, sorted.
std::set<std::string> FoldersIn(const std::filesystem::path& folder)
{
    std::set<std::string> names;
    // A missing folder counts as empty; directory_iterator would throw on it.
    if (std::filesystem::exists(folder)) {
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            if (entry.is_directory())
                names.insert(entry.path().filename());
        }
    }
    return names;
}

// Also those in sub-folders, which become part of an entry's name.
std::set<std::filesystem::path> FilesBelow(const std::filesystem::path& folder)
{
    std::set<std::filesystem::path> files = FilesIn(folder);
    // The paths keep the folder in front, so that Gather can cut off its root. The set puts
    // entries in the same order on each run.
    for (const std::string& name : FoldersIn(folder))
        files.merge(FilesBelow(folder / name));
    return files;
}

} // namespace

// Fields are initialised in the order in which Bundles.h declares them, and later ones are given
// references or pointers to earlier ones: m_texts, for instance, takes the texts of m_board,
// m_littleGames and m_stories. A new field belongs below those it uses.
Bundles::Bundles(std::filesystem::path contentFolder, std::filesystem::path outFolder)
    : m_content(std::move(contentFolder)),
      m_out(std::move(outFolder)),
      m_codeVersion(HashOfFiles(m_content / "../tools/content")),
      m_names(m_content / "names.yaml"),
      m_atlases(m_content / "art", m_content / "../tools/art", m_names),
      m_town(m_content, m_atlases, m_names),
      m_people(m_content / "people", m_names),
      m_layouts(m_content / "styles", m_names),
      m_board(m_content),
      m_littleGames(m_content, m_board, m_layouts, m_names),
      m_motions(m_content / "motions", m_names),
      m_stories(m_content, std::bind_front(&Town::Walks, &m_town), m_names),
      m_texts(m_content / "texts", {&m_board.Texts(), &m_littleGames.Texts(), &m_stories.Texts()}, m_names),
      m_stages(m_content),
      m_sounds(m_content, m_names)
{
}

int Bundles::Compile()
{
    const Source listed = Source::Read(m_content / "bundles.yaml");
    // Homes come first, because CheckLeftovers and Gather both call AtlasesOf, which looks them
    // up.
    FindHomes(listed);
    CheckLeftovers(listed);

    std::vector<std::pair<Bundle, LastBundle>> changed;
    std::set<std::string> atlases, names;
    for (const auto& [name, parts] : listed.members) {
        Bundle bundle = Gather(name, parts);
        LastBundle last(m_out / (name + ".bundle"));
        // The test can't come before Gather: the fingerprints are taken from compiled entries, and
        // m_names.Check below needs the names of unchanged bundles, too.
        if (last.IsMadeFrom(bundle.origins))
            continue;
        // This has to happen before Replace overwrites the file that last was opened from.
        for (const std::string& atlas : bundle.atlases) {
            m_atlases.TakeOver(atlas, last, bundle.origins);
            atlases.insert(atlas);
        }
        m_sounds.TakeOver(name, last, bundle.origins);
        names.insert(name);
        changed.emplace_back(std::move(bundle), std::move(last));
    }
    m_names.Check();

    // Both get the whole set at once, so an atlas that several changed bundles share is asked for
    // once.
    m_sounds.Render(names);
    m_atlases.Draw(atlases);
    // Each call works on its own element of changed. A step added here must not alter what the
    // bundles share, as the calls may run side by side.
    art::ForAll(changed.size(), [&](size_t i) {
        auto& [bundle, last] = changed[i];
        engine::ArchiveWriter archive;
        // The entries are spent after this. Their fingerprints are already in bundle.origins.
        for (auto& [name, bytes] : bundle.entries)
            archive.Add(std::move(name), std::move(bytes));
        m_sounds.Add(bundle.name, archive);
        for (const std::string& atlas : bundle.atlases)
            m_atlases.Add(atlas, archive);
        last.Replace(archive, bundle.origins);
    });
    RemoveUnlisted(listed);
    std::filesystem::create_directories(m_out);
    // This reads all listed bundles but the built-in one back from disk, skipped ones included, so
    // it has to follow the writing.
    WriteLists(listed);
    std::ofstream(m_out / "Tale.txt") << m_stories.Tale();
    std::ofstream(m_out / "Solutions.json") << m_stages.Solutions();
    return int(changed.size());
}

// The structure and the manifest, by which a server and the game compare versions. Every bundle ships in the package.
void Bundles::WriteLists(const Source& bundles) const
{
    BundleStructure structure;
    BundleVersion manifest;
    for (const auto& [name, listed] : bundles.members) {
        // The built-in bundle appears in neither list.
        if (name == BuiltInBundle)
            continue;
        // value() throws when a listed bundle has no file, so the lists can't name one that is
        // missing.
        const std::string bytes = Files::Read(m_out / (name + BundleFileEnding)).value();
        structure.Bunldes.push_back({.name = name, .fileSize = bytes.size(), .local = true});
        for (const std::string& atlas : AtlasesOf(listed))
            structure.Bunldes.back().atlas.push_back({atlas});
        manifest.values.push_back({.bundle = name, .hash128 = Hash128(bytes)});
    }
    Files::WriteSafely(m_out / BundleStructure::FileName, ToRecordJson(structure));
    Files::WriteSafely(m_out / BundleVersion::ManifestName, ToRecordJson(manifest));
}

// All that goes into a bundle. Pictures and sounds, which take longer, are made only when it has changed.
Bundles::Bundle Bundles::Gather(const std::string& name, const Source& listed)
{
    // Runs for unchanged bundles as well, so slow work doesn't belong here. The origins are filled
    // last, when the entries are complete.
    Bundle bundle{.name = name, .atlases = AtlasesOf(listed)};
    for (const Folder& folder : Folders) {
        const std::filesystem::path root = m_content / folder.name / LeafOf(name);
        // With the bundle ui/ui_login, layouts/ui_login/parts/Row.yaml becomes the entry
        // "parts/Row.prefab", while the name registered is just "Row".
        for (const std::filesystem::path& file : FilesBelow(root)) {
            m_names.Add(folder.holds, file.stem());
            bundle.entries.emplace_back(file.lexically_relative(root).replace_extension(folder.ending),
                                        Compiled(file, folder.name));
        }
    }
    m_town.AddTo(name, bundle.entries);
    m_people.AddTo(name, bundle.entries);
    m_stages.AddTo(name, bundle.entries);
    m_littleGames.AddTo(name, bundle.entries);
    AddTexts(listed, bundle);
    std::ranges::move(m_stories.EntriesOf(name), std::back_inserter(bundle.entries));
    if (name == MotionTables) {
        for (const auto& [table, value] : m_motions.Tables())
            bundle.entries.emplace_back(table + ".json", value.ToJson());
    }
    if (name == BoardTables::Bundle) {
        for (const auto& [table, value] : m_board.Tables()) {
            // The loop over Folders has already registered this bundle's written tables under the
            // same kind, so a derived table of the same name is noticed here.
            if (!m_names.Add("table", table))
                listed.Fail("the table '" + table + "' is derived from content/board, and written as well");
            bundle.entries.emplace_back(table + ".json", value.ToJson());
        }
    }
    if (const Source* lessons = listed.Find("lessons"))
        bundle.entries.emplace_back("FtueSettingData.json",
                                    CompileLessons(m_content / lessons->text, m_board.Items()).ToJson());
    if (const Source* tables = listed.Find("emptyTables")) { // of features to come: their records' defaults
        for (const Source& table : tables->Items()) {
            if (!m_names.Add("table", table.text))
                table.Fail("the table '" + table.text + "' is there already");
            bundle.entries.emplace_back(table.text + ".json", "{}");
        }
    }

    // As this is part of each bundle's origins, a change to the tools' code or to ArchiveForm
    // makes all bundles count as changed.
    bundle.origins["tools"] = m_codeVersion + ArchiveForm;
    // The compiled bytes are hashed, not the sources: an edit that compiles to the same bytes
    // doesn't cause a rewrite. An added or dropped entry does, since the maps then differ in their
    // keys.
    for (const auto& [entry, bytes] : bundle.entries)
        bundle.origins[entry] = HashOf(bytes);
    m_sounds.AddOrigins(name, bundle.origins);
    for (const std::string& atlas : bundle.atlases)
        m_atlases.AddOrigins(atlas, bundle.origins);
    return bundle;
}

// Buildings that stand on one map only have their pictures in a bundle of that map.
void Bundles::FindHomes(const Source& bundles)
{
    for (const auto& [bundle, listed] : bundles.members) {
        const Source* map = listed.Find("buildingsOf");
        if (!map)
            continue;
        const Source town = Source::Read(m_content / "town" / (map->text + ".yaml"));
        for (const auto& [name, building] : town.Need("buildings").members) {
            const Source* picture = building.Find("picture");
            // The first map to show a picture becomes its home, as try_emplace leaves an existing
            // value alone. A different map clears it, and it stays "" from then on, since no later
            // map's name equals "". A second building with that picture on the same map changes
            // nothing.
            std::string& home = m_homes.try_emplace(picture ? picture->text : name, map->text).first->second;
            if (home != map->text)
                home.clear();
        }
    }
}

// Of "House_Bakery_1", "Lot_Bakery" and the like.
std::string Bundles::HomeOf(const std::string& atlas) const
{
    for (const std::string_view kind : {"House_", "Lot_"}) {
        if (!atlas.starts_with(kind))
            continue;
        // In "House_Bakery_1" the kind is 6 long and the next '_' is at 12, so 6 characters from 6
        // give "Bakery". "Lot_Bakery" has no further '_': the count becomes huge, and substr stops
        // at the end. A picture that is unknown here and one that stands on several maps both give
        // "".
        const auto home = m_homes.find(atlas.substr(kind.size(), atlas.find('_', kind.size()) - kind.size()));
        return home == m_homes.end() ? "" : home->second;
    }
    return "";
}

// "Folk_*" stands for all atlases and lone pictures that start with "Folk_".
std::vector<std::string> Bundles::AtlasesOf(const Source& listed) const
{
    std::vector<std::string> found;
    if (const Source* map = listed.Find("buildingsOf"))
        std::ranges::copy_if(m_atlases.All(), std::back_inserter(found),
                             [&](const std::string& name) { return HomeOf(name) == map->text; });
    const Source* patterns = listed.Find("atlases");
    if (!patterns)
        return found;
    for (const Source& pattern : patterns->Items()) {
        // isStart counts as 1 in the subtraction below: "Folk_*" has 6 characters, and the first
        // 5, "Folk_", are kept.
        const bool isStart = pattern.text.ends_with('*');
        const std::string text = pattern.text.substr(0, pattern.text.size() - isStart);
        const size_t before = found.size();
        for (const std::string& name : m_atlases.All()) {
            // Pictures with a home are passed over even when named in full; they come in only
            // through buildingsOf.
            if ((name == text || (isStart && name.starts_with(text))) && HomeOf(name).empty())
                found.push_back(name);
        }
        // A pattern that adds nothing is reported, also when all it matches have a home.
        if (found.size() == before)
            pattern.Fail("there is no atlas or picture '" + pattern.text + "'");
    }
    return found;
}

std::string Bundles::Compiled(const std::filesystem::path& file, std::string_view folder)
{
    // Layouts have a compiler of their own and leave before the .txt test and the name handling
    // below.
    if (folder == "layouts")
        return m_layouts.Compile(file).ToJson();
    if (file.extension() == ".txt") // read line by line: it stays as it is
        return engine::Files::Read(file).value();

    const Source source = Source::Read(file);
    Value value = source.ToValue();
    // An empty file becomes "{}".
    if (value.IsNone())
        value = Value::Object();
    // Except in tables, a name that the file gives itself wins over the file's name.
    if (folder != "tables" && !value.Has("name"))
        value.Set("name", file.stem().string());
    // A table is read under its own name, the others under that of their folder.
    m_names.Read(folder == "tables" ? file.stem().string() : std::string(folder), source);
    return value.ToJson();
}

void Bundles::AddTexts(const Source& listed, Bundle& bundle) const
{
    if (const Source* language = listed.Find("texts"))
        bundle.entries.emplace_back(language->text + ".json", m_texts.Table(language->text));
    // The built-in bundle gets the start texts of all languages, whether or not it lists "texts".
    if (bundle.name == BuiltInBundle) {
        for (const std::string& language : m_texts.Languages())
            bundle.entries.emplace_back("Language/Local_" + language + ".json", m_texts.StartTable(language));
    }
}

// The game would still find them.
void Bundles::RemoveUnlisted(const Source& bundles) const
{
    // Files are collected first and deleted afterwards, so that the folder doesn't change under
    // the iterator.
    std::vector<std::filesystem::path> unlisted;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_out)) {
        std::filesystem::path name = std::filesystem::relative(entry.path(), m_out);
        // "ui/ui_login.bundle" is looked up as "ui/ui_login". Notes end in ".origins" and are
        // passed over here; Remove deletes them with their bundle.
        if (name.extension() == ".bundle" && !bundles.Find(name.replace_extension().string()))
            unlisted.push_back(entry.path());
    }
    for (const std::filesystem::path& file : unlisted)
        LastBundle(file).Remove();
}

// What no bundle takes would be missing in the game without a word.
void Bundles::CheckLeftovers(const Source& bundles) const
{
    std::set<std::string> leaves, atlases, languages;
    for (const auto& [bundle, listed] : bundles.members) {
        // Gather finds its folders by the last part of a bundle's name alone, so the same part is
        // compared here.
        leaves.insert(LeafOf(bundle));
        for (const std::string& name : AtlasesOf(listed))
            atlases.insert(name);
        if (const Source* language = listed.Find("texts"))
            languages.insert(language->text);
    }
    // Everything left over is collected, so that one failure names it all.
    std::string left;
    for (const Folder& folder : Folders) {
        for (const std::string& leaf : FoldersIn(m_content / folder.name)) {
            if (!leaves.contains(leaf))
                left += "\n  " + std::string(folder.name) + "/" + leaf + "/";
        }
    }
    for (const std::string& language : m_texts.Languages()) {
        if (!languages.contains(language))
            left += "\n  texts/" + language + "/";
    }
    for (const std::string& atlas : m_atlases.All()) {
        if (!atlases.contains(atlas))
            left += "\n  atlas " + atlas;
    }
    // A sound names its bundle itself, so it is enough that this bundle is listed.
    for (const Sound& sound : m_sounds.All()) {
        if (!bundles.Find(sound.bundle))
            left += "\n  sound " + sound.name;
    }
    if (!left.empty())
        bundles.Fail("no bundle takes these:" + left);
}

} // namespace fernhill::content
