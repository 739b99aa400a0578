#include "game/audio/MultiSoundPlayer.h"

#include <algorithm>

using engine::Voice;

void MultiSoundPlayer::PlayLoop(const std::shared_ptr<engine::SoundClip>& clip)
{
    playCount++;
    auto idle = std::ranges::find_if_not(voices, &Voice::Playing);
    if (idle == voices.end()) return;
    idle->loop = true;
    idle->SetClip(clip);
    idle->Play();
}

void MultiSoundPlayer::StopOne()
{
    if (--playCount >= int(voices.size())) return;
    auto playing = std::ranges::find_if(voices, &Voice::Playing);
    if (playing != voices.end()) playing->Stop();
}

void MultiSoundPlayer::StopAll()
{
    for (Voice& voice : voices) voice.Stop();
}

void MultiSoundPlayer::PlayOnce(const std::shared_ptr<engine::SoundClip>& clip)
{
    for (Voice& voice : voices) {
        if (!voice.Playing()) voice.PlayOnce(clip);
    }
}

void MultiSoundPlayer::SetMute(bool on)
{
    for (Voice& voice : voices) voice.SetMute(on);
}

void MultiSoundPlayer::SetVolume(float part)
{
    for (Voice& voice : voices) voice.SetVolume(part);
}
