#include "game/map/entities/EntityAnimation.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Skeleton.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapBuild.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIMgr.h"

namespace {

constexpr float liftHeight = 0.2f, liftScale = 1.08f, liftTime = 0.1f, putDownTime = 0.2f;
constexpr float tipPeak = 1.89f;  // the height up to which tipAnimation bobs

// Values of MapObjectData::idleAnimation.
enum IdleAnimation { Shake = 1, Breath = 2, Floating = 3 };

// Bits of MapObjectData::appearParticle. Each enables the appearance effect for objects from one source, either on the
// island or in chapters and festivals.
struct Appearance {
    int32_t bit;
    bool onIsland;
    MapObejctSourcesType source;
};
constexpr Appearance appearances[] = {
    {1, true, MapObejctSourcesType::NewGeneration},
    {2, false, MapObejctSourcesType::NewGeneration},
    {4, false, MapObejctSourcesType::ShopBuy},
    {8, true, MapObejctSourcesType::ShopBuy},
};

// Bought objects appear while the shop still covers the map.
Routine ShowOnceInSight(Node* item)
{
    co_await Until(UIMgr::IsMapInSight);
    VFXMgr::PlayItemShowEffect(item);
}

}  // namespace

void EntityAnimation::FindParts()
{
    entityNode = object.node->Find(std::to_string(object.Id()));
    if (entityNode) entityPosition = entityNode->Position();
    effectNode = entityNode ? entityNode->Find("EntityVFX") : nullptr;
    tipAnimation = object.node->Find("tipAnimation");
    if (tipAnimation) tipHeight = tipAnimation->Position().y;
    skeleton = object.node->GetWithin<engine::Skeleton>();
    if (skeleton) skeleton->happened.Add([this](const std::string& moment) { HandleAnimationStateEvent(moment); });
}

void EntityAnimation::Reset()
{
    StopEntityIdleAnimation();
    ResetEntityIdleAnimationInterval();
    if (!tipAnimation || Tweens::IsTweening(tipAnimation)) return;
    Tweens::To(tipAnimation, Position.y, tipPeak, 0.8f)
        .From(tipHeight)
        .Ease(Ease::Linear)
        .Loops(-1, Loop::BackAndForth);
}

void EntityAnimation::PlayIdleAnimation()
{
    if (!entityNode || !(object.IsMonster() || object.IsZombies())) return;
    const auto* playing = skeleton ? skeleton->Track(0) : nullptr;
    if (skeleton && !(playing && playing->Name() == "idle")) skeleton->Set(0, "idle", true);
    if (hovering.Running()) return hovering.Play();
    hovering = Tweens::To(entityNode, Position.y, entityPosition.y + 0.2f, 1)
                   .From(entityPosition.y)
                   .Ease(Ease::InOutQuad)
                   .Loops(-1, Loop::BackAndForth);
}

// Monsters without a skeleton are a single picture, which nods while they work.
void EntityAnimation::PlayCollectAnimation()
{
    if (skeleton) {
        hovering.Pause();
        skeleton->Set(0, "interact", true);
    } else if (entityNode) {
        nodding =
            Tweens::To(entityNode, Rotation, 14, 0.22f).From(0).Ease(Ease::InOutQuad).Loops(-1, Loop::BackAndForth);
    }
}

void EntityAnimation::EndCollectAnimation()
{
    if (nodding.Running()) {
        nodding.Kill();
        Tweens::To(entityNode, Rotation, 0, putDownTime);
    }
    PlayIdleAnimation();
}

// Monsters without a skeleton draw back, then leap forward and shoot. Their pictures look to the left, so forward is
// towards a smaller x.
void EntityAnimation::PlayAttackAnimation()
{
    if (skeleton) {
        hovering.Pause();
        skeleton->Set(0, "attack", false);
        return;
    }
    if (!entityNode) return HandleAnimationStateEvent("shoot");
    Tweens::To(entityNode, Rotation, -12, 0.2f);
    Tweens::To(entityNode, Position.x, entityPosition.x + 0.25f, 0.2f).OnComplete(&object, [this] {
        Tweens::To(entityNode, Rotation, 10, 0.1f);
        Tweens::To(entityNode, Position.x, entityPosition.x - 0.3f, 0.1f).OnComplete(&object, [this] {
            Tweens::To(entityNode, Rotation, 0, 0.3f);
            Tweens::To(entityNode, Position.x, entityPosition.x, 0.3f);
            HandleAnimationStateEvent("shoot");
        });
    });
}

