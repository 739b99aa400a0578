#pragma once
#include "engine/Names.h"

class CheckStageGameData;

// A stage above the bar of check-ins: its present and the number of check-ins needed. A light hops behind the present
// while it can be claimed. Afterwards the present is grey.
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
    Tween hopping;
};
