#pragma once
#include <array>
#include <memory>

#include "engine/audio/Voice.h"

// The noise of a kind of work that many do at once. It counts the workers and lets a few of them be heard.
class MultiSoundPlayer {
public:
    void PlayLoop(const std::shared_ptr<engine::SoundClip>& clip);  // for each who begins
    void StopOne();                                                 // for each who ends
    void StopAll();                                                 // silence; whoever works still ends with StopOne
    void SetMute(bool on);

private:
    std::array<engine::Voice, 3> voices;
    int playCount = 0;
};
