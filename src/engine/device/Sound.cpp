/*
 * Plays effects and one piece of music through SDL_mixer; effects are decoded on first use and
 * kept for a while. Play starts an effect on a free channel and lists it in m_playing, and Step
 * drops the entries whose channel has ended, with their completions. PlayMusic fades out the old
 * track and leaves the new one in m_music and m_nextFade until StartNext finds the mixer idle. An
 * effect's loudness is the product of its own volume, the overall one and the pause gain, so a
 * change of these is applied again to all that plays. Without a card m_card stays false and
 * nothing is ever listed as playing.
 */
#include "engine/device/Sound.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/Frame.h"

#include <SDL_mixer.h>

#include <limits>

namespace fernhill::engine {

namespace {

// The device is opened with no change of format allowed, so decoded sounds have this one too and
// their size gives their length: 768,000 bytes are 2 seconds.
constexpr int Rate = 48000, Speakers = 2, BytesPerSecond = Rate * Speakers * int(sizeof(float)); // as the content
constexpr int Buffer = 1024;                                                                     // samples: 21 ms
constexpr double KeptUnheard = 120;       // seconds after which a decoded sound is freed
constexpr Uint32 Large = 4 * 1024 * 1024; // bytes: such a sound is freed at once
constexpr int Channels = 32;
constexpr size_t PlayedLimit = 1000;

int Milliseconds(float seconds)
{
    return int(std::max(0.0f, seconds) * 1000);
}
// Only the speaker away from the sound gets quieter: for a side of 0.5 the left one gets
// Panning(-0.5) = 128 and the right one 255.
Uint8 Panning(float side)
{
    return Uint8(std::lround(255 * std::clamp(1 + side, 0.0f, 1.0f)));
}
// The clamp matters below zero too, where SDL_mixer takes a volume of -1 as a question and changes
// nothing.
int MixerVolume(float volume)
{
    return int(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

// A soft limiter: where many sounds add up, the peaks are compressed instead of clipped, which would crackle.
void SoftenPeaks(int, void* stream, int bytes, void*)
{
    // Up to 0.65 a sample stays as it is, and above that it nears 0.88 without passing it: 1.0 is
    // 0.35 above and becomes 0.65 + 0.23 * tanh(0.35 / 0.23), about 0.86. The mixer calls this on
    // its audio thread, so it must not touch the members of MixerSound.
    constexpr float Straight = 0.65f, Highest = 0.88f, Bend = Highest - Straight;
    for (float& sample : std::span(static_cast<float*>(stream), size_t(bytes) / sizeof(float))) {
        if (const float above = std::abs(sample) - Straight; above > 0)
            sample = std::copysign(Straight + Bend * std::tanh(above / Bend), sample);
    }
}

class MixerSound final : public Sound {
public:
    explicit MixerSound(bool silent)
    {
        if (silent)
            return;
        m_card = Mix_OpenAudioDevice(Rate, AUDIO_F32SYS, Speakers, Buffer, nullptr, 0) == 0;
        if (!m_card) {
            Log::Info("Sound", std::string("Playing without sound: ") + Mix_GetError());
            return;
        }
        Mix_Init(MIX_INIT_OGG);
        Mix_AllocateChannels(Channels);
        Mix_RegisterEffect(MIX_CHANNEL_POST, &SoftenPeaks, nullptr, nullptr);
        m_step = Frame::Current().On(Stage::Motion, Callback<>(this, &MixerSound::Step));
    }

    ~MixerSound() override
    {
        if (!m_card)
            return;
        // Tracks and chunks must be freed before the mixer closes, and nothing may play from them
        // by then; the members' own destructors would come too late.
        Mix_HaltMusic();
        Mix_HaltChannel(-1);
        m_track.reset();
        m_sounds.clear();
        Mix_CloseAudio();
    }

    void SetSource(Source source) override { m_source = std::move(source); }

    // Returns 0 when there is no card, the sound is missing or unreadable, the channels are all
    // busy or the mixer refuses. A playing sound is not cut off for a new one.
    int Play(std::string_view name, float volume, bool loops, Completion done, float side) override
    {
        Note(name);
        Decoded* const sound = m_card ? Decode(name) : nullptr;
        const int channel = sound && sound->chunk ? Mix_GroupAvailable(-1) : -1;
        if (channel < 0)
            return 0;    // `done` runs at the end of the frame
        Forget(channel); // the last sound there ended within this frame
        Mix_Volume(channel, MixerVolume(volume * m_soundVolume * m_gain));
        Mix_SetPanning(channel, Panning(-side), Panning(side));
        if (Mix_PlayChannel(channel, sound->chunk.get(), loops ? -1 : 0) < 0)
            return 0;
        if (m_paused)
            Mix_Pause(channel);
        m_playing.push_back({++m_lastHandle, channel, sound, volume, loops,
                             double(sound->chunk->alen) / BytesPerSecond + 1, std::move(done)});
        return m_lastHandle;
    }

    // An unknown handle, 0 among them, is ignored. With a fade the entry stays listed until Step
    // finds the channel silent, so the completion waits for the end of the fade. In a pause a fade
    // would stand still, so the sound is cut at once.
    void Stop(int handle, float fadeSeconds) override
    {
        const auto found = std::ranges::find(m_playing, handle, &Playing::handle);
        if (found == m_playing.end())
            return;
        if (fadeSeconds > 0 && !m_paused) {
            Mix_FadeOutChannel(found->channel, Milliseconds(fadeSeconds));
            return;
        }
        const int channel = found->channel;
        Mix_HaltChannel(channel);
        Forget(channel);
    }

    void StopAll(std::string_view name, float fadeSeconds) override
    {
        const auto found = m_sounds.find(name);
        for (size_t i = m_playing.size(); found != m_sounds.end() && i-- > 0;) {
            if (m_playing[i].sound == &found->second)
                Stop(m_playing[i].handle, fadeSeconds);
        }
    }

    void PlayMusic(std::string_view name, float volume, float fadeSeconds, bool loops) override
    {
        Note(name);
        m_trackVolume = volume;
        // The same music just goes on with the new volume; the fade and the loop setting of this
        // call are not used.
        if (name == m_music)
            return ApplyMusicVolume();
        EndTrack(fadeSeconds);
        // EndTrack has to run before this, because it files the old track's position under the old
        // name.
        m_music = name;
        m_musicLoops = loops;
        m_nextFade = fadeSeconds;
        StartNext();
    }

    void StopMusic(float fadeSeconds) override
    {
        EndTrack(fadeSeconds);
        m_music.clear();
        m_nextFade.reset();
    }

    void PauseMusic(bool paused) override
    {
        m_musicPaused = paused;
        ApplyMusicPause();
    }

    // A second ducking by the same decibels restarts the time instead of adding an entry;
    // different ones run side by side, and StepMusic takes the deepest.
    void Duck(float decibels, float seconds) override
    {
        std::erase_if(m_duckings, [=](const Ducking& other) { return other.decibels == decibels; });
        m_duckings.push_back({decibels, seconds});
    }

    const std::string& Music() const override { return m_music; }

    double MusicLeft() const override
    {
        if (!m_card || m_nextFade || !Mix_PlayingMusic())
            return std::numeric_limits<double>::infinity();
        return Mix_MusicDuration(m_track.get()) - Mix_GetMusicPosition(m_track.get());
    }

    void SetSoundVolume(float volume) override
    {
        m_soundVolume = volume;
        for (const Playing& playing : m_playing)
            Mix_Volume(playing.channel, MixerVolume(playing.volume * volume * m_gain));
    }

    void PauseAll(bool paused, float fadeSeconds) override
    {
        // Without a card no Step would finish the fade, so the change is made at once.
        const bool fades = m_card && fadeSeconds > 0;
        m_gainSpeed = fades ? (paused ? -1 : 1) / fadeSeconds : 0;
        if (!fades)
            SetGain(paused ? 0 : 1);
        // On the way out of a pause the channels must run before the gain rises; on the way in,
        // StepPauseFade pauses them when the gain has reached 0.
        if (!fades || !paused)
            SetPaused(paused);
    }

    std::vector<std::string> TakePlayed() override { return std::exchange(m_played, {}); }

private:
    struct FreeMixer {
        void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
        void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
    };

    // An entry is also kept for a sound that can't be read, so the decoding and its error message
    // come once. Playing points at these entries, which a std::map never moves.
    struct Decoded {
        std::unique_ptr<Mix_Chunk, FreeMixer> chunk; // null: can't be read
        double lastHeard = 0;                        // by m_time
    };

    struct Playing {
        int handle, channel;
        Decoded* sound;
        float volume;
        bool loops;
        double secondsLeft; // a card that hangs must not keep the completion
        Completion done;
    };

    struct Ducking {
        float decibels;
        double secondsLeft;
    };

    void Note(std::string_view name)
    {
        if (m_played.size() == PlayedLimit)
            m_played.erase(m_played.begin());
        m_played.emplace_back(name);
    }

    std::string Read(std::string_view name) const
    {
        std::string bytes = m_source ? m_source(name) : std::string();
        if (bytes.empty())
            Log::Once(LogLevel::Warning, "Sound", "There is no sound named " + std::string(name));
        return bytes;
    }

    Decoded* Decode(std::string_view name)
    {
        if (const auto found = m_sounds.find(name); found != m_sounds.end())
            return &found->second;
        const std::string bytes = Read(name);
        if (bytes.empty())
            return nullptr; // its bundle may still come
        Mix_Chunk* const chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
        if (!chunk)
            Log::Error("Sound", "Can't read the sound " + std::string(name) + ": " + Mix_GetError());
        Decoded& sound = m_sounds[std::string(name)];
        sound.chunk.reset(chunk);
        return &sound;
    }

    void FreeUnheard()
    {
        // What plays now counts as heard now, so its entry can't be erased under it.
        for (const Playing& playing : m_playing)
            playing.sound->lastHeard = m_time;
        std::erase_if(m_sounds, [this](const auto& entry) {
            const Mix_Chunk* const chunk = entry.second.chunk.get();
            // A large sound last heard at 10 goes once m_time is past 11, a small one once it is
            // past 130. Entries without a chunk stay.
            return chunk && entry.second.lastHeard < m_time - (chunk->alen > Large ? 1 : KeptUnheard);
        });
    }

    // The channel is free; a completion that is dropped with its entry runs at the end of the frame.
    void Forget(int channel)
    {
        const auto found = std::ranges::find(m_playing, channel, &Playing::channel);
        if (found != m_playing.end())
            m_playing.erase(found);
    }

    void EndTrack(float fadeSeconds)
    {
        if (!m_card || !Mix_PlayingMusic())
            return;
        // Remembers where a looping track was left, or 0 when at most 2 seconds remain. A track
        // already fading out is passed over: its place was stored when the fade began, and m_music
        // may no longer name it.
        if (m_musicLoops && Mix_FadingMusic() != MIX_FADING_OUT)
            m_leftAt[m_music] = MusicLeft() > 2 ? Mix_GetMusicPosition(m_track.get()) : 0;
        if (Mix_PausedMusic() || fadeSeconds <= 0)
            Mix_HaltMusic(); // a paused track would never come to the end of its fade
        else
            Mix_FadeOutMusic(Milliseconds(fadeSeconds));
    }

    // SDL_mixer plays one track at a time, so the next one waits until the last has faded out.
    void StartNext()
    {
        if (!m_card || !m_nextFade || Mix_PlayingMusic())
            return;
        // Clearing m_nextFade first means that music which can't be loaded is tried once, not in
        // each frame.
        const float fade = *std::exchange(m_nextFade, std::nullopt);
        // The old track reads from m_trackBytes, so it must be freed before they are replaced.
        m_track.reset();
        m_trackBytes = Read(m_music);
        if (m_trackBytes.empty())
            return;
        m_track.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(m_trackBytes.data(), int(m_trackBytes.size())), 1));
        ApplyMusicVolume();
        const double start = m_musicLoops ? std::max(0.0, m_leftAt[m_music]) : 0;
        if (!m_track || Mix_FadeInMusicPos(m_track.get(), m_musicLoops ? -1 : 1, Milliseconds(fade), start) != 0)
            Log::Error("Sound", "Can't play the music " + m_music + ": " + Mix_GetError());
        // A newly started track would play even in a pause, so the pause is applied again.
        ApplyMusicPause();
    }

    void ApplyMusicPause()
    {
        if (m_card)
            m_paused || m_musicPaused ? Mix_PauseMusic() : Mix_ResumeMusic();
    }

    void ApplyMusicVolume()
    {
        // Decibels become a factor: 6 give about 0.5, and 20 give 0.1.
        if (m_card)
            Mix_VolumeMusic(MixerVolume(m_trackVolume * m_gain * std::pow(10.0f, -m_ducked / 20)));
    }

    void StepMusic(double delta)
    {
        // With the name gone, Music() is empty and PlayMusic can start the same piece again.
        if (m_card && !m_musicLoops && m_track && !m_nextFade && !Mix_PlayingMusic())
            m_music.clear(); // it is over
        StartNext();

        constexpr float Down = 60, Up = 12; // dB a second
        float wanted = 0;
        for (Ducking& ducking : m_duckings) {
            wanted = std::max(wanted, ducking.decibels);
            ducking.secondsLeft -= delta;
        }
        std::erase_if(m_duckings, [](const Ducking& ducking) { return ducking.secondsLeft <= 0; });
        if (wanted == m_ducked)
            return;
        // A ducking of 12 dB is reached in 0.2 seconds and given back in one.
        m_ducked = std::clamp(wanted, m_ducked - Up * float(delta), m_ducked + Down * float(delta));
        ApplyMusicVolume();
    }

    void SetPaused(bool paused)
    {
        m_paused = paused;
        if (m_card)
            paused ? Mix_Pause(-1) : Mix_Resume(-1);
        ApplyMusicPause();
    }

    void SetGain(float gain)
    {
        // The clamp lands exactly on 0 or 1, which StepPauseFade compares with to end the fade.
        m_gain = std::clamp(gain, 0.0f, 1.0f);
        SetSoundVolume(m_soundVolume);
        ApplyMusicVolume();
    }

    void StepPauseFade(double delta)
    {
        if (m_gainSpeed == 0)
            return;
        SetGain(m_gain + m_gainSpeed * float(delta));
        if (m_gain == (m_gainSpeed < 0 ? 0 : 1))
            SetPaused(std::exchange(m_gainSpeed, 0) < 0);
    }

    void Step()
    {
        const double delta = Frame::Current().Time().UnscaledDelta();
        StepMusic(delta);
        StepPauseFade(delta);
        // m_time stands still in a pause, so no sound grows old and no time limit runs out
        // meanwhile.
        if (m_paused)
            return;
        m_time += delta;
        FreeUnheard();
        for (size_t i = m_playing.size(); i-- > 0;) {
            Playing& playing = m_playing[i];
            playing.secondsLeft -= playing.loops ? 0 : delta;
            if (Mix_Playing(playing.channel) && playing.secondsLeft > 0)
                continue;
            Mix_HaltChannel(playing.channel);
            m_playing.erase(m_playing.begin() + long(i));
        }
    }

    bool m_card = false, m_paused = false, m_musicPaused = false;
    float m_soundVolume = 1, m_trackVolume = 1;
    float m_gain = 1, m_gainSpeed = 0; // the fade into and out of a pause; the speed is per second
    Source m_source;
    double m_time = 0;
    std::map<std::string, Decoded, std::less<>> m_sounds;
    std::vector<Playing> m_playing;
    int m_lastHandle = 0;

    std::string m_music;
    bool m_musicLoops = true;
    std::map<std::string, double> m_leftAt; // seconds
    std::vector<Ducking> m_duckings;
    float m_ducked = 0;              // decibels, on the way to the deepest of them
    std::optional<float> m_nextFade; // the music named above is still to start
    std::string m_trackBytes;        // read while it plays
    std::unique_ptr<Mix_Music, FreeMixer> m_track;

    std::vector<std::string> m_played;
    Subscription m_step;
};

} // namespace

std::unique_ptr<Sound> Sound::Open(bool silent)
{
    return std::make_unique<MixerSound>(silent);
}

} // namespace fernhill::engine
