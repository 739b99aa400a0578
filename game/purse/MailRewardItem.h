#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct CommonRewardData;

// One of the rewards of a letter or of a place in a ranking; a tap shows what it is.
class MailRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const CommonRewardData& reward, bool isReceive);

private:
    Button* itemButton = nullptr;
    CommonItemFrame* frame = nullptr;
    Image* icon = nullptr;
    Label* countText = nullptr;
    Node* receivedMark = nullptr;

    int32_t id = 0;
    Vec2 room;  // for the picture, as in the template
};
