#include "game/presentation/VFXMgr.h"

#include "engine/core/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "game/core/SceneObjectPool.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/LayerDef.h"

using Sorting = SortingLayerDef;

FIELDS(VFXMgr, Component, vfxRoot)

namespace {

// An effect: the name of its template, and how it is shown.
struct Effect {
    std::string_view name;
    std::string_view layer = Sorting::MAP_EFFECT;
    int32_t order = 1;
    float seconds = 0;       // how long it is shown; 0: as long as its particles live
    size_t most = SIZE_MAX;  // how many are shown at once; further ones are left out
    float ifUnknown = 0;     // seconds, if a lifetime of the particles is a curve, or there are no particles
};

constexpr Effect synthesis{"Synthesis"}, deadLandCured{.name = "DeadLandCured", .ifUnknown = 0.5f},
    purifierActivated{"PurifierActivated"}, purificationPowerWorking{"PurificationPowerWorking"},
    purificationPowerToScore{"PurificationPowerToScore", Sorting::MAP_EFFECT, 1, 0, 3}, chestOpen{"ChestOpen"},
    itemShown{"Lightcolumn-1"}, lightColumn{"Lightcolumn", Sorting::MAP_EFFECT, 1, 10},
    wave{.name = "Wave", .ifUnknown = 2}, reef{"Reef"}, fish{"Fish"};
constexpr Effect trailing{"Trailing"}, collecting{"Collecting"}, pollution{"Pollution", "ObjectEffect"},
    buildingSmoke{"BuildingSmoke", "ObjectEffect"}, monsterSleeping{"MonsterSleeping"}, chestUnlocked{"ChestUnlocked"},
    refilled{"Refilled"}, weeklyCard{"WeeklyCard_2"}, sealLockSmoke{"SealLockSmoke"},
    dailyChestColumn{"Daily_Chest_LightColumn"}, gloryReward{"GloryReward"};
constexpr Effect getResource{"GetResource", Sorting::UI_EFFECT, 1, 0, 5}, getObject{"GetObject", Sorting::UI_EFFECT, 0},
    donationUpgrade{"DonationUpgrade", Sorting::UI_EFFECT}, donate{"VFX_Donate", Sorting::UI_EFFECT},
    successfulDonation{"SuccessfulDonation", Sorting::UI_EFFECT, 1, 5},
    activityCheck{"ActivityCheck", Sorting::UI_EFFECT}, passChapter{"PassChapter", Sorting::UI_EFFECT, 5},
    handbookItem{"Illustration-1", Sorting::UI, 1004}, limitedPackage{"ShowLimtedPackage", Sorting::UI, 1002},
    lotteryProgress{"LotteryProgress", Sorting::UI, 1006};
constexpr std::string_view fighting = "Fighting";
constexpr std::string_view shownObjects[] = {"ShowObject", "ShowLottery1", "ShowLottery2"};
constexpr std::string_view vipShows[] = {"VIP-Show-1", "VIP-Show-2", "VIP-Show-3", "VIP-Show-4"};
constexpr int32_t firstVipShow = 4;  // the VIP level that vipShows[0] is for

// The pool of one effect's nodes.
struct Kind {
    explicit Kind(std::string_view name) : pool(std::string(name), VFXMgr::Root()) {}

