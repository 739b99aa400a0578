#pragma once
#include "engine/Names.h"

// A page over the VIP panel with the privileges and gifts of one VIP level. Buttons lead to the levels before and after
// it.
class VIPPrivilegePage : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show();

private:
    void Turn(int32_t by);

    Button *privilegeCloseButton = nullptr, *vIPPrivilegeLeftBtn = nullptr, *vIPPrivilegeRightBtn = nullptr;
    Image* levelImage = nullptr;
    Label* privilegeDesText = nullptr;
    ListView *desList = nullptr, *giftList = nullptr;

    int32_t privilegeVipLevel = 1;
};
