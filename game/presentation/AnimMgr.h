#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/Names.h"
#include "game/presentation/FirstLevelTip.h"

class MapObject;
struct TipFlyMessage;

namespace engine {
class Skeleton;
}  // namespace engine

// The animations that the whole game shares, so that a thing pops, flies or fades the same way wherever it does. Each
// starts at once; the Tween that comes back stops it, and is empty when a node that is already moving was left alone.
class AnimMgr : public Component {
public:
    using Callback = std::function<void()>;

    // ---- of any node
    static Tween PlayShakeAnimation(Node* node, float duration = 0.3f, float strength = 0.1f, int vibrato = 20);
    static Tween PlayBreathAnimation(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayBreathAnimation(Node* node, float start, float end, float duration);
    static Tween PlayFloatingAnimation(Node* node, float startValue = 0, float distance = 0.1f, float duration = 3);
    static Tween PlayDisappearAnimation(Node* node, float duration = 0.5f);
    static Tween PlayRotateAnimation(Node* node, Vec3 angles, float duration = 0.1f, int loops = 1,
                                     engine::Turn turn = engine::Turn::Shortest);
    static void PlayColorAnimation(Node* node, const Color& color, float time, Callback callback = {});

    // ---- of texts
    static Tween PlayNumberAnimation(Label* text, int32_t start, int32_t end, float time);
    static Tween PlayNumberAnimation(Label* text, float start, float end, float time);  // as per cent

    // ---- tips: first-level ones float up where something happened, the second level is the banner, the third the
    // toast that refuses. Places are those of the world, be it on the map or on a panel.
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                         Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                        Callback callback = {});
    // What something costs, at its price: the type is gold, stone or gems.
    static void PlayCurrencyDecreaseAnimation(int32_t type, Vec3 position, int32_t count, Callback callback = {});
    static void PlaySecondLevelTip(const std::string& des);
    static void PlayThirdLevelTip(const std::string& des);
    static void PlayBoughtTip();
    static void PlayOpensAtLevelTip(int32_t level);
    static void PlayRefusedTip();  // the server has said no, and nothing has changed
    // All that is reported in one frame shows as one tip, where the last of it happened.
    static void PlayExpFirstLevelTip(int32_t count, Vec3 startPos);
    static void PlayMajorfestivalsScoreFirstLevelTip(int32_t count, Vec3 startPos);

    // The damage of a hit, over the things on the map or under their signs. It says by its colour who was hit.
    static void PlayFightingTipAnimation(const std::string& des, const Color& color, Vec3 postion, bool higher = true);
    static void RecycleAllFightingTipList();
    static constexpr Color Self_Destruct_Color = Color::Hex(0xAE242E);
    static constexpr Color Enemy_Destruct_Color = Color::Hex(0xF6C141);
    static constexpr Color Restraint_Color = Color::Hex(0xD7C8A3);
    static constexpr Color BeRestraint_Color = Color::Hex(0xFE58C9);

    static Tween FirstLevelTipAnimation(Label* text, bool fromMap, Callback callback);
    static Tween SecondLevelTipAnimation(Label* text, Callback callback);
    static Tween ThirdLevelTipAnimation(Group* group, float stays, Callback callback);

    // ---- icons that fly to their counter
    static void PlayTipFlyAnimation(const TipFlyMessage& message);
    static void PlayTipFlyQitianleTaskAnimation(const TipFlyMessage& message);
    static void PlayTipFlyGemAnimation(const TipFlyMessage& message);

    // ---- of map objects
    enum class CheckMerge { No, Yes };
    // It cannot be selected on the way. With CheckMerge it merges where it arrives, if it can and still idles.
    static Tween PlayMoveAnimation(MapObject& mapObject, Vec3 startPos, Vec3 endPos, float time = 0.3f,
                                   CheckMerge checkMerge = CheckMerge::No);
    static Tween PlayMergeAnimation(Vec3 targetPos, const std::vector<Ref<MapObject>>& mergeList, float time,
                                    Callback callback);
    // Leans towards the target and back, and swells meanwhile, until it slides and swells elsewhere.
    static void InSituMovement(MapObject& object, Vec3 targetPos, float movementRange, float insituTime, Ease moveEase);
    static void PlayNewbornAnimation(Node* node);
    static void PlayClickAnimation(Node* node, float currentScale = 1);
    static void PlayFloatingGeneralAnimatiom(const std::vector<Ref<MapObject>>& itemList);  // scatters them
    static void PlaySightAnimation(SpriteView* sight, Callback callback);
    static void ClickBatterBall(Node* node, Callback callback);

