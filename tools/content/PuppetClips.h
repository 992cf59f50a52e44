#pragma once

#include "content/Source.h"

#include <map>
#include <set>

namespace fernhill::content {

// Turns the short form of content/people/clips.yaml into clips for the shared skeleton.
class PuppetClips {
public:
    PuppetClips(const Source& skeleton, const Source& clips);

    // Every clip moves all that any clip moves. The animator then fades from any pose to any other, also when a clip
    // takes the place of one that is playing.
    engine::Value Compile(const std::string& name, const Source& clip) const;

private:
    using Track = std::pair<std::string, std::string>; // bone and property
    using Tracks = std::map<Track, const Source*>;

    Tracks TracksOf(const Source& clip) const;
    std::string PathOf(const std::string& bone) const;
    float RestOf(const Track& track) const;

    const Source& m_skeleton;
    std::set<Track> m_moved;
};

} // namespace fernhill::content
