#pragma once
#include "engine/Names.h"
#include "game/features/vip-tasks/VIPModel.h"

class CommonItemFrame;

// One of the things that a VIP level gives.
class VIPGiftItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const VIPModel::PrivilegeGiftData& gift);

    Event<int32_t> Event_IconButtonClick;  // the object

private:
    CommonItemFrame* frame = nullptr;
    Button* iconButton = nullptr;
    Image* iconImage = nullptr;
    Label* mountText = nullptr;

    VIPModel::PrivilegeGiftData data;
};
