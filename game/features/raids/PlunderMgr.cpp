#include "game/features/raids/PlunderMgr.h"

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/features/raids/PlunderFightingMgr.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/SceneObjectGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/map/widgets/MonsterTip.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(PlunderMgr)

using enum FightingCamp;

namespace {

constexpr float Camera_Plunder_Enter_Battle_Size = 5.5f, Camera_Dragon_Dead_Size = 3;
constexpr int32_t alarmed = 0, confused = 1;
constexpr int32_t noDefendersText = 29300028, sendDragonsText = 29300031;

// When the player wants something collected, the dragon whose state comes first in this list is sent there.
constexpr StatusName callOrder[] = {StatusName::Idle, StatusName::MoveToCollect, StatusName::MoveToBuild,
                                    StatusName::Collecting};

struct State : Owner {
    PlunderFightingMgr fight;
    // The player's dragons that he has sent in, the first one first.
    std::vector<Ref<MapObject>> raiders;
    Vec3 housePosition;  // of one of the defenders' houses, if they have any
    bool hasHouse = false;
    bool timingPause = false;
    bool isFocused = true;  // whether the game's window has the focus
    float viewBefore = 0;   // the camera's size before it zoomed in on the fight
    RoutineHandle finalDeath;
    Ref<Node> mask;
};
PerGame<State> S;

MapObject* Make(const PlunderLineUpData& dragon, FightingCamp camp)
{
    MapObject* made = MapMgr::CreateMapObject(dragon.objectdata->id);
    if (!made) return nullptr;
    S().fight.Join(*made, camp);
    made->node->SetActive(false);
    return made;
}

// Near the house; without one, in the same part of every island.
Vec3 PlaceOfDefender()
{
    auto& random = engine::Random::Shared();
    if (!S().hasHouse) return Vec3(float(random.Int(-28, -5)), float(random.Int(12, 22)));
    return S().housePosition + Vec3(random.Float(-2, 2), random.Float(-2, 2));
}

std::vector<MapObject*> LivingRaiders()
{
    std::vector<MapObject*> all;
    for (const Ref<MapObject>& raider : S().raiders) {
        if (raider && raider->body.CurrentHP() > 0) all.push_back(raider.Get());
    }
    return all;
}

void ShowMood(const std::vector<MapObject*>& dragons, int32_t mood)
{
    for (MapObject* dragon : dragons) MonsterTip::Show(*dragon, mood);
}

void Look(Vec3 place, float size)
{
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    camera->MoveCamera(place, 0.2f);
    camera->ScaleCamera(size, 0.2f);
}

void Darken(bool on)
{
    Node* mask = S().mask.Get();
    if (!mask) return;
    mask->SetActive(on);
    auto* shade = mask->Get<SpriteView>();
    if (on) Tweens::To(shade, Tint, Color(0, 0, 0, 0.5f), 1).From(Color(0, 0, 0, 0));
}

// The defenders appear one after another.
void Appear(const std::vector<MapObject*>& defenders)
{
    float delay = 0;
    for (MapObject* defender : defenders) {
        float side = defender->node->Scale().x;
        defender->node->SetActive(true);
        defender->SwitchStatus(StatusName::FreezeStatus);
        Tweens::To(defender->node, Scale, Vec3(side, 1, 1), 0.5f).From(Vec3()).Delay(delay);
        delay += 0.2f;
    }
}

Routine PlayPlunderReadyFightAnimation()
{
    constexpr double lookingTime = 1.5, pause = 1;
    std::vector<MapObject*> raiders = LivingRaiders();
    std::vector<MapObject*> defenders;
    for (const auto& member : S().fight.SquadOf(EnemyCamp)) {
        if (member.fighter) defenders.push_back(member.fighter.Get());
    }
    for (MapObject* defender : defenders) S().fight.Enter(*defender);
    for (MapObject* raider : raiders) {
        raider->SwitchStatus(StatusName::Idle);  // drops its target and the player's order
        raider->SwitchStatus(StatusName::FreezeStatus);
    }
    S().viewBefore = CameraGestureMgr::Instance()->OrthographicSize();
    Look(S().housePosition, Camera_Plunder_Enter_Battle_Size);
    const bool isMeeting = !raiders.empty() && !defenders.empty();
    if (isMeeting) {
        Appear(defenders);
        ShowMood(raiders, alarmed);
        ShowMood(defenders, alarmed);
    } else {
        AnimMgr::PlayThirdLevelTip(defenders.empty() ? noDefendersText : sendDragonsText);
    }
    co_await Seconds(lookingTime);
    Look(raiders.empty() ? S().housePosition : raiders.front()->node->WorldPosition(), S().viewBefore);
    if (!isMeeting) {
        Appear(defenders);
        ShowMood(raiders, confused);
        ShowMood(defenders, confused);
    }
    co_await Seconds(pause);
    MapSceneMgr::CloseFullSceneMask(&S());
    S().timingPause = false;
    for (const auto& side : {raiders, defenders}) {
        for (MapObject* dragon : side) dragon->SwitchStatus(StatusName::Idle);
    }
    if (S().fight.Living(EnemyCamp) > 0) Darken(true);
    S().fight.StartFighting();
}

// Shows the death of the last dragon of a side: it stops until the camera is close, and then dies in slow motion.
// ClearMonsterInstance, which also returns the dragon to its pool, ends all of this at once.
Routine HandleFinalMonsterDead(Ref<MapObject> dragon)
{
    constexpr float zoomTime = 0.2f;
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    S().viewBefore = camera->OrthographicSize();
    MapSceneMgr::ShowFullSceneMask(&S());
    co_await engine::EndOfFrame();  // the dying animation begins after the event that started this routine
    auto isDying = [dragon] { return dragon && dragon->CurrentStatus() == StatusName::DeadAnimationStatus; };
    if (isDying()) {
        dragon->body.PauseDyingAnimation();
        Tween journey = camera->MoveCamera(dragon->Figure()->WorldPosition(), zoomTime);
        co_await Until([journey] { return !journey.Running(); });
        camera->ScaleCamera(Camera_Dragon_Dead_Size, zoomTime);
        co_await Seconds(zoomTime);
        uint32_t slowly = engine::TimeScale::Hold(&S(), 0.3f);
        if (isDying()) dragon->body.ResumeDyingAnimation();
        co_await RealSeconds(1);
        camera->ScaleCamera(S().viewBefore, zoomTime);
        co_await Until([isDying] { return !isDying(); });
        engine::TimeScale::Release(slowly);
    }
    MapSceneMgr::CloseFullSceneMask(&S());
}

// When the dragon falls, this raises Event_SelfDead for one of the player's. After the last one of a side, it also
// saves the result and shows the death.
void Watch(MapObject& dragon, FightingCamp camp, std::weak_ptr<PlunderLineUpData> entry)
{
    dragon.body.Event_SelfDeadBeforAnimation().Add(&S(), [camp, entry](MapObject* dead) {
        if (!S().fight.IsFighting()) return;
        if (auto own = entry.lock()) PlunderMgr::Event_SelfDead().Raise(*own);
        if (S().fight.Living(camp) > 0) return;
        PlunderInProgressModel::SaveResult();
        if (!S().finalDeath.Running()) S().finalDeath = S().Run(HandleFinalMonsterDead(dead));
    });
}

}  // namespace

