#pragma once
#include <cstdint>

#include "engine/core/Owner.h"
#include "game/map/entities/WorkerLists.h"

struct BuildShopData;
class BuildSlider;
class MapObject;

// A building site: which building will stand there, how much of it is done, and which dragons build it. The work goes
// on only while a dragon is at it, and each further one shortens the time that is left.
class Foundation {
public:
    explicit Foundation(MapObject& object) : object(object) {}

    // `shopId` is a row of BuildShopData. Without such a row the site becomes the first building of that table that is
    // built on this kind of site. `progress` goes from 0 to 1.
    void InitialzieFoundationData(int32_t shopId, float progress);
    const BuildShopData* FoundationData() const { return foundationData; }  // null for objects that are no site

    // ---- the dragons
    void IncreaseBuilder(MapObject& monster);  // the dragon is on its way
    void BeBuild(MapObject& monster);          // the dragon begins to work
    void RemoveOneBuilder(MapObject& monster);
    size_t BuilderCount() const { return builders.Working().size(); }
    void ClearBuilder();     // dragons at work stop; those on their way still come
    void ClearAllBuilder();  // when the site leaves the map: all dragons stop, and the progress is gone

    void BeBuildUpdate();  // once a frame
    void BuildSucceed(bool forGems);

    float GetBuildProgress() const;             // 0 to 1
    static constexpr float savedSteps = 10000;  // records hold the progress as a whole number from 0 to this

private:
    void CalculateFoundationStatus();
    void BeginRun(float seconds);  // the rest of the work takes this long from now on

    MapObject& object;
    const BuildShopData* foundationData = nullptr;
    WorkerLists builders;

    // Seconds, at the pace of the present builders. runStart and currentBuildProgress are the time spent and the
    // progress when a builder last came or left.
    float totalBuildingTime = 0, currentBuildingTime = 0, runStart = 0;
    float currentBuildProgress = 0;
    engine::Ref<BuildSlider> slider;
};
