#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/Names.h"
#include "game/presentation/FirstLevelTip.h"

class MapObject;
enum class PlayerDataType;
struct TipFlyMessage;

// The animations that the whole game shares, so that a thing pops, flies or fades the same way wherever it does. Each
// starts at once; the Tween that comes back stops it, and is empty when a node that is already moving was left alone.
class AnimMgr : public Component {
public:
    using Callback = std::function<void()>;

    // ---- of any node
    static Tween PlayShakeAnimation(Node* node, float duration = 0.3f, float strength = 0.1f, int vibrato = 20);
    static Tween PlayBreathAnimation(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayBreathAnimation(Node* node, float start, float end, float duration);
    static Tween PlayBreathAnimationWithEase(Node* node, float strength = 1.15f, float duration = 1);
    static Tween PlayFloatingAnimation(Node* node, float startValue = 0, float distance = 0.1f, float duration = 3);
    static Tween PlayDisappearAnimation(Node* node, float duration = 0.5f);  // ends all others of it
    static Tween PlayRotateAnimation(Node* node, Vec3 angles, float duration = 0.1f, int loops = 1,
                                     engine::Turn turn = engine::Turn::Shortest);
    static void PlayBounceAnimation(Node* node, float startPosY, float movePosY);
    static void PlayColorAnimation(Node* node, const Color& color, float time, Callback callback = {});
    static void PlayMainUIButtonAnim(Node* node, Callback callback = {}, engine::Turn turn = engine::Turn::Shortest,
                                     float strength = 1.15f);

    // ---- of texts
    static Tween PlayNumberAnimation(Label* text, int32_t start, int32_t end, float time);
    static Tween PlayNumberAnimation(Label* text, float start, float end, float time);  // as per cent
    static Tween PlayDialogueTextAnimation(Label* text, std::string content);

    // ---- tips: first-level ones float up where something happened, the second level is the banner, the third the
    // toast that refuses. Places are those of the world, be it on the map or on a panel.
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromMap(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                         Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, Vec3 position, const FirstLevelTip::Look& look,
                                        Callback callback = {});
    // What something costs, at its price: the type is gold, stone or gems.
    static void PlayCurrencyDecreaseAnimation(PlayerDataType type, Vec3 position, int32_t count,
                                              Callback callback = {});
    static void PlaySecondLevelTip(const std::string& des);
    static void PlayThirdLevelTip(const std::string& des);
    // All that is reported in one frame shows as one tip, where the last of it happened.
    static void PlayExpFirstLevelTip(int32_t count, Vec3 startPos);
    static void PlayMajorfestivalsScoreFirstLevelTip(int32_t count, Vec3 startPos);

    static Tween FirstLevelTipAnimation(Label* text, bool fromMap, Callback callback);
    static Tween SecondLevelTipAnimation(Label* text, Callback callback);
    static Tween ThirdLevelTipAnimation(Group* group, Callback callback);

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
    // Leans towards the target and back, and swells meanwhile, until the node's tweens are killed.
    static void InSituMovement(Node* node, Vec3 targetPos, float movementRange, float insituTime, Ease moveEase);
    static void ResetPos(Node* node, Vec3 endPos, float duration);
    static Tween ResetScale(Node* node, Vec3 endScale, float duration);
    static void PlayNewbornAnimation(Node* node);
    static void PlayClickAnimation(Node* node, float currentScale = 1);
    static void PlayFloatingGeneralAnimatiom(const std::vector<Ref<MapObject>>& itemList);  // scatters them
    static void PlaySightAnimation(SpriteView* sight, Callback callback);
    static void ClickBatterBall(Node* node, Callback callback);

    static Tween PlayEnterHomeAnimation(MapObject& monster, Vec3 target, Callback callback);
    static Tween PlayQuitHomeAnimation(MapObject& monster, Vec3 startPos, Vec3 target, Callback callback);
    static Tween PlayMonsterDeathAnimation(MapObject& monster, float duration = 1, Callback callback = {});
    static Tween PlayEnterWarAnimation(MapObject& monster, Callback callback);

    // The others fly into the first one.
    static void PlayExchangeActivityItemAnimation(MapObject& targetItem, const std::vector<Ref<MapObject>>& removeList,
                                                  Callback callback);
    static void PlayExchangeActivityTrophyBallAnimation(MapObject& targetItem, Callback callback = {});

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;
    static AnimMgr* Instance();

    // How things arrive and settle, from 0 to 1.
    Curve purificationPowerFlyCurve, newbornAnimationCurve, clickAnimationCurve, falldownAnimationCurve;
};
