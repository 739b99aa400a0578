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

COMPONENT(VFXMgr)

namespace {

// An effect: the name of its template, and how it is shown.
struct Effect {
    std::string_view name;
    std::string_view layer = Sorting::MAP_EFFECT;  // empty: as the template has it
    int32_t order = 1;
    float seconds = 0;          // how long it is shown; 0: as long as its particles live
    size_t most = SIZE_MAX;     // how many are shown at once; further ones are left out
    float defaultLifeTime = 0;  // seconds, if a lifetime of the particles is a curve, or there are no particles
};

constexpr Effect VFX_Synthesis{"Synthesis"}, VFX_DeadLandCured{.name = "DeadLandCured", .defaultLifeTime = 0.5f},
    VFX_PurifierActivated{"PurifierActivated"}, VFX_PurificationPowerWorking{"PurificationPowerWorking"},
    VFX_PurificationPowerToScore{.name = "PurificationPowerToScore", .most = 3}, VFX_ChestOpen{"ChestOpen"},
    VFX_Lightcolumn_1{"Lightcolumn-1"}, VFX_LightColumn{.name = "Lightcolumn", .seconds = 10},
    VFX_Wave{.name = "Wave", .defaultLifeTime = 2}, VFX_Reef{"Reef"}, VFX_Fish{"Fish"};
constexpr Effect VFX_Trailing{"Trailing"}, VFX_Collecting{"Collecting"}, VFX_Pollution{"Pollution", "ObjectEffect"},
    VFX_BuildingSmoke{"BuildingSmoke", "ObjectEffect"}, VFX_MonsterSleeping{"MonsterSleeping"},
    VFX_ChestUnlocked{"ChestUnlocked"}, VFX_Refilled{"Refilled"}, VFX_Weeklycard2{"WeeklyCard_2"},
    VFX_SealLockSmoke{"SealLockSmoke"}, VFX_Daily_Chest_LightColumn{"Daily_Chest_LightColumn"},
    VFX_GloryReward{"GloryReward"};
constexpr Effect VFX_GetResource{.name = "GetResource", .layer = Sorting::UI_EFFECT, .most = 5},
    VFX_GetObject{"GetObject", Sorting::UI_EFFECT, 0}, VFX_DonationUpgrade{"DonationUpgrade", Sorting::UI_EFFECT},
    VFX_Donate{"VFX_Donate", Sorting::UI_EFFECT},
    VFX_SuccessfulDonation{.name = "SuccessfulDonation", .layer = Sorting::UI_EFFECT, .seconds = 5},
    VFX_ActivityCheck{"ActivityCheck", Sorting::UI_EFFECT}, VFX_PassChapter{"PassChapter", Sorting::UI_EFFECT, 5},
    VFX_Illustration1{"Illustration-1", Sorting::UI, 1004},
    VFX_ShowLimtedPackage{"ShowLimtedPackage", Sorting::UI, 1002},
    VFX_LotteryProgress{"LotteryProgress", Sorting::UI, 1006};
constexpr std::string_view VFX_Fighting = "Fighting";
constexpr std::string_view rayEffects[] = {"ShowObject", "ShowLottery1", "ShowLottery2"};
constexpr std::string_view vipShows[] = {"VIP-Show-1", "VIP-Show-2", "VIP-Show-3", "VIP-Show-4"};
constexpr int32_t firstVipShow = 4;  // the VIP level that vipShows[0] is for

// The pool of one effect's nodes.
struct EffectPool {
    explicit EffectPool(std::string_view name) : nodes(std::string(name), VFXMgr::Root()) {}