void PlunderMgr::Created() { S().mask = plunderfinghtingMask; }

void PlunderMgr::Focused(bool focused) { S().isFocused = focused; }

// Whether the player is in another window, in the shop, or asked whether to quit.
static bool IsPlayerAway()
{
    return !S().isFocused || UIMgr::IsOpen(UIDef::ShopUI) || UIMgr::IsOpen(UIDef::QuitGameUI);
}

// The time for looking around stands still while the player is away, for example in the shop for the gems that the next
// island costs.
void PlunderMgr::Update()
{
    const bool looksAround =
        PlunderInProgressModel::PlunderProgressState() == PlunderInProgressUIState::ObservationPeriod;
    if (!looksAround || !IsPlayerAway()) PlunderInProgressModel::Update();
}

void PlunderMgr::Init(const LineUp& player, const LineUp& enemy)
{
    ClearMonsterInstance();
    S().fight.SetSideBonuses(PlayerCamp, LineUpPower::OwnBonuses());
    S().fight.SetSideBonuses(EnemyCamp, PlunderInProgressModel::EnemyBonuses());
    for (const LineUpDragon& dragon : player) {
        MapObject* made = dragon ? Make(*dragon, PlayerCamp) : nullptr;
        if (!made) continue;
        dragon->monsterObject = made;
        Watch(*made, PlayerCamp, dragon);
    }
    const auto& houses = MapMgr::SleepBuildingList();
    MapObject* house = nullptr;
    if (!houses.empty()) house = houses[size_t(engine::Random::Shared().Int(0, int32_t(houses.size())))];
    Debug::Log(house ? "发现一个龙屋" : "没有发现龙屋");
    S().housePosition = house ? house->node->WorldPosition() : Vec3();
    S().housePosition.z = 0;
    S().hasHouse = house;
    for (const LineUpDragon& dragon : enemy) {
        MapObject* made = dragon ? Make(*dragon, EnemyCamp) : nullptr;
        if (!made) continue;
        made->node->SetWorldPosition(PlaceOfDefender());
        Watch(*made, EnemyCamp, {});
    }
}

