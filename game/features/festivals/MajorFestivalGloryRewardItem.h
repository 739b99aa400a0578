#pragma once
#include "engine/Names.h"

struct MajorGloryRewardData;

// Shows one reward of the glory pass, which has a free and a paid row of them. May be empty.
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
