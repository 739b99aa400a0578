#pragma once
#include "game/presentation/TipFly.h"

// Sends icons from gains to their counters. AnimMgr::PlayTipFlyAnimation and its sisters ask for flights; all those of
// a frame start in its end, those from one place one after another.
class TipFlyMgr : public Component {
public:
    enum class Kind { Normal, QitianleTask, Gem };
    static void AddTipFly(const TipFlyMessage& message, Kind kind);
    static void RecycleTipFly(TipFly* icon);
    static void ClearAllTipFly();  // none arrives
    static bool IsAnyOnItsWay(const Node* target);
    static float GetMoveTime(const TipFlyMessage& message);

    // Start and end on the canvas on which icons fly.
    static Vec2 StartOf(const TipFlyMessage& message);
    static Vec2 EndOf(const TipFlyMessage& message);

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;
    static TipFlyMgr* Instance();

    Node* tipFlyCanvas = nullptr;
    Curve x_Curve, y_Curve, gemBurst_Curve;
    float time = 0.6f, distance = 600;  // so long for so far, in canvas units
    float delayTime = 0.1f;             // between icons from one place
};
