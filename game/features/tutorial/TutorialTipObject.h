#pragma once
#include "game/map/widgets/ObjectWidget.h"

// A hand over a loot ball that holds a dragon, until the ball is opened.
class TutorialTipObject : public ObjectWidget {
public:
    void OnTake() override;

    static void ShowTip();  // puts the hand over the first such ball on the island, unless one is shown
};
