#pragma once
#include "engine/Names.h"

struct MajorGloryRewardData;

// Shows one place in the lanes of the glory pass.
class MajorFestivalGloryRewardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void SetData(const MajorGloryRewardData& data);

private:
    Image *bgImage = nullptr, *bgLight = nullptr, *itemImage = nullptr, *itemMask = nullptr, *receivedBG = nullptr;
    Button* itemButton = nullptr;
    Label *itemCount = nullptr, *dayText = nullptr;
    Node *receivedIcon = nullptr, *dayParent = nullptr, *line = nullptr;

    int32_t rewardID = 0;
};
