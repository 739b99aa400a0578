#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Component.h"
#include "game/presentation/FirstLevelTip.h"

namespace engine {
class SpriteView;
}
class MapObject;
struct MapObjectData;

// The animations that the whole game shares, so that a thing pops, flies or fades the same way wherever it does. Each
// starts at once; the Tween that comes back stops it, and is empty when a node that is already moving was left alone.
class AnimMgr : public engine::Component {
public:
    using Callback = std::function<void()>;

    // ---- of any node
    static engine::Tween PlayShakeAnimation(engine::Node* node, float duration = 0.3f, float strength = 0.1f,
                                            int vibrato = 20);
    static engine::Tween PlayBreathAnimation(engine::Node* node, float strength = 1.15f, float duration = 1);
    static engine::Tween PlayBreathAnimation(engine::Node* node, float start, float end, float duration);
    static engine::Tween PlayBreathAnimationWithEase(engine::Node* node, float strength = 1.15f, float duration = 1);
    static engine::Tween PlayFloatingAnimation(engine::Node* node, float startValue = 0, float distance = 0.1f,
                                               float duration = 3);
    static engine::Tween PlayDisappearAnimation(engine::Node* node, float duration = 0.5f);  // ends all others of it
    static engine::Tween PlayRotateAnimation(engine::Node* node, engine::Vec3 angles, float duration = 0.1f,
                                             int loops = 1, engine::Turn turn = engine::Turn::Shortest);
    static void PlayBounceAnimation(engine::Node* node, float startPosY, float movePosY);
    static void PlayColorAnimation(engine::Node* node, const engine::Color& color, float time, Callback callback = {});
    static void PlayMainUIButtonAnim(engine::Node* node, Callback callback = {},
                                     engine::Turn turn = engine::Turn::Shortest, float strength = 1.15f);

    // ---- of texts
    static engine::Tween PlayNumberAnimation(engine::Label* text, int32_t start, int32_t end, float time);
    static engine::Tween PlayNumberAnimation(engine::Label* text, float start, float end, float time);  // as per cent
    static engine::Tween PlayDialogueTextAnimation(engine::Label* text, std::string content);

    // ---- tips: first-level ones float up where something happened, the second level is the banner, the third the
    // toast that refuses. Places are those of the world, be it on the map or on a panel.
    static void PlayFirstLevelTipFromMap(const std::string& content, engine::Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromMap(const std::string& content, engine::Vec3 position,
                                         const FirstLevelTip::Look& look, Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, engine::Vec3 position, Callback callback = {});
    static void PlayFirstLevelTipFromUI(const std::string& content, engine::Vec3 position,
                                        const FirstLevelTip::Look& look, Callback callback = {});
    static void PlaySecondLevelTip(const std::string& des);
    static void PlayThirdLevelTip(const std::string& des);
    // All that is reported in one frame shows as one tip, where the last of it happened.
    static void PlayExpFirstLevelTip(int32_t count, engine::Vec3 startPos);
    static void PlayMajorfestivalsScoreFirstLevelTip(int32_t count, engine::Vec3 startPos);

    static engine::Tween FirstLevelTipAnimation(engine::Label* text, bool fromMap, Callback callback);
    static engine::Tween SecondLevelTipAnimation(engine::Label* text, Callback callback);
    static engine::Tween ThirdLevelTipAnimation(engine::Group* group, Callback callback);

    // ---- of map objects
    enum class CheckMerge { No, Yes };
    // It cannot be selected on the way. With CheckMerge it merges where it arrives, if it can and still idles.
    static engine::Tween PlayMoveAnimation(MapObject& mapObject, engine::Vec3 startPos, engine::Vec3 endPos,
                                           float time = 0.3f, CheckMerge checkMerge = CheckMerge::No);
    static engine::Tween PlayMergeAnimation(engine::Vec3 targetPos,
                                            const std::vector<engine::Ref<MapObject>>& mergeList, float time,
                                            Callback callback);
    // Leans towards the target and back, and swells meanwhile, until the node's tweens are killed.
    static void InSituMovement(engine::Node* node, engine::Vec3 targetPos, float movementRange, float insituTime,
                               engine::Ease moveEase);
    static void ResetPos(engine::Node* node, engine::Vec3 endPos, float duration);
    static engine::Tween ResetScale(engine::Node* node, engine::Vec3 endScale, float duration);
    static void PlayNewbornAnimation(engine::Node* node);
    static void PlayClickAnimation(engine::Node* node, float currentScale = 1);
    static void PlayFloatingGeneralAnimatiom(const std::vector<engine::Ref<MapObject>>& itemList);  // scatters them
    static void PlaySightAnimation(engine::SpriteView* sight, Callback callback);
    static void ClickBatterBall(engine::Node* node, Callback callback);

    static engine::Tween PlayEnterHomeAnimation(MapObject& monster, engine::Vec3 target, Callback callback);
    static engine::Tween PlayQuitHomeAnimation(MapObject& monster, engine::Vec3 startPos, engine::Vec3 target,
                                               Callback callback);
    static engine::Tween PlayMonsterDeathAnimation(MapObject& monster, float duration = 1, Callback callback = {});
    static engine::Tween PlayEnterWarAnimation(MapObject& monster, Callback callback);

    // The others fly into the first one.
    static void PlayExchangeActivityItemAnimation(MapObject& targetItem,
                                                  const std::vector<engine::Ref<MapObject>>& removeList,
                                                  Callback callback);
    static void PlayExchangeActivityTrophyBallAnimation(MapObject& targetItem, Callback callback = {});

    // ---- the scene's part
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void LateUpdate() override;
    static AnimMgr* Instance();

    // How things arrive and settle, from 0 to 1.
    engine::Curve purificationPowerFlyCurve, newbornAnimationCurve, clickAnimationCurve, falldownAnimationCurve;
};
