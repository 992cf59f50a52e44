/*
 * Turns the written form of a tune into timed notes with MIDI keys. Score::Read hands the source
 * to a Reader, which reads tempo and players first and then appends the parts that the form names,
 * one after another. In each part the chords come before the players' lines, since a step such as
 * "3" has a key only in its chord. Notes, harmony and the running length gather in the Reader's
 * members, and DampStrings goes over the notes last, when the times of all chords are known.
 */
#include "content/sound/Score.h"

#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <span>

namespace fernhill::content {

using engine::Split;

namespace {

// The scale that a chord's numbers count in, in semitones above its root.
struct Chord {
    int root = 0, bass = 0; // 0 to 11; C is 0
    std::array<int, 7> scale{};

    int Key(int number, int octave) const;     // 1 is the bass, 8 the octave, 10 the third above
    std::vector<int> Strike(int octave) const; // the triad, close to the octave's middle
    bool RubsWith(int key) const;              // in any octave
};

constexpr std::array MajorScale{0, 2, 4, 5, 7, 9, 11};

// The scale repeats every seven numbers: over C in octave 4, number 10 is degree 9, so 60 +
// scale[2] + 12 = 76, or E5. Only number 1 takes the bass; 8 is built on the root again. Roots
// above G lie below the octave's C, so that number 1 of an A chord in octave 4 is 57, not 69. The
// number has to be at least 1, as KeysOf ensures, or the index would be negative.
int Chord::Key(int number, int octave) const
{
    const int degree = number - 1, from = degree == 0 ? bass : root;
    return 12 * (octave + 1) + (from > 7 ? from - 12 : from) + scale[size_t(degree % 7)] + 12 * (degree / 7);
}

// Each note of the triad moves on its own, so that chords stay in one narrow range whatever their
// root. F in octave 4 has the steps 5, 9 and 12; the last one falls to 0, which gives 65, 69 and
// 60. The keys are therefore not in ascending order, and KeysOf sorts them.
std::vector<int> Chord::Strike(int octave) const
{
    constexpr int Highest = 9; // A
    std::vector<int> keys;
    for (const size_t degree : {0, 2, 4}) {
        const int step = root + scale[degree];
        keys.push_back(12 * (octave + 1) + (step > Highest ? step - 12 : step));
    }
    return keys;
}

bool Chord::RubsWith(int key) const
{
    // A note rubs when it is a semitone above or below the bass or a note of the triad: F4, 65,
    // over a C chord gives (65 - 4 + 24) % 12 = 1 against the E. Root plus fifth can reach 18, so
    // the 24 keeps the remainder from being negative for keys from 0 up.
    return std::ranges::any_of(std::array{bass, root, root + scale[2], root + scale[4]}, [key](int note) {
        const int interval = (key - note + 24) % 12;
        return interval == 1 || interval == 11;
    });
}

std::optional<int> StepOf(std::string_view note)
{
    // KeyOf wants an octave, and any will do, because the remainder drops it again: "Bb" is read
    // as "Bb0", key 22, and leaves 10.
    const auto key = KeyOf(std::string(note) + "0");
    return key ? std::optional((*key + 12) % 12) : std::nullopt;
}

// "Am7/G" splits into root 9, kind "m7" and bass 7. An unknown kind or a root or bass that is no
// note gives nullopt, and the caller reports it with its place.
std::optional<Chord> ReadChord(std::string_view text)
{
    const size_t slash = text.find('/');
    const std::string_view name = text.substr(0, slash);
    const size_t letters = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
    const std::string_view kind = name.substr(std::min(letters, name.size()));
    const auto root = StepOf(name.substr(0, letters));
    const auto bass = slash == std::string_view::npos ? root : StepOf(text.substr(slash + 1));
    if (!root || !bass)
        return std::nullopt;

    Chord chord{*root, *bass, MajorScale};
    // These names refer into chord.scale, so assigning to them changes the chord. With "sus" the
    // third becomes the fourth, and thus Strike and the numbers 3 and 10 follow without a case of
    // their own.
    auto& [first, second, third, fourth, fifth, sixth, seventh] = chord.scale;
    if (kind == "m" || kind == "m7")
        third = 3, seventh = 10;
    else if (kind == "7")
        seventh = 10;
    else if (kind == "sus")
        third = fourth;
    else if (kind == "7sus")
        third = fourth, seventh = 10;
    else if (!kind.empty() && kind != "maj7")
        return std::nullopt;
    return chord;
}

// A part's lines by player, with those that it takes over from others.
using Lines = std::map<std::string, const Source*>;

// Serves for one tune, since Read moves the score out at its end. Name and source are kept as
// references and must outlive the reader.
class Reader {
public:
    Reader(const std::string& name, const Source& tune) : m_name(name), m_tune(tune) {}