    SceneObjectPool pool;
    float lifeTime = -1;  // seconds until the effect ends; unknown until the first one is shown
};

struct State {
    Ref<VFXMgr> instance;
    Dict<std::string, std::unique_ptr<Kind>> kinds;
    Dict<Ref<Node>, Kind*> live;             // all effects that are shown
    Dict<Ref<Node>, Ref<Node>> ofObjects;    // map objects and flying icons, each with its lasting effect
    Dict<Point, Ref<Node>> smokes, forests;  // the effects of locked cells
};
PerGame<State> S;

Kind& KindOf(std::string_view name)
{
    std::unique_ptr<Kind>& kind = S().kinds[std::string(name)];
    if (!kind) kind = std::make_unique<Kind>(name);
    return *kind;
}

// The longest life of an effect's particles. Lifetimes that are a curve count as 0.
float LifeTimeOf(const Node& effect, float ifUnknown = 0)
{
    const auto all = effect.GetAllWithin<engine::Particles>();
    auto isCurve = [](const engine::Particles* one) { return one->lifetime.kind == engine::Amount::Kind::Curve; };
    if (ifUnknown > 0 && (all.empty() || std::ranges::any_of(all, isCurve))) return ifUnknown;
    float longest = 0;
    for (const auto* particles : all) {
        if (!isCurve(particles)) longest = std::max(longest, particles->lifetime.high);
    }
    return longest;
}

std::string_view NodeLayerOf(std::string_view sortingLayer)
{
    return sortingLayer == Sorting::UI           ? GameobjectLayerDef::UI
           : sortingLayer == Sorting::UI_EFFECT  ? GameobjectLayerDef::UI_EFFECT
           : sortingLayer == Sorting::MAP_EFFECT ? GameobjectLayerDef::MAP_EFFECT
                                                 : "Default";
}

void Sort(Node& made, std::string_view layer, int32_t order)
{
    made.SetLayerWithin(engine::NodeLayers().Number(NodeLayerOf(layer)));
    for (auto* part : made.GetAllWithin<engine::Drawing>()) {
        // The shaft of a light column is drawn behind the object on which it shines.
        bool isShaft = part->node->Name() == lightColumn.name;
        part->SetSortingLayer(engine::SortingLayers().Number(isShaft ? Sorting::Object : layer));
        part->SetOrder(isShaft ? -50 : order);
    }
}

void Return(const Ref<Node>& instance)
{
    Kind* kind = S().live.Get(instance);
    if (!S().live.Remove(instance) || !instance) return;
    kind->pool.RecycleInstance(instance.Get());
}

void ReturnAll(std::string_view name)
{
    const Kind* kind = &KindOf(name);
    for (const auto& [instance, its] : S().live) {
        if (its == kind) Return(Ref<Node>(instance));
    }
}

// Begins an effect that lasts until Return. Null when effect.most of them are shown already.
Node* Take(const Effect& effect, Vec3 position)
{
    Kind& kind = KindOf(effect.name);
    if (kind.pool.GetOutPoolList().size() >= effect.most) return nullptr;
    Node* made = kind.pool.GetInstanceActiveFalse();
    if (!made) return nullptr;
    if (kind.lifeTime < 0) kind.lifeTime = effect.seconds > 0 ? effect.seconds : LifeTimeOf(*made, effect.ifUnknown);
    S().live[made] = &kind;
    made->SetParent(VFXMgr::Root(), Node::Keep::Local);
    made->SetWorldPosition(position);
    if (!effect.layer.empty()) Sort(*made, effect.layer, effect.order);
    engine::Particles::Restart(*made);
    return made;
}

// Shows an effect that ends by itself.
Node* Show(const Effect& effect, Vec3 position)
{
    Node* made = Take(effect, position);
    if (made) TimerMgr::OpenOneTimerWithSecond(KindOf(effect.name).lifeTime, [made = Ref(made)] { Return(made); });
    return made;
}

// Moves the effect to the node layer that the particle camera draws. The sorting layer stays the same.
Node* AmongParticles(Node* made)
{
    if (made) made->SetLayerWithin(engine::NodeLayers().Number(GameobjectLayerDef::UI_EFFECT));
    return made;
}

void PlayOnce(Node& made, float seconds)
{
    for (auto* particles : made.GetAllWithin<engine::Particles>()) {
        particles->looping = false;
        particles->duration = seconds;
    }
}

// ---- lasting effects of map objects

void Remember(const Node* object, Node* made) { S().ofObjects[Ref(const_cast<Node*>(object))] = made; }

bool HasEffect(const Node* object) { return S().ofObjects.Contains(Ref(const_cast<Node*>(object))); }

// Forgets the object's lasting effect in any case, but ends the effect only if it is the given one.
void Remove(const Node* object, const Effect& effect)
{
    Ref<Node> key = const_cast<Node*>(object);
    Ref<Node> made = S().ofObjects.Get(key);
    S().ofObjects.Remove(key);
    if (made && S().live.Get(made) == &KindOf(effect.name)) Return(made);
}

void Attach(const Effect& effect, const MapObject& object, Node* to)
{
    if (HasEffect(object.node)) return;
    Node* made = Take(effect, to->WorldPosition());
    if (!made) return;
    made->SetParent(to);
    Remember(object.node, made);
}

Vec3 GroundOf(const MapGrid& cell) { return MapMgr::GetWorldPosByPoint(cell.point); }

void ShowOnGround(const Effect& effect, const MapObject& target)
{
    if (HasEffect(target.node) || target.staticMapGridList.empty()) return;
    if (Node* made = Take(effect, GroundOf(*target.staticMapGridList[0]))) Remember(target.node, made);
}

}  // namespace

