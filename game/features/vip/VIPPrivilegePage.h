#pragma once
#include "engine/Names.h"

// A page over the VIP panel with the privileges and gifts of one VIP level. Buttons lead to the levels before and after
// it.
class VIPPrivilegePage : public Component {
public:
    void Created() override;

    void Show();

private:
    void Turn(int32_t by);

    Button *FIELD(privilegeCloseButton), *FIELD(vIPPrivilegeLeftBtn), *FIELD(vIPPrivilegeRightBtn);
    Image* FIELD(levelImage);
    Label* FIELD(privilegeDesText);
    ListView *FIELD(desList), *FIELD(giftList);

    int32_t privilegeVipLevel = 1;
};
