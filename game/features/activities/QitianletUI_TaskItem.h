#pragma once
#include "engine/Names.h"

struct QitianleUI_TaskItemData;

// A task of the seven-day event: how far it is done, and a button that claims its points or leads to where it is done.
class QitianletUI_TaskItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(std::shared_ptr<const QitianleUI_TaskItemData> task);

    const QitianleUI_TaskItemData& Data() const { return *data; }
    Event<QitianletUI_TaskItem&> Event_RewardRevieve;  // its button was tapped

    Image* rewardIcon = nullptr;

private:
    void RefreshItem();

    VeliskSlider* sliderValue = nullptr;
    Label *sliderValueText = nullptr, *sliderDesText = nullptr, *rewardCountText = nullptr;
    Button* revieveButton = nullptr;
    Image* revieveButtonImage = nullptr;
    Label* revieveButtonText = nullptr;
    std::shared_ptr<const QitianleUI_TaskItemData> data;
};
