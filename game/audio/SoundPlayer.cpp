#include "game/audio/SoundPlayer.h"

void SoundPlayer::PlayLoop(const std::shared_ptr<engine::SoundClip>& clip, int loopCount)
{
    Stop();
    if (loopCount == -1) {
        voice.SetClip(clip);
        voice.loop = true;
        voice.Play();
    } else {
        repeating = Run(Repeat(clip, loopCount));
    }
}

void SoundPlayer::Stop()
{
    repeating.Stop();
    voice.Stop();
}

// The effect begins again when the voice is silent, so other effects can delay it.
engine::Routine SoundPlayer::Repeat(std::shared_ptr<engine::SoundClip> clip, int loopCount)
{
    voice.PlayOnce(clip);
    for (int played = 1; played < loopCount; played++) {
        while (voice.Playing()) co_await engine::NextFrame();
        voice.PlayOnce(clip);
    }
}
