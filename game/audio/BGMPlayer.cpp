#include "game/audio/BGMPlayer.h"

#include "engine/core/Time.h"

void BGMPlayer::Play(std::shared_ptr<engine::SoundClip> clip, bool mayRest)
{
    if (clip == wanted) return;
    wanted = std::move(clip);
    rests = mayRest;
    if (!sounding.Running()) sounding = Run(Sound());
}

// Fades without tweens: when the game is loaded again, all tweens end at once, and the music would stay faint.
engine::Routine BGMPlayer::Sound()
{
    constexpr double fadeTime = 0.5, endFadeTime = 6, restTime = 30;
    voice.loop = true;
    voice.SetVolume(0);
    while (true) {
        if (voice.Clip() != wanted && voice.Volume() == 0) Change();
        const double length = voice.Clip() ? voice.Clip()->seconds : 0, passed = engine::Time::RealDelta();
        place += passed;
        if (place > length + endFadeTime + restTime || (!rests && place > length)) {
            if (rests) voice.Play();
            place = 0;
        }
        bool isOver = place > length;
        double step = passed / (isOver && voice.Clip() == wanted ? endFadeTime : fadeTime);
        voice.SetVolume(voice.Volume() + float(isOver || voice.Clip() != wanted ? -step : step));
        co_await engine::NextFrame();
    }
}

void BGMPlayer::Change()
{
    places[voice.Clip()] = place;
    voice.SetClip(wanted);
    place = places[wanted];
    constexpr double least = 20;  // a piece that has fewer seconds left starts from its beginning
    if (wanted && place > wanted->seconds - least) place = 0;
    voice.Play(place);
}
