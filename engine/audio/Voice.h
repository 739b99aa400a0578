#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/SoundClip.h"
#include "engine/audio/SoundDevice.h"

namespace engine {

// A source of sounds. It plays a clip of its own, once or in a loop, and any number of other clips once at the same
// time. Volume and mute apply to all of them. Sounds follow real time, not game time.
class Voice : public Owner {
public:
    Voice();
    ~Voice() override;

    std::shared_ptr<SoundClip> Clip() const { return clip; }
    void SetClip(std::shared_ptr<SoundClip> next);  // stops the old clip, unless it is the same
    bool loop = false;                              // applies from the next Play on

    float Volume() const { return volume; }
    void SetVolume(float part);  // 0 to 1
    bool Mute() const { return mute; }
    void SetMute(bool on);

    void Play();  // plays the voice's own clip
    void PlayOnce(const std::shared_ptr<SoundClip>& other);
    void Stop();
    bool Playing() const;

    static void StopAll();

    // For tests, in a game without sound device: the names of the clips that a device would have made audible so far,
    // in the order in which they became audible.
    static const std::vector<std::string>& Heard();

private:
    struct Sounding {
        std::shared_ptr<SoundClip> clip;
        double end;  // in real time
        bool own;    // this is the voice's own clip
        bool heard;  // the clip is already in the list that Heard() returns
        std::unique_ptr<SoundDevice::Channel> channel;
    };
    void Start(const std::shared_ptr<SoundClip>& what, bool own);
    void StopOwn();      // stops the voice's own clip
    void ApplyVolume();  // applies volume and mute to all clips that are playing, and updates Heard()

    std::shared_ptr<SoundClip> clip;
    float volume = 1;
    bool mute = false;
    std::vector<Sounding> soundings;
};

}  // namespace engine
