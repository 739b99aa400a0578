#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct CommonRewardData;

// One of the rewards of a letter or of a place in a ranking; a tap shows what it is.
class MailRewardItem : public Component {
public:
    void Created() override;
    void Show(const CommonRewardData& reward, bool isReceive);

private:
    Button* FIELD(itemButton);
    CommonItemFrame* FIELD(frame);
    Image* FIELD(icon);
    Label* FIELD(countText);
    Node* FIELD(receivedMark);

    int32_t id = 0;
    Vec2 room;  // for the picture, as in the template
};
