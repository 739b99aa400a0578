#include "game/audio/BGMPlayer.h"

#include "engine/core/Time.h"

void BGMPlayer::Play(std::shared_ptr<engine::SoundClip> clip, bool fade)
{
    if (clip == wanted) return;
    wanted = std::move(clip);
    if (fade && voice.Playing()) {
        if (!fading.Running()) fading = Run(Fade());
    } else {
        fading.Stop();
        voice.SetVolume(1);
        const bool loop = fade;  // without fading, the piece plays only once
        Change(loop);
    }
}

// Fades without tweens: when the game is loaded again, all tweens end at once, and the music would stay faint.
engine::Routine BGMPlayer::Fade()
{
    constexpr float fadeTime = 0.5f;
    while (voice.Clip() != wanted || voice.Volume() < 1) {
        float step = engine::Time::RealDelta() / fadeTime;
        voice.SetVolume(voice.Volume() + (voice.Clip() == wanted ? step : -step));
        if (voice.Clip() != wanted && voice.Volume() == 0) Change(true);
        co_await engine::NextFrame();
    }
}

void BGMPlayer::Change(bool loop)
{
    voice.SetClip(wanted);
    voice.loop = loop;
    voice.Play();
}