    static void PlaySeallockObjectDisappearAnimation(Node* trans, Callback callback);  // of the cover of a locked cell

    static Tween PlayEnterHomeAnimation(MapObject& monster, Vec3 target, Callback callback);
    static Tween PlayQuitHomeAnimation(MapObject& monster, Vec3 startPos, Vec3 target, Callback callback);
    static Tween PlayMonsterDeathAnimation(MapObject& monster, float duration = 1, Callback callback = {});
    static Tween PlayEnterWarAnimation(MapObject& monster, Callback callback);

    // A figure of a monster on a panel: it idles and hovers.
    static void LoadInitMonsterSkeleton(engine::Skeleton* view, int32_t monster);

    // The others fly into the first one.
    static Tween PlayExchangeActivityItemAnimation(MapObject& targetItem, const std::vector<Ref<MapObject>>& removeList,
                                                   Callback callback);
    static void PlayExchangeActivityTrophyBallAnimation(MapObject& targetItem, Callback callback = {});

    // ---- of chapters
    static void PlayRechargeStrengthAnimation(Node* icon, Node* text, Label* desText);
    // With decorations, `lingTrans`, the callback comes once the banner is open; without, never.
    static void PlayChapterSceneTipAnimation(Node* backTrans, Node* lingTrans, Callback callback);
    static void PlayChapterSceneTipAnimation2(Node* tran, Callback callback);
    static void PlayChapterStartCountdown(Label* text, Callback callback);  // one digit
    static void PlayChapterOverBackGroundAnimation(Node* trans, Callback callback);
    static void PlayerChapterOverContinueButton(Node* trans, Callback callback);

    // ---- of what pops up
    // Lights that turn behind an item until the panel is gone. Each may be missing.
    struct Rays {
        Node *light1 = nullptr, *light2 = nullptr, *light3 = nullptr;
        Node* item = nullptr;
    };
    static void PlayRayRotationAnimation(const Rays& rays);
    static void PlaySpecialShowItemAniamtion(Node* item, Node* streamer, float delay);

    // ---- of tasks and the handbook
    static Tween PlayTaskTipAnimation(Group* taskTip, Label* progress, Callback callback);
    static Tween PlayTaskStarAnimation(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayHandbookUnlockTipAnimation(Node* node);
    static Tween PlayHandbookItemScaleDownAnim(Node* node);  // pressed
    static Tween PlayHandbookItemScaleUpAnim(Node* node);    // and let go

    // ---- of rewards. Those that return a Tween go on until it is killed.
    static void PlayRefreshIconAnimation(Node* node);
    static Tween PlayCanReceiveTipAnimation(Node* target);
    static Tween PlayRewardActivityTipAnimation(Node* target);  // hops higher
    static Tween PlayWeekCardItemAnimation(Node* node, float delay = 0);
    static Tween PlayHourglassAnimation(Node* hourglassIcon_1, Node* hourglassIcon_2);
    static void PlayNoviceBackAnimation(const std::vector<Node*>& diamondArray, Node* pig, Callback callback = {});
    // Rolls a digit through a list, from the first label to the second; a number with hundreds, tens and units.
    static void PlaySlotMachineAnimation(const std::vector<int32_t>& dataList, Label* text_1, Label* text_2,
                                         float perTime);
    struct Reel {
        Label *present, *next;
    };
    static void PlaySlotMachineAnimation(int32_t start, int32_t end, const std::array<Reel, 3>& reels);

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;
    static AnimMgr* Instance();

    // How things arrive and settle, from 0 to 1.
    Curve purificationPowerFlyCurve, newbornAnimationCurve, clickAnimationCurve, falldownAnimationCurve;
};
