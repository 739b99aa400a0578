#pragma once
#include <memory>
#include <unordered_map>

#include "engine/audio/Voice.h"
#include "engine/core/Routine.h"

// Plays the background music. The old piece fades out, then the new one fades in at the place where it stopped the last
// time. At its end a piece starts again but fades out; after half a minute of silence it is played from the beginning.
// If `rests` is false, it loops without a pause.
class BGMPlayer : public engine::Owner {
public:
    void Play(std::shared_ptr<engine::SoundClip> clip, bool rests);  // null: silence
    void SetMute(bool on) { voice.SetMute(on); }

private:
    engine::Routine Sound();
    void Change();

    engine::Voice voice;
    std::shared_ptr<engine::SoundClip> wanted;  // the piece asked for last, even while another one still fades out
    bool rests = true;
    double place = 0;  // seconds since the piece last began; counts on in the pause after it
    std::unordered_map<std::shared_ptr<engine::SoundClip>, double> places;  // where the other pieces stopped
    engine::RoutineHandle sounding;
};
