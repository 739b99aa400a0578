#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

class CommonItemFrame;

// One kind of things in a list of rewards, with how many there are. A tap tells more about it.
class ActivityNormolRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(int32_t id, int32_t count);
    // As many as there are cells for.
    static void ShowAll(const std::vector<ActivityNormolRewardItem*>& cells,
                        const std::vector<CommonRewardData>& rewards);

private:
    Button* button = nullptr;
    CommonItemFrame* marketAvatarBox = nullptr;
    Image* imageIcon = nullptr;
    Label* rewardMountText = nullptr;
    Node* exrtraImage = nullptr;  // points that come on top
    int32_t id = 0;
};
