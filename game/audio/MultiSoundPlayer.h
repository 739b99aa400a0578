#pragma once
#include <array>
#include <memory>

#include "engine/audio/Voice.h"

// The sound of work that many dragons do at the same time. It counts the dragons, but plays the sound three times at
// most.
class MultiSoundPlayer {
public:
    void PlayLoop(const std::shared_ptr<engine::SoundClip>& clip);  // call it for each dragon that begins
    void StopOne();                                                 // call it for each dragon that ends
    void StopAll();  // silence; StopOne is still needed for each dragon at work
    void PlayOnce(const std::shared_ptr<engine::SoundClip>& clip);  // on each voice that is silent; not counted
    void SetMute(bool on);
    void SetVolume(float part);  // 0 to 1

private:
    std::array<engine::Voice, 3> voices;
    int playCount = 0;
};
