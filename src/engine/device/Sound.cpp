#include "engine/device/Sound.h"

#include "engine/base/Frame.h"
#include "engine/base/Log.h"

#include <SDL_mixer.h>

namespace fernhill::engine {

namespace {

constexpr int Rate = 22050, BytesPerSecond = Rate * int(sizeof(float)); // one speaker: the content's own format
constexpr int Channels = 32;
constexpr size_t PlayedLimit = 1000;

int Milliseconds(float seconds)
{
    return int(std::max(0.0f, seconds) * 1000);
}
int MixerVolume(float volume)
{
    return int(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

// A soft limiter: where many sounds add up, the peaks are compressed instead of clipped, which would crackle.
void SoftenPeaks(int, void* stream, int bytes, void*)
{
    constexpr float Straight = 0.8f, Bend = 1 - Straight;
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
        m_card = Mix_OpenAudioDevice(Rate, AUDIO_F32SYS, 1, 512, nullptr, 0) == 0;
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
        Mix_HaltMusic();
        Mix_HaltChannel(-1);
        m_track.reset();
        m_chunks.clear();
        Mix_CloseAudio();
    }

    void SetSource(Source source) override { m_source = std::move(source); }

    int Play(std::string_view name, float volume, bool loops, Completion done) override
    {
        Note(name);
        Mix_Chunk* const chunk = m_card ? Chunk(name) : nullptr;
        const int channel = chunk ? Mix_GroupAvailable(-1) : -1;
        if (channel < 0)
            return 0;    // `done` runs at the end of the frame
        Forget(channel); // the last sound there ended within this frame
        Mix_Volume(channel, MixerVolume(volume * m_soundVolume * m_gain));
        if (Mix_PlayChannel(channel, chunk, loops ? -1 : 0) < 0)
            return 0;
        if (m_paused)
            Mix_Pause(channel);
        m_playing.push_back(
            {++m_lastHandle, channel, chunk, volume, loops, double(chunk->alen) / BytesPerSecond + 1, std::move(done)});
        return m_lastHandle;
    }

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
        const auto found = m_chunks.find(name);
        for (size_t i = m_playing.size(); found != m_chunks.end() && i-- > 0;) {
            if (m_playing[i].chunk == found->second.get())
                Stop(m_playing[i].handle, fadeSeconds);
        }
    }

    void PlayMusic(std::string_view name, float volume, float fadeSeconds) override
    {
        Note(name);
        m_trackVolume = volume;
        if (name == m_music)
            return ApplyMusicVolume();
        m_music = name;
        m_nextFade = fadeSeconds;
        EndTrack(fadeSeconds);
        StartNext();
    }

    void StopMusic(float fadeSeconds) override
    {
        m_music.clear();
        m_nextFade.reset();
        EndTrack(fadeSeconds);
    }

    void PauseMusic(bool paused) override
    {
        m_musicPaused = paused;
        ApplyMusicPause();
    }

    const std::string& Music() const override { return m_music; }

    void SetSoundVolume(float volume) override
    {
        m_soundVolume = volume;
        for (const Playing& playing : m_playing)
            Mix_Volume(playing.channel, MixerVolume(playing.volume * volume * m_gain));
    }

    void PauseAll(bool paused, float fadeSeconds) override
    {
        const bool fades = m_card && fadeSeconds > 0;
        m_gainSpeed = fades ? (paused ? -1 : 1) / fadeSeconds : 0;
        if (!fades)
            SetGain(paused ? 0 : 1);
        if (!fades || !paused)
            SetPaused(paused);
    }

    std::vector<std::string> TakePlayed() override { return std::exchange(m_played, {}); }

private:
    struct Playing {
        int handle, channel;
        const Mix_Chunk* chunk;
        float volume;
        bool loops;
        double secondsLeft; // a card that hangs must not keep the completion
        Completion done;
    };

    struct FreeMixer {
        void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
        void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
    };

    void Note(std::string_view name)
    {
        if (m_played.size() == PlayedLimit)
            m_played.erase(m_played.begin());
        m_played.emplace_back(name);
    }

    std::span<const std::byte> Bytes(std::string_view name) const
    {
        const std::span<const std::byte> bytes = m_source ? m_source(name) : std::span<const std::byte>();
        if (bytes.empty())
            Log::Once(LogLevel::Warning, "Sound", "There is no sound named " + std::string(name));
        return bytes;
    }

    Mix_Chunk* Chunk(std::string_view name)
    {
        if (const auto found = m_chunks.find(name); found != m_chunks.end())
            return found->second.get();
        const std::span<const std::byte> bytes = Bytes(name);
        if (bytes.empty())
            return nullptr; // its bundle may still come
        Mix_Chunk* const chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
        if (!chunk)
            Log::Error("Sound", "Can't read the sound " + std::string(name) + ": " + Mix_GetError());
        m_chunks.emplace(name, chunk);
        return chunk;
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
        const float fade = *std::exchange(m_nextFade, std::nullopt);
        m_track.reset();
        const std::span<const std::byte> bytes = Bytes(m_music);
        m_trackBytes.assign(bytes.begin(), bytes.end()); // it is read while it plays, and its bundle may go
        if (m_trackBytes.empty())
            return;
        m_track.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(m_trackBytes.data(), int(m_trackBytes.size())), 1));
        ApplyMusicVolume();
        if (!m_track || Mix_FadeInMusic(m_track.get(), -1, Milliseconds(fade)) != 0)
            Log::Error("Sound", "Can't play the music " + m_music + ": " + Mix_GetError());
        ApplyMusicPause();
    }

    void ApplyMusicPause()
    {
        if (m_card)
            m_paused || m_musicPaused ? Mix_PauseMusic() : Mix_ResumeMusic();
    }

    void ApplyMusicVolume()
    {
        if (m_card)
            Mix_VolumeMusic(MixerVolume(m_trackVolume * m_gain));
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
        StartNext();
        StepPauseFade(delta);
        if (m_paused)
            return;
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
    std::map<std::string, std::unique_ptr<Mix_Chunk, FreeMixer>, std::less<>> m_chunks; // null: can't be read
    std::vector<Playing> m_playing;
    int m_lastHandle = 0;

    std::string m_music;
    std::optional<float> m_nextFade; // the music named above is still to start
    std::vector<std::byte> m_trackBytes;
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
