#pragma once
#include <memory>

#include "engine/audio/Voice.h"
#include "engine/core/Routine.h"

// Plays the background music in a loop. The old piece fades out before the new one fades in.
class BGMPlayer : public engine::Owner {
public:
    // null: silence. Without fade, the piece begins at once and plays only once.
    void Play(std::shared_ptr<engine::SoundClip> clip, bool fade = true);
    void SetMute(bool on) { voice.SetMute(on); }

private:
    engine::Routine Fade();
    void Change(bool loop);

    engine::Voice voice;
    std::shared_ptr<engine::SoundClip> wanted;  // the piece asked for last, even while another one still fades out
    engine::RoutineHandle fading;
};
