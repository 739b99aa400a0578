#pragma once
#include <cstdint>

class MapObject;

// Bits that say which timed jobs an object has: TapJob, HarvestSource, SpawnJob and LifeJob. None is always set. A
// record with 0 does not say which jobs the object has.
enum class MapObjectSignStateEnum { None = 1, Click = 2, Collect = 4, Derivative = 8, Survival = 16 };

// Remembers which timed jobs an object has, and is saved with it. A new version of the tables may give a kind of object
// another job or take one away. Then the saved flags differ from the tables, and the server is told.
class JobFlags {
public:
    explicit JobFlags(MapObject& object) : object(object) {}

    int32_t MapObjectSignState() const { return signState; }
    void Restore(int32_t saved);  // if it is 0, the tables decide
    void Clear() { signState = int32_t(MapObjectSignStateEnum::None); }

    // Whether the object has the job.
    bool JudgeSignStateChange(MapObjectSignStateEnum job) const { return signState & int32_t(job); }
    void SetSignStateToYes(MapObjectSignStateEnum job) { signState |= int32_t(job); }
    void SetSignStateToNo(MapObjectSignStateEnum job) { signState &= ~int32_t(job); }
    // Reports jobs that were added or removed since the bits were `before`. Call it after all jobs are set up, because
    // each report describes the whole object.
    void ReportChanges(int32_t before) const;

private:
    MapObject& object;
    int32_t signState = int32_t(MapObjectSignStateEnum::None);
};
