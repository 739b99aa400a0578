#include "engine/desktop/SdlSound.h"

#include <fcntl.h>
#include <SDL.h>
#include <SDL_mixer.h>
#include <unistd.h>

#include "engine/audio/SoundDevice.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

constexpr int SamplesASecond = 32000;  // the same as in the game's own sounds, so that none needs to be converted
constexpr int Channels = 64;
constexpr double LongClip = 10;    // clips with more seconds are played as Music
constexpr double Together = 0.05;  // seconds; copies of a sound that begin closer together are heard as one
constexpr double Crowded = 0.2;    // seconds; copies that begin closer together share their loudness

std::atomic<bool> isSilenced = false;

int Loudness(float volume) { return int(volume * MIX_MAX_VOLUME); }

SDL_RWops* Open(const SoundClip& clip) { return SDL_RWFromConstMem(clip.bytes.data(), int(clip.bytes.size())); }

// A short sound, unpacked as a whole when it is first played.
class Effect : public SoundDevice::Channel {
public:
    static std::unique_ptr<Channel> Start(const SoundClip& clip, bool loop, float volume)
    {
        if (!clip.prepared) {
            clip.prepared.reset(Mix_LoadWAV_RW(Open(clip), 1), Mix_FreeChunk);
        }
        auto* chunk = static_cast<Mix_Chunk*>(clip.prepared.get());
        int channel = chunk ? Mix_GroupAvailable(-1) : -1;
        if (channel < 0) return nullptr;
        // Many copies of a sound at a time, such as those of 100 gems, would be loud and distorted, and leave no
        // channel for other sounds. So copies that begin together are one, and those that soon follow are softer. Later
        // ones are not, or a player who merges or taps quickly would hear less and less.
        int copies = 1;
        for (int other = 0; other < Channels && !loop; other++) {
            if (!Mix_Playing(other) || Mix_GetChunk(other) != chunk) continue;
            const double age = Time::RealTime() - begun[other];
            if (age < Together) return nullptr;
            if (age < Crowded) copies++;
        }
        Mix_UnregisterAllEffects(channel);  // FadeAway may be left from the last sound of this channel
        const float share = 1 / std::sqrt(float(copies));
        Mix_Volume(channel, Loudness(volume * share));
        if (Mix_PlayChannel(channel, chunk, loop ? -1 : 0) < 0) return nullptr;
        return std::unique_ptr<Channel>(new Effect(clip.prepared, channel, share));
    }
    ~Effect() override
    {
        if (!OwnsChannel()) return;
        isSilent[channel] = false;
        Mix_RegisterEffect(channel, FadeAway, nullptr, nullptr);
        Mix_ExpireChannel(channel, 100);  // ends the sound after 100 ms, when it has faded out
    }
    void SetVolume(float volume) override
    {
        if (OwnsChannel()) Mix_Volume(channel, Loudness(volume * share));
    }

private:
    Effect(std::shared_ptr<void> chunk, int channel, float share)
        : chunk(std::move(chunk)), channel(channel), serial(++latest[channel]), share(share)
    {
        begun[channel] = Time::RealTime();
    }

    bool OwnsChannel() const { return SoundDevice::present && latest[channel] == serial; }

    // A sound that is cut off makes a click. So it fades out within the next audio buffer.
    static void FadeAway(int channel, void* piece, int bytes, void*)
    {
        auto* samples = static_cast<int16_t*>(piece);
        const int count = bytes / int(sizeof(int16_t));
        for (int i = 0; i < count; i++) samples[i] = isSilent[channel] ? 0 : int16_t(samples[i] * (count - i) / count);
        isSilent[channel] = true;
    }

    // The serial number of the latest Effect on each channel. A channel whose sound has ended is used again, so an
    // Effect checks whether the channel is still its own.
    static inline int latest[Channels];
    static inline std::atomic<bool> isSilent[Channels];
    static inline double begun[Channels];  // when the latest Effect on each channel began, in real time

    const std::shared_ptr<void> chunk;
    const int channel, serial;
    const float share;
};

// A long sound, unpacked while it plays. The device can play only one at a time, so a new one ends the one before.
class Music : public SoundDevice::Channel {
public:
    Music(std::shared_ptr<SoundClip> clip, bool loop, float volume)
        : clip(std::move(clip)), music(Mix_LoadMUS_RW(Open(*this->clip), 1))
    {
        if (!music) return;
        present = this;
        SetVolume(volume);
        Mix_PlayMusic(music, loop ? -1 : 1);
    }
    ~Music() override
    {
        Mix_FreeMusic(music);
        if (present == this) present = nullptr;
    }
    void SetVolume(float volume) override
    {
        if (present == this) Mix_VolumeMusic(Loudness(volume));
    }

private:
    static inline Music* present = nullptr;

    const std::shared_ptr<SoundClip> clip;
    Mix_Music* const music;
};

class SdlSound : public SoundDevice {
    std::unique_ptr<Channel> Start(const std::shared_ptr<SoundClip>& clip, bool loop, float volume) override
    {
        if (clip->seconds > LongClip) return std::make_unique<Music>(clip, loop, volume);
        return Effect::Start(*clip, loop, volume);
    }
};

}  // namespace

void OpenSound()
{
    static SdlSound device;
    // Without a device, the sound libraries print many lines to the terminal. They are hidden, and the log gets one
    // line.
    int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    int failed = Mix_OpenAudio(SamplesASecond, AUDIO_S16SYS, 2, 1024);
    dup2(terminal, STDERR_FILENO);
    close(terminal);
    close(nowhere);
    if (failed) {
        Log::Warning(std::string("There is no sound device, the game plays in silence: ") + Mix_GetError());
        return;
    }
    Mix_AllocateChannels(Channels);
    Mix_SetPostMix(
        [](void*, uint8_t* piece, int bytes) {
            if (isSilenced) std::memset(piece, 0, size_t(bytes));
        },
        nullptr);
    SoundDevice::present = &device;
}

void CloseSound()
{
    if (!SoundDevice::present) return;
    SoundDevice::present = nullptr;
    Mix_CloseAudio();
}

void SilenceSound(bool on) { isSilenced = on; }

}  // namespace engine
