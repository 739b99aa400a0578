#pragma once
#include "engine/Names.h"

struct LotteryPriceData;
class GemBar;

// Sells packs of lottery tickets for gems, in front of the festival's lottery.
class MajorFestivalsBuyTicket : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void InitUI();  // opens the panel

private:
    struct Pack {
        Label *count, *price, *before;
        Button* buy;
    };
    void Buy(const LotteryPriceData& pack);
    void Refresh();
    void AppearBuyTicketAnimation();

    Node* panel = nullptr;
    Label *titleText = nullptr, *lotteryTicketMountText = nullptr;
    std::vector<Node*> imageList, slipImageList;
    Button *gemBarButton = nullptr, *buyOneButton = nullptr, *buyTwoButton = nullptr, *buyThreeButton = nullptr,
           *closeTicketButton = nullptr;
    GemBar* gemBar = nullptr;
    Label *ticketOneMountText = nullptr, *costOneDiamondText = nullptr, *costOneNormolDiamondText = nullptr,
          *ticketTwoMountText = nullptr, *costTwoDiamondText = nullptr, *costTwoNormolDiamondText = nullptr,
          *ticketThreeMountText = nullptr, *costThreeDiamondText = nullptr, *costThreeNormolDiamondText = nullptr;
    std::vector<Image*> ticketItemImageList, ticketIconImageList;

    std::vector<Pack> packs;  // in the order of the table's rows
};
