#pragma once
#include <cstdint>

class MapObject;

// Bits that say which timed jobs an object has: TapJob, HarvestSource, SpawnJob and LifeJob.
enum class MapObjectSignStateEnum { None = 1, Click = 2, Collect = 4, Derivative = 8, Survival = 16 };

// Remembers which timed jobs an object has, and is saved with it. A new version of the tables may give a kind of object
// another job or take one away. Then the saved signs differ from the tables, and the server is told.
class JobSigns {
public:
    explicit JobSigns(MapObject& object) : object(object) {}

    int32_t MapObjectSignState() const { return signState; }
    void Restore(int32_t saved);  // 0 means that the save is older than the signs; the tables then decide
    void Clear() { signState = int32_t(MapObjectSignStateEnum::None); }

    bool JudgeSignStateChange(MapObjectSignStateEnum job) const { return signState & int32_t(job); }
    void SetSignStateToYes(MapObjectSignStateEnum job) { signState |= int32_t(job); }
    void SetSignStateToNo(MapObjectSignStateEnum job) { signState &= ~int32_t(job); }
    // Tells the server which jobs came or went since the signs were `before`. Only once all jobs are set up: each
    // report describes the whole object.
    void ReportChanges(int32_t before) const;

private:
    MapObject& object;
    int32_t signState = int32_t(MapObjectSignStateEnum::None);
};
