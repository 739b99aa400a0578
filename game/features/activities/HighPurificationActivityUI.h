#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

// An activity with evolutions that cost less than usual.
class HighPurificationActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Init(ActivityTaskUIModel::Activity activity);

private:
    ListView* veliskWrapContent = nullptr;
};
