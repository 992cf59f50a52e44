#include "content/Sounds.h"

#include "content/LastBundle.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

#include <array>
#include <cmath>
#include <cstring>
#include <numbers>

namespace fernhill::content {

namespace {

constexpr int Rate = 22050; // nothing in this game sounds above 6 kHz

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
    return 440 * std::exp2(float((*octave - 4) * 12 + step - 9) / 12);
}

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

void Play(const Note& note, std::vector<float>& out, engine::Random& random)
{
    const size_t start = size_t(note.at * Rate);
    const size_t length = size_t((note.attack + note.decay * 4) * Rate);
    if (out.size() < start + length)
        out.resize(start + length);

    // A plucked string: a burst of noise that runs round a loop and loses its edge.
    std::vector<float> string;
    if (note.tone == "pluck") {
        string.resize(std::max<size_t>(2, size_t(Rate / note.pitch)));
        for (float& sample : string)
            sample = random.Range(-1.f, 1.f);
        for (int pass = 0; pass < 3; ++pass) { // round, not metallic
            for (size_t i = 1; i < string.size(); ++i)
                string[i] = (string[i] + string[i - 1]) / 2;
        }
    }

    double phase = 0;
    float soft = 0;
    for (size_t i = 0; i < length; ++i) {
        const float time = float(i) / Rate;
        const float share = float(i) / float(length);
        phase += note.pitch * std::pow(note.slide, share) / Rate;
        const float turn = float(phase - std::floor(phase));

        float sample;
        if (note.tone == "triangle") {
            sample = 4 * std::abs(turn - 0.5f) - 1;
        } else if (note.tone == "pluck") {
            float& here = string[i % string.size()];
            sample = here * 1.6f;
            here = (here + string[(i + 1) % string.size()]) * 0.498f;
        } else if (note.tone == "noise") {
            const float blend = std::min(1.f, 2 * std::numbers::pi_v<float> * note.pitch / Rate);
            soft += (random.Range(-1.f, 1.f) - soft) * blend;
            sample = soft * 2;
        } else {
            sample = std::sin(2 * std::numbers::pi_v<float> * turn);
        }
        const float rise = std::min(1.f, time / note.attack);
        const float fall = std::exp(-std::max(0.f, time - note.attack) / note.decay * 1.8f);
        out[start + i] += sample * rise * fall * note.volume;
    }
}

// A few soft reflections, as from wooden walls close by.
void AddRoom(std::vector<float>& samples, float amount)
{
    if (amount <= 0)
        return;
    samples.resize(samples.size() + Rate / 4);
    static constexpr std::array<std::pair<float, float>, 4> walls{
        {{0.023f, 0.32f}, {0.037f, 0.24f}, {0.053f, 0.18f}, {0.081f, 0.12f}}};
    const std::vector<float> dry = samples;
    float soft = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        float echo = 0;
        for (const auto& [delay, strength] : walls) {
            const size_t back = size_t(delay * Rate);
            if (i >= back)
                echo += dry[i - back] * strength;
        }
        soft += (echo - soft) * 0.45f;
        samples[i] += soft * amount;
    }
}

void Append(std::string& bytes, uint32_t number, int size)
{
    for (int i = 0; i < size; ++i)
        bytes += char(number >> (8 * i));
}

} // namespace

std::string Sound::ToWav() const
{
    std::vector<float> samples;
    engine::Random random(7); // the same recipe always gives the same sound

    Note like;
    if (const Source* all = recipe.Find("all"))
        like = ReadNote(*all, like);
    const Source* notes = recipe.Find("notes");
    const Source* melody = recipe.Find("melody");
    if (!notes && !melody)
        recipe.Fail("'" + name + "' has neither notes nor a melody");
    if (notes) {
        for (const Source& note : notes->items)
            Play(ReadNote(note, like), samples, random);
    }
    // One text a voice: pitches and "-" for rests, one a beat; "C4+E4" sounds together.
    if (melody) {
        const Source* beatsAMinute = recipe.Find("tempo");
        const float beat = 60 / (beatsAMinute ? engine::ParseFloat(beatsAMinute->text).value_or(84) : 84);
        for (const Source& voice : melody->items) {
            int index = 0;
            for (const std::string& step : engine::Split(voice.text, ' ', false)) {
                const float swing = random.Range(0.f, 0.012f); // fingers, not a machine
                for (const std::string& pitch : engine::Split(step, '+')) {
                    if (pitch == "-")
                        continue;
                    Source text = voice;
                    text.text = pitch;
                    Note note = like;
                    note.pitch = PitchOf(text);
                    note.at = float(index) * beat + swing;
                    note.volume = like.volume * random.Range(0.8f, 1.f);
                    Play(note, samples, random);
                }
                ++index;
            }
        }
    }
    const Source* room = recipe.Find("room");
    AddRoom(samples, room ? engine::ParseFloat(room->text).value_or(0) : 0.5f);

    float peak = 0;
    for (float sample : samples)
        peak = std::max(peak, std::abs(sample));
    const float gain = peak > 0.95f ? 0.95f / peak : 1;

    std::string wav = "RIFF";
    const uint32_t size = uint32_t(samples.size() * 2);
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
    for (float sample : samples)
        Append(wav, uint32_t(int16_t(std::lround(sample * gain * 32000))), 2);
    return wav;
}

std::vector<Sound> ReadSounds(const std::filesystem::path& folder, const std::string& codeVersion, Names& names)
{
    std::vector<Sound> sounds;
    for (const std::filesystem::path& file : FilesIn(folder)) {
        const Source source = Source::Read(file);
        for (const auto& [bundle, recipes] : source.members) {
            for (const auto& [name, recipe] : recipes.members) {
                if (!names.Add("sound", name))
                    recipe.Fail("the sound '" + name + "' is there already");
                sounds.push_back({name, bundle, HashOf(codeVersion + recipe.ToValue().ToJson()), recipe});
            }
        }
    }
    return sounds;
}

} // namespace fernhill::content