void PlunderMgr::Enter(PlunderLineUpData& dragon, Vec2 place)
{
    MapObject* body = dragon.monsterObject.Get();
    if (!body) return;
    body->node->SetActive(true);
    body->node->SetWorldPosition({place.x, place.y, 0});
    body->SwitchStatus(StatusName::Idle);
    S().fight.Enter(*body);
    S().raiders.push_back(body);
}

MapObject* PlunderMgr::FindOneMonster(const MapObject& source)
{
    if (!PlunderInProgressModel::MayCollect()) return nullptr;
    return MapMgr::FirstToCall(LivingRaiders(), callOrder, source);
}

void PlunderMgr::PlayFinghtAnimation()
{
    if (S().timingPause || S().fight.IsFighting()) return;
    S().timingPause = true;
    SceneObjectGestureMgr::PutDown();
    UIMgr::BackwardToUI(UIDef::PlunderInProgressUI);
    MapSceneMgr::ShowFullSceneMask(&S());
    S().Run(PlayPlunderReadyFightAnimation());
}

void PlunderMgr::StopEnterFightingAnimation() { Darken(false); }

void PlunderMgr::ClearMonsterInstance()
{
    State& s = S();
    s.CancelAll();  // stops all routines of the fight
    if (std::exchange(s.timingPause, false)) MapSceneMgr::CloseFullSceneMask(&S());
    Darken(false);
    // Keeps the damage for the report, because Clear() below forgets it.
    if (!s.fight.SquadOf(PlayerCamp).empty()) HurtInformationModel::GetHurtInformation(s.fight);
    std::vector<Ref<MapObject>> all;
    for (FightingCamp camp : {PlayerCamp, EnemyCamp}) {
        for (const auto& member : s.fight.SquadOf(camp)) all.push_back(member.fighter);
    }
    s.fight.Clear();
    s.raiders.clear();
    for (const Ref<MapObject>& dragon : all) {
        if (dragon) MapMgr::RecycleEntityMapObject(dragon.Get());
    }
}

SquadFight& PlunderMgr::Fight() { return S().fight; }
bool PlunderMgr::TimingPause() { return S().timingPause; }
