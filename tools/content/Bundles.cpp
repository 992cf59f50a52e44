#include "content/Bundles.h"

#include "engine/device/Files.h"

#include <algorithm>

namespace fernhill::content {

using engine::Value;

namespace {

// Folders of content/ whose files go to the bundle that their sub-folder names: layouts/ui_login/UILogin.yaml
// becomes "UILogin.prefab" in ui/ui_login. The ending tells the game what an entry is.
constexpr std::pair<const char*, const char*> Folders[] = {
    {"layouts", ".prefab"}, {"tables", ".json"}, {"clips", ".anim"}, {"animators", ".controller"}, {"particles", ".particles"},
};

// Which texts belong to which language's bundle.
constexpr std::pair<const char*, const char*> Languages[] = {
    {"English", "lang_en"}, {"German", "lang_ge"},
};

std::string LeafOf(const std::string& bundle)
{
    return bundle.substr(bundle.rfind('/') + 1);
}

} // namespace

Bundles::Bundles(std::filesystem::path contentFolder, std::filesystem::path outFolder, const Cache& cache)
    : m_content(std::move(contentFolder)), m_out(std::move(outFolder)), m_cache(cache),
      m_atlases(m_content / "art", m_content.parent_path() / "tools" / "art", cache), m_layouts(m_content / "styles"),
      m_motions(m_content / "motions"), m_sounds(ReadSounds(m_content / "sounds.yaml"))
{
}

int Bundles::Compile()
{
    const Source bundles = Source::Read(m_content / "bundles.yaml");
    CheckLeftovers(bundles);

    struct Job {
        std::filesystem::path file;
        std::vector<Entry> entries;
        std::vector<std::string> atlases;
        std::string key;
    };
    std::vector<Job> jobs;
    std::set<std::string> atlases;
    for (const auto& [bundle, listed] : bundles.members) {
        Job job{m_out / (bundle + ".bundle"), Entries(bundle, listed), {}, {}};
        job.atlases = AtlasesOf(listed);
        for (const Entry& entry : job.entries)
            job.key += entry.name + HashOf(entry.bytes);
        for (const std::string& atlas : job.atlases)
            job.key += m_atlases.KeyOf(atlas);
        job.key = HashOf(job.key);
        if (std::filesystem::exists(job.file) && engine::Files::Read(job.file.string() + ".key") == job.key)
            continue;
        atlases.insert(job.atlases.begin(), job.atlases.end());
        jobs.push_back(std::move(job));
    }

    m_atlases.Draw(atlases);
    for (Job& job : jobs) {
        engine::ArchiveWriter archive;
        for (Entry& entry : job.entries)
            archive.Add(std::move(entry.name), std::move(entry.bytes));
        for (const std::string& atlas : job.atlases)
            m_atlases.Add(atlas, archive);
        std::filesystem::create_directories(job.file.parent_path());
        archive.Write(job.file);
        engine::Files::WriteSafely(job.file.string() + ".key", job.key);
    }
    return int(jobs.size());
}

// "Folk_*" stands for all atlases and lone pictures that start with "Folk_".
std::vector<std::string> Bundles::AtlasesOf(const Source& listed) const
{
    std::vector<std::string> found;
    const Source* patterns = listed.Find("atlases");
    if (!patterns)
        return found;
    for (const std::string& pattern : patterns->ToTexts()) {
        const size_t before = found.size();
        for (const std::string& name : m_atlases.Names()) {
            if (name == pattern || (pattern.ends_with('*') && name.starts_with(pattern.substr(0, pattern.size() - 1))))
                found.push_back(name);
        }
        if (found.size() == before)
            patterns->Fail("there is no atlas or picture '" + pattern + "'");
    }
    return found;
}

std::vector<Bundles::Entry> Bundles::Entries(const std::string& bundle, const Source& listed) const
{
    std::vector<Entry> entries;
    for (const auto& [folder, ending] : Folders)
        AddFolder(folder, bundle, entries);
    AddTexts(bundle, entries);
    if (bundle == "effect/game_animation") {
        for (const auto& [table, value] : m_motions.Tables())
            entries.push_back({table + ".json", value.ToJson()});
    }
    for (const Sound& sound : m_sounds) {
        if (sound.bundle != bundle)
            continue;
        std::optional<std::string> wav = m_cache.Find(sound.key);
        if (!wav)
            m_cache.Keep(sound.key, *(wav = sound.ToWav()));
        entries.push_back({sound.name + ".wav", std::move(*wav)});
    }
    // Tables of features that are not there yet: their records' defaults.
    if (const Source* tables = listed.Find("emptyTables")) {
        for (const std::string& table : tables->ToTexts()) {
            const std::string name = table + ".json";
            if (std::none_of(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.name == name; }))
                entries.push_back({name, "{}"});
        }
    }
    return entries;
}

