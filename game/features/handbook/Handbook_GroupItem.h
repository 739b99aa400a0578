#pragma once
#include "game/features/handbook/HandbookItem.h"

class Handbook_GroupData;

// A group of the handbook, such as all dragons.
class Handbook_GroupItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    void SetData(std::shared_ptr<Handbook_GroupData> group);
    const std::shared_ptr<Handbook_GroupData>& Data() const { return data; }

    Image* unlockBackground = nullptr;
    Image *fingueImage_1 = nullptr, *fingueImage_2 = nullptr;  // decoration around the picture
    Label* countText = nullptr;
    Node* lockedTag = nullptr;

private:
    void RefreshUI();
    std::shared_ptr<Handbook_GroupData> data;
};
