#pragma once
#include <memory>

#include "engine/audio/SoundClip.h"

namespace engine {

// What makes voices heard. A machine without one, like a game without window, plays in silence: voices keep the time by
// themselves.
class SoundDevice {
public:
    virtual ~SoundDevice() = default;

    // A clip that is being played. It falls silent with this object.
    class Channel {
    public:
        virtual ~Channel() = default;
        virtual void SetVolume(float volume) = 0;
    };
    // A long clip can begin at any of its seconds. Null when the device can play no more at once.
    virtual std::unique_ptr<Channel> Start(const std::shared_ptr<SoundClip>& clip, bool loop, float volume,
                                           double from) = 0;

    static inline SoundDevice* present = nullptr;
};

}  // namespace engine
