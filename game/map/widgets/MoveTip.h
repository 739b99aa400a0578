#pragma once
#include "engine/Names.h"

// The arrow over the place to which the player has just sent something. There is one, and it stays for a second.
class MoveTip : public Component {
public:
    static void Show(Vec3 place);

    void Bind(Binder& binder) override;

private:
    Routine HideLater();

    Node* arrow = nullptr;
    RoutineHandle hiding;
};
