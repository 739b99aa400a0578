// The animations of AnimMgr for map objects.
#include "engine/core/Random.h"
#include "engine/motion/Skeleton.h"
#include "game/map/entities/MapObject.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/SeallockUnlockEffect.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/LayerDef.h"

// ---- moving and merging

Tween AnimMgr::PlayMoveAnimation(MapObject& mapObject, Vec3 startPos, Vec3 endPos, float time, CheckMerge checkMerge)
{
    mapObject.node->SetWorldPosition(startPos);
    Point cell = mapObject.StaticPos();
    // An object on the grid gets the depth of its cell, as in TileMap::Coordinate2WorldPosition.
    if (!mapObject.BasicData().detachGrid) endPos.z = float(cell.x + cell.y) * 0.01f;

    Tween move = mapObject.SlideTo(endPos, time);
    mapObject.isCanBeSelected = false;
    // Makes the object selectable again, even if another animation stops the movement, unless the object is merging or
    // vanishing.
    move.OnEnded(&mapObject, [&mapObject] {
        bool isFree = mapObject.currentMergeState == MergeState::CanMerge && !mapObject.IsVanishing();
        if (isFree) mapObject.isCanBeSelected = true;
    });
    if (checkMerge == CheckMerge::Yes) {
        move.OnComplete(&mapObject, [&mapObject] {
            if (mapObject.CurrentStatus() != StatusName::Idle) return;
            ObjectDrop::AnimationOverCheckMerge(mapObject);
        });
    }
    return move;
}

Tween AnimMgr::PlayMergeAnimation(Vec3 targetPos, const std::vector<Ref<MapObject>>& mergeList, float time,
                                  Callback callback)
{
    Sequence gather;
    for (const Ref<MapObject>& member : mergeList) {
        if (!member) continue;
        member->StopSliding();
        gather.Insert(0, Tweens::To(member->node, Position, targetPos, time));
    }
    return gather.OnComplete(std::move(callback));
}

void AnimMgr::InSituMovement(MapObject& object, Vec3 targetPos, float movementRange, float insituTime, Ease moveEase)
{
    Vec3 place = object.node->Position();
    Vec3 leaning = place + (targetPos - place).Unit() * movementRange;
    object.SlideTo(leaning, insituTime).Ease(moveEase).Loops(-1, Loop::BackAndForth);
    object.SwellTo(MergeMgr::SCALE_RATE, insituTime).Ease(moveEase).Loops(-1, Loop::BackAndForth);
}

void AnimMgr::PlayFloatingGeneralAnimatiom(const std::vector<Ref<MapObject>>& itemList)
{
    if (itemList.empty()) return;
    Vec3 middle = itemList[0]->node->WorldPosition();
    for (const Ref<MapObject>& item : itemList) {
        Vec2 way = engine::Random::Shared().InDisc();
        Vec2 place = middle.XY() + way.Unit() * (way.Length() + 0.5f);
        item->SlideTo(Vec3(place, item->node->Position().z), 0.2f);
    }
}

// ---- appearing and being touched

static void Pop(Node* node, float top, float end, const Curve& settling)
{
    const float present = node->Scale().x;
    if (present != 1 && present != end) return;  // another animation is changing its size
    node->SetScale(1);
    Tweens::To(node, Scale, top, 0.1f).Ease(Ease::Linear).OnComplete(node, [node, end, &settling] {
        Tweens::To(node, Scale, end, 1).Ease(settling);
    });
}

void AnimMgr::PlayNewbornAnimation(Node* node) { Pop(node, 1.5f, 1, Instance()->newbornAnimationCurve); }

void AnimMgr::PlayClickAnimation(Node* node, float currentScale)
{
    Pop(node, currentScale * 1.2f, currentScale, Instance()->clickAnimationCurve);
}

void AnimMgr::PlaySightAnimation(SpriteView* sight, Callback callback)
{
    Node* node = sight->node;
    Tweens::Kill(sight);
    Tweens::Kill(node);
    node->SetScale(3.4f);
    sight->SetColor({1, 1, 1, 0});
    Sequence aim;
    aim.Wait(0.13f).Append(Tweens::To(node, Scale, 0.7f, 0.15f));
    aim.Join(Tweens::To(sight, Alpha, 1, 0.15f));
    aim.Join(Tweens::To(node, Rotation, -45, 0.12f));
    aim.Append(Tweens::To(node, Rotation, 45, 0.12f));
    aim.Append(Tweens::To(node, Rotation, 0, 0.12f));
    aim.Append(Tweens::To(node, Scale, 1, 0.115f)).Wait(1.5f);
    aim.Append(Tweens::To(sight, Alpha, 0, 0.08f));
    if (callback) aim.OnComplete(std::move(callback));
}

void AnimMgr::ClickBatterBall(Node* node, Callback callback)
{
    Sequence press;
    press.Append(Tweens::To(node, Scale, 0.8f, 0.2f));
    press.Append(Tweens::To(node, Scale, 0.9f, 0.1f));
    press.Call(node, [node, callback = std::move(callback)] {
        VFXMgr::PlayBatterballVFX(node->WorldPosition(), SortingLayerDef::MAP_EFFECT);
        if (callback) callback();
    });
    press.Append(Tweens::To(node, Scale, 1, 0.1f));
}

