#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/raids/PlunderArenaUIModel.h"

class CommonItemFrame;

// A row in the list of the arena's weekly rewards: what a range of ranks wins.
class PlunderArenaRewardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const PlunderArenaUIModel::Reward& reward, int32_t place);

private:
    Image *defaultImage = nullptr, *specialImage = nullptr;
    Label *randText = nullptr, *randDesText = nullptr, *randDes2Text = nullptr;
    ListView* itemList = nullptr;
    PlunderArenaUIModel::Reward data;
};

// An item in such a row.
class PlunderArenaRewardDesItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const CommonRewardData& item);

private:
    Button* itemButton = nullptr;
    CommonItemFrame* frameImage = nullptr;
    Image* iconImage = nullptr;
    Label* mountText = nullptr;
    int32_t id = 0;
};