void Bundles::AddFolder(const std::string& kind, const std::string& bundle, std::vector<Entry>& entries) const
{
    const std::filesystem::path folder = m_content / kind / LeafOf(bundle);
    if (!std::filesystem::exists(folder))
        return;
    const auto ending = std::find_if(std::begin(Folders), std::end(Folders), [&](const auto& known) { return kind == known.first; });
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const auto extension = entry.path().extension();
        if (extension == ".yaml" || (kind == "tables" && extension == ".txt"))
            files.push_back(entry.path());
    }
    std::sort(files.begin(), files.end());
    for (const auto& file : files) {
        if (file.extension() == ".txt") { // read line by line: it stays as it is
            entries.push_back({file.stem().string() + ending->second, *engine::Files::Read(file)});
            continue;
        }
        Value value = kind == "layouts" ? m_layouts.Compile(file) : Source::Read(file).ToValue();
        if (value.IsNone())
            value = Value::Object();
        if (value.IsObject() && kind != "layouts" && kind != "tables" && !value.Has("name"))
            value.Set("name", file.stem().string());
        entries.push_back({file.stem().string() + ending->second, value.ToJson()});
    }
}

// Texts are written as "Key: text" in texts/LANGUAGE.yaml. The whole file goes into the language's bundle; the part
// below "start:" is also built into the program, for the first screens.
void Bundles::AddTexts(const std::string& bundle, std::vector<Entry>& entries) const
{
    for (const auto& [language, leaf] : Languages) {
        const std::filesystem::path file = m_content / "texts" / (std::string(language) + ".yaml");
        const bool isStart = bundle == "resources";
        if ((!isStart && LeafOf(bundle) != leaf) || !std::filesystem::exists(file))
            continue;
        Value data = Value::Object();
        Value& items = data.Set("LocalizationItems", Value::List());
        const auto add = [&items](const Source& texts) {
            for (const auto& [key, text] : texts.members) {
                if (text.kind == Source::Kind::Map)
                    continue;
                Value item = Value::Object();
                item.Set("Key", key);
                item.Set("Value", text.text);
                items.Add(std::move(item));
            }
        };
        const Source source = Source::Read(file);
        if (const Source* start = source.Find("start"))
            add(*start);
        if (!isStart)
            add(source);
        entries.push_back({isStart ? "Language/Local_" + std::string(language) + ".json" : std::string(language) + ".json", data.ToJson()});
    }
}

// What no bundle takes would be missing in the game without a word.
void Bundles::CheckLeftovers(const Source& bundles) const
{
    std::set<std::string> leaves, atlases;
    for (const auto& [bundle, listed] : bundles.members) {
        leaves.insert(LeafOf(bundle));
        for (const std::string& name : AtlasesOf(listed))
            atlases.insert(name);
    }
    std::string left;
    for (const auto& [folder, ending] : Folders) {
        if (!std::filesystem::exists(m_content / folder))
            continue;
        for (const auto& entry : std::filesystem::directory_iterator(m_content / folder)) {
            if (entry.is_directory() && !leaves.contains(entry.path().filename()))
                left += "\n  " + std::string(folder) + "/" + entry.path().filename().string() + "/";
        }
    }
    for (const std::string& atlas : m_atlases.Names()) {
        if (!atlases.contains(atlas))
            left += "\n  atlas " + atlas;
    }
    for (const Sound& sound : m_sounds) {
        if (!bundles.Find(sound.bundle))
            left += "\n  sound " + sound.name;
    }
    if (!left.empty())
        bundles.Fail("no bundle takes these:" + left);
}

} // namespace fernhill::content
