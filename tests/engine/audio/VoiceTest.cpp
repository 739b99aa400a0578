#include "engine/audio/Voice.h"

#include "engine/assets/Bytes.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

using Names = std::vector<std::string>;

// The two pages of an Ogg file that tell its length, without any sound between them.
std::string Ogg(double seconds)
{
    constexpr uint32_t rate = 32000;
    std::string ogg = "OggS" + std::string(22, '\0') + "\x01\x1e\x01vorbis" + std::string(5, '\0');
    PutNumber(ogg, rate);
    ogg += "OggS" + std::string(2, '\0');
    PutNumber(ogg, int64_t(seconds * rate));
    return ogg;
}
std::shared_ptr<SoundClip> Clip(std::string name, double seconds)
{
    return std::make_shared<SoundClip>("sounds/" + name, Ogg(seconds));
}

class VoiceTest : public testing::Test {
protected:
    Game game;
    std::shared_ptr<SoundClip> music = Clip("music", 2), click = Clip("click", 0.5);
    Voice voice;
};

TEST_F(VoiceTest, SoundsLastAsLongAsTheirClipsAndOverlap)
{
    voice.SetClip(music);
    EXPECT_FALSE(voice.Playing());
    voice.PlayOnce(click);
    Time::BeginFrame(0.3);
    voice.PlayOnce(click);
    Time::BeginFrame(0.3);
    EXPECT_TRUE(voice.Playing());
    Time::BeginFrame(0.2);
    EXPECT_FALSE(voice.Playing());

    voice.loop = true;
    voice.Play();
    Time::BeginFrame(100);
    EXPECT_TRUE(voice.Playing());
    voice.SetClip(click);
    EXPECT_FALSE(voice.Playing());
    EXPECT_EQ(Voice::Heard(), (Names{"click", "click", "music"}));
}

TEST_F(VoiceTest, ScaledTimeDoesNotTouchSound)
{
    Owner owner;
    TimeScale::Hold(&owner, 0);
    voice.PlayOnce(click);
    Time::BeginFrame(0.5);
    EXPECT_FALSE(voice.Playing());
}

TEST_F(VoiceTest, MutedSoundsGoOnAndAreHeardWhenTheMuteEnds)
{
    voice.SetClip(music);
    voice.SetMute(true);
    voice.Play();
    voice.PlayOnce(click);
    Time::BeginFrame(1);
    EXPECT_TRUE(voice.Playing());
    EXPECT_EQ(Voice::Heard(), Names{});
    voice.SetMute(false);
    voice.SetVolume(0.5f);
    EXPECT_EQ(Voice::Heard(), Names{"music"});
}

TEST_F(VoiceTest, StopAllSilencesEveryVoice)
{
    Voice other;
    voice.PlayOnce(click);
    other.PlayOnce(music);
    voice.Stop();
    EXPECT_FALSE(voice.Playing());
    EXPECT_TRUE(other.Playing());
    Voice::StopAll();
    EXPECT_FALSE(other.Playing());
}

TEST(SoundClip, RefusesWhatIsNoOggVorbis)
{
    std::string whole = Ogg(1);
    for (const std::string& bytes : {std::string(), std::string("RIFF"), whole.substr(0, 3), whole.substr(0, 30),
                                     whole.substr(0, whole.size() - 1)}) {
        EXPECT_THROW(SoundClip("bad", bytes), std::runtime_error) << bytes.size();
    }
}

TEST(SoundClip, AMissingOneLogsOnce)
{
    Game game;
    EXPECT_FALSE(SoundClip::Find("no_such_sound"));
    EXPECT_FALSE(SoundClip::Find("no_such_sound"));
    EXPECT_EQ(TestLog::Lines().size(), 1u);
    EXPECT_TRUE(TestLog::Contains("no_such_sound"));
}

}  // namespace
