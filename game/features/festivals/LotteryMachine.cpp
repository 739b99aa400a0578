#include "game/features/festivals/LotteryMachine.h"

#include <numbers>

#include "engine/core/Random.h"
#include "game/audio/SoundMgr.h"
#include "game/ui/UIAnimation.h"

COMPONENT(LotteryMachine)

constexpr int ballCount = 10;
constexpr float gravity = 2400, bounce = 0.5f;  // canvas units and seconds
constexpr float jumpTime = 0.03f, betweenJumps = 0.02f;
constexpr float core = 0.25f;  // the part of a ball's width that other balls cannot enter

void LotteryMachine::StartPlay(std::function<void()> over)
{
    Event_CloseUI = std::move(over);
    node->SetActive(true);
    playing.Stop();
    playing = Run(Play());
}

void LotteryMachine::Disabled()
{
    if (auto over = std::exchange(Event_CloseUI, {})) over();
}

Routine LotteryMachine::Play()
{
    auto* group = node->Get<Group>();
    Node* out = animationBallImage->node;
    Tweens::Kill(group);  // the machine may still be fading out after the last draw
    group->alpha = 0;
    PlayUIAnimation(maskPanel, UIAnimationEnum::Appear).SetMaskEnable(false).SetScaleIntervalValue(1, 1);
    Anchored.set(*out, {0, -70});
    out->SetScale(1);
    animationBallImage->SetColor(Color());
    animationBallBGImage->SetActive(true);
    Tweens::To(group, Alpha, 1, 1);
    co_await Seconds(1);
    SoundMgr::PlayLottery();
    MakeBalls();
    co_await Seconds(1.55f);

    Sequence drop;
    drop.Append(Tweens::To(out, Anchored.y, -160, 0.2f));
    drop.Append(Tweens::To(out, Scale, Vec3(1.1f, 0.7f, 1), 0.2f));
    drop.Append(Tweens::To(out, Scale, Vec3(0.9f, 1.1f, 1), 0.2f));
    drop.Append(Tweens::To(out, Anchored.y, -180, 0.2f).Ease(Ease::InQuad));
    drop.Join(Tweens::To(out, Scale, 10, 0.2f).Ease(Ease::InQuad));
    drop.Join(Tweens::To(animationBallImage, Alpha, 0, 0.15f).Ease(Ease::InQuad));
    co_await Seconds(0.6f);
    animationBallBGImage->SetActive(false);
    co_await Seconds(0.1f);
    // Stays dark while the panel with the prize opens, which then darkens the screen itself.
    PlayUIAnimation(maskPanel, UIAnimationEnum::Hide).SetScaleIntervalValue(1, 1).SetAlphaIntervalValue(1, 1);
    if (auto over = std::exchange(Event_CloseUI, {})) over();
    co_await Seconds(0.1f);
    Tweens::To(group, Alpha, 0, 0.8f);
    co_await Seconds(0.8f);
    node->SetActive(false);
}

void LotteryMachine::MakeBalls()
{
    engine::Random& random = engine::Random::Shared();
    while (balls.size() < ballCount) {
        Node* copy = Templates::Copy(insImage->node, lotteryMachineCenter);
        copy->SetFirst();
        copy->SetActive(true);
        balls.push_back({.image = copy->Get<Image>()});
    }
    for (LotteryBall& ball : balls) {
        ball.image->sprite = Sprites::Get(Format("MF_reward_A{0}", random.Int(7, 12)));
        Anchored.set(*ball.image->node, {0, -90.4f});
        ball.speed = {};
        ball.jumps = random.Int(19, 25);
        ball.wait = 0;
    }
}

// Moves the balls: first they jump from point to point of a circle, then they fall. Falling balls stay in the glass and
// push each other away.
void LotteryMachine::Update()
{
    engine::Random& random = engine::Random::Shared();
    float step = std::min(Time::Delta(), 0.05f), size = Size.get(*insImage->node).x;
    float room = maxXRadius - size / 2;
    for (LotteryBall& ball : balls) {
        ball.wait -= step;
        if (ball.jumps > 0 && ball.wait <= 0) {
            const float angle = random.Float(0, 2 * std::numbers::pi_v<float>);
            ball.place = Vec2(std::cos(angle), std::sin(angle)) * room;
            Tweens::To(ball.image->node, Anchored, ball.place, jumpTime);
            ball.jumps--;
            ball.wait = betweenJumps;
        }
        if (ball.wait > 0) continue;
        ball.speed.y -= gravity * step;
        ball.place = ball.place + ball.speed * step;
        for (LotteryBall& other : balls) {
            Vec2 away = ball.place - other.place;
            float distance = away.Length();
            if (&other == &ball || other.wait > 0 || distance >= size * core || distance == 0) continue;
            ball.place = ball.place + away.Unit() * ((size * core - distance) / 2);
            other.place = other.place - away.Unit() * ((size * core - distance) / 2);
        }
        if (ball.place.Length() > room) {
            Vec2 outwards = ball.place.Unit();
            float through = ball.speed.x * outwards.x + ball.speed.y * outwards.y;
            ball.place = outwards * room;
            if (through > 0) ball.speed = ball.speed - outwards * (through * (1 + bounce));
        }
        Anchored.set(*ball.image->node, ball.place);
    }
}