void VFXMgr::Created()
{
    S().instance = this;
    MapMgr::Event_MapObjectRemove().Add(this, [](MapObject* object) { RemoveAllOn(object->node); });
}

void VFXMgr::RemoveAllOn(const Node* object)
{
    for (const auto& [instance, kind] : S().live) {
        if (instance && instance->IsWithin(object)) Return(Ref<Node>(instance));
    }
    if (Ref<Node> made = S().ofObjects.Get(Ref(const_cast<Node*>(object)))) Return(made);
    S().ofObjects.Remove(Ref(const_cast<Node*>(object)));
}

Node* VFXMgr::Root() { return S().instance->vfxRoot; }

void VFXMgr::Clear()
{
    for (const auto& [instance, kind] : S().live) Return(Ref<Node>(instance));
    S().live.Clear();
    S().ofObjects.Clear();
    S().smokes.Clear();
    S().forests.Clear();
}

// ---- on the map

void VFXMgr::PlaySynthesisVFX(Point cell) { PlaySynthesisVFX(MapMgr::GetWorldPosByPoint(cell) + Vec3(0, 0.94f)); }
void VFXMgr::PlaySynthesisVFX(Vec3 position) { Show(synthesis, position); }
void VFXMgr::PlayDeadLandCuredVFX(const MapGrid& cell) { Show(deadLandCured, GroundOf(cell)); }
void VFXMgr::PlayPurificationPowerWorkingVFX(const MapGrid& cell) { Show(purificationPowerWorking, GroundOf(cell)); }
void VFXMgr::PlayPurificationPowerToScoreVFX(Vec3 position) { Show(purificationPowerToScore, position); }
void VFXMgr::PlayPurifierActivatedVFX(Vec3 purifier) { Show(purifierActivated, purifier + Vec3(0, 1.2f)); }
void VFXMgr::PlayMapChestOpenVFX(Vec3 position) { Show(chestOpen, position); }
void VFXMgr::PlayLightColumnVFX(Vec3 position) { Show(lightColumn, position); }
void VFXMgr::PlayLightColumnVFX(const MapGrid& cell) { Show(lightColumn, GroundOf(cell)); }
void VFXMgr::PlayLightColumnVFX(Vec3 position, Node* parent)
{
    if (Node* made = Show(lightColumn, position)) made->SetParent(parent);
}
void VFXMgr::PlayReefVFX(Vec3 position) { Take(reef, position); }
void VFXMgr::RemoveAllReef() { ReturnAll(reef.name); }
Node* VFXMgr::PlayFishVFX(Vec3 position) { return Take(fish, position); }
void VFXMgr::RemoveAllFish() { ReturnAll(fish.name); }

void VFXMgr::PlayBatterballVFX(Vec3 position, std::string_view sortingLayer)
{
    Show({"Batterball", sortingLayer}, position + Vec3(0, 0.94f));
}

// Flashes a ring around the object, drawn behind it.
void VFXMgr::PlayDoubleClickVFX(const MapObject& object)
{
    Point anchor = object.StaticPos(), area = object.Area();
    int32_t order = object.BasicData().detachGrid ? -1 : -10 * (anchor.x + anchor.y) - 1;
    bool large = area.x > 1 || area.y > 1;
    Vec3 place = MapMgr::GetSpatialPostion(object);
    Show({large ? "DoubleClick2_2" : "DoubleClick1_1", Sorting::Object, order},
         large ? place : place - Vec3(0, 0, 0.05f));
}

static void ShowOn(const Effect& effect, Node* parent, Node::Keep keep = Node::Keep::World)
{
    if (Node* made = Show(effect, {})) {
        made->SetParent(parent, keep);
        made->SetPosition({});
    }
}

void VFXMgr::PlayTrophyBall(Node* ball) { ShowOn(itemShown, ball); }
void VFXMgr::PlayItemShowEffect(Node* item) { ShowOn(itemShown, item); }

void VFXMgr::PlayWaveVFX(Vec3 position)
{
    Node* made = Show(wave, position);
    auto* skeleton = made ? made->GetWithin<engine::Skeleton>() : nullptr;
    if (!skeleton) return;
    skeleton->node->SetScale(engine::Random::Shared().Float(0.4f, 0.8f));
    skeleton->Set(0, "working", false);
}

