#pragma once
#include <cstdint>
#include <vector>

#include "game/map/entities/JobTimer.h"
#include "game/map/entities/WorkerLists.h"
#include "game/map/records/MapObjectGameData.h"

class MapObject;
class SleepSlider;

// A house in which tired monsters sleep. Each time a period has passed, the one who has waited longest wakes with all
// its strength and comes out, so the timer runs exactly while somebody tired is inside. Others may be there too: fresh
// ones that the island has no room for, until there is some or the player calls them out.
class SleepBuilding {
public:
    using Monsters = std::vector<MapObject*>;
    // One that woke, and whether it comes out.
    struct Waking {
        MapObject* monster;
        bool leaves;
    };

    explicit SleepBuilding(MapObject& object) : object(object) {}

    // ---- the monsters, in the order in which they came
    const Monsters& SleeperList() const { return sleepers.Working(); }
    size_t GuestCount() const { return sleepers.All().size(); }  // with those on their way
    int32_t GetNeedSleepCount() const;                           // of those inside, who are tired
    void IncreaseSleeper(MapObject& monster);
    void OpenSleepBuilding(MapObject& monster);  // it is inside
    void RemoveOneSleeper(MapObject& monster);

    // ---- who else lets them out
    void ClickSleepBuilding();
    void ExitOneMonsterFromHome(MapObject& monster);
    void RemoveSleeperForMerge(const Monsters& monsters);  // the handbook merges them
    void ClearAllSleeper();                                // the house goes

    // ---- time
    int32_t GetSleepTimeSecond() const;  // a period
    float SecondsLeft() const { return timer.TimeLeft(); }
    int64_t SleepTimeMillisecond() const { return sleepTimeMillisecond; }  // when the next one wakes, or -1

    // ---- gems instead of waiting
    Monsters GetSkipTimeRecoverMonsters() const;
    int32_t CalculateSkipSleepTimeGem(int32_t count) const;
    void RequestServer_SkipSleepTime();

    // ---- what is saved, and how it goes on after the player was away
    void CacheBuildingGameData(const MapObjectGameData& record);
    std::vector<MonsterIDData> SleeperIds() const;
    void InitializeBuildingGameData();  // the saved sleepers lie down again
    Monsters GetRecoverMonsters() const;
    void RecoverMonsterAP(const std::vector<Waking>& list);

private:
    static constexpr int64_t nobody = -1;

    MapObject* FirstTired() const;
    void OpenTimer(int64_t due);
    void CloseSleepTimer();
    void Response_SleepTimeOver();
    void GoOn();
    void RequestServer_RecoverMonsterAP(const std::vector<Waking>& list, int32_t gems = 0);
    void CalculateBuildingStatus();

    MapObject& object;
    WorkerLists sleepers;
    std::vector<MonsterIDData> saved;  // until they lie down again
    int64_t sleepTimeMillisecond = nobody;
    JobTimer timer{[this] { Response_SleepTimeOver(); }};
    engine::Ref<SleepSlider> slider;
};
