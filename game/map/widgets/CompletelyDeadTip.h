#pragma once
#include "engine/Names.h"

// The tip over a dead cell that purification cannot cure. It disappears after two seconds, and when the player leaves
// the map.
class CompletelyDeadTip : public Component {
public:
    void Created() override;

    void ShowTip();  // at the present position of its node
    void HideTip();

private:
    Routine HideLater();

    Node* FIELD(animTrans);
    RoutineHandle hiding;
};
