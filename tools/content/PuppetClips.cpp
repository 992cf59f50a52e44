/*
 * Compiles written clips into curves for each moving property of the skeleton. The constructor
 * first collects the tracks of all clips in m_moved; Compile then writes every one of them, at
 * rest where the clip says nothing. Clips are therefore passed to the constructor as a whole
 * before one is compiled, and the skeleton has to outlive the object, which keeps only a
 * reference.
 */
#include "content/PuppetClips.h"

#include "content/town/TownNodes.h"
#include "engine/scene/ClipPlayer.h"

namespace fernhill::content {

using engine::CurveKey;
using engine::Value;

namespace {

// Slopes that never overshoot: a key that is a peak or a pause is flat. Strides are even, as the ground passes.
std::vector<CurveKey> KeysOf(std::vector<float> values, float length, bool loops, bool isEven)
{
    if (values.size() == 1)
        return {{0, values[0]}};
    // Repeating the first value closes the circle: four values make five keys, and the last stride
    // leads back to the start.
    if (loops)
        values.push_back(values.front());

    const size_t last = values.size() - 1;
    const float step = length / float(last);
    const auto slopeAfter = [&](size_t i) { return (values[i + 1] - values[i]) / step; };
    std::vector<CurveKey> keys;
    for (size_t i = 0; i <= last; ++i) {
        const float in = i > 0 ? slopeAfter(i - 1) : loops ? slopeAfter(last - 1) : 0;
        const float out = i < last ? slopeAfter(i) : loops ? slopeAfter(0) : 0;
        // The harmonic mean stays near the gentler slope: 1 and 3 give 2 * 3 / 4 = 1.5. Slopes of
        // opposite sign, or one that is zero, give 0, which also avoids a division by zero.
        const float smooth = in * out > 0 ? 2 * in * out / (in + out) : 0;
        keys.push_back({step * float(i), values[i], isEven ? in : smooth, isEven ? out : smooth});
    }
    return keys;
}

void SetFrames(engine::ClipTrack& track, const Source* moods, float length)
{
    track.frames = {"Calm"};
    if (moods) {
        track.frames.clear();
        for (const Source& mood : moods->Items())
            track.frames.push_back(mood.text);
    }
    // The value climbs evenly from 0 to the number of frames, so three moods in 1.5 seconds get
    // 0.5 seconds each.
    track.keys = KeysOf({0, float(track.frames.size())}, length, false, true);
}

} // namespace

PuppetClips::PuppetClips(const Source& skeleton, const Source& clips) : m_skeleton(skeleton)
{
    for (const auto& [name, clip] : clips.members) {
        for (const auto& [track, values] : TracksOf(clip))
            m_moved.insert(track);
    }
}

PuppetClips::Tracks PuppetClips::TracksOf(const Source& clip) const
{
    Tracks tracks;
    for (const auto& [key, values] : clip.members) {
        const size_t dot = key.find('.');
        if (dot == key.npos) {
            if (key != "length" && key != "kind" && key != "holds")
                values.Fail("a clip knows no '" + key + "'");
            continue;
        }
        const std::string bone = key.substr(0, dot), property = key.substr(dot + 1);
        // A bone that does not exist under its plain name stands for a pair: "Leg.x" moves LegL
        // and LegR alike. Both tracks point to the same values inside the clip, which has to live
        // as long as they do.
        for (const std::string& one : m_skeleton.Find(bone) ? std::vector{bone} : std::vector{bone + "L", bone + "R"}) {
            if (!m_skeleton.Find(one))
                values.Fail("there is no bone '" + bone + "'");
            tracks[{one, property}] = &values;
        }
    }
    return tracks;
}

std::string PuppetClips::PathOf(const std::string& bone) const
{
    const Source* parent = m_skeleton[bone].Find("in");
    return parent ? PathOf(parent->text) + "/" + bone : bone;
}

float PuppetClips::RestOf(const Track& track) const
{
    const auto& [bone, property] = track;
    const Source* at = m_skeleton[bone].Find("at");
    // The comparison picks the index, 0 for x and 1 for y. Other properties have no rest position
    // and start from 0.
    return at && (property == "x" || property == "y") ? at->ToNumbers(2)[property == "y"] : 0;
}

Value PuppetClips::Compile(const std::string& name, const Source& written) const
{
    const std::string& kind = written.Need("kind").text;
    engine::Clip clip{
        .name = name, .length = written.Need("length").ToValue().AsFloat(), .loops = kind != "once" && kind != "lead"};
    if (clip.length <= 0)
        written.Fail("a clip's length is above 0");

    const Tracks given = TracksOf(written);
    for (const Track& moved : m_moved) {
        const Source* values = given.contains(moved) ? given.at(moved) : nullptr;
        const std::string& property = moved.second;
        engine::ClipTrack& track = clip.tracks.emplace_back(PathOf(moved.first), property);
        if (property == "mood") {
            SetFrames(track, values, clip.length);
            continue;
        }
        std::vector<float> numbers;
        // Positions are written as offsets from the rest: 3 on a bone resting at 12 becomes 15.
        // Other properties keep the number as written.
        for (const Source& value : values ? values->Items() : std::span<const Source>())
            numbers.push_back(RestOf(moved) + value.ToValue().AsFloat());
        // Scales rest at 1, since 0 would make the bone vanish.
        if (numbers.empty())
            numbers = {property.starts_with("scale") ? 1 : RestOf(moved)};
        track.keys = KeysOf(std::move(numbers), clip.length, clip.loops, property == "stride");
    }
    return Value::Parse(engine::ToRecordJson(clip));
}

} // namespace fernhill::content
