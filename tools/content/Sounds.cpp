/*
 * Turns recipes of notes and voices into samples, and samples into WAV bytes. ReadSounds collects
 * the recipes with a hash each. Render plays every note into one growing buffer, then adds the
 * room, cuts the top, wraps or trims the end and limits the peak, in that order. A single random
 * generator runs through all notes, so adding or moving one also changes the chance in those
 * played after it.
 */
#include "content/Sounds.h"

#include "content/LastBundle.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

#include <array>
#include <cmath>
#include <cstring>
#include <numbers>
#include <span>

namespace fernhill::content {

namespace {

constexpr int Rate = Sound::Rate;
constexpr float Highest = 5200; // Hz; the filter's slope ends below 6 kHz
constexpr float Turn = 2 * std::numbers::pi_v<float>;

using Samples = std::vector<float>;

struct Note {
    std::string tone = "sine"; // sine, triangle, pluck, noise
    float at = 0;              // seconds
    float pitch = 440;         // Hz
    float slide = 1;           // the pitch at the end, as a factor
    float attack = 0.005f, decay = 0.25f;
    float volume = 0.5f;
};

// "C5", "F#4", "Bb3"
float PitchOf(const Source& source)
{
    if (const auto hertz = engine::ParseFloat(source.text))
        return *hertz;
    // Semitones above C. They start at 9 because the letters begin with A, while octaves begin
    // with C.
    static constexpr std::array steps{9, 11, 0, 2, 4, 5, 7}; // A to G
    const std::string& name = source.text;
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G')
        source.Fail("'" + name + "' is no pitch; write C5, F#4, Bb3 or a number of hertz");
    int step = steps[size_t(name[0] - 'A')];
    size_t i = 1;
    if (name[i] == '#')
        ++step, ++i;
    else if (name[i] == 'b')
        --step, ++i;
    const auto octave = engine::ParseInt(std::string_view(name).substr(i));
    if (!octave)
        source.Fail("'" + name + "' lacks its octave");
    // Counts semitones from A4, which has step 9. C5 is 12 + 0 - 9 = 3 above it, about 523 Hz; Bb3
    // is -12 + 10 - 9 = -11, about 233 Hz.
    return 440 * std::exp2(float((*octave - 4) * 12 + step - 9) / 12);
}

// Starts from a copy of the given note and replaces only what is written. In this way "all" passes
// its values to a voice or a note, and a voice to its steps.
Note ReadNote(const Source& source, const Note& like)
{
    Note note = like;
    for (const auto& [name, value] : source.members) {
        const auto number = [&value] {
            const auto parsed = engine::ParseFloat(value.text);
            if (!parsed)
                value.Fail("'" + value.text + "' is no number");
            return *parsed;
        };
        if (name == "steps")
            continue; // of a voice
        if (name == "tone")
            note.tone = value.text;
        else if (name == "pitch")
            note.pitch = PitchOf(value);
        else if (name == "at")
            note.at = number();
        else if (name == "slide")
            note.slide = number();
        else if (name == "attack")
            note.attack = number();
        else if (name == "decay")
            note.decay = number();
        else if (name == "volume")
            note.volume = number();
        else
            value.Fail("a note has no '" + name + "'");
    }
    return note;
}

// ---- Tones

// The strength of a tone's harmonics, the fundamental first, and how much faster each fades than the one below.
struct Timbre {
    std::array<float, 7> harmonics;
    float damping;
};

Timbre TimbreOf(const Note& note)
{
    // Odd harmonics with alternating signs, each weaker by the square of its number: 0.81 / 9 =
    // 0.09.
    if (note.tone == "triangle")
        return {{0.81f, 0, -0.09f, 0, 0.032f, 0, -0.017f}, 0};
    if (note.tone == "pluck")
        return {{0.5f, 0.24f, 0.13f, 0.065f, 0.032f, 0.016f, 0.008f}, 2.5f};
    // A sine, and also the result for a tone name that is not known here.
    return {{1}, 0};
}

// Summed from its harmonics, so that it is in tune at any pitch and has no aliases.
Samples Tone(const Note& note, size_t length)
{
    auto [harmonics, damping] = TimbreOf(note);
    std::array<float, harmonics.size()> kept{}; // of each harmonic, from one sample to the next
    for (size_t k = 0; k < harmonics.size(); ++k) {
        // What a harmonic keeps from one sample to the next. The fundamental has k = 0 and keeps
        // everything; over one decay time the next loses a factor of e^damping beyond the note's
        // own fading.
        kept[k] = std::exp(-damping * float(k) / note.decay / Rate);
        // Judged at the highest pitch the slide reaches. At 880 Hz the fifth harmonic, 4400 Hz,
        // still sounds, while the sixth, 5280 Hz, is silenced.
        if (note.pitch * std::max(1.f, note.slide) * float(k + 1) > Highest)
            harmonics[k] = 0;
    }

    Samples samples(length);
    // Multiplied into the step once per sample, this reaches exactly the slide at the end. A slide
    // of 0.5 ends an octave lower.
    const double glide = std::pow(double(note.slide), 1.0 / double(length));
    double phase = 0, step = note.pitch / Rate;
    for (float& sample : samples) {
        phase += step *= glide;
        // Only the fraction of the phase matters. Dropping the whole turns keeps the angle precise
        // as a float, even in long notes.
        const float angle = Turn * float(phase - std::floor(phase)), twiceCosine = 2 * std::cos(angle);
        float below = 0, sine = std::sin(angle);
        for (size_t k = 0; k < harmonics.size(); ++k) {
            sample += sine * harmonics[k];
            // Strengths that have become negligible are set to 0, so that they do not shrink on
            // into denormal numbers.
            harmonics[k] = std::abs(harmonics[k]) > 1e-6f ? harmonics[k] * kept[k] : 0;
            below = std::exchange(sine, twiceCosine * sine - below); // sin((k + 2) * angle)
        }
    }
    return samples;
}

// A broad band of noise round the note's pitch: a rustle with neither rumble nor hiss.
Samples Noise(const Note& note, size_t length, engine::Random& random)
{
    // The share by which a smoothing step moves towards its input; it grows with the pitch. Two
    // such steps take off the hiss, and subtracting a third, slower one takes off the rumble.
    const float blend = 1 - std::exp(-Turn * note.pitch / Rate);
    const float gain = 1.7f / std::sqrt(blend); // about as loud at any pitch
    Samples samples(length);
    float once = 0, twice = 0, low = 0;
    for (float& sample : samples) {
        once += (random.Range(-1.f, 1.f) - once) * blend;
        twice += (once - twice) * blend;
        low += (twice - low) * blend / 3;
        sample = (twice - low) * gain;
    }
    return samples;
}

void Play(const Note& note, Samples& out, engine::Random& random)
{
    const size_t start = size_t(note.at * Rate);
    // Four decay times after the attack the envelope is down to exp(-7.2), about 0.0007, so the
    // cut at the end is not heard.
    const size_t length = size_t((note.attack + note.decay * 4) * Rate);
    // The buffer only grows, as an earlier note may ring longer than this one.
    out.resize(std::max(out.size(), start + length));

    const Samples wave = note.tone == "noise" ? Noise(note, length, random) : Tone(note, length);
    for (size_t i = 0; i < length; ++i) {
        const float time = float(i) / Rate;
        const float rise = std::min(1.f, time / note.attack);
        const float fall = std::exp(-std::max(0.f, time - note.attack) / note.decay * 1.8f);
        out[start + i] += wave[i] * rise * fall * note.volume;
    }
}

// One step a beat: "C4", "-" for a rest, "C4+E4" together. Returns the number of beats.
size_t PlayVoice(const Source& voice, const Note& all, float beat, Samples& out, engine::Random& random)
{
    const Note like = ReadNote(voice, all);
    const Source* steps = voice.Find("steps");
    if (!steps)
        voice.Fail("a voice needs its steps");
    // A copy of the steps whose text is replaced by each name, so that a wrong pitch is reported
    // at the place of the steps.
    Source pitch = *steps;
    size_t beats = 0;
    for (const std::string& step : engine::Split(steps->text, ' ', false)) {
        if (step == "|")
            continue;
        // A rest counts as a beat and draws a random number too; a bar line does neither. All
        // names of a chord share this start.
        const float at = float(beats++) * beat + random.Range(0.f, 0.012f); // a player is never exact
        if (step == "-")
            continue;
        for (const std::string& name : engine::Split(step, '+')) {
            pitch.text = name;
            Note note = like;
            note.pitch = PitchOf(pitch);
            note.at = at;
            note.volume *= random.Range(0.8f, 1.f);
            Play(note, out, random);
        }
    }
    return beats;
}

// ---- The whole sound

// A few soft reflections, as from wooden walls close by.
void AddRoom(Samples& samples, float amount)
{
    if (amount <= 0)
        return;
    // A quarter of a second more leaves room for the last echo, 81 ms late, and for its softened
    // end.
    samples.resize(samples.size() + Rate / 4);
    static constexpr std::array<std::pair<float, float>, 4> walls{
        {{0.023f, 0.32f}, {0.037f, 0.24f}, {0.053f, 0.18f}, {0.081f, 0.12f}}};
    // Echoes are taken from this copy; read from the samples themselves, they would echo again.
    const Samples dry = samples;
    float soft = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        float echo = 0;
        for (const auto& [delay, strength] : walls) {
            const size_t back = size_t(delay * Rate);
            if (i >= back)
                echo += dry[i - back] * strength;
        }
        // Follows the echo only part of the way at each sample, which dulls its high tones.
        soft += (echo - soft) * 0.45f;
        samples[i] += soft * amount;
    }
}

// Removes everything above `Highest` with a windowed sinc filter.
void CutTop(Samples& samples)
{
    constexpr int Reach = 32;
    // The filter reaches 32 samples to both sides, so the result is 64 longer and the sound starts
    // 32 later.
    Samples cut(samples.size() + 2 * Reach);
    for (int tap = -Reach; tap <= Reach; ++tap) {
        const float band = 2 * Highest / Rate, x = Turn / 2 * band * float(tap);
        const float window = 0.5f + 0.5f * std::cos(Turn / 2 * float(tap) / Reach);
        // The middle tap is set apart because sin(x) / x would divide zero by zero there.
        const float weight = band * window * (tap == 0 ? 1 : std::sin(x) / x);
        const std::span<float> shifted = std::span(cut).subspan(size_t(tap + Reach));
        for (size_t i = 0; i < samples.size(); ++i)
            shifted[i] += samples[i] * weight;
    }
    samples = std::move(cut);
}

// What still rings at the end of a loop sounds over its beginning, so that the beat goes on without a seam.
void WrapAround(Samples& samples, size_t length)
{
    // The remainder allows for a tail longer than the loop itself: with a length of 1000, sample
    // 2300 is added to sample 300.
    for (size_t i = length; i < samples.size(); ++i)
        samples[i % length] += samples[i];
    samples.resize(length);
}

// An inaudible tail would only hold one of the mixer's channels.
void TrimTail(Samples& samples)
{
    constexpr float Inaudible = 0.001f;
    constexpr size_t Fade = Rate / 100;
    while (samples.size() > Fade && std::abs(samples.back()) < Inaudible)
        samples.pop_back();
    // The last hundredth of a second sinks to exactly 0, so that the sound does not end with a
    // click.
    for (size_t i = 0; i < std::min(Fade, samples.size()); ++i)
        samples[samples.size() - 1 - i] *= float(i) / Fade;
}

void Limit(Samples& samples)
{
    constexpr float Loudest = 0.95f;
    // Starting at the limit leaves quieter sounds as they are. A peak of 1.9 halves everything.
    float peak = Loudest;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    for (float& sample : samples)
        sample *= Loudest / peak;
}

float NumberOr(const Source& recipe, std::string_view name, float otherwise)
{
    const Source* given = recipe.Find(name);
    const auto number = given ? engine::ParseFloat(given->text) : otherwise;
    // The number can be lacking only if something was written, so `given` is not null here.
    if (!number)
        given->Fail("'" + given->text + "' is no number");
    return *number;
}

void Append(std::string& bytes, uint32_t number, int size)
{
    // The lowest byte comes first, as WAV requires on every platform.
    for (int i = 0; i < size; ++i)
        bytes += char(number >> (8 * i));
}

} // namespace

