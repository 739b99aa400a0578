#pragma once
#include <memory>
#include <unordered_map>

#include "engine/audio/Voice.h"
#include "engine/core/Routine.h"

// The music. One piece fades out, then the next one fades in, where it stopped the last time. A piece is a ring: when
// it has gone round once it fades away in its own beginning and rests for half a minute, unless it must not.
class BGMPlayer : public engine::Owner {
public:
    void Play(std::shared_ptr<engine::SoundClip> clip, bool rests);  // null: silence
    void SetMute(bool on) { voice.SetMute(on); }

private:
    engine::Routine Sound();
    void Change();

    engine::Voice voice;
    std::shared_ptr<engine::SoundClip> wanted;  // by the last who asked, even while another still fades
    bool rests = true;
    double place = 0;                                                       // seconds since its round began
    std::unordered_map<std::shared_ptr<engine::SoundClip>, double> places;  // where the others stopped
    engine::RoutineHandle sounding;
};
