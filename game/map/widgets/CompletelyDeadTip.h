#pragma once
#include "engine/Names.h"

// Tells over a dead cell that no purification helps it. It goes after two seconds, and with the map.
class CompletelyDeadTip : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowTip();  // where it is now
    void HideTip();

private:
    Routine HideLater();

    Label *titleText = nullptr, *desText = nullptr;
    Node* animTrans = nullptr;
    RoutineHandle hiding;
};
