#pragma once
#include <cstdint>

#include "engine/core/Owner.h"
#include "game/map/entities/WorkerLists.h"

struct BuildShopData;
class BuildSlider;
class MapObject;

// A building site: what will stand there, how much of it is done, and who works on it. It grows only while somebody
// does, and each further builder shortens the rest of the way.
class Foundation {
public:
    explicit Foundation(MapObject& object) : object(object) {}

    // By the row of the building shop. Without one, it becomes the first thing that is built on such a site.
    void InitialzieFoundationData(int32_t shopId, float progress);
    const BuildShopData* FoundationData() const { return foundationData; }  // null for what is no building site

    // ---- the monsters
    void IncreaseBuilder(MapObject& monster);  // it is on its way
    void BeBuild(MapObject& monster);          // it begins to work
    void RemoveOneBuilder(MapObject& monster);
    size_t BuilderCount() const { return builders.Working().size(); }
    void ClearBuilder();     // those at work stop; who is on the way still comes
    void ClearAllBuilder();  // the site goes

    void BeBuildUpdate();  // once a frame
    void BuildSucceed(bool forGems);

    float GetBuildProgress() const;             // 0 to 1
    static constexpr float savedSteps = 10000;  // records keep whole numbers

private:
    void CalculateFoudationStatus();
    void BeginRun(float seconds);

    MapObject& object;
    const BuildShopData* foundationData = nullptr;
    WorkerLists builders;

    // Seconds, of the present builders' pace. The progress is that of the moment when they last changed.
    float totalBuildingTime = 0, currentBuildingTime = 0, runStart = 0;
    float currentBuildProgress = 0;
    engine::Ref<BuildSlider> slider;
};
