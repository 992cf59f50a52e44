/*
 * Gathers tunes and effects from the content folder, gives each a fingerprint and makes their Ogg
 * files. For a bundle, TakeOver comes first and fills in what the last build can still supply;
 * Render then makes only what is missing, and Add puts the files into the archive. They meet in
 * m_files, which is keyed by the sound's name alone, as the constructor refuses a name that is
 * taken.
 */
#include "content/sound/Sounds.h"

#include "art/ForAll.h"
#include "content/sound/Orchestra.h"
#include "content/sound/Recipe.h"
#include "content/sound/Vorbis.h"

#include <algorithm>

namespace fernhill::content {

Stereo Sound::Render() const
{
    return isTune ? Perform(Score::Read(name, source)) : SoundRecipe(name, source);
}

Sounds::Sounds(const std::filesystem::path& contentFolder, Names& names)
{
    // Goes into every fingerprint, so a change to this code or to the soundfont's size makes all
    // sounds new.
    const std::string code = HashOfFiles(contentFolder / "../tools/content/sound") +
                             std::to_string(std::filesystem::file_size(Orchestra::SoundfontFile()));
    const auto add = [&](const std::string& name, const std::string& bundle, const Source& source, bool isTune) {
        if (!names.Add("sound", name))
            source.Fail("the sound '" + name + "' is there already");
        m_sounds.push_back({name, bundle, HashOf(code + source.ToValue().ToJson()), source, isTune});
    };
    // The tunes come first: they take longest.
    for (const std::filesystem::path& file : FilesIn(contentFolder / "music")) {
        const Source tunes = Source::Read(file);
        for (const auto& [name, tune] : tunes.members)
            add(name, tune.Find("bundle") ? tune["bundle"].text : "audio/game_music", tune, true);
    }
    for (const std::filesystem::path& file : FilesIn(contentFolder / "sounds")) {
        const Source bundles = Source::Read(file);
        for (const auto& [bundle, recipes] : bundles.members) {
            for (const auto& [name, recipe] : recipes.members)
                add(name, bundle, recipe, false);
        }
    }
}

void Sounds::AddOrigins(const std::string& bundle, Origins& origins) const
{
    for (const Sound& sound : m_sounds) {
        if (sound.bundle == bundle)
            origins[sound.name + Sound::Ending] = sound.fingerprint;
    }
}

void Sounds::TakeOver(const std::string& bundle, const LastBundle& last, const Origins& origins)
{
    for (const Sound& sound : m_sounds) {
        const std::string entry = sound.name + Sound::Ending;
        if (sound.bundle == bundle && last.Has(entry, origins))
            m_files[sound.name] = last.Content().Read(entry);
    }
}

void Sounds::Render(const std::set<std::string>& bundles)
{
    // The entries in m_files are created here, before the parallel work starts. A std::map doesn't
    // move its elements when it grows, so the pointers hold, and each task writes to its own
    // string without touching the map.
    std::vector<std::pair<const Sound*, std::string*>> wanted;
    for (const Sound& sound : m_sounds) {
        if (bundles.contains(sound.bundle) && !m_files.contains(sound.name))
            wanted.emplace_back(&sound, &m_files[sound.name]);
    }
    art::ForAll(wanted.size(), [&wanted](size_t i) { *wanted[i].second = ToVorbis(wanted[i].first->Render()); });
}

void Sounds::Add(const std::string& bundle, engine::ArchiveWriter& archive) const
{
    for (const Sound& sound : m_sounds) {
        // at() throws if neither TakeOver nor Render has supplied the sound.
        if (sound.bundle == bundle)
            archive.Add(sound.name + Sound::Ending, m_files.at(sound.name));
    }
}

} // namespace fernhill::content
