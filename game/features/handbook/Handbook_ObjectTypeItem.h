#pragma once
#include "game/features/handbook/HandbookItem.h"

class Handbook_ObjectTypeData;

// A chain of things that merge into each other.
class Handbook_ObjectTypeItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    void SetData(std::shared_ptr<Handbook_ObjectTypeData> type);
    const std::shared_ptr<Handbook_ObjectTypeData>& Data() const { return data; }

    Image* unlockBackground = nullptr;
    Label* countText = nullptr;

private:
    void RefreshUI();
    std::shared_ptr<Handbook_ObjectTypeData> data;
};
