#pragma once
#include "engine/Names.h"
#include "game/features/vip/VIPModel.h"

class CommonItemFrame;

// One of the gifts that come with a VIP level.
class VIPGiftItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const VIPModel::PrivilegeGiftData& gift);

    Event<int32_t> Event_IconButtonClick;  // id of the map object

private:
    CommonItemFrame* frame = nullptr;
    Button* iconButton = nullptr;
    Image* iconImage = nullptr;
    Label* mountText = nullptr;

    VIPModel::PrivilegeGiftData data;
};
