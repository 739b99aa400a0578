#include "game/presentation/BGMPlayer.h"

#include "engine/core/Time.h"

void BGMPlayer::Play(std::shared_ptr<engine::SoundClip> clip)
{
    if (clip == wanted) return;
    wanted = std::move(clip);
    if (!changing.Running()) changing = Run(Change());
}

// No tween: those are all ended at once when the game is loaded again, and the music would stay faint.
engine::Routine BGMPlayer::Change()
{
    constexpr float fadeTime = 0.5f;
    voice.loop = true;
    while (voice.Clip() != wanted || voice.Volume() < 1) {
        bool leaves = voice.Clip() != wanted;
        if (leaves && (!voice.Playing() || voice.Volume() == 0)) {
            if (!voice.Playing()) voice.SetVolume(1);  // nothing to fade from
            voice.SetClip(wanted);
            voice.Play();
        } else {
            float step = engine::Time::RealDelta() / fadeTime;
            voice.SetVolume(voice.Volume() + (leaves ? -step : step));
        }
        co_await engine::NextFrame();
    }
}
