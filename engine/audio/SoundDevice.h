#pragma once
#include <memory>

#include "engine/audio/SoundClip.h"

namespace engine {

// Plays the sounds of all voices. There is none on a machine without sound and in a game without window; voices then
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
    // Plays a clip. A long one begins `from` seconds after its start, a short one always at its start. Null when the
    // device cannot play another clip at the same time.
    virtual std::unique_ptr<Channel> Start(const std::shared_ptr<SoundClip>& clip, bool loop, float volume,
                                           double from) = 0;

    static inline SoundDevice* present = nullptr;  // the device in use; null without one
};

}  // namespace engine
