#include "engine/desktop/SdlSound.h"

#include <SDL2/SDL.h>

#include "engine/assets/Files.h"
#include "engine/audio/Voice.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

class SdlSoundTest : public testing::Test {
protected:
    ~SdlSoundTest() override
    {
        CloseSound();
        unsetenv("SDL_AUDIODRIVER");
    }
    Game game;
};

TEST_F(SdlSoundTest, EffectsAndMusicReachTheDevice)
{
    for (const char* name : {"sfx_click_button", "sfx_bgm"}) {
        // SDL's "disk" driver writes into a file what a real device would play.
        ScratchFolder folder;
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", folder.Path("played").c_str(), 1);
        OpenSound();
        Voice voice;
        voice.SetClip(SoundClip::Find(name));
        voice.loop = true;
        voice.Play();

        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        bool heard = false;
        while (!heard && std::chrono::steady_clock::now() < end) {
            std::string played = Files::Read(folder.Path("played")).value_or("");
            heard = played.find_first_not_of('\0') != played.npos;
        }
        EXPECT_TRUE(heard) << name;
        CloseSound();  // while the sound still plays, as when the program ends
        voice.SetVolume(0.5f);
    }
}

TEST_F(SdlSoundTest, ASilencedDevicePlaysOnUnheard)
{
    ScratchFolder folder;
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", folder.Path("played").c_str(), 1);
    SilenceSound(true);
    OpenSound();
    Voice music;
    music.SetClip(SoundClip::Find("sfx_bgm"));
    music.Play();
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    auto played = [&] { return Files::Read(folder.Path("played")).value_or(""); };
    auto isHeard = [&] { return played().find_first_not_of('\0') != std::string::npos; };
    while (played().size() < 100'000 && std::chrono::steady_clock::now() < end) {
    }
    EXPECT_FALSE(isHeard());
    SilenceSound(false);
    while (!isHeard() && std::chrono::steady_clock::now() < end) {
    }
    EXPECT_TRUE(isHeard());
    CloseSound();  // before the music is destroyed, because the thread sanitizer does not see the locks of SDL
}

TEST_F(SdlSoundTest, ARepeatedEffectIsPlayedInFull)
{
    ScratchFolder folder;
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", folder.Path("played").c_str(), 1);
    OpenSound();
    Voice voice;
    std::shared_ptr<SoundClip> clip = SoundClip::Find("sfx_merge");
    auto played = [&] { return Files::Read(folder.Path("played")).value_or(""); };
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    size_t from = 0;
    int64_t loud[2] = {};
    for (int64_t& count : loud) {
        voice.PlayOnce(clip);
        // The effect has been played to its end when silence follows it.
        std::string heard;
        auto hasEnded = [&] {
            heard = played().substr(from);
            size_t last = heard.find_last_not_of('\0');
            return last != heard.npos && heard.size() > last + 100'000;
        };
        while (!hasEnded() && std::chrono::steady_clock::now() < end) {
        }
        count = std::ranges::count_if(heard, [](char byte) { return byte != 0; });
        ASSERT_GT(count, 0);
        from += heard.size();
        Time::BeginFrame(clip->seconds + 1);
    }
    EXPECT_NEAR(double(loud[1]), double(loud[0]), double(loud[0]) / 20);
}

TEST_F(SdlSoundTest, ManyCopiesOfAnEffectAreNotDistorted)
{
    ScratchFolder folder;
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", folder.Path("played").c_str(), 1);
    OpenSound();
    Voice voice;
    for (int copy = 0; copy < 20; copy++) voice.PlayOnce(SoundClip::Find("sfx_get_crystal"));
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    std::string played;
    while (played.size() < 100'000 && std::chrono::steady_clock::now() < end)
        played = Files::Read(folder.Path("played")).value_or("");
    int loudest = 0;
    for (size_t at = 0; at + 1 < played.size(); at += 2)
        loudest = std::max(loudest, std::abs(int16_t(uint8_t(played[at]) | played[at + 1] << 8)));
    EXPECT_GT(loudest, 0);
    EXPECT_LT(loudest, INT16_MAX);
}

TEST_F(SdlSoundTest, WithoutADeviceTheLogSaysSoInOneLine)
{
    SDL_setenv("SDL_AUDIODRIVER", "none of them", 1);
    OpenSound();
    EXPECT_EQ(TestLog::Lines().size(), 1u);
    Voice voice;
    voice.PlayOnce(SoundClip::Find("sfx_merge"));
    EXPECT_TRUE(voice.Playing());
    EXPECT_EQ(Voice::Heard().size(), 1u);
}

}  // namespace
