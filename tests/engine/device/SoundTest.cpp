/*
 * Checks playing, fading, pausing and mixing against a real SDL mixer that runs on SDL's dummy
 * driver. Jukebox serves generated waves by name and steps the frame while real time passes,
 * because the mixer plays on a thread of its own. Completions and changes of music are therefore
 * awaited with Until. The mixer's state is global, so the tests can also ask SDL_mixer directly
 * what is playing.
 */
#include "engine/device/Sound.h"
#include "engine/base/time/Frame.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <atomic>
#include <cstring>
#include <thread>

using namespace fernhill::engine;

namespace {

// Builds a WAV file in memory: a 44-byte header, then 16-bit mono samples at 44100 Hz, all of the
// same value. 0.05 seconds are 2205 samples, or 4410 bytes of data.
std::string Wave(double seconds, int16_t sample = 0)
{
    const uint32_t size = uint32_t(seconds * 44100) * 2;
    std::string wave(44 + size, '\0');
    // Copies the value's own bytes, so its type decides the field's width and the machine must be
    // little-endian, as RIFF is.
    const auto put = [&](size_t at, const auto& value) { std::memcpy(wave.data() + at, &value, sizeof value); };
    std::memcpy(wave.data(), "RIFF....WAVEfmt ", 16);
    // The RIFF size leaves out the first 8 bytes: 44 - 8 = 36, plus the data.
    put(4, uint32_t(36 + size));
    put(16, uint32_t(16)), put(20, uint16_t(1)), put(22, uint16_t(1));
    put(24, uint32_t(44100)), put(28, uint32_t(88200)), put(32, uint16_t(2)), put(34, uint16_t(16));
    std::memcpy(wave.data() + 36, "data", 4);
    put(40, size);
    for (size_t at = 44; at < wave.size(); at += 2)
        put(at, sample);
    return wave;
}

// A real mixer on a card that only counts time.
struct Jukebox : Object {
    Frame frame;
    // Declared before sound, so it outlives it: the source set below reads from this map.
    std::map<std::string, std::string, std::less<>> files{
        {"short", Wave(0.05)}, {"long", Wave(30)}, {"noise", "this is no sound"}};
    std::unique_ptr<Sound> sound;

    explicit Jukebox(bool silent = false, const char* card = "dummy")
    {
        ::setenv("SDL_AUDIODRIVER", card, 1);
        sound = Sound::Open(silent);
        // An unknown name gives an empty text, which is how a missing file looks to the sound.
        sound->SetSource([this](std::string_view name) {
            const auto found = files.find(name);
            return found == files.end() ? std::string() : found->second;
        });
    }

    // Sleeps for real, since the dummy card plays in real time, and steps the frame so that
    // finished sounds are told. Gives up after 6000 rounds of 10 ms, about a minute, and returns
    // the condition's last state.
    bool Until(const std::function<bool()>& condition)
    {
        for (int i = 0; i < 6000 && !condition(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            frame.Step(0.01);
        }
        return condition();
    }
};

} // namespace

TEST(Sound, EverySoundCompletesOnceHoweverItEnds)
{
    struct Case {
        const char* name;
        const char* sound;
        bool silent, loops;
        // What is done to the sound right after it started; empty when it is left to end by
        // itself.
        std::function<void(Sound&, int)> then;
    };
    // Covers a natural end, sounds that can't start, and stops with and without a fade. A fade on
    // a paused sound must complete as well, and a sound that takes over a freed place must not
    // swallow the completion of the one before.
    const Case cases[] = {
        {"to its end", "short", false, false, {}},
        {"missing", "missing", false, false, {}},
        {"damaged", "noise", false, false, {}},
        {"without a card", "long", true, false, {}},
        {"endless, stopped", "short", false, true, [](Sound& s, int handle) { s.Stop(handle, 0); }},
        {"faded out", "long", false, false, [](Sound& s, int handle) { s.Stop(handle, 0.05f); }},
        {"stopped while paused", "long", false, false,
         [](Sound& s, int handle) { s.PauseAll(true), s.Stop(handle, 0.05f); }},
        {"its place taken by the next", "long", false, false,
         [](Sound& s, int handle) { s.Stop(handle, 0), s.Play("long"); }},
    };
    for (const Case& c : cases) {
        Jukebox box(c.silent);
        int completed = 0;
        const int handle = box.sound->Play(c.sound, 1, c.loops, Completion([&] { ++completed; }));
        // Even a sound that can't play completes later, so the caller has its handle before the
        // completion runs.
        EXPECT_EQ(completed, 0) << c.name << ": inside the call";
        if (c.then)
            c.then(*box.sound, handle);
        EXPECT_TRUE(box.Until([&] { return completed > 0; })) << c.name;
        // One more frame, in which a second completion would show.
        box.frame.Step(0.01);
        EXPECT_EQ(completed, 1) << c.name;
    }
}

TEST(Sound, OneMusicFollowsTheOther)
{
    Jukebox box;
    box.sound->PlayMusic("long", 1, 0);
    EXPECT_TRUE(Mix_PlayingMusic());

    // The next one starts after the fade, and starts paused when music is paused meanwhile.
    box.files["town"] = Wave(20);
    box.sound->PlayMusic("town", 0.5f, 0.1f);
    EXPECT_EQ(Mix_FadingMusic(), MIX_FADING_OUT);
    // Waits until the old music has faded out and the new one is running; playing alone would
    // already be true during the fade.
    EXPECT_TRUE(box.Until([] { return Mix_PlayingMusic() && Mix_FadingMusic() != MIX_FADING_OUT; }));
    EXPECT_EQ(box.sound->Music(), "town");
    // The -1 only asks for the volume. Half of 128 is 64.
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);

