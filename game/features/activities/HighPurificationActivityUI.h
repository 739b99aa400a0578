#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// Shows an activity that offers evolutions for less than usual.
class HighPurificationActivityUI : public Component {
public:
    void Init(ActivityTaskUIModel::Activity activity);

private:
    ListView* FIELD(veliskWrapContent);
};