// Called when an animation reaches an event. At "shoot", an aiming monster begins to fire. One that was killed
// meanwhile is in another state and does not.
void EntityAnimation::HandleAnimationStateEvent(const std::string& moment)
{
    bool aims = object.CurrentStatus() == StatusName::AttackAnimation;
    if (moment == "shoot" && aims) object.SwitchStatus(StatusName::ShootWait);
}

void EntityAnimation::EntityAnimationInit()
{
    StopEntityIdleAnimation();
    if (!entityNode || !(object.IsMonster() || object.IsGroundObject())) return;
    AnimMgr::PlayNewbornAnimation(entityNode);
    PlayIdleAnimation();
    PlayEffectOnce();
}

void EntityAnimation::PlayEffectOnce()
{
    auto* effect = effectNode ? effectNode->GetWithin<engine::Skeleton>() : nullptr;
    if (!effect) return;
    effectNode->SetActive(true);
    effect->Set(0, "idle", false).completed.Add(&object, [this] { effectNode->SetActive(false); });
}

void EntityAnimation::StopEntityIdleAnimation()
{
    isBusy = false;
    entityIdleAnimationTimer = 0;
    if (!entityNode) return;
    Tweens::Kill(entityNode);
    entityNode->SetPosition(entityPosition);
    entityNode->SetAngles({});
    entityNode->SetScale(1);
}

void EntityAnimation::Breathe() { AnimMgr::PlayBreathAnimation(entityNode, 1.11f, 0.5f); }

void EntityAnimation::Lift()
{
    if (!entityNode) return;
    StopEntityIdleAnimation();
    isBusy = true;
    Tweens::To(entityNode, Position.y, entityPosition.y + liftHeight, liftTime);
    Tweens::To(entityNode, Scale, liftScale, liftTime);
}

void EntityAnimation::PutDown()
{
    if (!entityNode) return;
    Tweens::Kill(entityNode);
    Tweens::To(entityNode, Scale, 1, putDownTime).Ease(Ease::OutBack).OnComplete(&object, [this] {
        if (object.WasOpened()) Breathe();
    });
    Tweens::To(entityNode, Rotation, 0, putDownTime);
    Tweens::To(entityNode, Position, entityPosition, putDownTime).OnEnded(&object, [this] { isBusy = false; });
}

void EntityAnimation::Update()
{
    if (isBusy || !entityNode || object.BasicData().idleAnimation == 0) return;
    if (!object.isEntity || object.currentMergeState != MergeState::CanMerge || !object.IsPurified()) return;
    if (object.CurrentStatus() == StatusName::MergeAnimationStatus) return;  // a merge or its preview moves the object
    entityIdleAnimationTimer += engine::Time::Delta();
    if (entityIdleAnimationTimer < entityIdleAnimationInterval) return;
    entityIdleAnimationTimer = 0;
    EntityIdleAnimationStart();
    ResetEntityIdleAnimationInterval();
}

void EntityAnimation::EntityIdleAnimationStart()
{
    if (Tweens::IsTweening(entityNode)) return;  // another tween moves the picture
    Tween idle;
    switch (object.BasicData().idleAnimation) {
        case Shake:
            idle = AnimMgr::PlayShakeAnimation(entityNode, 0.5f);
            break;
        case Breath:
            idle = AnimMgr::PlayBreathAnimation(entityNode);
            break;
        case Floating:
            idle = AnimMgr::PlayFloatingAnimation(entityNode, entityPosition.y)
                       .Delay(float(engine::Random::Shared().Int(0, 3)));
            break;
        default:
            return;
    }
    isBusy = true;
    idle.OnEnded(&object, [this] { isBusy = false; });
}

void EntityAnimation::ResetEntityIdleAnimationInterval()
{
    bool shakes = object.BasicData().idleAnimation == Shake;
    entityIdleAnimationInterval = shakes ? float(engine::Random::Shared().Int(4, 30)) : 0;
}

void EntityAnimation::InitEffect()
{
    if (MapBuild::IsMapInitialzeLoading()) return;
    if (!OnIsland() && !InChapter() && !InFestival()) return;
    for (const Appearance& one : appearances) {
        bool shows = object.BasicData().appearParticle & one.bit;
        if (shows && one.onIsland == OnIsland() && one.source == object.mapObjectSourcesType) {
            object.Run(ShowOnceInSight(object.node));
            return;
        }
    }
}
