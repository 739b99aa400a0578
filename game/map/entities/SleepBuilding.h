#pragma once
#include <cstdint>
#include <vector>

#include "game/map/entities/JobTimer.h"
#include "game/map/entities/WorkerLists.h"
#include "game/map/records/MapObjectGameData.h"

class MapObject;
class SleepSlider;

// A house in which dragons sleep. Each time the sleep time has passed, the tired dragon that came first wakes with all
// its strength and comes out; the timer runs only while a tired dragon is inside. Dragons that are not tired may be
// inside too, because too many were awake (see AwakeMonsters). They stay until there is room outside or the player taps
// the house.
class SleepBuilding {
public:
    using Monsters = std::vector<MapObject*>;
    // A dragon that has woken, and whether it leaves the house.
    struct Waking {
        MapObject* monster;
        bool leaves;
    };

    explicit SleepBuilding(MapObject& object) : object(object) {}

    // ---- the dragons, in the order in which they came
    const Monsters& SleeperList() const { return sleepers.Working(); }
    size_t GuestCount() const { return sleepers.All().size(); }  // including dragons on their way here
    int32_t GetNeedSleepCount() const;                           // tired dragons inside
    void IncreaseSleeper(MapObject& monster);                    // the dragon is on its way
    void OpenSleepBuilding(MapObject& monster);                  // the dragon is inside and sleeps
    void RemoveOneSleeper(MapObject& monster);

    // ---- leaving the house before the timer ends
    void ClickSleepBuilding();  // the player taps the house: one dragon that is not tired comes out
    void ExitOneMonsterFromHome(MapObject& monster);
    void RemoveSleeperForMerge(const Monsters& monsters);  // the handbook merges them
    void ClearAllSleeper();                                // the house leaves the map

    // ---- time
    int32_t GetSleepTimeSecond() const;  // how long each tired dragon sleeps
    float SecondsLeft() const { return timer.TimeLeft(); }
    // When the next dragon wakes, in ms of the server's clock; -1 when none is tired.
    int64_t SleepTimeMillisecond() const { return sleepTimeMillisecond; }

    // ---- gems instead of waiting
    Monsters GetSkipTimeRecoverMonsters() const;
    int32_t CalculateSkipSleepTimeGem(int32_t count) const;
    void RequestServer_SkipSleepTime();

    // ---- what is saved, and how it goes on after the player was away
    void CacheBuildingGameData(const MapObjectGameData& record);
    std::vector<MonsterIDData> SleeperIds() const;
    void InitializeBuildingGameData();                 // the saved sleepers lie down again
    Monsters GetRecoverMonsters() const;               // the dragons whose sleep ended while the player was away
    void RecoverMonsterAP(std::vector<Waking> woken);  // wakes them

private:
    static constexpr int64_t nobody = -1;  // sleepTimeMillisecond while no dragon is tired

    MapObject* FirstTired() const;
    void OpenTimer(int64_t due);
    void CloseSleepTimer();
    void Response_SleepTimeOver();
    void OpenNextTimer();
    void InitializeBuildingTimer(std::vector<Waking>& woken);
    void RequestServer_RecoverMonsterAP(const std::vector<Waking>& list, int32_t gems = 0);
    void CalculateBuildingStatus();

    MapObject& object;
    WorkerLists sleepers;
    std::vector<MonsterIDData> saved;  // sleeping dragons from the save; emptied once they are back in the house
    int64_t sleepTimeMillisecond = nobody;
    JobTimer timer{[this] { Response_SleepTimeOver(); }};
    engine::Ref<SleepSlider> slider;
};
