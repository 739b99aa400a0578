#include "game/audio/SoundMgr.h"

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/audio/BGMPlayer.h"
#include "game/audio/MultiSoundPlayer.h"
#include "game/audio/SoundPlayer.h"
#include "game/core/Debug.h"
#include "game/storage/PlayerProfile.h"

using engine::Random, engine::SoundClip;

namespace {

// Plays a clip at most baseCount times within baseTime seconds, counted from the first time.
struct SoundLimitValue {
    std::string_view name;
    int baseCount;
    double baseTime;
    double endTime = -1;
    int count = 0;
};

struct State {
    BGMPlayer bgmPlayer;
    SoundPlayer soundPlayer;
    MultiSoundPlayer collectSoundPlayer, buildSoundPlayer;
    bool musicMute = true, soundMute = true, isWorkHidden = false;
    SoundLimitValue limits[4]{
        {"sfx_monster_appear", 3, 1}, {"sfx_build", 3, 1}, {"sfx_collect", 3, 1}, {"sfx_stage_page", 1, 0.05}};
};
PerGame<State> S;

std::shared_ptr<SoundClip> GetClip(std::string_view name)
{
    auto clip = SoundClip::Find(name);
    if (!clip) Debug::LogError("SoundMgr can't load clip:" + std::string(name));
    return clip;
}

}  // namespace

COMPONENT(SoundMgr)

void SoundMgr::Created()
{
    Button::Event_Clicked().Add(this, [](Button& button) {
        if (!button.sound.empty()) return PlaySound(button.sound);
        const std::string& name = button.node->Name();
        if (name.find("Close") != name.npos || name.find("close") != name.npos) PlayUIClose();
        PlayClickButton();
    });
    S().bgmPlayer.SetMute(PlayerProfile::LoadMusicMuteBoolValue());  // until a player's settings are loaded
}

void SoundMgr::Update()
{
    const bool isWorkHeard = !S().isWorkHidden && engine::TimeScale::Now() > 0;
    S().collectSoundPlayer.SetVolume(isWorkHeard);
    S().buildSoundPlayer.SetVolume(isWorkHeard);
}

// ---- the player's settings

bool SoundMgr::MusicMute() { return S().musicMute; }
bool SoundMgr::SoundMute() { return S().soundMute; }

void SoundMgr::SetMusicMute(bool on)
{
    S().musicMute = on;
    S().bgmPlayer.SetMute(on);
}

void SoundMgr::SetSoundMute(bool on)
{
    State& s = S();
    s.soundMute = on;
    s.soundPlayer.SetMute(on);
    s.collectSoundPlayer.SetMute(on);
    s.buildSoundPlayer.SetMute(on);
}

void SoundMgr::StopAllSound()
{
    S().soundPlayer.Stop();
    S().collectSoundPlayer.StopAll();
    S().buildSoundPlayer.StopAll();
}

// ---- music

void SoundMgr::Music(std::string_view name, bool fade) { S().bgmPlayer.Play(GetClip(name), fade); }

void SoundMgr::PlayChapterSelectBGM() { Music(Format("sfx_bgm{0}", Random::Shared().Int(1, 4))); }
void SoundMgr::PlayHasEnemyChapterBGM() { Music(Format("sfx_bgm{0}", Random::Shared().Int(4, 6))); }
void SoundMgr::PlayEventChapterAnimation() { Music(Format("sfx_bgm_event{0}", Random::Shared().Int(1, 3))); }

// ---- effects

void SoundMgr::Once(std::string_view name) { S().soundPlayer.PlayOnce(GetClip(name)); }

void SoundMgr::PlaySound(std::string_view name)
{
    auto limit = std::ranges::find(S().limits, name, &SoundLimitValue::name);
    if (limit != std::end(S().limits)) {
        if (limit->endTime < Time::GameTime()) {
            limit->count = 0;
            limit->endTime = Time::GameTime() + limit->baseTime;
        }
        if (limit->count++ >= limit->baseCount) return;
    }
    Once(name);
}

void SoundMgr::PlayCollect() { S().collectSoundPlayer.PlayLoop(GetClip("sfx_collect")); }
void SoundMgr::StopCollect() { S().collectSoundPlayer.StopOne(); }
void SoundMgr::PlayBuild() { S().buildSoundPlayer.PlayLoop(GetClip("sfx_build")); }
void SoundMgr::StopBuild() { S().buildSoundPlayer.StopOne(); }
void SoundMgr::HideWork(bool on) { S().isWorkHidden = on; }

void SoundMgr::Work(std::string_view name)
{
    if (!S().isWorkHidden) Once(name);
}

void SoundMgr::PlayPlunderRankChange(int32_t type)
{
    switch (type & 0xF) {
        case 1:
            return Once("sfx_rank_down1");
        case 2:
            return Once("sfx_rank_down2");
        case 4:
            return Once("sfx_rank_up1");
        case 8:
            return Once("sfx_rank_up2");
    }
}
