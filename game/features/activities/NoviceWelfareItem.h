#pragma once
#include "engine/Names.h"

// One of the days in which newcomers are welcomed with presents. Lights turn behind those that can be taken.
class NoviceWelfareItem : public Component {
public:
    void Bind(Binder& binder) override;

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
};
