#pragma once
#include "game/ui/UIBase.h"

// Asks before the daily gift is taken: a higher raid grade would make it a better one.
class RankChestReceiveUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetReceive(std::function<void()> call) { receive = std::move(call); }

    Label* desText = nullptr;

    Node* alreadyHighestRank = nullptr;
    Label* alreadyHighest_ChestNameText = nullptr;
    Image* alreadyHighest_ChestIconImage = nullptr;
    Node* alreadyHighest_Light = nullptr;
    Button* receiveButton = nullptr;

    Node* haveNextRank = nullptr;
    Image *currentIconImage = nullptr, *nextIconImage = nullptr;
    Button *haveNextChest_ReceiveButton = nullptr, *haveNextChest_RankUpButton = nullptr;
    Label* haveNextChest_CurrentChestText = nullptr;
    Label* haveNextChest_NextChestText = nullptr;
    Label* haveNextChest_NextTargetText = nullptr;

private:
    void Receive();
    void GoToRaids();

    std::function<void()> receive;
};
