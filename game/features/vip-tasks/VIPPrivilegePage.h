#pragma once
#include "engine/Names.h"

// What each VIP level is worth, and what it gives: a page over the VIP panel that turns from level to level.
class VIPPrivilegePage : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show();

private:
    void Turn(int32_t by);

    Button *privilegeCloseButton = nullptr, *vIPPrivilegeLeftBtn = nullptr, *vIPPrivilegeRightBtn = nullptr;
    Image* levelImage = nullptr;
    Label *privilegeDesText = nullptr, *giftText = nullptr;
    ListView *desList = nullptr, *giftList = nullptr;

    int32_t privilegeVipLevel = 1;
};