std::vector<float> Sound::Render() const
{
    const Source *all = recipe.Find("all"), *notes = recipe.Find("notes");
    const Source *melody = recipe.Find("melody"), *loop = recipe.Find("loop");
    if (!notes && !melody && !loop)
        recipe.Fail("'" + name + "' has neither notes nor a melody nor a loop");

    Samples samples;
    engine::Random random(7); // the same recipe always gives the same sound
    const Note like = all ? ReadNote(*all, {}) : Note();
    if (notes) {
        for (const Source& note : notes->items)
            Play(ReadNote(note, like), samples, random);
    }
    // Seconds per beat: a tempo of 120 gives 0.5.
    const float beat = 60 / NumberOr(recipe, "tempo", 84);
    size_t beats = 0;
    // A loop takes precedence if the recipe has a melody as well.
    if (const Source* voices = loop ? loop : melody) {
        for (const Source& voice : voices->items) {
            // Voices sound together from the start, so they need equal numbers of beats, or a loop
            // would wrap in the middle of one.
            const size_t before = std::exchange(beats, PlayVoice(voice, like, beat, samples, random));
            if (before != 0 && before != beats)
                voice.Fail(engine::Format("this voice has {0} beats, the one before it {1}", beats, before));
        }
    }

    AddRoom(samples, NumberOr(recipe, "room", 0.5f));
    CutTop(samples);
    // A loop keeps its length in beats, even if it ends in silence: 16 beats at a tempo of 120 are
    // cut at 8 seconds. Wrapping follows the room and the filter so that their tails come round as
    // well, and the limit comes last because wrapping adds samples together.
    if (loop && beats > 0)
        WrapAround(samples, size_t(float(beats) * beat * Rate));
    else
        TrimTail(samples);
    Limit(samples);
    return samples;
}

