#include "game/audio/SoundMgr.h"

#include "engine/audio/Voice.h"
#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/audio/MultiSoundPlayer.h"
#include "game/audio/SoundPlayer.h"
#include "tests/TestGame.h"

using engine::SoundClip, engine::Voice;
using Names = std::vector<std::string>;

namespace {

struct Sounds : testing::Test {
    TestGame game;
    size_t before = Voice::Heard().size();

    Names New()  // the sounds that began since the last call
    {
        Names all(Voice::Heard().begin() + ptrdiff_t(before), Voice::Heard().end());
        before = Voice::Heard().size();
        return all;
    }
};

TEST_F(Sounds, LimitsSoundsOfEffectsThatComeInGreatNumbers)
{
    for (int i = 0; i < 5; i++) SoundMgr::PlayEnemyAppear();
    EXPECT_EQ(New().size(), 3u);
    game.Step(0.9);
    SoundMgr::PlayEnemyAppear();
    EXPECT_EQ(New().size(), 0u);
    game.Step(0.2);
    SoundMgr::PlayEnemyAppear();
    EXPECT_EQ(New().size(), 1u);
    for (int i = 0; i < 5; i++) SoundMgr::PlayMerge();
    EXPECT_EQ(New().size(), 5u);
}

TEST_F(Sounds, TheLastMusicAskedForPlaysAtFullVolumeWithoutARestart)
{
    SoundMgr::PlayLoginAndBaseCampBGM();
    game.Step(1);
    SoundMgr::PlayLoginAndBaseCampBGM();
    EXPECT_EQ(New(), Names{"sfx_bgm"});

    engine::Random::Shared().Queue({1});
    SoundMgr::PlayChapterSelectBGM();
    game.Step(0.3);
    SoundMgr::PlayLoginAndBaseCampBGM();
    game.Step(2);
    EXPECT_EQ(New(), Names{}) << "the music began again although it was still fading out";

    engine::Random::Shared().Queue({1});
    SoundMgr::PlayChapterSelectBGM();
    game.Step(0.3);
    Tweens::KillFinite();
    EXPECT_EQ(New(), Names{});
    game.Step(0.4);
    EXPECT_EQ(New(), Names{"sfx_bgm1"});
}

TEST_F(Sounds, MusicForAStoryBeginsAtOnceAndPlaysOnce)
{
    SoundMgr::PlayLoginAndBaseCampBGM();
    SoundMgr::PlayCutscenesAnimation();
    EXPECT_EQ(New(), (Names{"sfx_bgm", "sfx_comic_bgm"}));
    game.Step(SoundClip::Find("sfx_comic_bgm")->seconds + 0.1);
    SoundMgr::PlayLoginAndBaseCampBGM();
    EXPECT_EQ(New(), Names{"sfx_bgm"}) << "the story's music goes on";
}

TEST_F(Sounds, EveryPlaceHasItsMusic)
{
    struct {
        void (*play)();
        std::vector<int64_t> choices;
        std::string_view name;
    } places[] = {{SoundMgr::PlayLoginAndBaseCampBGM, {0}, "sfx_bgm"},
                  {SoundMgr::PlayChapterSelectBGM, {1, 2, 3}, "sfx_bgm{0}"},
                  {SoundMgr::PlayHasEnemyChapterBGM, {4, 5}, "sfx_bgm{0}"},
                  {SoundMgr::PlayPlunderBGM, {0}, "sfx_bgm6"},
                  {SoundMgr::PlayLeaguebossBGM, {0}, "sfx_bgm_Boss"},
                  {SoundMgr::PlayEventChapterAnimation, {1, 2}, "sfx_bgm_event{0}"}};
    for (auto& place : places) {
        for (int64_t choice : place.choices) {
            if (choice) engine::Random::Shared().Queue({double(choice)});
            place.play();
            game.Step(2);
            EXPECT_EQ(New(), Names{Format(place.name, choice)});
        }
    }
}

TEST_F(Sounds, MusicAndEffectsAreMutedSeparately)
{
    SoundMgr::SetSoundMute(true);
    SoundMgr::PlayMerge();
    SoundMgr::PlayCollect();
    SoundMgr::PlayLoginAndBaseCampBGM();
    game.Step(0.1);
    EXPECT_EQ(New(), Names{"sfx_bgm"});
    SoundMgr::SetMusicMute(true);
    SoundMgr::SetSoundMute(false);
    EXPECT_EQ(New(), (Names{"sfx_merge", "sfx_collect"}));
    SoundMgr::PlayPlunderBGM();
    game.Step(2);
    EXPECT_EQ(New(), Names{}) << "the music plays although it is muted";
}

TEST_F(Sounds, WorkIsSilentWhileItIsHiddenAndWhileTimeStandsStill)
{
    engine::Owner notice;
    uint32_t standstill = engine::TimeScale::Hold(&notice, 0);
    SoundMgr::HideWork(true);
    game.Step(0.1);
    SoundMgr::PlayCollect();
    SoundMgr::PlayDrop();
    SoundMgr::PlayPurifyingLand();
    SoundMgr::PlayCureCompleted();
    engine::TimeScale::Release(standstill);
    game.Step(0.1);
    EXPECT_EQ(New(), Names{});
    SoundMgr::HideWork(false);
    game.Step(0.1);
    EXPECT_EQ(New(), Names{"sfx_collect"});
}

TEST_F(Sounds, MutedMusicIsSilentAtTheNextStart)
{
    game.Show("SettingUI");
    game.Tap("SettingUI/music/swichButton");
    game.Restart();
    SoundMgr::PlayLoginAndBaseCampBGM();
    EXPECT_EQ(std::ranges::count(Voice::Heard(), "sfx_bgm"), 0);
}

TEST_F(Sounds, ButtonsClickAndCloseButtonsHaveASoundOfTheirOwn)
{
    for (std::string name : {"closeButton", "shop"}) Scene::Root()->AddChild(name)->Add<Button>()->Click();
    EXPECT_EQ(New(), (Names{"sfx_ui_close", "sfx_click_button", "sfx_click_button"}));

    game.Show("ModifyNameUI");
    New();
    game.Tap("ModifyNameUI/closeButton");
    EXPECT_EQ(New(), (Names{"sfx_ui_close", "sfx_click_button", "sfx_ui_close"})) << "the last one is the panel's own";
}

TEST_F(Sounds, AnEffectCanBeRepeated)
{
    SoundPlayer player;
    player.PlayLoop(SoundClip::Find("sfx_click_button"), 3);
    game.Step(3);
    EXPECT_EQ(New().size(), 3u);
}

TEST(MultiSoundPlayer, CountsMoreWorkersThanItHasVoices)
{
    TestGame game;
    MultiSoundPlayer player;
    auto clip = SoundClip::Find("sfx_collect");
    ASSERT_TRUE(clip);
    auto begin = [&](int workers) {
        size_t before = Voice::Heard().size();
        for (int i = 0; i < workers; i++) player.PlayLoop(clip);
        return Voice::Heard().size() - before;
    };
    EXPECT_EQ(begin(4), 3u);
    player.StopOne();         // three workers are left for the three voices
    EXPECT_EQ(begin(1), 0u);  // a fourth worker gets no voice
    player.StopOne();
    player.StopOne();
    EXPECT_EQ(begin(1), 1u);
    player.StopAll();  // silences the voices, but the three workers still count
    EXPECT_EQ(begin(1), 1u);
    player.StopOne();  // three workers are still left, so the new voice goes on
    EXPECT_EQ(begin(3), 2u);
}

}  // namespace
