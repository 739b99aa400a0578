#pragma once
#include "engine/Names.h"

// The arrow over the cell to which the player has just moved an object with a tap. There is only one arrow, and it
// stays for a second.
class MoveTip : public Component {
public:
    static void Show(Vec3 place);

private:
    Routine HideLater();

    Node* FIELD(arrow);
    RoutineHandle hiding;
};
