#pragma once
#include "engine/Names.h"

struct NoviceWelfareGameData;

// One of the days on which new players get a welcome gift. Lights turn behind a gift that can be taken.
class NoviceWelfareItem : public Component {
public:
    void Created() override;

    void SetData(std::shared_ptr<const NoviceWelfareGameData> day);
    void PlayCanReceiveAnimation(bool play);

    Button* FIELD(itemButton);
    Node* FIELD(lighting_1);
    Node* FIELD(lighting_3);
    Image* FIELD(itemImage);
    Label* FIELD(count);
    Label* FIELD(day);
    Label* FIELD(vipScore);
    Node* FIELD(canReceiveImage);
    Node* FIELD(receivedBG);
    Image* FIELD(receivedIcon);

private:
    std::shared_ptr<const NoviceWelfareGameData> data;
    Tween canReceiveAnimation, imageScaleAnimation;
};
