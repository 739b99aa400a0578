#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

class CommonItemFrame;

// A reward: its picture and how many pieces there are. A tap opens its description.
class ActivityNormolRewardItem : public Component {
public:
    void Created() override;
    void Init(int32_t id, int32_t count);
    // Fills the cells with the rewards in order, and hides cells that are left over. Rewards without a cell are left
    // out.
    static void ShowAll(const std::vector<ActivityNormolRewardItem*>& cells,
                        const std::vector<CommonRewardData>& rewards);

private:
    Button* FIELD(button);
    CommonItemFrame* FIELD(marketAvatarBox);
    Image* FIELD(imageIcon);
    Label* FIELD(rewardMountText);
    Node* FIELD(exrtraImage);  // a badge that marks VIP points
    int32_t showId = 0;
};
