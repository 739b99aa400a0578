#pragma once
#include <cstdint>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class MapGrid;
class MapObject;
struct Point;

// The visual effects of map and panels: sparkles of a merge, cured land, smoke, trails. Each is a template of its name,
// and its nodes are pooled. Most return by themselves when their particles are through; the others stay until their
// Remove call or Clear. A thing on the map, or a flying icon, remembers one lasting effect at a time.
class VFXMgr : public engine::Component {
public:
    // ---- on the map
    static void PlaySynthesisVFX(Point cell);  // something was merged into the next thing
    static void PlaySynthesisVFX(engine::Vec3 position);
    static void PlayDeadLandCuredVFX(const MapGrid& cell);
    static void PlayPurificationPowerWorkingVFX(const MapGrid& cell);
    static void PlayPurificationPowerToScoreVFX(engine::Vec3 position);
    static void PlayPurifierActivatedVFX(engine::Vec3 purifier);
    static void PlayDoubleClickVFX(const MapObject& object);
    static void PlayBatterballVFX(engine::Vec3 position, std::string_view sortingLayer);
    static void PlayMapChestOpenVFX(engine::Vec3 position);
    static void PlayTrophyBall(engine::Node* ball);
    static void PlayItemShowEffect(engine::Node* item);
    static void PlayWaveVFX(engine::Vec3 position);
    static void PlayLightColumnVFX(engine::Vec3 position);
    static void PlayReefVFX(engine::Vec3 position);
    static void RemoveAllReef();
    static void PlayFishVFX(engine::Vec3 position);
    static void RemoveAllFish();

    // ---- that stay with a thing on the map
    static void PlayTrailVFX(engine::Node* parent, std::string_view sortingLayer);
    static void RemoveTrailVFX(engine::Node* parent);
    static void PlayCollectingVFX(const MapObject& target);
    static void RemoveCollectingVFX(const MapObject& target);
    static void PlayPollutionVFX(const MapObject& target);
    static void RemovePollutionVFX(const MapObject& target);
    static void PlayBuildingSmoke(const MapObject& building);
    static void RemoveBuildingSmoke(const MapObject& building);
    static void PlayMonsterSleepingVFX(const MapObject& home, engine::Node* sleepSlider);
    static void RemoveMonsterSleepingVFX(const MapObject& home);
    static void PlayMapChestUnlockedVFX(const MapObject& chest);
    static void RemoveMapChestUnlockedVFX(const MapObject& chest);
    static void PlayRefilledVFX(const MapObject& object);
    static void RemoveRefilledVFX(const MapObject& object);
    static void PlayWeeklyCard2(const MapObject& item);
    static void RemoveWeeklyCard2(const MapObject& item);

    // ---- that stay with a locked cell
    static float PlaySealLockForestVFX(const MapGrid& cell, int32_t duration);  // seconds into its animation
    static void RemoveSealLockForestVFX(Point cell);
    static void PlaySealLockSmokeVFX(Point cell, engine::Vec3 position);
    static void RemoveSealLockSmokeVFX(Point cell);

    // ---- over panels
    static void PlayGetResourceVFX(engine::Vec3 position, std::string_view sortingLayer);
    static void PlayGetObject(engine::Vec3 position);
    static void PlayShowObject(engine::Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery1(engine::Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery2(engine::Vec3 position, int32_t sortingOrder);
    static void RemoveShowObject();  // all three kinds
    static void PlayHandbookItemUnlockingVFX(engine::Vec3 position);
    static void PlayDonationUpgradeVFX(engine::Vec3 position);
    static void PlayDonateVFX(engine::Vec3 position);
    static void PlaySuccessfulDonationVFX(engine::Node* parent);
    static void PlayActivityCheckVFX(engine::Vec3 position);
    static void PlayPassChapterVFX(engine::Vec3 position);
    static void PlayShowLimtedPackageVFX(engine::Vec3 position);
    static void PlayLotteryProgressVFX(engine::Vec3 position);

    // ---- in fights
    static void PlayPlunderFightingVFX(const MapGrid& cell);
    static void RemovePlunderFightingVFX();
    static void PlaySwordSpark(engine::Vec3 position, std::string_view sortingLayer, int32_t sortingOrder);
    // Named by the row of what hits; turned at random when it has no right way up.
    enum class Rotate { No, Yes };
    static void PlayBulletHitEffect(std::string_view name, engine::Vec3 position, Rotate rotate,
                                    std::string_view sortingLayer, int32_t sortingOrder);

    static void Clear();  // returns all that are shown

    // ---- the scene's part
    void Bind(engine::Binder& binder) override;
    void Created() override;
    static engine::Node* Root();  // below which effects stand

    engine::Node* vfxRoot = nullptr;
};
