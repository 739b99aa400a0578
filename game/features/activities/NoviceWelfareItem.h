#pragma once
#include "engine/Names.h"

struct NoviceWelfareGameData;

// One of the days on which new players get a welcome gift. Lights turn behind a gift that can be taken.
class NoviceWelfareItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(std::shared_ptr<const NoviceWelfareGameData> day);
    void PlayCanReceiveAnimation(bool play);

    Button* itemButton = nullptr;
    Node* lighting_1 = nullptr;
    Node* lighting_3 = nullptr;
    Image* itemImage = nullptr;
    Label* count = nullptr;
    Label* day = nullptr;
    Label* vipScore = nullptr;
    Node* canReceiveImage = nullptr;
    Node* receivedBG = nullptr;
    Image* receivedIcon = nullptr;

private:
    std::shared_ptr<const NoviceWelfareGameData> data;
    Tween canReceiveAnimation, imageScaleAnimation;
};
