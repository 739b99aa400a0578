#pragma once
#include "game/ui/UIBase.h"

// Asks before the daily gift is taken: a higher raid grade would make it a better one.
class RankChestReceiveUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    void SetReceive(std::function<void()> call) { receive = std::move(call); }

    Label* FIELD(desText);

    Node* FIELD(alreadyHighestRank);
    Label* FIELD(alreadyHighest_ChestNameText);
    Image* FIELD(alreadyHighest_ChestIconImage);
    Node* FIELD(alreadyHighest_Light);
    Button* FIELD(receiveButton);

    Node* FIELD(haveNextRank);
    Image *FIELD(currentIconImage), *FIELD(nextIconImage);
    Button *FIELD(haveNextChest_ReceiveButton), *FIELD(haveNextChest_RankUpButton);
    Label* FIELD(haveNextChest_CurrentChestText);
    Label* FIELD(haveNextChest_NextChestText);
    Label* FIELD(haveNextChest_NextTargetText);

private:
    void Receive();
    void GoToRaids();

    std::function<void()> receive;
};
