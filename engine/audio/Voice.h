#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/SoundClip.h"
#include "engine/audio/SoundDevice.h"

namespace engine {

// One place that sounds come from: a clip that it holds and plays, once or in a loop, and any number of others played
// once over it. Volume and mute hold for all of them. Sounds keep to real time.
class Voice : public Owner {
public:
    Voice();
    ~Voice() override;

    std::shared_ptr<SoundClip> Clip() const { return clip; }
    void SetClip(std::shared_ptr<SoundClip> next);  // another clip ends the one that played
    bool loop = false;                              // from the next Play on

    float Volume() const { return volume; }
    void SetVolume(float part);  // 0 to 1
    bool Mute() const { return mute; }
    void SetMute(bool on);

    void Play(double from = 0);  // the clip it holds, from that second on
    void PlayOnce(const std::shared_ptr<SoundClip>& other);
    void Stop();
    bool Playing() const;

    static void StopAll();

    // What could be heard so far in a game without sound device, by name, in the order in which it began.
    static const std::vector<std::string>& Heard();

private:
    struct Sounding {
        std::shared_ptr<SoundClip> clip;
        double end;  // in real time
        bool held;   // the voice's own clip
        bool heard;
        std::unique_ptr<SoundDevice::Channel> channel;
    };
    void Start(const std::shared_ptr<SoundClip>& what, bool held, double from);
    void StopHeld();
    void Follow();  // volume and mute

    std::shared_ptr<SoundClip> clip;
    float volume = 1;
    bool mute = false;
    std::vector<Sounding> soundings;
};

}  // namespace engine
