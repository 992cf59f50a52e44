#pragma once

#include "content/LastBundle.h"
#include "content/Names.h"
#include "content/sound/Stereo.h"

#include <set>

namespace fernhill::content {

// A tune of content/music or an effect of content/sounds.
struct Sound {
    static constexpr const char* Ending = ".ogg";

    std::string name, bundle;
    std::string fingerprint; // changes with the source and with how sounds are made
    Source source;
    bool isTune = false;

    Stereo Render() const;
};

// All sounds of the game. Only those whose source has changed are rendered again.
class Sounds {
public:
    Sounds(const std::filesystem::path& contentFolder, Names& names); // this folder's own code counts as a source

    const std::vector<Sound>& All() const { return m_sounds; }

    void AddOrigins(const std::string& bundle, Origins& origins) const;

    // Reuses a bundle's unchanged sounds.
    void TakeOver(const std::string& bundle, const LastBundle& last, const Origins& origins);

    // Renders what these bundles still need, on all processors.
    void Render(const std::set<std::string>& bundles);

    void Add(const std::string& bundle, engine::ArchiveWriter& archive) const;

private:
    std::vector<Sound> m_sounds;
    std::map<std::string, std::string> m_files; // encoded
};

} // namespace fernhill::content
