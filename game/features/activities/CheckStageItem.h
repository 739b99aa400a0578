#pragma once
#include "engine/Names.h"

class CheckStageGameData;

// A present above the bar of check-ins, for so many days. It hops once it can be taken, and is grey afterwards.
class CheckStageItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(std::shared_ptr<CheckStageGameData> stage);

    Event<CheckStageItem&, const CheckStageGameData&> Event_OnItemButtonClick;

    Button* itemButton = nullptr;
    Image* itemImage = nullptr;
    Image* lightImage = nullptr;
    Label* needDay = nullptr;

private:
    void RefreshStatus();

    std::shared_ptr<CheckStageGameData> data;
    Tween sequeue;
};
