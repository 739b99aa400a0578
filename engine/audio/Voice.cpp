#include "engine/audio/Voice.h"

#include <algorithm>
#include <limits>

#include "engine/core/Game.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

struct State {
    std::vector<std::string> heard;
};
PerGame<State> S;

std::vector<Voice*> all;

// Has a tolerance, because real time is a sum of frame lengths, which may fall slightly short of round numbers.
bool Over(double end) { return Time::RealTime() > end - 1e-6; }

}  // namespace

Voice::Voice() { all.push_back(this); }
Voice::~Voice() { std::erase(all, this); }

void Voice::SetClip(std::shared_ptr<SoundClip> next)
{
    if (next == clip) return;
    StopOwn();
    clip = std::move(next);
}

void Voice::SetVolume(float part)
{
    volume = std::clamp(part, 0.f, 1.f);
    ApplyVolume();
}

void Voice::SetMute(bool on)
{
    mute = on;
    ApplyVolume();
}

void Voice::Play()
{
    StopOwn();
    Start(clip, true);
}

void Voice::PlayOnce(const std::shared_ptr<SoundClip>& other) { Start(other, false); }

void Voice::Start(const std::shared_ptr<SoundClip>& what, bool own)
{
    if (!what) return;
    std::erase_if(soundings, [](const Sounding& one) { return Over(one.end); });
    bool endless = own && loop;
    double end = endless ? std::numeric_limits<double>::infinity() : Time::RealTime() + what->seconds;
    Sounding& added = soundings.emplace_back(Sounding{what, end, own, false, nullptr});
    if (SoundDevice::present) added.channel = SoundDevice::present->Start(what, endless, mute ? 0 : volume);
    ApplyVolume();
}

void Voice::StopOwn()
{
    std::erase_if(soundings, [](const Sounding& one) { return one.own; });
}

void Voice::Stop() { soundings.clear(); }

bool Voice::Playing() const
{
    return std::any_of(soundings.begin(), soundings.end(), [](const Sounding& one) { return !Over(one.end); });
}

void Voice::ApplyVolume()
{
    float now = mute ? 0 : volume;
    for (Sounding& one : soundings) {
        if (one.channel) one.channel->SetVolume(now);
        if (SoundDevice::present || one.heard || now == 0 || Over(one.end)) continue;
        one.heard = true;
        constexpr size_t kept = 10000;  // a limit, because a player may play for days without a sound device
        if (S().heard.size() < kept) S().heard.push_back(one.clip->name);
    }
}

void Voice::StopAll()
{
    for (Voice* voice : all) voice->Stop();
}

const std::vector<std::string>& Voice::Heard() { return S().heard; }

}  // namespace engine
