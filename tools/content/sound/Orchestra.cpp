#include "content/sound/Orchestra.h"

#include "content/sound/Measures.h"
#include "engine/base/errors/GameError.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

namespace fernhill::content {

namespace {

constexpr int Rate = Stereo::Rate;
constexpr double Ringing = 5; // seconds that strings and the hall sound on after the last note

enum Controller { Panorama = 10, Hall = 91 };
constexpr int MelodyChannel = 0, DrumChannel = 9, DrumBank = 128, StandardKit = 0, BrushKit = 40;

// When the library can't read a sample, it plays on without it and only logs that.
thread_local std::string s_fault;

template <auto Delete>
struct Free {
    void operator()(auto* thing) const { Delete(thing); }
};

struct Event {
    size_t at; // in samples
    bool starts;
    int key, velocity;

    auto operator<=>(const Event&) const = default;
};

// In the order of time. A string that still rings is damped when it is struck again.
std::vector<Event> EventsOf(const std::vector<Score::Note>& notes)
{
    std::vector<Event> events;
    std::map<int, size_t> ends; // by key: the event that ends its last note
    for (const Score::Note& note : notes) {
        const size_t start = size_t(std::max(0.0, note.start) * Rate);
        if (const auto last = ends.find(note.key); last != ends.end())
            events[last->second].at = std::min(events[last->second].at, start);
        events.push_back({start, true, note.key, note.velocity});
        ends[note.key] = events.size();
        events.push_back({size_t(note.end * Rate), false, note.key, 0});
    }
    std::ranges::sort(events); // at the same moment, the end comes first
    return events;
}

} // namespace

// Each performance has a synthesiser of its own, or a tune would depend a little on what was rendered before it. They
// share one soundfont, since that takes longest to read.
struct Orchestra::Soundfont {
    Soundfont();

    std::unique_ptr<fluid_settings_t, Free<delete_fluid_settings>> settings{new_fluid_settings()};
    std::unique_ptr<fluid_synth_t, Free<delete_fluid_synth>> owner;
    fluid_sfont_t* font = nullptr;
    std::map<std::string, std::pair<int, int>, std::less<>> instruments; // bank and program
};

const char* Orchestra::SoundfontFile()
{
    constexpr const char* File = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3";
    if (!std::filesystem::exists(File))
        throw engine::GameError(std::string(File) +
                                " is missing: install the package musescore-general-soundfont-small");
    return File;
}

Orchestra::Soundfont::Soundfont()
{
    fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
    fluid_set_log_function(FLUID_ERR, [](int, const char* message, void*) { s_fault = message; }, nullptr);
    fluid_settings_setnum(settings.get(), "synth.sample-rate", Rate);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1); // only the instruments that play
    fluid_settings_setint(settings.get(), "synth.polyphony", 256);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    fluid_settings_setnum(settings.get(), "synth.reverb.room-size", 0.62);
    fluid_settings_setnum(settings.get(), "synth.reverb.damp", 0.35);
    fluid_settings_setnum(settings.get(), "synth.reverb.width", 1);
    fluid_settings_setnum(settings.get(), "synth.reverb.level", 0.75);
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);

    owner.reset(new_fluid_synth(settings.get()));
    font = fluid_synth_get_sfont_by_id(owner.get(), fluid_synth_sfload(owner.get(), SoundfontFile(), 1));
    if (!font)
        throw engine::GameError(std::string("Can't read ") + SoundfontFile());
    fluid_sfont_iteration_start(font);
    while (fluid_preset_t* const preset = fluid_sfont_iteration_next(font))
        instruments.try_emplace(fluid_preset_get_name(preset), fluid_preset_get_banknum(preset),
                                fluid_preset_get_num(preset));
}

Orchestra& Orchestra::OfThread()
{
    thread_local Orchestra orchestra;
    return orchestra;
}

Orchestra::Orchestra() : m_soundfont(std::make_unique<Soundfont>()) {}
Orchestra::~Orchestra() = default;

std::vector<std::string> Orchestra::Instruments() const
{
    std::vector<std::string> names;
    for (const auto& [name, place] : m_soundfont->instruments)
        names.push_back(name);
    return names;
}

Stereo Orchestra::Play(const Score::Player& player, double seconds)
{
    constexpr int Tries = 3; // on a busy machine a sample may fail that can be read a moment later
    for (int tries = 0; tries < Tries; ++tries) {
        s_fault.clear();
        Stereo sound = PlayOnce(player, seconds);
        if (s_fault.empty())
            return sound;
        m_soundfont = std::make_unique<Soundfont>();
    }
    player.plays.Fail("its sound can't be made: " + s_fault);
}

Stereo Orchestra::PlayOnce(const Score::Player& player, double seconds)
{
    const auto found = m_soundfont->instruments.find(player.plays.text);
    if (!player.drum && found == m_soundfont->instruments.end())
        player.plays.Fail("there is no instrument '" + player.plays.text + "'; `sound_sheet instruments` lists them");
    const auto [bank, program] =
        player.drum ? std::pair(DrumBank, player.plays.text == "brush" ? BrushKit : StandardKit) : found->second;
    const int channel = player.drum ? DrumChannel : MelodyChannel;

    const std::unique_ptr<fluid_synth_t, Free<delete_fluid_synth>> own(new_fluid_synth(m_soundfont->settings.get()));
    fluid_synth_t* const synth = own.get();
    const int font = fluid_synth_add_sfont(synth, m_soundfont->font);
    fluid_synth_program_select(synth, channel, font, bank, program);
    fluid_synth_cc(synth, channel, Panorama, int(64 + 63 * player.side));
    fluid_synth_cc(synth, channel, Hall, int(127 * player.hall));

    Stereo sound(size_t(seconds * Rate));
    size_t done = 0;
    const auto playUntil = [&](size_t until) {
        if (until > done)
            fluid_synth_write_float(synth, int(until - done), sound.ears[0].data() + done, 0, 1,
                                    sound.ears[1].data() + done, 0, 1);
        done = until;
    };
    for (const Event& event : EventsOf(player.notes)) {
        const size_t until = std::min(event.at, sound.Length()), quiet = done + size_t(Ringing * Rate);
        if (until > quiet && fluid_synth_get_active_voice_count(synth) == 0) { // a long rest
            playUntil(quiet);
            done = until;
        }
        playUntil(until);
        if (event.starts)
            fluid_synth_noteon(synth, channel, event.key, event.velocity);
        else
            fluid_synth_noteoff(synth, channel, event.key);
    }
    playUntil(sound.Length());
    fluid_synth_remove_sfont(synth, m_soundfont->font); // it stays with the thread
    return sound;
}

Stereo Perform(const Score& score)
{
    constexpr double Leading = -24; // LUFS; the whole is brought to its own loudness at the end
    const size_t length = size_t(std::lround(score.seconds * Rate));
    Stereo all(length);
    for (const Score::Player& player : score.players) {
        Stereo alone = Orchestra::OfThread().Play(player, score.seconds + Ringing);
        if (score.loops)
            alone.WrapAround(length);
        if (const double loudness = Loudness(alone); loudness > -69)
            all.Add(alone, 0, std::pow(10, (Leading + player.level - loudness) / 20));
    }
    all.Scale(std::pow(10, (score.loudness - Loudness(all)) / 20));
    all.Limit();
    if (!score.loops)
        all.TrimTail();
    return all;
}

} // namespace fernhill::content
