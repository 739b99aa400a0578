#pragma once
#include <memory>

#include "engine/audio/Voice.h"
#include "engine/core/Routine.h"

// Plays sound effects, any number of them at the same time.
class SoundPlayer : public engine::Owner {
public:
    void PlayOnce(const std::shared_ptr<engine::SoundClip>& clip) { voice.PlayOnce(clip); }
    // Ends all other effects and plays this one loopCount times in a row, or until Stop if loopCount is -1.
    void PlayLoop(const std::shared_ptr<engine::SoundClip>& clip, int loopCount);
    void Stop();
    void SetMute(bool on) { voice.SetMute(on); }

private:
    engine::Routine Repeat(std::shared_ptr<engine::SoundClip> clip, int loopCount);

    engine::Voice voice;
    engine::RoutineHandle repeating;
};
