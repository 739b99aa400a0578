#pragma once
#include <memory>

#include "engine/audio/Voice.h"
#include "engine/core/Routine.h"

// The music. It goes round and round until other music is asked for; one fades out, then the next one fades in.
class BGMPlayer : public engine::Owner {
public:
    void Play(std::shared_ptr<engine::SoundClip> clip);  // null: silence
    void SetMute(bool on) { voice.SetMute(on); }

private:
    engine::Routine Change();

    engine::Voice voice;
    std::shared_ptr<engine::SoundClip> wanted;  // by the last who asked, even while another still fades
    engine::RoutineHandle changing;
};
