#pragma once
#include "game/presentation/TipFly.h"

// Sends icons from where the player gained something to the counter of it. Use AnimMgr::PlayTipFlyAnimation and the
// functions beside it. All icons that were asked for in a frame start at the end of the frame.
class TipFlyMgr : public Component {
public:
    enum class Kind { Normal, QitianleTask, Gem };
    static void AddTipFly(const TipFlyMessage& message, Kind kind);
    static void RecycleTipFly(TipFly* icon);
    static void ClearAllTipFly();  // removes all icons without calling their callbacks
    static float GetMoveTime(const TipFlyMessage& message);

    // Start and end of a flight, as positions on tipFlyCanvas.
    static Vec2 StartOf(const TipFlyMessage& message);
    static Vec2 EndOf(const TipFlyMessage& message);

    // ---- the component in the scene
    void Created() override;
    void LateUpdate() override;
    static TipFlyMgr* Instance();

    Node* FIELD(tipFlyCanvas);
    Curve FIELD(x_Curve), FIELD(y_Curve), FIELD(gemBurst_Curve);
    float FIELD(time) = 0.6f, FIELD(distance) = 600;  // icons take `time` seconds for `distance` canvas units
    float FIELD(delayTime) = 0.1f;                    // seconds between two icons from the same place
};