    SceneObjectPool nodes;
    float lifeTime = -1;  // seconds until the effect ends; unknown until the first one is shown
};

struct State {
    Ref<VFXMgr> instance;
    Dict<std::string, std::unique_ptr<EffectPool>> vfxPoolDict;
    Dict<Ref<Node>, EffectPool*> live;         // all effects that are shown
    Dict<Ref<Node>, Ref<Node>> objectVFXDict;  // map objects and flying icons, each with its lasting effect
    Dict<Point, Ref<Node>> sealLockSmokeVFXDict, sealLockForestVFXDict;  // the effects of locked cells
};
PerGame<State> S;

EffectPool& PoolOf(std::string_view name)
{
    std::unique_ptr<EffectPool>& pool = S().vfxPoolDict[std::string(name)];
    if (!pool) pool = std::make_unique<EffectPool>(name);
    return *pool;
}

// The longest life of an effect's particles. Lifetimes that are a curve count as 0.
float LifeTimeOf(const Node& effect, float defaultLifeTime = 0)
{
    const auto all = effect.GetAllWithin<engine::Particles>();
    auto isCurve = [](const engine::Particles* one) { return one->lifetime.kind == engine::Amount::Kind::Curve; };
    if (defaultLifeTime > 0 && (all.empty() || std::ranges::any_of(all, isCurve))) return defaultLifeTime;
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

void SetSorting(Node& made, std::string_view layer, int32_t order)
{
    made.SetLayerRecursively(engine::NodeLayers().Number(NodeLayerOf(layer)));
    for (auto* part : made.GetAllWithin<engine::Drawing>()) {
        // The shaft of a light column, a node "Lightcolumn", is drawn behind the object on which it shines.
        bool isShaft = part->node->Name() == "Lightcolumn";
        part->SetSortingLayer(engine::SortingLayers().Number(isShaft ? Sorting::Object : layer));
        part->SetOrder(isShaft ? -50 : order);
    }
}

// Can be called in a loop over `live`: Dict allows it, and `instance` is a copy of the key that is removed.
void RecycleVFXInstance(Ref<Node> instance)
{
    EffectPool* pool = S().live.Get(instance);
    if (!S().live.Remove(instance) || !instance) return;
    pool->nodes.RecycleInstance(instance.Get());
}

void RemoveAllVFXInstanceByName(std::string_view name)
{
    const EffectPool* pool = &PoolOf(name);
    for (const auto& [instance, its] : S().live) {
        if (its == pool) RecycleVFXInstance(instance);
    }
}

// Begins an effect that lasts until RecycleVFXInstance. Null when effect.most of them are shown already.
Node* GetVFXInstance(const Effect& effect, Vec3 position)
{
    EffectPool& pool = PoolOf(effect.name);
    if (pool.nodes.GetOutPoolList().size() >= effect.most) return nullptr;
    Node* made = pool.nodes.GetInstanceActiveFalse();
    if (!made) return nullptr;
    if (pool.lifeTime < 0)
        pool.lifeTime = effect.seconds > 0 ? effect.seconds : LifeTimeOf(*made, effect.defaultLifeTime);
    S().live[made] = &pool;
    made->SetParent(VFXMgr::Root(), Node::Keep::Local);
    made->SetWorldPosition(position);
    if (!effect.layer.empty()) SetSorting(*made, effect.layer, effect.order);
    engine::Particles::Restart(*made);
    return made;
}

// Shows an effect that ends by itself.
Node* Show(const Effect& effect, Vec3 position)
{
    Node* made = GetVFXInstance(effect, position);
    if (made)
        TimerMgr::OpenOneTimerWithSecond(PoolOf(effect.name).lifeTime,
                                         [made = Ref(made)] { RecycleVFXInstance(made); });
    return made;
}

// Moves the effect to the node layer that the particle camera draws. The sorting layer stays the same.
Node* MoveToParticleLayer(Node* made)
{
    if (made) made->SetLayerRecursively(engine::NodeLayers().Number(GameobjectLayerDef::UI_EFFECT));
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

void Remember(const Node* object, Node* made) { S().objectVFXDict[Ref(const_cast<Node*>(object))] = made; }

bool HasEffect(const Node* object) { return S().objectVFXDict.Contains(Ref(const_cast<Node*>(object))); }

// Forgets the object's lasting effect in any case, but ends the effect only if it is the given one.
void Remove(const Node* object, const Effect& effect)
{
    Ref<Node> key = const_cast<Node*>(object);
    Ref<Node> made = S().objectVFXDict.Get(key);
    S().objectVFXDict.Remove(key);
    if (made && S().live.Get(made) == &PoolOf(effect.name)) RecycleVFXInstance(made);
}

void Attach(const Effect& effect, const MapObject& object, Node* to)
{
    if (HasEffect(object.node)) return;
    Node* made = GetVFXInstance(effect, to->WorldPosition());
    if (!made) return;
    made->SetParent(to);
    Remember(object.node, made);
}

Vec3 PlaceOf(const MapGrid& cell) { return MapMgr::GetWorldPosByPoint(cell.point); }

void ShowOnGround(const Effect& effect, const MapObject& target)
{
    if (HasEffect(target.node) || target.staticMapGridList.empty()) return;
    if (Node* made = GetVFXInstance(effect, PlaceOf(*target.staticMapGridList[0]))) Remember(target.node, made);
}

}  // namespace

void VFXMgr::Created()
{
    S().instance = this;
    MapMgr::Event_MapObjectRemove().Add(this, [](MapObject* object) { RemoveAllOn(object->node); });
}

void VFXMgr::RemoveAllOn(const Node* object)
{
    for (const auto& [instance, pool] : S().live) {
        if (instance && instance->IsWithin(object)) RecycleVFXInstance(instance);
    }
    if (Ref<Node> made = S().objectVFXDict.Get(Ref(const_cast<Node*>(object)))) RecycleVFXInstance(made);
    S().objectVFXDict.Remove(Ref(const_cast<Node*>(object)));
}

Node* VFXMgr::Root() { return S().instance->vfxRoot; }

void VFXMgr::Clear()
{
    for (const auto& [instance, pool] : S().live) RecycleVFXInstance(instance);
    S().live.Clear();
    S().objectVFXDict.Clear();
    S().sealLockSmokeVFXDict.Clear();
    S().sealLockForestVFXDict.Clear();
}

// ---- on the map

void VFXMgr::PlaySynthesisVFX(Point cell) { PlaySynthesisVFX(MapMgr::GetWorldPosByPoint(cell) + Vec3(0, 0.94f)); }
void VFXMgr::PlaySynthesisVFX(Vec3 position) { Show(VFX_Synthesis, position); }
void VFXMgr::PlayDeadLandCuredVFX(const MapGrid& cell) { Show(VFX_DeadLandCured, PlaceOf(cell)); }
void VFXMgr::PlayPurificationPowerWorkingVFX(const MapGrid& cell) { Show(VFX_PurificationPowerWorking, PlaceOf(cell)); }
void VFXMgr::PlayPurificationPowerToScoreVFX(Vec3 position) { Show(VFX_PurificationPowerToScore, position); }
void VFXMgr::PlayPurifierActivatedVFX(Vec3 purifier) { Show(VFX_PurifierActivated, purifier + Vec3(0, 1.2f)); }
void VFXMgr::PlayMapChestOpenVFX(Vec3 position) { Show(VFX_ChestOpen, position); }
void VFXMgr::PlayLightColumnVFX(Vec3 position) { Show(VFX_LightColumn, position); }
void VFXMgr::PlayLightColumnVFX(const MapGrid& cell) { Show(VFX_LightColumn, PlaceOf(cell)); }
void VFXMgr::PlayLightColumnVFX(Vec3 position, Node* parent)
{
    if (Node* made = Show(VFX_LightColumn, position)) made->SetParent(parent);
}
void VFXMgr::PlayReefVFX(Vec3 position) { GetVFXInstance(VFX_Reef, position); }
void VFXMgr::RemoveAllReef() { RemoveAllVFXInstanceByName(VFX_Reef.name); }
Node* VFXMgr::PlayFishVFX(Vec3 position) { return GetVFXInstance(VFX_Fish, position); }
void VFXMgr::RemoveAllFish() { RemoveAllVFXInstanceByName(VFX_Fish.name); }

void VFXMgr::PlayBatterballVFX(Vec3 position, std::string_view sortingLayer)
{
    Show({"Batterball", sortingLayer}, position + Vec3(0, 0.94f));
}

// Flashes a ring around the object. Rings further down the map are drawn over those further up.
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

void VFXMgr::PlayTrophyBall(Node* ball) { ShowOn(VFX_Lightcolumn_1, ball); }
void VFXMgr::PlayItemShowEffect(Node* item) { ShowOn(VFX_Lightcolumn_1, item); }

void VFXMgr::PlayWaveVFX(Vec3 position)
{
    Node* made = Show(VFX_Wave, position);
    auto* skeleton = made ? made->GetWithin<engine::Skeleton>() : nullptr;
    if (!skeleton) return;
    skeleton->node->SetScale(engine::Random::Shared().Float(0.4f, 0.8f));
    skeleton->Set(0, "working", false);
}

// ---- lasting effects of map objects and flying icons

void VFXMgr::PlayTrailVFX(Node* parent, std::string_view sortingLayer)
{
    Node* made = GetVFXInstance({VFX_Trailing.name, sortingLayer}, {});
    if (!made) return;
    made->SetParent(parent);
    // The picture of an orb of life power stands on its node, and the trail begins in the middle of the picture.
    const auto* picture = parent->Get<engine::Drawing>();
    made->SetPosition(picture ? picture->LocalBounds().Middle() : Vec2());
    if (!HasEffect(parent)) Remember(parent, made);
}

void VFXMgr::RemoveTrailVFX(Node* parent) { Remove(parent, VFX_Trailing); }

void VFXMgr::PlayCollectingVFX(const MapObject& target) { ShowOnGround(VFX_Collecting, target); }
void VFXMgr::RemoveCollectingVFX(const MapObject& target) { Remove(target.node, VFX_Collecting); }
void VFXMgr::PlayPollutionVFX(const MapObject& target) { ShowOnGround(VFX_Pollution, target); }
void VFXMgr::RemovePollutionVFX(const MapObject& target) { Remove(target.node, VFX_Pollution); }
void VFXMgr::PlayBuildingSmoke(const MapObject& building) { Attach(VFX_BuildingSmoke, building, building.Figure()); }
void VFXMgr::RemoveBuildingSmoke(const MapObject& building) { Remove(building.node, VFX_BuildingSmoke); }
void VFXMgr::PlayMonsterSleepingVFX(const MapObject& home, Node* slider) { Attach(VFX_MonsterSleeping, home, slider); }
void VFXMgr::RemoveMonsterSleepingVFX(const MapObject& home) { Remove(home.node, VFX_MonsterSleeping); }
void VFXMgr::PlayMapChestUnlockedVFX(const MapObject& chest) { Attach(VFX_ChestUnlocked, chest, chest.Figure()); }
void VFXMgr::RemoveMapChestUnlockedVFX(const MapObject& chest) { Remove(chest.node, VFX_ChestUnlocked); }
void VFXMgr::PlayRefilledVFX(const MapObject& object) { Attach(VFX_Refilled, object, object.Figure()); }
void VFXMgr::RemoveRefilledVFX(const MapObject& object) { Remove(object.node, VFX_Refilled); }
void VFXMgr::PlayWeeklyCard2(const MapObject& item) { Attach(VFX_Weeklycard2, item, item.Figure()); }
void VFXMgr::RemoveWeeklyCard2(const MapObject& item) { Remove(item.node, VFX_Weeklycard2); }

void VFXMgr::PlayLightColumnVFX(const MapObject& dailyChest)
{
    Vec3 place = MapMgr::GetWorldPosByPoint(dailyChest.StaticPos()) + Vec3(0, 2.9f);
    Ref<Node> made = S().objectVFXDict.Get(dailyChest.node);
    if (!made) made = GetVFXInstance(VFX_Daily_Chest_LightColumn, place);
    if (!made) return;
    Remember(dailyChest.node, made.Get());
    made->SetWorldPosition(place);
    made->SetActive(dailyChest.node->IsActive());
}

void VFXMgr::RemoveLightColumnVFX(const MapObject& dailyChest)
{
    Ref<Node> made = S().objectVFXDict.Get(dailyChest.node);
    if (!made || S().live.Get(made) != &PoolOf(VFX_Daily_Chest_LightColumn.name)) return;
    S().objectVFXDict.Remove(dailyChest.node);
    for (auto* particles : made->GetAllWithin<engine::Particles>()) particles->Stop();
    TimerMgr::OpenOneTimerWithSecond(LifeTimeOf(*made), [made] { RecycleVFXInstance(made); });
}

// ---- lasting effects of locked cells

static void RecycleFrom(Dict<Point, Ref<Node>>& cells, Point cell)
{
    RecycleVFXInstance(cells.Get(cell));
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
        made = GetVFXInstance({"SealLockForest", Sorting::Object, cover ? cover->Order() : 0}, PlaceOf(cell));
        if (made) PlayOnce(*made, float(duration));
    } else {
        made = GetVFXInstance({"SealLockForestAdvance", Sorting::Object, 9999}, PlaceOf(cell));
        auto* skeleton = made ? made->GetWithin<engine::Skeleton>() : nullptr;
        start = engine::Random::Shared().Float(0, 4);
        if (skeleton && skeleton->Track(0)) skeleton->Track(0)->SetTime(start);
    }
    RecycleFrom(S().sealLockForestVFXDict, cell.point);
    if (made) S().sealLockForestVFXDict[cell.point] = made;
    return start;
}

void VFXMgr::RemoveSealLockForestVFX(Point cell) { RecycleFrom(S().sealLockForestVFXDict, cell); }

void VFXMgr::PlaySealLockSmokeVFX(Point cell, Vec3 position)
{
    RecycleFrom(S().sealLockSmokeVFXDict, cell);
    if (Node* made = GetVFXInstance(VFX_SealLockSmoke, position)) S().sealLockSmokeVFXDict[cell] = made;
}

void VFXMgr::RemoveSealLockSmokeVFX(Point cell) { RecycleFrom(S().sealLockSmokeVFXDict, cell); }

// ---- over panels

void VFXMgr::PlayGetResourceVFX(Vec3 position, std::string_view sortingLayer)
{
    Effect effect = VFX_GetResource;
    effect.layer = sortingLayer;
    Show(effect, position);
}

// Sparkles appear for three seconds. The effect ends when the last confetti has fallen.
void VFXMgr::PlayGetObject(Vec3 position)
{
    if (Node* made = Show(VFX_GetObject, position)) PlayOnce(*made, 3);
}

static void ShowRays(std::string_view name, Vec3 position, int32_t order)
{
    MoveToParticleLayer(GetVFXInstance({name, Sorting::UI, order}, position));
}
void VFXMgr::PlayShowObject(Vec3 position, int32_t order) { ShowRays(rayEffects[0], position, order); }
void VFXMgr::PlayShowObjectLottery1(Vec3 position, int32_t order) { ShowRays(rayEffects[1], position, order); }
void VFXMgr::PlayShowObjectLottery2(Vec3 position, int32_t order) { ShowRays(rayEffects[2], position, order); }

void VFXMgr::RemoveShowObject()
{
    for (std::string_view name : rayEffects) RemoveAllVFXInstanceByName(name);
}
void VFXMgr::RemoveShowObject(Node* instance) { RecycleVFXInstance(instance); }

Node* VFXMgr::GetGloryRewardVFX(Vec3 position) { return MoveToParticleLayer(Show(VFX_GloryReward, position)); }
void VFXMgr::RemoveGloryRewardVFX(Node* made)
{
    if (S().live.Get(made) == &PoolOf(VFX_GloryReward.name)) RecycleVFXInstance(made);
}

Node* VFXMgr::GetOnePatical(int32_t type, int32_t sortingOrder)
{
    int32_t show = type - firstVipShow;
    if (show < 0 || show >= std::ssize(vipShows)) return nullptr;
    return GetVFXInstance({vipShows[show], Sorting::UI, sortingOrder}, {});
}

void VFXMgr::PlayHandbookItemUnlockingVFX(Vec3 position) { Show(VFX_Illustration1, position); }
void VFXMgr::PlayDonationUpgradeVFX(Vec3 position) { Show(VFX_DonationUpgrade, position); }
void VFXMgr::PlayDonateVFX(Node* parent) { ShowOn(VFX_Donate, parent); }
void VFXMgr::PlaySuccessfulDonationVFX(Node* parent) { ShowOn(VFX_SuccessfulDonation, parent); }
void VFXMgr::PlayActivityCheckVFX(Vec3 position) { Show(VFX_ActivityCheck, position); }
void VFXMgr::PlayPassChapterVFX(Vec3 position) { Show(VFX_PassChapter, position); }
void VFXMgr::PlayShowLimtedPackageVFX(Node* parent) { ShowOn(VFX_ShowLimtedPackage, parent, Node::Keep::Local); }
void VFXMgr::PlayLotteryProgressVFX(Vec3 position) { Show(VFX_LotteryProgress, position); }

// ---- in fights

void VFXMgr::PlayPlunderFightingVFX(const MapGrid& cell) { GetVFXInstance({VFX_Fighting, ""}, PlaceOf(cell)); }
void VFXMgr::RemovePlunderFightingVFX() { RemoveAllVFXInstanceByName(VFX_Fighting); }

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
