#pragma once
#include <cstdint>
#include <string_view>

#include "engine/Names.h"

class MapGrid;
class MapObject;
struct Point;

// Plays the visual effects of map and panels, such as sparkles, smoke and trails. Each effect is a template in
// assets/ui/effects.ui, and its nodes are pooled. Most effects end by themselves with their particles. The others last
// until their Remove function or Clear is called. A map object can have only one lasting effect at a time: as long as
// it has one, no other begins, except a trail.
class VFXMgr : public Component {
public:
    // ---- on the map
    static void PlaySynthesisVFX(Point cell);  // for a merge
    static void PlaySynthesisVFX(Vec3 position);
    static void PlayDeadLandCuredVFX(const MapGrid& cell);
    static void PlayPurificationPowerWorkingVFX(const MapGrid& cell);
    static void PlayPurificationPowerToScoreVFX(Vec3 position);
    static void PlayPurifierActivatedVFX(Vec3 purifier);
    static void PlayDoubleClickVFX(const MapObject& object);
    static void PlayBatterballVFX(Vec3 position, std::string_view sortingLayer);
    static void PlayMapChestOpenVFX(Vec3 position);
    static void PlayTrophyBall(Node* ball);
    static void PlayItemShowEffect(Node* item);
    static void PlayWaveVFX(Vec3 position);
    static void PlayLightColumnVFX(Vec3 position);
    static void PlayLightColumnVFX(Vec3 position, Node* parent);
    static void PlayLightColumnVFX(const MapGrid& cell);
    static void PlayReefVFX(Vec3 position);
    static void RemoveAllReef();
    static Node* PlayFishVFX(Vec3 position);
    static void RemoveAllFish();

    // ---- lasting effects of map objects and flying icons
    static void PlayTrailVFX(Node* parent, std::string_view sortingLayer);
    static void RemoveTrailVFX(Node* parent);
    static void PlayCollectingVFX(const MapObject& target);
    static void RemoveCollectingVFX(const MapObject& target);
    static void PlayPollutionVFX(const MapObject& target);
    static void RemovePollutionVFX(const MapObject& target);
    static void PlayBuildingSmoke(const MapObject& building);
    static void RemoveBuildingSmoke(const MapObject& building);
    static void PlayMonsterSleepingVFX(const MapObject& home, Node* sleepSlider);
    static void RemoveMonsterSleepingVFX(const MapObject& home);
    static void PlayMapChestUnlockedVFX(const MapObject& chest);
    static void RemoveMapChestUnlockedVFX(const MapObject& chest);
    static void PlayRefilledVFX(const MapObject& object);
    static void RemoveRefilledVFX(const MapObject& object);
    static void PlayWeeklyCard2(const MapObject& item);
    static void RemoveWeeklyCard2(const MapObject& item);
    // A column of light over the daily chest. Call it again after the chest was moved, hidden or shown: the column
    // follows.
    static void PlayLightColumnVFX(const MapObject& dailyChest);
    static void RemoveLightColumnVFX(const MapObject& dailyChest);  // fades out first

    // ---- lasting effects of locked cells
    // Plays for `duration` seconds. Returns the time in its looping animation at which the effect starts.
    static float PlaySealLockForestVFX(const MapGrid& cell, int32_t duration);
    static void RemoveSealLockForestVFX(Point cell);
    static void PlaySealLockSmokeVFX(Point cell, Vec3 position);
    static void RemoveSealLockSmokeVFX(Point cell);

    // ---- over panels
    static void PlayGetResourceVFX(Vec3 position, std::string_view sortingLayer);
    static void PlayGetObject(Vec3 position);
    static void PlayShowObject(Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery1(Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery2(Vec3 position, int32_t sortingOrder);
    static void RemoveShowObject();  // ends all effects of the three functions above
    static void RemoveShowObject(Node* instance);
    static Node* GetGloryRewardVFX(Vec3 position);
    static void RemoveGloryRewardVFX(Node* made);
    // The sparkles around a VIP sign, which last until Clear. type is the VIP level, from 4 to 7; returns null for
    // other levels.
    static Node* GetOnePatical(int32_t type, int32_t sortingOrder);
    static void PlayHandbookItemUnlockingVFX(Vec3 position);
    static void PlayDonationUpgradeVFX(Vec3 position);
    static void PlayDonateVFX(Node* parent);
    static void PlaySuccessfulDonationVFX(Node* parent);
    static void PlayActivityCheckVFX(Vec3 position);
    static void PlayPassChapterVFX(Vec3 position);
    static void PlayShowLimtedPackageVFX(Node* parent);
    static void PlayLotteryProgressVFX(Vec3 position);

    // ---- in fights
    static void PlayPlunderFightingVFX(const MapGrid& cell);
    static void RemovePlunderFightingVFX();
    static void PlaySwordSpark(Vec3 position, std::string_view sortingLayer, int32_t sortingOrder);
    // The hit of a bullet. name is the effect's template; Rotate::Yes turns the effect to a random angle.
    enum class Rotate { No, Yes };
    static void PlayBulletHitEffect(std::string_view name, Vec3 position, Rotate rotate, std::string_view sortingLayer,
                                    int32_t sortingOrder);

    // Ends all effects on an object. Call it before the object returns to its pool, or the effects will be on it when
    // it is used again.
    static void RemoveAllOn(const Node* object);
    static void Clear();  // ends all effects

    // ---- the component in the scene
    void Created() override;
    static Node* Root();  // the parent of effects that are not attached to an object

    Node* FIELD(vfxRoot);
};
