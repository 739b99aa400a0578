#pragma once
#include "engine/Names.h"

struct LotteryPriceData;
class GemBar;

// Sells packs of lottery tickets for gems, in front of the festival's lottery.
class MajorFestivalsBuyTicket : public Component {
public:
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

    Node* FIELD(panel);
    Label *FIELD(titleText), *FIELD(lotteryTicketMountText);
    std::vector<Node*> FIELD(imageList), FIELD(slipImageList);
    Button *FIELD(gemBarButton), *FIELD(buyOneButton), *FIELD(buyTwoButton), *FIELD(buyThreeButton);
    Button* FIELD(closeTicketButton);
    GemBar* FIELD(gemBar);
    Label *FIELD(ticketOneMountText), *FIELD(costOneDiamondText), *FIELD(costOneNormolDiamondText);
    Label *FIELD(ticketTwoMountText), *FIELD(costTwoDiamondText), *FIELD(costTwoNormolDiamondText);
    Label *FIELD(ticketThreeMountText), *FIELD(costThreeDiamondText), *FIELD(costThreeNormolDiamondText);
    std::vector<Image*> FIELD(ticketItemImageList), FIELD(ticketIconImageList);

    std::vector<Pack> packs;  // in the order of the table's rows
};