// ---- lasting effects of map objects and flying icons

void VFXMgr::PlayTrailVFX(Node* parent, std::string_view sortingLayer)
{
    Node* made = Take({trailing.name, sortingLayer}, {});
    if (!made) return;
    made->SetParent(parent);
    const auto* picture = parent->Get<engine::Drawing>();  // an orb has one, which stands on the node
    made->SetPosition(picture ? picture->LocalBounds().Middle() : Vec2());
    if (!HasEffect(parent)) Remember(parent, made);
}

void VFXMgr::RemoveTrailVFX(Node* parent) { Remove(parent, trailing); }

void VFXMgr::PlayCollectingVFX(const MapObject& target) { ShowOnGround(collecting, target); }
void VFXMgr::RemoveCollectingVFX(const MapObject& target) { Remove(target.node, collecting); }
void VFXMgr::PlayPollutionVFX(const MapObject& target) { ShowOnGround(pollution, target); }
void VFXMgr::RemovePollutionVFX(const MapObject& target) { Remove(target.node, pollution); }
void VFXMgr::PlayBuildingSmoke(const MapObject& building) { Attach(buildingSmoke, building, building.Figure()); }
void VFXMgr::RemoveBuildingSmoke(const MapObject& building) { Remove(building.node, buildingSmoke); }
void VFXMgr::PlayMonsterSleepingVFX(const MapObject& home, Node* slider) { Attach(monsterSleeping, home, slider); }
void VFXMgr::RemoveMonsterSleepingVFX(const MapObject& home) { Remove(home.node, monsterSleeping); }
void VFXMgr::PlayMapChestUnlockedVFX(const MapObject& chest) { Attach(chestUnlocked, chest, chest.Figure()); }
void VFXMgr::RemoveMapChestUnlockedVFX(const MapObject& chest) { Remove(chest.node, chestUnlocked); }
void VFXMgr::PlayRefilledVFX(const MapObject& object) { Attach(refilled, object, object.Figure()); }
void VFXMgr::RemoveRefilledVFX(const MapObject& object) { Remove(object.node, refilled); }
void VFXMgr::PlayWeeklyCard2(const MapObject& item) { Attach(weeklyCard, item, item.Figure()); }
void VFXMgr::RemoveWeeklyCard2(const MapObject& item) { Remove(item.node, weeklyCard); }

void VFXMgr::PlayLightColumnVFX(const MapObject& dailyChest)
{
    Vec3 place = MapMgr::GetWorldPosByPoint(dailyChest.StaticPos()) + Vec3(0, 2.9f);
    Ref<Node> made = S().ofObjects.Get(dailyChest.node);
    if (!made) made = Take(dailyChestColumn, place);
    if (!made) return;
    Remember(dailyChest.node, made.Get());
    made->SetWorldPosition(place);
    made->SetActive(dailyChest.node->IsActive());
}

void VFXMgr::RemoveLightColumnVFX(const MapObject& dailyChest)
{
    Ref<Node> made = S().ofObjects.Get(dailyChest.node);
    if (!made || S().live.Get(made) != &KindOf(dailyChestColumn.name)) return;
    S().ofObjects.Remove(dailyChest.node);
    for (auto* particles : made->GetAllWithin<engine::Particles>()) particles->Stop();
    TimerMgr::OpenOneTimerWithSecond(LifeTimeOf(*made), [made] { Return(made); });
}

// ---- lasting effects of locked cells

static void ReturnFrom(Dict<Point, Ref<Node>>& cells, Point cell)
{
    Return(cells.Get(cell));
    cells.Remove(cell);
}

// High-end areas, which open with a purchase, have animated clouds. Each starts at a random time of the animation, so
// that they do not move in step.
float VFXMgr::PlaySealLockForestVFX(const MapGrid& cell, int32_t duration)
{
    float start = 0;
    Node* made = nullptr;
    if (!MapMgr::IsHighEnd(cell.sealLockId)) {
        const engine::Drawing* cover = cell.sealLock ? cell.sealLock->node->GetWithin<engine::Drawing>() : nullptr;
        made = Take({"SealLockForest", Sorting::Object, cover ? cover->Order() : 0}, GroundOf(cell));
        if (made) PlayOnce(*made, float(duration));
    } else {
        made = Take({"SealLockForestAdvance", Sorting::Object, 9999}, GroundOf(cell));
        auto* skeleton = made ? made->GetWithin<engine::Skeleton>() : nullptr;
        start = engine::Random::Shared().Float(0, 4);
        if (skeleton && skeleton->Track(0)) skeleton->Track(0)->SetTime(start);
    }
    ReturnFrom(S().forests, cell.point);
    if (made) S().forests[cell.point] = made;
    return start;
}

