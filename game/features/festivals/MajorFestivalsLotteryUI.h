#pragma once
#include "game/presentation/ShowObjectData.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIBase.h"

namespace engine {
class Skeleton;
}
class LotteryMachine;
class MajorFestivalsBuyTicket;
class StageRewardSubView;
namespace GameProto {
enum Play_lottery_type : int;
}

// The window of the festival's lottery: the great prizes of the month, buttons for one draw or ten, and a bar with the
// points that draws add up to.
class MajorFestivalsLotteryUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    // Of prices in the large festival's windows, when the player can pay them and when not.
    static constexpr Color NORMOL_COLOR = Color::Hex(0xF2F3E4), RED_COLOR = Color::Hex(0xED4685);
    static constexpr PriceLook inGems{"gold", NORMOL_COLOR, RED_COLOR}, inTickets{"number", NORMOL_COLOR, RED_COLOR};

private:
    struct Prize {
        Button* icon;
        Label *name, *level;
        Image* rarity;
        float room;
    };
    void RefreshUI();
    void RefreshRewardList();
    void Draw(GameProto::Play_lottery_type type);
    void PlayMachine(std::vector<ShowObjectData> won);
    void ShowWon(const std::vector<ShowObjectData>& won);
    void OnShowAllRewardButtonClick();
    void PlayAmbientAnimations();
    Routine Hop(Node* node, float low, float high);
    Routine BlinkDots();

    Button *FIELD(buyTicketButton), *FIELD(showAllRewardButton), *FIELD(mindMapObjectIconButton);
    Button *FIELD(leftMapObjectIconButton), *FIELD(rightMapObjectIconButton), *FIELD(mindRewardHelpButton);
    Button *FIELD(leftRewardHelpButton), *FIELD(rightRewardHelpButton), *FIELD(lotteryOneButton);
    Button* FIELD(lotteryTenButton);
    std::vector<Image*> FIELD(ticketImages);
    Label *FIELD(LotteryTicketMountText), *FIELD(tenDesText), *FIELD(lotteryOneText), *FIELD(lotteryTenText);
    Label *FIELD(mindRewardNameText), *FIELD(mindRewardLevelText), *FIELD(leftRewardNameText);
    Label *FIELD(leftRewardLevelText), *FIELD(rightRewardNameText), *FIELD(rightRewardLevelText);
    Image *FIELD(mindRaityImage), *FIELD(leftRaityImage), *FIELD(rightRaityImage);
    engine::Skeleton* FIELD(mindSkeleton);
    Node *FIELD(showAllRewardAnimation), *FIELD(dotPanel);
    std::vector<Node*> FIELD(rotationImage), FIELD(mindRotationImage);
    StageRewardSubView* FIELD(stageGiftRewardItem);
    LotteryMachine* FIELD(lotteryMachine);
    MajorFestivalsBuyTicket* FIELD(majorFestivalsBuyTicket);

    bool isDrawing = false;  // the answer to a draw is still due
    engine::RoutineHandle blinking, allRewardsHop, prizeHop;
};
