/*
 * Lists harsh intervals in a score as lines of text and leaves the score as it is. Clashes
 * compares the notes with one another, ClashesWithMerges compares each with a fixed set of keys,
 * and both leave out drum players. Rub judges the interval; Place and NameOf put a find into
 * words.
 */
#include "content/sound/Harmony.h"

#include "engine/base/values/Text.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>

namespace fernhill::content {

namespace {

constexpr double Passing = 0.6; // beats

bool Rub(int key, int other)
{
    const int interval = std::abs(key - other);
    // An interval of 11, such as C4 to B4, doesn't count.
    return interval == 1 || interval == 13;
}

std::string NameOf(int key)
{
    constexpr std::array names{"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "Bb", "B"};
    // Key 60 gives names[0] and 60 / 12 - 1, so C4. Keys must not be negative.
    return names[size_t(key % 12)] + std::to_string(key / 12 - 1);
}

std::string Place(const Score& score, double time)
{
    // The parts must be in order of their start, and the first must begin by time + 0.02, since
    // the part before this one is read.
    const auto after = std::ranges::find_if(score.parts, [&](const Score::Part& p) { return p.start > time + 0.02; });
    const Score::Part& part = *(after - 1);
    const int eighths = int(std::lround((time - part.start) / score.beat * 2)); // players are a little late
    const int inBar = int(std::lround(score.bar / score.beat * 2));
    // With four beats to a bar, a note 5.5 beats into its part has eighths = 11 and inBar = 8: bar
    // 2, beat 2.5.
    return engine::Format("part '{0}', bar {1}, beat {2:0.0}: ", part.name, eighths / inBar + 1,
                          1 + (eighths % inBar) / 2.0);
}

} // namespace

std::vector<std::string> Clashes(const Score& score)
{
    std::vector<std::pair<const Score::Player*, const Score::Note*>> voices;
    for (const Score::Player& player : score.players) {
        for (const Score::Note& note : player.notes) {
            if (!player.drum)
                voices.emplace_back(&player, &note);
        }
    }
    std::vector<std::string> found;
    for (auto one = voices.begin(); one != voices.end(); ++one) {
        for (auto other = one + 1; other != voices.end(); ++other) {
            const Score::Note &a = *one->second, &b = *other->second;
            // For notes that don't overlap, beats is zero or negative and so never exceeds
            // Passing.
            const double start = std::max(a.start, b.start), beats = (std::min(a.end, b.end) - start) / score.beat;
            if (beats > Passing && Rub(a.key, b.key))
                found.push_back(Place(score, start) + engine::Format("{0} {1} and {2} {3} for {4:0.0} beats",
                                                                     one->first->name, NameOf(a.key),
                                                                     other->first->name, NameOf(b.key), beats));
        }
    }
    return found;
}

std::vector<std::string> ClashesWithMerges(const Score& score)
{
    constexpr std::array merges{60, 62, 64, 67, 69, 72, 74, 76, 79, 81, 84, 86}; // C4 to D6
    std::vector<std::string> found;
    for (const Score::Player& player : score.players) {
        for (const Score::Note& note : player.notes) {
            // Length isn't tested here, and a note is listed once however many merges it rubs
            // against.
            if (!player.drum && std::ranges::any_of(merges, [&](int merge) { return Rub(note.key, merge); }))
                found.push_back(Place(score, note.start) + player.name + " " + NameOf(note.key));
        }
    }
    return found;
}

} // namespace fernhill::content
