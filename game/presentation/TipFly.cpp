#include "game/presentation/TipFly.h"

#include "engine/core/Random.h"
#include "engine/scene/Area.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/purse/ComUtil.h"

using engine::Random;

COMPONENT(TipFly)

// How many icons the smallest and the widest burst of gems have, and how far these fly apart, in canvas units.
constexpr float GEM_FLY_MIN_COUNT = 6, GEM_FLY_MAX_COUNT = 129;
constexpr float GEM_FLY_MIN_BURST_DISTANCE = 100, GEM_FLY_MAX_BURST_DISTANCE = 300;

void TipFly::SetData(const TipFlyMessage& message, bool gem)
{
    data = message;
    isGem = gem;
    image->sprite =
        ComUtil::GetSprite(gem ? Format("icon_fly_diamond_{0}", Random::Shared().Int(1, 4)) : message.iconName);
    image->SetNativeSize();
    node->SetScale(gem ? Random::Shared().Float(0.9f, 1.1f) : 1);
}

void TipFly::MoveToTagert(float delayTime)
{
    tweenAnimation = PlayTipFlyAnimation(delayTime);
    tweenAnimation.OnComplete(this, [this] { TipFlyMgr::RecycleTipFly(this); });
}

Tween TipFly::PlayTipFlyAnimation(float delayTime)
{
    const TipFlyMgr& settings = *TipFlyMgr::Instance();
    Random& random = Random::Shared();
    Vec2 start = TipFlyMgr::StartOf(data), end = TipFlyMgr::EndOf(data);
    float seconds = TipFlyMgr::GetMoveTime(data);
    Anchored.set(*node, start);
    Alpha.set(*image, 1);
    node->SetActive(delayTime == 0);

    Sequence flight;
    flight.Wait(delayTime).Call(this, [this] { node->SetActive(true); });
    if (isGem) {
        float part = (float(data.count) - GEM_FLY_MIN_COUNT) / (GEM_FLY_MAX_COUNT - GEM_FLY_MIN_COUNT);
        float far = engine::Lerp(GEM_FLY_MIN_BURST_DISTANCE, GEM_FLY_MAX_BURST_DISTANCE, engine::Clamp01(part));
        flight.Append(Tweens::To(node, Anchored, start + random.InDisc() * far, 0.75f)
                          .Ease(settings.gemBurst_Curve)
                          .Delay(random.Float(0, 0.3f)));
        flight.Wait(random.Float(0, 0.7f));
        seconds += random.Float(0, 0.5f);
    }
    flight.Append(Tweens::To(node, Anchored.x, end.x, seconds).Ease(settings.x_Curve));
    flight.Join(Tweens::To(node, Anchored.y, end.y, seconds).Ease(settings.y_Curve));
    flight.Join(Tweens::To(image->node, Size, {50, 50}, seconds));
    flight.Call(this, [this] {
        if (data.callback) data.callback(*this);
    });
    flight.Append(Tweens::To(image, Alpha, 0, 0.2f));
    return flight;
}

void TipFly::ClearAnimation()
{
    tweenAnimation.Kill();
    TipFlyMgr::RecycleTipFly(this);
}
