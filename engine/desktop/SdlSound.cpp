#include "engine/desktop/SdlSound.h"

#include <fcntl.h>
#include <SDL.h>
#include <SDL_mixer.h>
#include <unistd.h>

#include "engine/audio/SoundDevice.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

constexpr int Channels = 64;
int latest[Channels];  // which play a channel serves now: one that has ended is handed out again

class SdlChannel : public SoundDevice::Channel {
public:
    SdlChannel(std::shared_ptr<void> sound, int number)
        : sound(std::move(sound)), number(number), play(++latest[number])
    {
    }
    ~SdlChannel() override
    {
        if (Mine()) Mix_HaltChannel(number);
    }
    void SetVolume(float volume) override
    {
        if (Mine()) Mix_Volume(number, int(volume * MIX_MAX_VOLUME));
    }

private:
    bool Mine() const { return latest[number] == play; }

    const std::shared_ptr<void> sound;
    const int number, play;
};

class SdlSound : public SoundDevice {
public:
    std::unique_ptr<Channel> Start(const std::shared_ptr<SoundClip>& clip, bool loop, float volume) override
    {
        if (!clip->prepared) {
            SDL_RWops* bytes = SDL_RWFromConstMem(clip->wave.data(), int(clip->wave.size()));
            Mix_Chunk* chunk = Mix_LoadWAV_RW(bytes, 1);
            if (!chunk) {
                Log::Warning("The sound \"" + clip->name + "\" cannot be played: " + Mix_GetError());
                return nullptr;
            }
            clip->prepared.reset(chunk, [](Mix_Chunk* old) {
                if (SoundDevice::present) Mix_FreeChunk(old);
            });
        }
        int number = Mix_GroupAvailable(-1);
        if (number < 0) return nullptr;
        Mix_Volume(number, int(volume * MIX_MAX_VOLUME));
        if (Mix_PlayChannel(number, static_cast<Mix_Chunk*>(clip->prepared.get()), loop ? -1 : 0) < 0) return nullptr;
        return std::make_unique<SdlChannel>(clip->prepared, number);
    }
};

}  // namespace

void OpenSound()
{
    static SdlSound device;
    // Sound libraries complain to the terminal at length; the log says it in one line.
    int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    int failed = Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024);
    dup2(terminal, STDERR_FILENO);
    close(terminal);
    close(nowhere);
    if (failed) {
        Log::Warning(std::string("There is no sound device, the game plays in silence: ") + Mix_GetError());
        return;
    }
    Mix_AllocateChannels(Channels);
    SoundDevice::present = &device;
}

void CloseSound()
{
    if (!SoundDevice::present) return;
    SoundDevice::present = nullptr;
    Mix_CloseAudio();
}

}  // namespace engine