void AnimMgr::PlaySeallockObjectDisappearAnimation(Node* trans, Callback callback)
{
    trans->Get<SeallockUnlockEffect>()->PlayUnlockAnimation(std::move(callback));
}

// "_Color" multiplies the own colour of each part, which stays as it is.
static void Fade(MapObject& object, float alpha)
{
    for (auto* part : object.node->GetAllWithin<engine::Drawing>()) part->SetValue("_Color", Color(1, 1, 1, alpha));
}

Tween AnimMgr::FadeTo(MapObject& object, float from, float to, float seconds)
{
    Fade(object, from);
    return Tweens::Value(
        &object, [from] { return from; }, [&object](float alpha) { Fade(object, alpha); }, to, seconds);
}

// ---- monsters

// The horizontal scale of a dragon: its figure looks to the left, and is mirrored when it flies to the right.
static float Facing(Vec3 from, Vec3 to, float straight) { return from.x < to.x ? -1 : from.x > to.x ? 1 : straight; }

Tween AnimMgr::PlayEnterHomeAnimation(MapObject& monster, Vec3 target, Callback callback)
{
    Node* node = monster.node;
    Vec3 scale = node->Scale();
    node->SetScale({Facing(node->WorldPosition(), target, scale.x), scale.y, scale.z});
    // Only the height shrinks, unless the home is straight above or below the dragon.
    Vec3 small(Facing(node->WorldPosition(), target, 0.6f), 0.6f, 0.6f);
    Sequence enter;
    enter.Append(Tweens::To(node, Scale, small, 0.6f));
    enter.Join(Tweens::To(node, engine::WorldPosition, target, 0.6f));
    enter.Join(FadeTo(monster, 1, 0, 0.6f));
    return enter.OnComplete(std::move(callback));
}

Tween AnimMgr::PlayQuitHomeAnimation(MapObject& monster, Vec3 startPos, Vec3 target, Callback callback)
{
    Node* node = monster.node;
    Vec3 scale = node->Scale();
    node->SetScale({Facing(startPos, target, scale.x), scale.y, scale.z});
    node->SetWorldPosition(startPos);
    node->SetActive(true);
    Sequence quit;
    quit.Append(Tweens::To(node, Scale, Vec3(Facing(startPos, target, 1), 1, 1), 2));
    quit.Join(FadeTo(monster, 0, 1, 0.5f));
    monster.SlideTo(target, 2);
    return quit.OnComplete(std::move(callback));
}

Tween AnimMgr::PlayMonsterDeathAnimation(MapObject& monster, float duration, Callback callback)
{
    if (!monster.EntityNode()) return {};
    Sequence death;
    death.Append(FadeTo(monster, 1, 0, duration).Ease(Ease::Linear));
    death.Join(Tweens::To(monster.EntityNode(), Position, Vec3(), duration).Ease(Ease::Linear));
    if (callback) death.OnComplete(std::move(callback));
    return death;
}

Tween AnimMgr::PlayEnterWarAnimation(MapObject& monster, Callback callback)
{
    return FadeTo(monster, 0, 1, 0.2f).OnComplete(std::move(callback));
}

void AnimMgr::LoadInitMonsterSkeleton(engine::Skeleton* view, int32_t monster)
{
    view->SetData(engine::ToText(monster));
    view->Set(0, "idle", true);
    PlayFloatingAnimation(view->node, -30, 30, 0.8f).Delay(engine::Random::Shared().Float(0.1f, 0.4f));
}

// ---- activities

Tween AnimMgr::PlayExchangeActivityItemAnimation(MapObject& targetItem, const std::vector<Ref<MapObject>>& removeList,
                                                 Callback callback)
{
    targetItem.StopSliding();
    targetItem.isCanBeSelected = false;
    Node* target = targetItem.node;
    Sequence fly;
    for (const Ref<MapObject>& item : removeList) {
        // Dragons stop working at the item, but it keeps its contents, for the player may get the item back.
        ObjectDrop::BeingSqueezeAwayClearAssociation(*item);
        item->StopSliding();
        item->isCanBeSelected = false;
        VFXMgr::PlayTrailVFX(item->node, SortingLayerDef::MAP_EFFECT);
        fly.Insert(0, Tweens::To(item->node, engine::WorldPosition, target->WorldPosition(), 0.5f));
        fly.Insert(0, Tweens::To(item->node, Scale, 0.5f, 0.5f));
    }
    fly.Insert(0.4f, Tweens::To(target, Scale, 1.2f, 0.04f));
    fly.Insert(0.5f, Tweens::To(target, Scale, 1, 0.06f));
    return fly.OnComplete([removeList, callback = std::move(callback)] {
        for (const Ref<MapObject>& item : removeList) {
            if (item) VFXMgr::RemoveTrailVFX(item->node);
        }
        if (callback) callback();
    });
}

void AnimMgr::PlayExchangeActivityTrophyBallAnimation(MapObject& targetItem, Callback callback)
{
    Node* node = targetItem.node;
    node->SetScale(0);
    Sequence pop;
    pop.Append(Tweens::To(node, Scale, 1.2f, 0.08f));
    pop.Append(Tweens::To(node, Scale, 0.9f, 0.04f));
    pop.Append(Tweens::To(node, Scale, 1, 0.08f));
    if (callback) pop.OnComplete(std::move(callback));
}