std::string ToWav(std::span<const float> samples)
{
    std::string wav = "RIFF";
    const uint32_t size = uint32_t(samples.size() * 2);
    // The size counts what follows this field: 4 bytes for "WAVE", 24 for the format, 8 for the
    // head of the data, then the samples at 2 bytes each.
    Append(wav, 36 + size, 4);
    wav += "WAVEfmt ";
    Append(wav, 16, 4);
    Append(wav, 1, 2); // plain samples
    Append(wav, 1, 2); // one channel
    Append(wav, Rate, 4);
    Append(wav, Rate * 2, 4);
    Append(wav, 2, 2);
    Append(wav, 16, 2);
    wav += "data";
    Append(wav, size, 4);
    // Render stays within 0.95, which becomes 30400 and fits 16 bits. Samples passed from
    // elsewhere have to stay within about 1.
    for (const float sample : samples)
        Append(wav, uint32_t(int16_t(std::lround(sample * 32000))), 2);
    return wav;
}

std::vector<Sound> ReadSounds(const std::filesystem::path& folder, const std::string& codeVersion, Names& names)
{
    std::vector<Sound> sounds;
    for (const std::filesystem::path& file : FilesIn(folder)) {
        const Source source = Source::Read(file);
        for (const auto& [bundle, recipes] : source.members) {
            for (const auto& [name, recipe] : recipes.members) {
                // Names have to be unique across all files and bundles, not just within one.
                if (!names.Add("sound", name))
                    recipe.Fail("the sound '" + name + "' is there already");
                // The hash changes with the code version or the recipe, but not with the sound's
                // name or bundle.
                sounds.push_back({name, bundle, HashOf(codeVersion + recipe.ToValue().ToJson()), recipe});
            }
        }
    }
    return sounds;
}

} // namespace fernhill::content
