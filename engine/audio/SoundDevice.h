#pragma once
#include <memory>

#include "engine/audio/SoundClip.h"

namespace engine {

// Plays the sounds of all voices. A machine without sound and a game without window have no SoundDevice; voices then
// play in silence, but still know when each sound ends.
class SoundDevice {
public:
    virtual ~SoundDevice() = default;

    // A clip that is being played. Destroying this object stops the clip.
    class Channel {
    public:
        virtual ~Channel() = default;
        virtual void SetVolume(float volume) = 0;
    };
    // Null if the device plays too many clips already, or has just begun to play the same one.
    virtual std::unique_ptr<Channel> Start(const std::shared_ptr<SoundClip>& clip, bool loop, float volume) = 0;

    static inline SoundDevice* present = nullptr;  // the device in use; null without one
};

}  // namespace engine
