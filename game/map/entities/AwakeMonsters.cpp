#include "game/map/entities/AwakeMonsters.h"

#include <algorithm>
#include <map>

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/PlayerProfile.h"

namespace {

using Monsters = MapRegistry::ObjectList;

constexpr int32_t allAsleepText = 22900008;

struct State {
    bool isLimitToBeChecked = false;
};
engine::PerGame<State> S;

// How many more dragons may be awake; negative when too many are.
int32_t Room() { return PlayerModel::MonsterLimit() - int32_t(MapRegistry::ActiveMonsterList().size()); }

// Whether the player or a merge is busy with the dragon, or it is just coming out of its house.
bool NeedsToStayAwake(const MapObject& monster)
{
    StatusName status = monster.CurrentStatus();
    return status == StatusName::Select || status == StatusName::Drag || status == StatusName::QuitHomeAnimation ||
           monster.currentMergeState == MergeState::MergeAnimation;
}

bool GoesToBed(const MapObject& monster)
{
    StatusName status = monster.CurrentStatus();
    return monster.worker.CurrentAP() < 1 || status == StatusName::MoveToSleep ||
           status == StatusName::EnterHomeAnimation;
}

void LetOut(int32_t room)
{
    Monsters chosen;
    for (MapObject* monster : MapRegistry::SleepMonsterList()) {
        if (int32_t(chosen.size()) == room) break;
        if (monster->worker.CurrentAP() > 0) chosen.push_back(monster);
    }
    for (MapObject* monster : chosen) monster->walk.targetObject->sleepBuilding.ExitOneMonsterFromHome(*monster);
}

void SendToBed(int32_t count)
{
    Monsters chosen;
    for (MapObject* monster : MapRegistry::ActiveMonsterList()) {
        if (NeedsToStayAwake(*monster)) continue;
        if (GoesToBed(*monster)) {
            count--;
        } else {
            chosen.push_back(monster);
        }
    }
    for (MapObject* monster : chosen) {
        if (count-- < 1) break;
        monster->SwitchStatusToIdle();
        if (MapObject* home = AwakeMonsters::GetOneMapObjectToSleep()) monster->sleeper.GoTo(*home);
    }
}

// Brings the dragons into a random order. None keeps its place, unless there is only one.
void Shuffle(Monsters& monsters)
{
    for (size_t i = monsters.size(); i > 1; i--) {
        std::swap(monsters[i - 1], monsters[size_t(engine::Random::Shared().Int(0, int32_t(i) - 1))]);
    }
}

void TellWhenAllSleep()
{
    if (!MapRegistry::ActiveMonsterList().empty() || !OnIsland()) return;
    AnimMgr::PlaySecondLevelTip(allAsleepText);
    MapRegistry::Event_AllMonsterSleep().Raise();
}

}  // namespace

MapObject* AwakeMonsters::GetOneMapObjectToSleep()
{
    const Monsters& homes = MapRegistry::SleepBuildingList();
    auto fewest =
        std::ranges::min_element(homes, {}, [](const MapObject* home) { return home->sleepBuilding.GuestCount(); });
    return fewest == homes.end() ? nullptr : *fewest;
}

// ---- the limit

void AwakeMonsters::DelayTriggerControlMonsterLimit() { S().isLimitToBeChecked = true; }

void AwakeMonsters::ControlMonsterLimit()
{
    if (!std::exchange(S().isLimitToBeChecked, false)) return;
    int32_t room = Room();
    if (room > 0) LetOut(room);
    if (room < 0) SendToBed(-room);
}

// ---- falling asleep and waking up

void AwakeMonsters::MonsterEnterSleepBuilding(MapObject& monster)
{
    if (!MapRegistry::LieDown(&monster)) {
        Debug::LogErrorFormat("错误，场景中不存在此龙ID:{0}唯一ID:{1}", monster.Id(), monster.monsterOnlyId);
    }
    if (!MapRegistry::ActiveMonsterList().empty()) return;
    int32_t times = PlayerProfile::LoadAllMonsterSleepCount();
    PlayerProfile::SaveAllMonsterSleepCount(times + 1);
    if (times > 1) return;
    AnalyticsModel::UserDefineEvent(
        times == 0 ? SelfEvent::FRIST_DRAGON_ALL_SLEEP_LEVEL : SelfEvent::TWO_DRAGON_ALL_SLEEP_LEVEL,
        engine::ToText(PlayerData::Level()));
}

void AwakeMonsters::CallOutForMerge(const std::vector<engine::Ref<MapObject>>& monsters)
{
    engine::Dict<MapObject*, Monsters> homes;
    for (const auto& monster : monsters) {
        if (monster->CurrentStatus() == StatusName::Sleeping) {
            homes[monster->walk.targetObject.Get()].push_back(monster.Get());
        } else {
            monster->SwitchStatusToIdle();
        }
    }
    for (const auto& [home, sleepers] : homes) home->sleepBuilding.RemoveSleeperForMerge(sleepers);
}

void AwakeMonsters::Response_EnterSleepBuilding(MapObject& monster)
{
    MonsterEnterSleepBuilding(monster);
    DelayTriggerControlMonsterLimit();
    TellWhenAllSleep();
}

void AwakeMonsters::Response_QuitSleepBuilding(MapObject& monster, QuitBuildingReason reason)
{
    if (!MapRegistry::GetUp(&monster)) return;  // the dragon itself has left the map and is on no list
    bool isWoken = reason == QuitBuildingReason::TimeOver || reason == QuitBuildingReason::ClickBuilding;
    if (isWoken) DelayTriggerControlMonsterLimit();
}

// ---- after the player was away

// The places of dragons are not restored. So all that are awake begin at the first house, or at the map's corner.
static void PutMonstersAtTheDoor()
{
    const Monsters& homes = MapRegistry::SleepBuildingList();
    const engine::Vec3 door = homes.empty() ? engine::Vec3() : homes[0]->node->WorldPosition();
    for (MapObject* monster : MapRegistry::ActiveMonsterList()) monster->node->SetPosition({door.x, door.y, 0});
}

void AwakeMonsters::InitializeAllSleepBuilding()
{
    PutMonstersAtTheDoor();
    if (!OnIsland()) return;
    Monsters homes = MapRegistry::SleepBuildingList(), woken;
    for (MapObject* home : homes) {
        home->sleepBuilding.InitializeBuildingGameData();
        std::ranges::copy(home->sleepBuilding.GetRecoverMonsters(), std::back_inserter(woken));
    }
    Shuffle(woken);
    std::map<const MapObject*, std::vector<SleepBuilding::Waking>> wakingAt;
    int32_t room = Room();
    for (MapObject* monster : woken) wakingAt[monster->walk.targetObject.Get()].push_back({monster, room-- > 0});
    for (MapObject* home : homes) home->sleepBuilding.RecoverMonsterAP(wakingAt[home]);
    DelayTriggerControlMonsterLimit();
    if (!MapRegistry::SleepMonsterList().empty()) TellWhenAllSleep();
}
