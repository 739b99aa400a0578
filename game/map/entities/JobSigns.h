#pragma once
#include <cstdint>

class MapObject;

// Bits that say which timed jobs an object has.
enum class MapObjectSignStateEnum { None = 1, Click = 2, Collect = 4, Derivative = 8, Survival = 16 };

// The jobs that an object had when it was last saved. With a new version of the tables it may gain or lose some: the
// signs show it, and the server hears of it.
class JobSigns {
public:
    explicit JobSigns(MapObject& object) : object(object) {}

    int32_t MapObjectSignState() const { return signState; }
    void Restore(int32_t saved);  // 0 is from before there were signs: the tables decide
    void Clear() { signState = int32_t(MapObjectSignStateEnum::None); }

    bool JudgeSignStateChange(MapObjectSignStateEnum job) const { return signState & int32_t(job); }
    void SetSignStateToYes(MapObjectSignStateEnum job) { signState |= int32_t(job); }
    void SetSignStateToNo(MapObjectSignStateEnum job) { signState &= ~int32_t(job); }
    void ReportChanges(int32_t before) const;  // once all jobs are set up, for each report tells of all

private:
    MapObject& object;
    int32_t signState = int32_t(MapObjectSignStateEnum::None);
};
