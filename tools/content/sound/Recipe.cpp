/*
 * Turns a written recipe into a finished stereo sound. SoundRecipe reads the notes, which start
 * from the defaults under "all", and a Player mixes them into one growing sound: tones and noise
 * are computed here, other instruments come from the Orchestra. Room, wrapping, loudness, trimming
 * and limiting then work on the whole mix, in that order. The notes of a Player share one row of
 * random numbers, so the order in which they are played is part of the result.
 */
#include "content/sound/Recipe.h"

#include "content/sound/Measures.h"
#include "content/sound/Orchestra.h"
#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"

#include <cmath>
#include <map>
#include <numbers>

namespace fernhill::content {

namespace {

constexpr int Rate = Stereo::Rate;
constexpr float Highest = 16000; // Hz
constexpr float Turn = 2 * std::numbers::pi_v<float>;

struct Note {
    Source tone;       // sine, triangle, pluck, noise or an instrument
    float at = 0;      // seconds
    float pitch = 440; // Hz
    float slide = 1;   // the pitch at the end, as a factor
    float attack = 0.005f, decay = 0.25f;
    float volume = 0.5f;
    float side = 0; // -1 (left) to 1
};

float NumberOf(const Source& value)
{
    const auto number = engine::ParseFloat(value.text);
    // Fail must not return, as the number is dereferenced right after it.
    if (!number)
        value.Fail("'" + value.text + "' is no number");
    return *number;
}

float NumberOr(const Source& recipe, std::string_view name, float otherwise)
{
    const Source* given = recipe.Find(name);
    return given ? NumberOf(*given) : otherwise;
}

float PitchOf(const Source& source)
{
    // A plain number is tried first, so "60" means 60 Hz and not a key.
    if (const auto hertz = engine::ParseFloat(source.text))
        return *hertz;
    const auto key = KeyOf(source.text);
    if (!key)
        source.Fail("'" + source.text + "' is no pitch; write C5, F#4, Bb3 or a number of hertz");
    // Key 69 is A4, and twelve keys double the pitch: C5 is key 72, so 440 * 2^(3/12) = 523 Hz.
    return 440 * std::exp2(float(*key - 69) / 12);
}

Note ReadNote(const Source& source, const Note& like)
{
    static const std::map<std::string_view, float Note::*> Numbers{{"at", &Note::at},         {"slide", &Note::slide},
                                                                   {"attack", &Note::attack}, {"decay", &Note::decay},
                                                                   {"volume", &Note::volume}, {"side", &Note::side}};
    // What the source doesn't give stays as in like. That is how "all" reaches a voice, and a
    // voice its steps.
    Note note = like;
    for (const auto& [name, value] : source.members) {
        if (name == "steps")
            continue; // of a voice
        if (name == "tone")
            note.tone = value;
        else if (name == "pitch")
            note.pitch = PitchOf(value);
        else if (const auto number = Numbers.find(name); number != Numbers.end())
            note.*number->second = NumberOf(value);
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
    // Only odd harmonics, with alternating signs, falling with the square of their number: 0.81 /
    // 9 = 0.09, 0.81 / 25 = 0.032.
    if (note.tone.text == "triangle")
        return {{0.81f, 0, -0.09f, 0, 0.032f, 0, -0.017f}, 0};
    if (note.tone.text == "pluck")
        return {{0.5f, 0.24f, 0.13f, 0.065f, 0.032f, 0.016f, 0.008f}, 2.5f};
    return {{1}, 0};
}

// Summed from its harmonics, so that it is in tune at any pitch and has no aliases.
Samples Tone(const Note& note, size_t length)
{
    auto [harmonics, damping] = TimbreOf(note);
    std::array<float, harmonics.size()> kept{}; // of each harmonic, from one sample to the next
    for (size_t k = 0; k < harmonics.size(); ++k) {
        // The fundamental gets 1 here, since PlayTone fades the whole wave. In one decay, the
        // second harmonic of a pluck falls to exp(-2.5), about 8%, on top of that.
        kept[k] = std::exp(-damping * float(k) / note.decay / Rate);
        // Judged at the highest pitch of the slide. At a steady 3000 Hz the fifth harmonic (15000
        // Hz) stays and the sixth (18000 Hz) goes.
        if (note.pitch * std::max(1.f, note.slide) * float(k + 1) > Highest)
            harmonics[k] = 0;
    }

    Samples samples(length);
    // The factor for one sample: multiplied over the whole length it gives slide. With a slide of
    // 2, the pitch is 1.41 times as high halfway.
    const double glide = std::pow(double(note.slide), 1.0 / double(length));
    double phase = 0, step = note.pitch / Rate;
    for (float& sample : samples) {
        phase += step *= glide;
        // The phase counts whole turns; only its fraction goes into the float, which keeps the
        // angle exact in long sounds.
        const float angle = Turn * float(phase - std::floor(phase)), twiceCosine = 2 * std::cos(angle);
        float below = 0, sine = std::sin(angle);
        for (size_t k = 0; k < harmonics.size(); ++k) {
            sample += sine * harmonics[k];
            harmonics[k] = std::abs(harmonics[k]) > 1e-6f ? harmonics[k] * kept[k] : 0;
            // The new sine is worked out from the old sine and below before either is replaced.
            below = std::exchange(sine, twiceCosine * sine - below); // sin((k + 2) * angle)
        }
    }
    return samples;
}

// A broad band of noise round the note's pitch: a rustle with neither rumble nor hiss.
Samples Noise(const Note& note, size_t length, engine::Random& random)
{
    const float blend = 1 - std::exp(-Turn * note.pitch / Rate);
    // The power that a low-pass lets through from white noise grows about as blend does, so the
    // strength grows as its root.
    const float gain = 1.7f / std::sqrt(blend); // about as loud at any pitch
    Samples samples(length);
    float once = 0, twice = 0, low = 0;
    for (float& sample : samples) {
        once += (random.Range(-1.f, 1.f) - once) * blend;
        twice += (once - twice) * blend;
        low += (twice - low) * blend / 3;
        // Two low-passes take away what is high; subtracting the slower third takes away what is
        // low.
        sample = (twice - low) * gain;
    }
    return samples;
}

// ---- The whole sound

class Player {
public:
    void Play(const Note& note);
    size_t PlayVoice(const Source& voice, const Note& all, float beat); // gives the number of steps

    Stereo sound;

private:
    void PlayTone(const Note& note);
    void PlayInstrument(const Note& note);

    // One more draw anywhere shifts the numbers for all that is played later.
    engine::Random m_random{7}; // the same recipe always gives the same sound
};

void Player::Play(const Note& note)
{
    const std::string& tone = note.tone.text;
    // Any other name is left to the Orchestra, which fails if it is neither a drum nor one of its
    // instruments.
    tone == "sine" || tone == "triangle" || tone == "pluck" || tone == "noise" ? PlayTone(note) : PlayInstrument(note);
}

void Player::PlayTone(const Note& note)
{
    const size_t start = size_t(note.at * Rate), length = size_t((note.attack + note.decay * 4) * Rate);
    const Samples wave = note.tone.text == "noise" ? Noise(note, length, m_random) : Tone(note, length);
    // A side of -1 gives angle 0, all left; 0 gives an eighth of a turn, 0.71 in both ears. The
    // squares of left and right always add up to volume squared.
    const float angle = (note.side + 1) * Turn / 8; // as loud on every side
    const float left = std::cos(angle) * note.volume, right = std::sin(angle) * note.volume;
    sound.Resize(std::max(sound.Length(), start + length));
    for (size_t i = 0; i < length; ++i) {
        const float time = float(i) / Rate;
        const float rise = std::min(1.f, time / note.attack);
        // The wave ends four decays after the attack, where this has fallen to exp(-7.2), less
        // than a thousandth, so the cut makes no click.
        const float fall = std::exp(-std::max(0.f, time - note.attack) / note.decay * 1.8f);
        sound.ears[0][start + i] += wave[i] * rise * fall * left;
        sound.ears[1][start + i] += wave[i] * rise * fall * right;
    }
}

// The loudest moment of an instrument's note is as loud as a tone of the same volume.
void Player::PlayInstrument(const Note& note)
{
    constexpr double Release = 1.5;
    const double held = note.attack + note.decay * 4;
    // The way back from PitchOf, rounded to the nearest key: 450 Hz gives 69.4 and so 69. A drum
    // ignores the pitch and is its own key.
    const int key = int(std::lround(69 + 12 * std::log2(note.pitch / 440))), drum = DrumOf(note.tone.text);
    const Stereo alone =
        Orchestra::OfThread().Play({.plays = note.tone,
                                    .drum = drum,
                                    .side = note.side,
                                    .notes = {{.end = held, .key = drum ? drum : key, .velocity = 88}}},
                                   held + Release);
    // Not zero, so that a silent note doesn't divide by zero below.
    float peak = 1e-4f;
    for (const Samples& ear : alone.ears) {
        for (const float sample : ear)
            peak = std::max(peak, std::abs(sample));
    }
    // The factor of about 0.71 is what PlayTone gives each ear for a note in the middle.
    sound.Add(alone, size_t(note.at * Rate), note.volume * std::numbers::sqrt2 / 2 / peak);
}

// One step a beat: "C4", "-" for a rest, "C4+E4" together.
size_t Player::PlayVoice(const Source& voice, const Note& all, float beat)
{
    const Note like = ReadNote(voice, all);
    size_t beats = 0;
    const Source& steps = voice.Need("steps");
    for (const std::string& step : engine::Split(steps.text, ' ', false)) {
        if (step == "|")
            continue;
        // Rests take a beat and a random number too, bar lines neither. At tempo 84 a beat is
        // 0.714 s, so the third step starts between 1.43 and 1.44 s.
        const float at = float(beats++) * beat + m_random.Range(0.f, 0.012f);
        if (step == "-")
            continue;
        for (const std::string& name : engine::Split(step, '+')) {
            Note note = like;
            note.pitch = PitchOf(steps.WithText(name));
            // Replaces any "at" of the voice or of "all".
            note.at = at;
            note.volume *= m_random.Range(0.8f, 1.f);
            Play(note);
        }
    }
    return beats;
}

// A few soft reflections, as from wooden walls close by; the right ear is a little farther from them.
void AddRoom(Stereo& sound, float amount)
{
    if (amount <= 0)
        return;
    // Room for the last echo, which comes after 0.081 * 1.13 = 0.092 s.
    sound.Resize(sound.Length() + Rate / 4);
    static constexpr std::array<std::pair<float, float>, 4> walls{
        {{0.023f, 0.32f}, {0.037f, 0.24f}, {0.053f, 0.18f}, {0.081f, 0.12f}}};
    const float blend = 1 - std::exp(-Turn * 2100 / Rate); // they swallow what is high
    float farther = 1;
    for (Samples& ear : sound.ears) {
        // Echoes are taken from this copy; from the ear itself, they would echo again.
        const Samples dry = ear;
        float soft = 0;
        for (size_t i = 0; i < ear.size(); ++i) {
            float echo = 0;
            for (const auto& [delay, strength] : walls) {
                const size_t back = size_t(delay * farther * Rate);
                if (i >= back)
                    echo += dry[i - back] * strength;
            }
            soft += (echo - soft) * blend;
            ear[i] += soft * amount;
        }
        farther = 1.13f;
    }
}

} // namespace

Stereo SoundRecipe(const std::string& name, const Source& recipe)
{
    recipe.Allow({"all", "notes", "loop", "tempo", "room", "loudness"});
    const Source *notes = recipe.Find("notes"), *loop = recipe.Find("loop");
    if (!notes && !loop)
        recipe.Fail("'" + name + "' has neither notes nor a loop");

    Player player;
    Note like{.tone = recipe.WithText("sine")};
    if (const Source* const all = recipe.Find("all"))
        like = ReadNote(*all, like);
    if (notes) {
        for (const Source& note : notes->items)
            player.Play(ReadNote(note, like));
    }
    const float beat = 60 / NumberOr(recipe, "tempo", 84);
    size_t beats = 0;
    if (loop) {
        for (const Source& voice : loop->items) {
            // PlayVoice runs before the exchange, so before holds the count of the previous voice,
            // and 0 for the first. The counts must agree because one length wraps them all.
            const size_t before = std::exchange(beats, player.PlayVoice(voice, like, beat));
            if (before != 0 && before != beats)
                voice.Fail(engine::Format("this voice has {0} beats, the one before it {1}", beats, before));
        }
    }

    Stereo sound = std::move(player.sound);
    AddRoom(sound, NumberOr(recipe, "room", 0.5f));
    // After AddRoom, so that the echoes past the end of the loop are wrapped as well. Single notes
    // in the same recipe are wrapped with it.
    if (beats > 0)
        sound.WrapAround(size_t(float(beats) * beat * Rate));
    // The difference is in decibels: from -26 to -20 is a factor of 10^(6 / 20), about 2.
    if (const Source* const loudness = recipe.Find("loudness"))
        sound.Scale(std::pow(10, (NumberOf(*loudness) - Loudest(sound)) / 20));
    // A loop must keep its exact number of beats, so its tail stays.
    if (beats == 0)
        sound.TrimTail();
    // Comes after the scaling, which can raise the peaks.
    sound.Limit();
    return sound;
}

} // namespace fernhill::content
