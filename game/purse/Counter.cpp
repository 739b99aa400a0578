#include "game/purse/Counter.h"

#include "engine/core/Text.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/ui/LayerDef.h"

COMPONENT(Counter)

TipFlyMessage Counter::Flight(const std::string& iconName, Vec3 startPos, int32_t count)
{
    TipFlyMessage flight;
    flight.startPos = startPos;
    flight.iconName = iconName;
    flight.endPos = icon->WorldPosition();
    flight.tagert = icon;
    flight.callback = Alive(this, [this](TipFly& arrived) { TipFlyCallback(arrived); });
    flight.count = count;
    return flight;
}

void Counter::PlayFlyInAnimationFromMap(const MapObject& mapObject, int32_t changeCount)
{
    PlayFlyInAnimationFromMap(mapObject.Id(), mapObject.body.HitPosition(), changeCount);
}

void Counter::PlayFlyInAnimationFromMap(int32_t objectId, Vec3 place, int32_t changeCount)
{
    TipFlyMessage flight = Flight(engine::ToText(objectId), place, changeCount);
    flight.startFromMap = true;
    AnimMgr::PlayTipFlyAnimation(flight);
}

void Counter::PlayFlyInAnimationFromMap(const std::string& iconName, Vec3 startPos, int32_t changeCount)
{
    AnimMgr::PlayTipFlyAnimation(Flight(iconName, startPos, changeCount));
}

void Counter::PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount)
{
    AnimMgr::PlayTipFlyAnimation(Flight(uiElement.sprite->name, uiElement.node->WorldPosition(), changeCount));
}

void Counter::TipFlyCallback(TipFly& arrived)
{
    VFXMgr::RemoveTrailVFX(arrived.node);
    PlayArrivalSound();
    VFXMgr::PlayGetResourceVFX(icon->WorldPosition(), SortingLayerDef::UI_EFFECT);
    Node* number = Number().node;
    Tweens::Kill(number);
    Sequence pulse;
    pulse.Append(Tweens::To(number, Scale, 1.3f, 0.15f)).Append(Tweens::To(number, Scale, 1, 0.15f));
    RefreshValueWithAnimation();
}

void Counter::RollTo(int32_t value, float seconds)
{
    roll.Kill();
    auto shown = int32_t(engine::text::ToInt(Number().Text()).value_or(0));
    if (seconds > 0) {
        roll = AnimMgr::PlayNumberAnimation(&Number(), shown, value, seconds);
    } else {
        Number().SetText(engine::ToText(value));
    }
}