    Score Read();

private:
    struct Step {
        double from, to; // seconds
        double beat;     // in its bar, from 0
        const Chord& chord;
    };

    void ReadPlayers();
    Lines LinesOf(const Source& part) const;
    void Add(const std::string& part, const Source& at);
    void ReadLine(const std::string& part, Score::Player& player, const Source& line,
                  const std::vector<std::vector<Chord>>& chords);
    size_t Strike(Score::Player& player, std::string_view written, const Step& step);
    std::vector<int> KeysOf(std::string_view step, const Score::Player& player, const Chord& chord) const;
    double TimeOf(size_t step, size_t steps) const; // within a bar; every second eighth may swing
    void DampStrings();

    [[noreturn]] void Fail(const Source& at, const std::string& part, std::string_view player, size_t bar,
                           const std::string& what) const;

    const std::string& m_name;
    const Source& m_tune;
    double m_beats = 4, m_swing = 0;
    engine::Random m_random;
    std::vector<std::pair<double, Chord>> m_harmony; // each chord from its start on, in seconds
    Score m_score;
};

double Number(const Source& from, std::string_view name, double otherwise)
{
    const Source* const given = from.Find(name);
    if (!given)
        return otherwise;
    const auto number = engine::ParseDouble(given->text);
    if (!number)
        given->Fail("'" + given->text + "' is no number");
    return *number;
}

// The defaults that callers pass are above 0, so a refused number was written in the source and
// from[name] can point to it.
double Positive(const Source& from, std::string_view name, double otherwise)
{
    const double number = Number(from, name, otherwise);
    if (number <= 0)
        from[name].Fail("`" + std::string(name) + "` is more than 0");
    return number;
}

Score Reader::Read()
{
    m_tune.Allow({"bundle", "tempo", "beats", "swing", "loudness", "loops", "form", "players", "parts"});
    m_beats = Positive(m_tune, "beats", 4);
    m_swing = Number(m_tune, "swing", 0);
    // At tempo 100 a beat lasts 0.6 seconds and a bar of four beats 2.4. Both must be known before
    // Add places the first part.
    m_score.beat = 60 / Positive(m_tune, "tempo", 100);
    m_score.bar = m_score.beat * m_beats;
    m_score.loudness = Number(m_tune, "loudness", -20);
    m_score.loops = m_tune["loops"].text != "false";
    ReadPlayers();
    const Source& form = m_tune.Need("form");
    for (const std::string& part : Split(form.text, ' ', false))
        Add(part, form);
    if (m_score.parts.empty())
        form.Fail(m_name + ": the form names no part");
    DampStrings();
    return std::move(m_score);
}

void Reader::ReadPlayers()
{
    for (const auto& [name, player] : m_tune.Need("players").members) {
        player.Allow({"plays", "level", "side", "hall", "length", "strum", "octave"});
        m_score.players.push_back({.name = name,
                                   .plays = player.Need("plays"),
                                   .drum = DrumOf(player.Need("plays").text),
                                   .level = Number(player, "level", 0),
                                   .side = Number(player, "side", 0),
                                   .hall = Number(player, "hall", 0.3),
                                   .length = Number(player, "length", 0.95),
                                   .strum = Number(player, "strum", 0.014),
                                   .octave = int(Number(player, "octave", 4))});
    }
}

// Follows "like" from part to part. try_emplace keeps the line that came first, so a part's own
// line wins over one that it takes over, and a nearer part's over a farther one's. The pointers
// lead into the tune's source.
Lines Reader::LinesOf(const Source& part) const
{
    Lines lines;
    const Source& all = m_tune["parts"];
    const Source* from = &part;
    for (size_t depth = 0; from; ++depth) {
        const Source* like = nullptr;
        for (const auto& [name, line] : from->members)
            name == "like" ? void(like = &line) : void(lines.try_emplace(name, &line));
        // Parts that are like each other in a ring would never end. A chain without a ring can't
        // be longer than the number of parts, so a greater depth is refused.
        if (like && (!all.Find(like->text) || depth > all.members.size()))
            like->Fail(m_name + ": no part can be like '" + like->text + "'");
        from = like ? all.Find(like->text) : nullptr;
    }
    return lines;
}

void Reader::Add(const std::string& part, const Source& at)
{
    const Source* const written = m_tune["parts"].Find(part);
    if (!written)
        at.Fail(m_name + ": there is no part '" + part + "'");
    Lines lines = LinesOf(*written);
    // Taken out of the map, so that the loop over the lines below meets only players.
    const auto harmony = lines.extract("chords");
    if (harmony.empty())
        written->Fail(m_name + ": the part '" + part + "' has no chords");

    std::vector<std::vector<Chord>> chords;
    for (const std::string& bar : Split(harmony.mapped()->text, '|')) {
        chords.emplace_back();
        for (const std::string& name : Split(bar, ' ', false)) {
            const auto chord = ReadChord(name);
            if (!chord)
                Fail(*harmony.mapped(), part, "chords", chords.size(), "'" + name + "' is no chord");
            chords.back().push_back(*chord);
        }
        if (chords.back().empty())
            Fail(*harmony.mapped(), part, "chords", chords.size(), "there is no chord");
    }

    // Chords share their bar equally: the second of two starts half a bar after the first.
    for (size_t bar = 0; bar < chords.size(); ++bar) {
        for (size_t i = 0; i < chords[bar].size(); ++i)
            m_harmony.emplace_back(
                m_score.seconds + (double(bar) + double(i) / double(chords[bar].size())) * m_score.bar, chords[bar][i]);
    }
    const double end = m_score.seconds + double(chords.size()) * m_score.bar;
    // The part is listed before its lines are read, because ReadLine takes its seed from the
    // number of parts so far.
    m_score.parts.push_back({part, m_score.seconds, end});
    for (const auto& [name, line] : lines) {
        const auto player = std::ranges::find(m_score.players, name, &Score::Player::name);
        if (player == m_score.players.end())
            line->Fail(m_name + ": the part '" + part + "' has a line for '" + name + "', who is no player");
        ReadLine(part, *player, *line, chords);
    }
    // Moves on only now: until here it was the part's start, from which ReadLine and the harmony
    // measure.
    m_score.seconds = end;
}

void Reader::ReadLine(const std::string& part, Score::Player& player, const Source& line,
                      const std::vector<std::vector<Chord>>& chords)
{
    if (line.text == "-")
        return;
    const std::vector<std::string> bars = Split(line.text, '|');
    // A line may be shorter than the part if it fits a whole number of times: two bars under eight
    // chord bars are played four times, each time over the chords of the moment.
    if (chords.size() % bars.size() != 0)
        Fail(line, part, player.name, bars.size(),
             engine::Format("the line ends here, but the chords have {0} bars", chords.size()));

    // Each line has a seed of its own, from the part's place in the form and the player's place in
    // the list: the third player in the first part gets 102. A change to one line so leaves the
    // chance in the others alone, and a part that is played twice differs a little. The player
    // must be an element of m_score.players.
    m_random.Seed(m_score.parts.size() * 100 + size_t(&player - m_score.players.data()));
    size_t sounding = 0; // notes at the end of the player's list that a "." holds
    for (size_t bar = 0; bar < chords.size(); ++bar) {
        const std::vector<std::string> steps = Split(bars[bar % bars.size()], ' ', false);
        if (steps.empty())
            Fail(line, part, player.name, bar + 1, "the bar is empty; a rest is '-'");
        for (size_t i = 0; i < steps.size(); ++i) {
            const double start = m_score.seconds + double(bar) * m_score.bar;
            // The end is the start of the next step, so swing moves both alike. The division
            // rounds down: of eight steps over two chords, 0 to 3 get the first and 4 to 7 the
            // second.
            const Step step{start + TimeOf(i, steps.size()), start + TimeOf(i + 1, steps.size()),
                            double(i) * m_beats / double(steps.size()),
                            chords[bar][i * chords[bar].size() / steps.size()]};
            if (steps[i] == "-") {
                sounding = 0;
            } else if (steps[i] == ".") {
                // Moves the end of the notes struck last into this step. With steps of 0.6 seconds
                // and a length of 0.95, "C4 ." ends at 0.6 + 0.57 = 1.17. The count lives on
                // across bar lines, so a bar may begin with "."; after a rest, or at the start of
                // the line, there is nothing to hold.
                for (Score::Note& note : std::span(player.notes).last(sounding))
                    note.end = step.from + (step.to - step.from) * std::min(1.0, player.length);
            } else {
                sounding = Strike(player, steps[i], step);
                if (sounding == 0)
                    Fail(line, part, player.name, bar + 1, "'" + steps[i] + "' is no note, number, '.', '-' or 'x'");
            }
        }
    }
}

// Gives the number of notes; 0 for what is none. A player is never exact, but the same in every build.
size_t Reader::Strike(Score::Player& player, std::string_view written, const Step& step)
{
    const double force = written.ends_with('!') ? 1.18 : written.ends_with(',') ? 0.72 : 1;
    if (force != 1)
        written.remove_suffix(1);
    // The bar's first step is loudest, then those on a whole beat, then those between. A "!" on
    // the first beat comes to 88 * 1.18 * 1.05, about 109, before chance moves it.
    const double accent = step.beat == 0 ? 1.05 : step.beat == std::floor(step.beat) ? 0.98 : 0.9;
    const int velocity = int(88 * force * accent * double(m_random.Range(0.93f, 1.05f)));
    // Notes come up to 12 milliseconds late, never early. The two draws stand in separate
    // statements, which fixes their order and with it the result.
    double at = step.from + double(m_random.Range(0.f, 0.012f));
    const std::vector<int> keys = KeysOf(written, player, step.chord);
    for (const int key : keys) {
        // Every note lasts at least 30 milliseconds, even when the step is short or the strum has
        // used up most of it.
        const double end = std::max(at + 0.03, step.from + (step.to - step.from) * player.length);
        player.notes.push_back({at, end, key, std::clamp(velocity, 1, 127)});
        at += player.strum;
    }
    return keys.size();
}

// Names joined by "+" sound together: "1+5+10" over C in octave 4 is 60, 67 and 76. A single name
// that can't be read empties the whole step, from which ReadLine makes its error. Zero and
// negative numbers fall through to KeyOf, which refuses them for want of a letter.
std::vector<int> Reader::KeysOf(std::string_view step, const Score::Player& player, const Chord& chord) const
{
    std::vector<int> keys;
    for (const std::string& name : Split(step, '+')) {
        if (name == "x" && player.drum)
            keys.push_back(player.drum);
        else if (name == "x")
            std::ranges::copy(chord.Strike(player.octave), std::back_inserter(keys));
        else if (const auto number = engine::ParseInt(name); number && *number > 0)
            keys.push_back(chord.Key(*number, player.octave));
        else if (const auto key = KeyOf(name))
            keys.push_back(*key);
        else
            return {};
    }
    // Strike delays one key after the other, so this order makes a strum run from low to high.
    std::ranges::sort(keys);
    if (!keys.empty() && (keys.front() < 0 || keys.back() > 127)) // no instrument reaches so far
        return {};
    return keys;
}

double Reader::TimeOf(size_t step, size_t steps) const
{
    const double beat = double(step) * m_beats / double(steps), whole = std::floor(beat), part = beat - whole;
    // Swing stretches the first half of a beat and squeezes the second, while whole beats stay in
    // place. With a swing of 0.2 the middle of a beat moves from 0.5 to 1 - 0.5 * 0.8 = 0.6, where
    // both formulas meet. A step equal to steps gives the end of the bar.
    const double swung = part < 0.5 ? part * (1 + m_swing) : 1 - (1 - part) * (1 - m_swing);
    return (whole + swung) * m_score.beat;
}

// As players do: when the chord changes, a string that would rub with it rings no longer.
void Reader::DampStrings()
{
    // What rings past the end of a loop is heard over its beginning, so it is held against the
    // first chord too. There is a first chord, because Read refuses a form without parts and Add a
    // part without chords.
    if (m_score.loops)
        m_harmony.emplace_back(m_score.seconds, m_harmony.front().second);
    for (Score::Player& player : m_score.players) {
        // Drum keys choose an instrument, not a pitch. Only a length above 1 lets notes ring on
        // beyond their step.
        if (player.drum || player.length <= 1)
            continue;
        for (const auto& [time, chord] : m_harmony) {
            for (Score::Note& note : player.notes) {
                // A note struck together with the chord or after it is left alone; one that began
                // earlier is cut at the chord's start.
                if (note.start < time && time < note.end && chord.RubsWith(note.key))
                    note.end = time;
            }
        }
    }
}

void Reader::Fail(const Source& at, const std::string& part, std::string_view player, size_t bar,
                  const std::string& what) const
{
    at.Fail(engine::Format("{0}, part '{1}', {2}, bar {3}: {4}", m_name, part, player, bar, what));
}

} // namespace

Score Score::Read(const std::string& name, const Source& tune)
{
    return Reader(name, tune).Read();
}

int DrumOf(std::string_view instrument)
{
    // No drum has key 0, so 0 can mean "none" and a player's drum can be tested like a bool.
    static const std::map<std::string_view, int> drums{
        {"kick", 36},     {"rim", 37},        {"brush", 38},      {"clap", 39},     {"hat", 42},    {"ride", 51},
        {"cowbell", 56},  {"tambourine", 54}, {"cabasa", 69},     {"maracas", 70},  {"claves", 75}, {"woodblock", 76},
        {"triangle", 81}, {"shaker", 82},     {"sleighbell", 83}, {"castanets", 85}};
    const auto found = drums.find(instrument);
    return found == drums.end() ? 0 : found->second;
}

std::optional<int> KeyOf(std::string_view name)
{
    constexpr std::array steps{9, 11, 0, 2, 4, 5, 7}; // A to G
    if (name.empty() || name[0] < 'A' || name[0] > 'G')
        return std::nullopt;
    // Octaves begin at C and C0 is 12: "F#4" is 12 + 5 + 1 + 48 = 66, and "Bb3" is 12 + 11 - 1 +
    // 36 = 58. The range of MIDI is not checked here but in KeysOf.
    int key = 12 + steps[size_t(name[0] - 'A')];
    name.remove_prefix(1);
    if (name.starts_with('#') || name.starts_with('b')) {
        key += name[0] == '#' ? 1 : -1;
        name.remove_prefix(1);
    }
    const auto octave = engine::ParseInt(name);
    return octave ? std::optional(key + 12 * *octave) : std::nullopt;
}

} // namespace fernhill::content
