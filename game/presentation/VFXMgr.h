#pragma once
#include <cstdint>
#include <string_view>

#include "engine/Names.h"

class MapGrid;
class MapObject;
struct Point;

// The visual effects of map and panels: sparkles of a merge, cured land, smoke, trails. Each is a template of its name,
// and its nodes are pooled. Most return by themselves when their particles are through; the others stay until their
// Remove call or Clear. A thing on the map, or a flying icon, remembers one lasting effect at a time.
class VFXMgr : public Component {
public:
    // ---- on the map
    static void PlaySynthesisVFX(Point cell);  // something was merged into the next thing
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

    // ---- that stay with a thing on the map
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
    // Over a chest; calling it again lets the column follow where the chest has gone, and hide when that hides.
    static void PlayLightColumnVFX(const MapObject& dailyChest);
    static void RemoveLightColumnVFX(const MapObject& dailyChest);  // it fades first

    // ---- that stay with a locked cell
    static float PlaySealLockForestVFX(const MapGrid& cell, int32_t duration);  // seconds into its animation
    static void RemoveSealLockForestVFX(Point cell);
    static void PlaySealLockSmokeVFX(Point cell, Vec3 position);
    static void RemoveSealLockSmokeVFX(Point cell);

    // ---- over panels
    static void PlayGetResourceVFX(Vec3 position, std::string_view sortingLayer);
    static void PlayGetObject(Vec3 position);
    static void PlayShowObject(Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery1(Vec3 position, int32_t sortingOrder);
    static void PlayShowObjectLottery2(Vec3 position, int32_t sortingOrder);
    static void RemoveShowObject();  // all three kinds
    static void RemoveShowObject(Node* instance);
    static Node* GetGloryRewardVFX(Vec3 position);
    static void RemoveGloryRewardVFX(Node* made);
    static Node* GetOnePatical(int32_t type, int32_t sortingOrder);  // 4 to 7; null for others. It stays until Clear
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
    // Named by the row of what hits; turned at random when it has no right way up.
    enum class Rotate { No, Yes };
    static void PlayBulletHitEffect(std::string_view name, Vec3 position, Rotate rotate, std::string_view sortingLayer,
                                    int32_t sortingOrder);

    // For things that go back into their pool: what still hangs on them would come out with them again.
    static void RemoveAllOn(const Node* object);
    static void Clear();  // returns all that are shown

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;
    static Node* Root();  // below which effects stand

    Node* vfxRoot = nullptr;
};
