// The animations of AnimMgr for rewards and offers.
#include "engine/core/Random.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"

using engine::RotationMode;

// ---- animations that call for attention and repeat without end

void AnimMgr::PlayRefreshIconAnimation(Node* node)
{
    Sequence nudge;
    nudge.Wait(1.5f);
    AppendSteps(nudge, node, Rotation, {{-90, 0.5f}, {0, 0.25f}});
    nudge.Loops(-1);
}

void AnimMgr::PlayAPIconAnimation(Node* node)
{
    Sequence nudge;
    nudge.Wait(1);
    AppendSteps(nudge, node, Scale, {{0.45f, 0.3f}, {0.35f, 0.15f}});
    nudge.Loops(-1);
}

// Two hops, each with a squash where it lands.
static Tween Hop(Node* node, float high, float low)
{
    Tweens::Kill(node);
    const float ground = Anchored.y.get(*node);
    Sequence hops;
    hops.Wait(1.5f);
    for (float pause : {0.2f, 0.f}) {
        AppendSteps(hops, node, Anchored.y, {{ground + high, 0.1f}, {ground + low, 0.025f}, {ground, 0.025f}});
        hops.Join(Tweens::To(node, Scale.y, 0.8f, 0.05f));
        AppendSteps(hops, node, Scale.y, {{1.1f, 0.05f}, {0.9f, 0.03f}, {1, 0.01f}});
        hops.Wait(pause);
    }
    return hops.Loops(-1);
}

Tween AnimMgr::PlayCanReceiveTipAnimation(Node* target) { return Hop(target, 40, 20); }
Tween AnimMgr::PlayRewardActivityTipAnimation(Node* target) { return Hop(target, 50, 30); }

Tween AnimMgr::PlayWeekCardItemAnimation(Node* node, float delay)
{
    Sequence floating;
    floating.Wait(delay);
    if (node->area) {
        const Vec2 place = Anchored.get(*node);
        floating.Append(Tweens::To(node, Anchored, place + Vec2(0, 20), 3).Ease(Ease::InOutQuad));
        floating.Append(Tweens::To(node, Anchored, place, 3).Ease(Ease::InOutQuad));
    } else {
        const Vec3 place = node->Position().XY();
        floating.Append(Tweens::To(node, Position, place + Vec3(0, 0.5f), 3).Ease(Ease::InOutQuad));
        floating.Append(Tweens::To(node, Position, place, 3).Ease(Ease::InOutQuad));
    }
    return floating.Loops(-1);
}

// An hourglass that runs out, turns over and begins again. The two icons are its pictures before and after the turn.
Tween AnimMgr::PlayHourglassAnimation(Node* hourglassIcon_1, Node* hourglassIcon_2)
{
    auto show = [](Node* shown, Node* hidden) {
        shown->SetActive(true);
        shown->SetAngles({});
        hidden->SetActive(false);
    };
    Sequence glass;
    for (auto [one, other] :
         {std::pair(hourglassIcon_1, hourglassIcon_2), std::pair(hourglassIcon_2, hourglassIcon_1)}) {
        Tweens::Kill(one);
        glass.Wait(0.75f);
        glass.Call(one, Alive(other, [show, one = one, other = other] { show(one, other); }));
        glass.Append(Tweens::To(one, RotationMode::Full, 180, 0.5f).Ease(Ease::Linear));
        glass.Call(one, Alive(other, [show, one = one, other = other] { show(other, one); }));
    }
    return glass.Loops(-1);
}

// ---- the piggy bank of newcomers

// Diamonds drop one by one, and the piggy bank takes them.
void AnimMgr::PlayNoviceBackAnimation(const std::vector<Node*>& diamondArray, Node* pig, Callback callback)
{
    engine::Random& random = engine::Random::Shared();
    for (Node* diamond : diamondArray) {
        const float degrees = 180 * float(random.Int(-1, 1));
        Sequence drop;
        drop.Wait(random.Float(0, 0.5f)).Call(diamond, [diamond] { diamond->SetActive(true); });
        drop.Append(Tweens::To(diamond, Anchored.y, 0, 0.4f));
        drop.Join(Tweens::To(diamond, RotationMode::Full, degrees, 0.4f));
    }
    Sequence wobble;
    wobble.Wait(0.2f);
    AppendSteps(
        wobble, pig, Scale,
        {{Vec3(1.2f, 0.85f, 1), 0.15f}, {Vec3(1.05f, 0.95f, 1), 0.15f}, {Vec3(0.95f, 1.05f, 1), 0.15f}, {1, 0.15f}});
    if (callback) wobble.OnComplete(std::move(callback));
}

// ---- counters that roll like the reels of a slot machine

// text_1 shows the present digit, text_2 the next one, which comes up from below.
void AnimMgr::PlaySlotMachineAnimation(const std::vector<int32_t>& dataList, Label* text_1, Label* text_2,
                                       float perTime)
{
    if (dataList.empty()) return;
    const Vec2 middle = Anchored.get(*text_1->node);
    const float height = Size.y.get(*text_1->node);
    Anchored.set(*text_2->node, middle - Vec2(0, height));

    auto show = [=, before = text_1->Text()](float rolled) {
        const size_t arrived = size_t(rolled);  // how many digits have reached the middle
        const float part = arrived < dataList.size() ? rolled - float(arrived) : 0;
        text_1->SetText(arrived == 0 ? before : engine::ToText(dataList[arrived - 1]));
        if (arrived < dataList.size()) text_2->SetText(engine::ToText(dataList[arrived]));
        Anchored.y.set(*text_1->node, middle.y + part * height);
        Anchored.y.set(*text_2->node, middle.y + (part - 1) * height);
    };
    const float digits = float(dataList.size());
    Tweens::Value(text_1, [] { return 0.f; }, Alive(text_2, show), digits, digits * perTime).Ease(Ease::OutExpo);
}

void AnimMgr::PlaySlotMachineAnimation(int32_t start, int32_t end, const std::array<Reel, 3>& reels)
{
    constexpr float secondsPerStep = 0.07f;
    start = std::max(start, end - 1000);  // an impossible number would roll for years
    int32_t unit = 100;
    for (const Reel& reel : reels) {
        // The first reel shows all hundreds, so that numbers above 999 are right, too.
        auto digit = [unit](int32_t count) { return unit == 100 ? count : count % 10; };
        reel.present->SetText(engine::ToText(digit(start / unit)));
        std::vector<int32_t> digits;
        for (int32_t count = start / unit; count < end / unit; count++) digits.push_back(digit(count + 1));
        const float seconds = secondsPerStep * float(end - start);
        PlaySlotMachineAnimation(digits, reel.present, reel.next, seconds / float(digits.size()));
        unit /= 10;
    }
}