    // The two pauses are kept apart: lifting the one for everything must not lift the one for
    // music.
    box.sound->PauseMusic(true);
    box.sound->PauseAll(true);
    box.sound->PauseAll(false);
    EXPECT_TRUE(Mix_PausedMusic());

    // It goes on where it was left, and is quieter for a while.
    box.sound->PauseMusic(false);
    box.sound->PlayMusic("long", 1, 0);
    EXPECT_TRUE(box.Until([] { return Mix_GetMusicPosition(nullptr) > 1; }));
    box.sound->PlayMusic("town", 1, 0);
    // "town" was heard only for a moment, so it goes on near its start, while "long" returns to
    // the second it had already passed.
    EXPECT_LT(Mix_GetMusicPosition(nullptr), 0.2);
    box.sound->PlayMusic("long", 1, 0);
    EXPECT_GE(Mix_GetMusicPosition(nullptr), 1);
    EXPECT_NEAR(box.sound->MusicLeft(), 30 - Mix_GetMusicPosition(nullptr), 0.2);
    box.sound->Duck(6, 0.3f);
    // The volume sinks from 128 to about half, at most 65, and comes back by itself.
    EXPECT_TRUE(box.Until([] { return Mix_VolumeMusic(-1) <= MIX_MAX_VOLUME / 2 + 1; }));
    EXPECT_TRUE(box.Until([] { return Mix_VolumeMusic(-1) == MIX_MAX_VOLUME; }));

    // One that plays once is over at its end.
    box.files["end"] = Wave(0.1);
    box.sound->PlayMusic("end", 1, 0, false);
    // With the loop turned off, the name is cleared at the end, so an empty Music() means that
    // nothing is playing.
    EXPECT_TRUE(box.Until([&] { return box.sound->Music().empty(); }));

    // A missing one leaves silence, and the next one still plays.
    box.sound->PlayMusic("missing", 1, 0.1f);
    box.frame.Step(0.01);
    EXPECT_FALSE(Mix_PlayingMusic());
    box.sound->PlayMusic("long", 1, 0.1f);
    EXPECT_TRUE(Mix_PlayingMusic());
    box.sound->StopMusic(0);
    // Without a fade the music stops inside the call, so no frame is needed.
    EXPECT_FALSE(Mix_PlayingMusic());
}

TEST(Sound, ManyTogetherStayBelowFullScale)
{
    Jukebox box;
    // Written on the mixer's audio thread and read by the test, hence atomic.
    std::atomic<float> loudest = 0;
    const auto listen = [](void* result, Uint8* stream, int bytes) {
        auto& heard = *static_cast<std::atomic<float>*>(result);
        for (const float sample : std::span(reinterpret_cast<float*>(stream), size_t(bytes) / sizeof(float)))
            heard = std::max(heard.load(), std::abs(sample));
    };
    Mix_SetPostMix(listen, &loudest);
    for (const char* name : {"a", "b", "c"}) {
        // 16000 of 32768 is about 0.49, so three at once would add up to 1.46, well over full
        // scale.
        box.files[name] = Wave(0.2, 16000); // each is half as loud as it can be
        box.sound->Play(name);
    }
    // One sound alone reaches only 0.49, so passing 0.8 proves that several were really mixed.
    // Otherwise the upper bound could hold just because they played one after the other.
    EXPECT_TRUE(box.Until([&] { return loudest > 0.8f; }));
    EXPECT_LE(loudest, 0.89f); // -1 dB
    // loudest is destroyed before box, so the mixer must let go of its address first.
    Mix_SetPostMix(nullptr, nullptr);
}
