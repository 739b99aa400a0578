#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/Names.h"
#include "game/presentation/FirstLevelTip.h"
#include "game/tables/L10NMgr.h"

class MapObject;
struct TipFlyMessage;

namespace engine {
class Skeleton;
}  // namespace engine

// The animations that the whole game shares, so that things pop, fly or fade the same way everywhere. Each starts at
// once. The returned Tween can stop the animation; it is empty if the node was already moving and was left alone.
class AnimMgr : public Component {
public:
    using Callback = std::function<void()>;

    // ---- for any node
    static Tween PlayShakeAnimation(Node* node, float duration = 0.3f, float strength = 0.1f, int vibrato = 20);
    static Tween PlayBreathAnimation(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayBreathAnimation(Node* node, float start, float end, float duration);
    // A breath that only the returned Tween ends, not Tweens::Kill(node).
    static Tween PlayBreathAnimationWithEase(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayFloatingAnimation(Node* node, float startValue = 0, float distance = 0.1f, float duration = 3);
    static Tween PlayDisappearAnimation(Node* node, float duration = 0.5f);
    static Tween PlayRotateAnimation(Node* node, Vec3 angles, float duration = 0.1f, int loops = 1,
                                     engine::RotationMode mode = engine::RotationMode::Shortest);
    static void PlayBounceAnimation(Node* node, float startPosY, float movePosY);  // hops once
    static void PlayColorAnimation(Node* node, const Color& color, float time, Callback callback = {});
    // After five seconds, the node swells and shakes so that the player notices it.
    static void PlayMainUIButtonAnim(Node* node, Callback callback = {},
                                     engine::RotationMode mode = engine::RotationMode::Shortest,
                                     float strength = 1.15f);

    // ---- for texts
    static Tween PlayNumberAnimation(Label* text, int32_t start, int32_t end, float time);
    static Tween PlayNumberAnimation(Label* text, float start, float end, float time);  // 0.5 shows as 50.00%
    static Tween PlayDialogueTextAnimation(Label* text, std::string content);           // writes it letter by letter

    // ---- tips. A first-level tip is a short text that floats up from where something happened; the second level is
    // the banner at the top; the third is the toast that says why something cannot be done. Positions are world
    // positions, on the map and on panels alike.
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                         Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                        Callback callback = {});
    // "-20" with the currency's icon, over the price that the player has just paid. type: gold, stone or gems.
    static void PlayCurrencyDecreaseAnimation(int32_t type, Vec3 position, int32_t count, Callback callback = {});
    static void PlaySecondLevelTip(const std::string& des);
    static void PlayThirdLevelTip(const std::string& des);
    // The same tips by the id of their text. The values stand in place of {0}, {1} and so on.
    static void PlayFirstLevelTipFromMap(int32_t id, Vec3 at) { PlayFirstLevelTipFromMap(L10NMgr::GetText(id), at); }
    static void PlayFirstLevelTipFromUI(int32_t id, Vec3 at) { PlayFirstLevelTipFromUI(L10NMgr::GetText(id), at); }
    static void PlaySecondLevelTip(int32_t id) { PlaySecondLevelTip(L10NMgr::GetText(id)); }
    static void PlayThirdLevelTip(int32_t id, const auto&... values)
    {
        PlayThirdLevelTip(L10NMgr::GetText(id, values...));
    }
    static void PlayBoughtTip();
    static void PlayOpensAtLevelTip(int32_t level);
    // These two add up all gains of one frame and show the sum once, at the position of the last gain.
    static void PlayExpFirstLevelTip(int32_t count, Vec3 startPos);
    static void PlayMajorfestivalsScoreFirstLevelTip(int32_t count, Vec3 startPos);

    // The damage of a hit, as a number that jumps up. `higher` draws it above the signs over map objects, otherwise it
    // is below them.
    static void PlayFightingTipAnimation(const std::string& des, const Color& color, Vec3 position, bool higher = true);
    static void RecycleAllFightingTipList();
    static constexpr Color Self_Destruct_Color = Color::Hex(0xAE242E);   // the player's side was hit
    static constexpr Color Enemy_Destruct_Color = Color::Hex(0xF6C141);  // the other side was hit
    static constexpr Color Restraint_Color = Color::Hex(0xD7C8A3);  // the fighters' kinds lowered or raised the damage
    static constexpr Color BeRestraint_Color = Color::Hex(0xFE58C9);

    static Tween FirstLevelTipAnimation(Label* text, bool fromMap, Callback callback);
    static Tween SecondLevelTipAnimation(Label* text, Callback callback);
    static Tween ThirdLevelTipAnimation(Group* group, const Label& text, Callback callback);

    // ---- icons that fly from a gain to the counter on the screen
    static void PlayTipFlyAnimation(const TipFlyMessage& message);
    static void PlayTipFlyQitianleTaskAnimation(const TipFlyMessage& message);
    static void PlayTipFlyGemAnimation(const TipFlyMessage& message);

    // ---- for map objects
    enum class CheckMerge { No, Yes };
    // Moves an object, which cannot be selected meanwhile. With CheckMerge::Yes it merges with its neighbours when it
    // arrives, if it can and is idle.
    static Tween PlayMoveAnimation(MapObject& mapObject, Vec3 startPos, Vec3 endPos, float time = 0.3f,
                                   CheckMerge checkMerge = CheckMerge::No);
    static Tween PlayMergeAnimation(Vec3 targetPos, const std::vector<Ref<MapObject>>& mergeList, float time,
                                    Callback callback);
    // The object leans towards targetPos and back and swells, again and again, until SlideTo and SwellTo are next
    // called on it.
    static void InSituMovement(MapObject& object, Vec3 targetPos, float movementRange, float insituTime, Ease moveEase);
    static void PlayNewbornAnimation(Node* node);
    static void PlayClickAnimation(Node* node, float currentScale = 1);
    static void PlayFloatingGeneralAnimatiom(const std::vector<Ref<MapObject>>& itemList);  // scatters the objects
    static void PlaySightAnimation(SpriteView* sight, Callback callback);
    static void ClickBatterBall(Node* node, Callback callback);

    static void PlaySeallockObjectDisappearAnimation(Node* trans, Callback callback);  // the cover of a locked cell
    static Tween FadeTo(MapObject& object, float from, float to, float seconds);

    static Tween PlayEnterHomeAnimation(MapObject& monster, Vec3 target, Callback callback);
    static Tween PlayQuitHomeAnimation(MapObject& monster, Vec3 startPos, Vec3 target, Callback callback);
    static Tween PlayMonsterDeathAnimation(MapObject& monster, float duration = 1, Callback callback = {});
    static Tween PlayEnterWarAnimation(MapObject& monster, Callback callback);

    // Shows a dragon on a panel, where it idles and hovers. monster: the id of its map object.
    static void LoadInitMonsterSkeleton(engine::Skeleton* view, int32_t monster);

    // The objects of removeList fly into targetItem.
    static Tween PlayExchangeActivityItemAnimation(MapObject& targetItem, const std::vector<Ref<MapObject>>& removeList,
                                                   Callback callback);
    static void PlayExchangeActivityTrophyBallAnimation(MapObject& targetItem, Callback callback = {});

    // ---- for chapters
    static void PlayRechargeStrengthAnimation(Node* icon, Node* text, Label* desText);
    // Opens a banner. lingTrans holds its decorations and may be null; then the callback is never called.
    static void PlayChapterSceneTipAnimation(Node* backTrans, Node* lingTrans, Callback callback);
    static void PlayChapterSceneTipAnimation2(Node* tran, Callback callback);
    static void PlayChapterStartCountdown(Label* text, Callback callback);  // shows one digit
    static void PlayChapterOverBackGroundAnimation(Node* trans, Callback callback);
    struct ChapterOverTitle {
        Image* titleBg;
        Label* titleText;
        std::vector<Image*> images;  // decorations
        bool isWon;                  // celebrates the victory
    };
    static void PlayerChapterOverTitleAnimation(const ChapterOverTitle& title, Callback callback);
    static void PlayerChapterOverContinueButton(Node* trans, Callback callback);

    // ---- for popups
    // These two unfold a banner after a time, and fold it up again.
    static void PlayAnnouncementAnimation(Node* trans, Callback callback, float time);
    static void PlayAnnouncementAnimationBack(Node* trans, Callback callback);
    // Rays of light that turn behind an item, which pulses, until the panel is destroyed. Each node may be null.
    struct Rays {
        Node *light1 = nullptr, *light2 = nullptr, *light3 = nullptr;
        Node* item = nullptr;
    };
    static void PlayRayRotationAnimation(const Rays& rays);
    // The item pops up, and the streamer, a ribbon of light, runs over it.
    static void PlaySpecialShowItemAniamtion(Node* item, Node* streamer, float delay);

    // ---- for tasks and the handbook
    static Tween PlayTaskTipAnimation(Group* taskTip, Label* progress, Callback callback);
    static Tween PlayTaskStarAnimation(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayHandbookUnlockTipAnimation(Node* node);
    static Tween PlayHandbookItemScaleDownAnim(Node* node);  // while a finger presses the item
    static Tween PlayHandbookItemScaleUpAnim(Node* node);    // when the finger lets go

    // ---- for rewards. Animations that return a Tween repeat until the Tween is killed.
    static void PlayRefreshIconAnimation(Node* node);
    static void PlayAPIconAnimation(Node* node);  // a small icon of stamina
    static Tween PlayCanReceiveTipAnimation(Node* target);
    static Tween PlayRewardActivityTipAnimation(Node* target);  // hops higher than PlayCanReceiveTipAnimation
    static Tween PlayWeekCardItemAnimation(Node* node, float delay = 0);
    static Tween PlayHourglassAnimation(Node* hourglassIcon_1, Node* hourglassIcon_2);
    static void PlayNoviceBackAnimation(const std::vector<Node*>& diamondArray, Node* pig, Callback callback = {});
    // Rolls one digit through dataList like the reel of a slot machine; perTime is in seconds for each step. The second
    // form rolls a number of three digits from start to end.
    static void PlaySlotMachineAnimation(const std::vector<int32_t>& dataList, Label* text_1, Label* text_2,
                                         float perTime);
    struct Reel {
        Label *present, *next;  // the digit that is shown, and the one that comes up from below
    };
    static void PlaySlotMachineAnimation(int32_t start, int32_t end, const std::array<Reel, 3>& reels);

    // ---- the component in the scene
    void Created() override;
    void LateUpdate() override;
    static AnimMgr* Instance();

    // Easing curves from 0 to 1, set by the template.
    Curve FIELD(purificationPowerFlyCurve), FIELD(newbornAnimationCurve), FIELD(clickAnimationCurve);
    Curve FIELD(falldownAnimationCurve);
};
