#include "engine/motion/Sequence.h"

#include <map>
#include <sstream>

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Tweens.h"

using namespace engine;

namespace {

void Frames(int count, double seconds)
{
    for (int i = 0; i < count; i++) {
        Time::BeginFrame(seconds);
        Tweens::Step();
    }
}

struct Number {
    float value = 0;
    TweenTo<float> To(float end, float seconds)
    {
        return Tweens::Value([this] { return value; }, [this](float v) { value = v; }, end, seconds);
    }
};

// Builds a sequence from a text, plays it, and notes in `times` when each event happens, in milliseconds: "s3" and "e3"
// are the start and the end of the third element, "c3" is its callback, and "end" the end of the whole sequence.
// An element of the text is a letter with a duration in seconds: "A.2" appends a tween, "J.2" starts one together with
// the element before it, "I(.4).2" inserts one at 0.4 s, "P.2" is a pause, and "C" a callback. "A.2+.1" appends a tween
// with a delay of 0.1 s.
class Timeline {
public:
    explicit Timeline(const std::string& elements, float delay = 0)
    {
        Sequence sequence;
        std::istringstream words(elements);
        char kind;
        for (int n = 1; words >> kind; n++) {
            float at = 0, seconds = 0, own = 0;
            if (kind == 'I') words.ignore(1), words >> at, words.ignore(1);
            if (kind != 'C') words >> seconds;
            if (words.peek() == '+') words.ignore(1), words >> own;
            if (kind == 'P') {
                sequence.Wait(seconds);
                continue;
            }
            const std::string name = std::to_string(n);
            if (kind == 'C') {
                sequence.Call(Note("c" + name));
                continue;
            }
            Tween tween = number.To(1, seconds).Delay(own).OnStart(Note("s" + name)).OnComplete(Note("e" + name));
            if (kind == 'A') sequence.Append(tween);
            if (kind == 'J') sequence.Join(tween);
            if (kind == 'I') sequence.Insert(at, tween);
        }
        sequence.Delay(delay).OnComplete(Note("end"));
        while (sequence.Running() && now < 10000) {
            ++now;
            Frames(1, 0.001);
        }
    }
    std::map<std::string, int> times;

private:
    std::function<void()> Note(std::string what)
    {
        return [this, what] { times[what] = now; };
    }
    Number number;
    int now = 0;
};

TEST(Sequence, PlacesEachElementAtItsTime)
{
    const std::string hop = " A.1 A.025 A.025 J.05 A.05 A.03 A.01 ";
    std::string pairs = "A.2 J.1+.1";
    for (int i = 0; i < 10; i++) pairs += " J.04+.04";
    struct Row {
        std::string elements;
        std::map<std::string, int> times;
        float delay = 0;
    };
    const Row rows[] = {
        {"A.15 A.15 A.1 J.1+.05", {{"s4", 350}, {"end", 450}}},
        {"A.35 J.35 A.35 A1 J1", {{"end", 1700}}},
        {"A.5 P2 A.5", {{"s3", 2500}, {"end", 3000}}},
        {"A.2 J.2 A.1 J.1 A.1 P1 A.4", {{"end", 1800}}},
        {"J.5 J.5 I(.4).04 A.06", {{"s3", 400}, {"end", 560}}},
        {"A.15 J.12 A.12 A.12 A.115 P1.5 A.08 C", {{"s1", 130}, {"c8", 2215}, {"end", 2215}}, 0.13f},
        {"A.029 P.287 A.029 A.058 A.056 A.258 A.029 A.058 C A.2 C A.116", {{"c9", 804}, {"c11", 1004}, {"end", 1120}}},
        {"A.029 P.287 A.029 A.058 A.056 A.258 A.029 A.058 C A.2 C A.116 A.116 A.116 A.116", {{"end", 1468}}},
        {"A.12 A.07 P.15 A.2 P.215 A.07 J.275 A.75 P.565 J.185", {{"s10", 1780}, {"end", 2345}}},
        {"P.5 A.15 A.1 I(.6).15 A.18 A.12 A.1", {{"end", 1150}}},
        {"P.5 A.15 A.1 I(.6).15 A.18 A.12 A.1 A.12 A.1", {{"end", 1370}}},
        {pairs + " A.3 C P1.5 A.05 J.15 P.6",
         {{"s3", 140}, {"s5", 220}, {"s7", 300}, {"s9", 380}, {"s11", 460}, {"c14", 840}, {"end", 3090}}},
        {"P1.5" + hop + "P.2" + hop, {{"end", 2230}}},
    };
    for (const Row& row : rows) {
        Game game;
        Timeline played(row.elements, row.delay);
        for (const auto& [what, time] : row.times) EXPECT_EQ(played.times[what], time) << row.elements << ": " << what;
    }
}

struct SequenceTest : testing::Test {
    Game game;
    std::string calls;
    Tween::Callback Note(std::string what)
    {
        return [this, what] { calls += what + " "; };
    }
};

TEST_F(SequenceTest, ALongStepRunsAllCallbacksInOrder)
{
    Number number;
    Sequence sequence;
    std::string expected;
    for (int i = 0; i < 10; i++) {
        const std::string n = std::to_string(i);
        sequence.Append(number.To(float(i), 0.1f).OnStart(Note("s" + n)).OnComplete(Note("e" + n)));
        expected += "s" + n + " e" + n + " ";
    }
    sequence.Ease(Ease::OutExpo).OnComplete(Note("end"));
    Frames(1, 5);
    EXPECT_EQ(calls, expected + "end ");
}

TEST_F(SequenceTest, EachPassRunsAllCallbacksAgain)
{
    struct Row {
        Loop loop;
        std::string calls;
        float value;  // in the middle of the first element in the third pass
    };
    const Row rows[] = {
        {Loop::Restart, "s1 e1 c s2 e2 s1 e1 c s2 e2 s1 ", 2},
        {Loop::BackAndForth, "s1 e1 c s2 e2 s2 e2 c s1 e1 s1 ", 2},
        {Loop::Incremental, "s1 e1 c s2 e2 s1 e1 c s2 e2 s1 ", 10},
    };
    for (const Row& row : rows) {
        for (const int frames : {225, 45, 1}) {
            calls.clear();
            Number number;
            Sequence sequence;
            sequence.Append(number.To(4, 0.5f).Ease(Ease::Linear).OnStart(Note("s1")).OnComplete(Note("e1")));
            sequence.Call(Note("c"));
            sequence.Append(number.To(6, 0.5f).OnStart(Note("s2")).OnComplete(Note("e2")));
            sequence.Loops(3, row.loop);
            Frames(frames, 2.25 / frames);
            EXPECT_EQ(calls, row.calls) << int(row.loop) << " in frames: " << frames;
            EXPECT_NEAR(number.value, row.value, 1e-4) << int(row.loop) << " in frames: " << frames;
            sequence.Kill();
        }
    }
}

TEST_F(SequenceTest, ADelayComesOnceOrBeforeEveryPass)
{
    Number number;
    std::vector<long> starts;
    Sequence sequence;
    sequence.Append(number.To(1, 0.2f).OnStart([&] { starts.push_back(std::lround(Time::GameTime() * 1000)); }));
    sequence.DelayOnce(0.5f).Delay(0.1f).Loops(2);
    Frames(200, 0.01);
    EXPECT_EQ(starts, (std::vector<long>{600, 900}));
}

TEST_F(SequenceTest, ATweenBelongsToOneSequenceAndPlaysOnce)
{
    Number number;
    Tween endless = number.To(1, 0.2f).Loops(-1).OnComplete(Note("over"));
    Sequence first, second;
    first.Append(endless).Append(endless).OnComplete(Note("first"));
    second.Append(endless).OnComplete(Note("second"));
    Frames(1, 0.01);
    EXPECT_EQ(calls, "second ");
    Frames(19, 0.01);
    EXPECT_EQ(calls, "second over first ");
}

TEST_F(SequenceTest, OfTwoElementsTheOneAddedLaterDecides)
{
    Number number;
    int updates = 0;
    Sequence sequence;
    sequence.Append(number.To(10, 0.4f).OnUpdate([&] { updates++; })).Join(number.To(-10, 0.2f).Delay(0.1f));
    Frames(30, 0.01);
    EXPECT_EQ(updates, 30);
    EXPECT_EQ(number.value, -10);
    Frames(10, 0.01);
    EXPECT_EQ(number.value, 10);
}

TEST_F(SequenceTest, ASequenceInASequenceKeepsItsOwnTime)
{
    Number number;
    Sequence inner, outer;
    inner.Append(number.To(1, 0.1f)).Call(Note("inner")).Loops(2);
    outer.Wait(0.3f).Append(inner).Call(Note("outer")).Loops(2);
    Frames(49, 0.01);
    EXPECT_EQ(calls, "inner ");
    Frames(51, 0.01);
    EXPECT_EQ(calls, "inner inner outer inner inner outer ");
    EXPECT_FALSE(outer.Running());
}

}  // namespace