void VFXMgr::RemoveSealLockForestVFX(Point cell) { ReturnFrom(S().forests, cell); }

void VFXMgr::PlaySealLockSmokeVFX(Point cell, Vec3 position)
{
    ReturnFrom(S().smokes, cell);
    if (Node* made = Take(sealLockSmoke, position)) S().smokes[cell] = made;
}

void VFXMgr::RemoveSealLockSmokeVFX(Point cell) { ReturnFrom(S().smokes, cell); }

// ---- over panels

void VFXMgr::PlayGetResourceVFX(Vec3 position, std::string_view sortingLayer)
{
    Effect effect = getResource;
    effect.layer = sortingLayer;
    Show(effect, position);
}

// Sparkles appear for three seconds. The effect ends when the last confetti has fallen.
void VFXMgr::PlayGetObject(Vec3 position)
{
    if (Node* made = Show(getObject, position)) PlayOnce(*made, 3);
}

static void ShowBehind(std::string_view name, Vec3 position, int32_t order)
{
    AmongParticles(Take({name, Sorting::UI, order}, position));
}
void VFXMgr::PlayShowObject(Vec3 position, int32_t order) { ShowBehind(shownObjects[0], position, order); }
void VFXMgr::PlayShowObjectLottery1(Vec3 position, int32_t order) { ShowBehind(shownObjects[1], position, order); }
void VFXMgr::PlayShowObjectLottery2(Vec3 position, int32_t order) { ShowBehind(shownObjects[2], position, order); }

void VFXMgr::RemoveShowObject()
{
    for (std::string_view name : shownObjects) ReturnAll(name);
}
void VFXMgr::RemoveShowObject(Node* instance) { Return(instance); }

Node* VFXMgr::GetGloryRewardVFX(Vec3 position) { return AmongParticles(Show(gloryReward, position)); }
void VFXMgr::RemoveGloryRewardVFX(Node* made)
{
    if (S().live.Get(made) == &KindOf(gloryReward.name)) Return(made);
}

Node* VFXMgr::GetOnePatical(int32_t type, int32_t sortingOrder)
{
    auto show = size_t(type - firstVipShow);
    return show < std::size(vipShows) ? Take({vipShows[show], Sorting::UI, sortingOrder}, {}) : nullptr;
}

void VFXMgr::PlayHandbookItemUnlockingVFX(Vec3 position) { Show(handbookItem, position); }
void VFXMgr::PlayDonationUpgradeVFX(Vec3 position) { Show(donationUpgrade, position); }
void VFXMgr::PlayDonateVFX(Node* parent) { ShowOn(donate, parent); }
void VFXMgr::PlaySuccessfulDonationVFX(Node* parent) { ShowOn(successfulDonation, parent); }
void VFXMgr::PlayActivityCheckVFX(Vec3 position) { Show(activityCheck, position); }
void VFXMgr::PlayPassChapterVFX(Vec3 position) { Show(passChapter, position); }
void VFXMgr::PlayShowLimtedPackageVFX(Node* parent) { ShowOn(limitedPackage, parent, Node::Keep::Local); }
void VFXMgr::PlayLotteryProgressVFX(Vec3 position) { Show(lotteryProgress, position); }

// ---- in fights

void VFXMgr::PlayPlunderFightingVFX(const MapGrid& cell) { Take({fighting, ""}, GroundOf(cell)); }
void VFXMgr::RemovePlunderFightingVFX() { ReturnAll(fighting); }

void VFXMgr::PlaySwordSpark(Vec3 position, std::string_view sortingLayer, int32_t sortingOrder)
{
    Show({"SwordSpark", sortingLayer, sortingOrder}, position);
}

void VFXMgr::PlayBulletHitEffect(std::string_view name, Vec3 position, Rotate rotate, std::string_view sortingLayer,
                                 int32_t sortingOrder)
{
    Node* made = Show({name, sortingLayer, sortingOrder}, position);
    if (!made || rotate == Rotate::No) return;
    Vec3 angles = made->Angles();
    made->SetAngles({angles.x, angles.y, float(engine::Random::Shared().Int(0, 360))});
}
