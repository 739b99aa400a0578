#include "game/purse/PlunderRewardUI.h"

#include "game/purse/PlunderRewardItem.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(PlunderRewardUI, UIBase, titleText, rewardList)

void PlunderRewardUI::Open(int32_t title, const Items& items)
{
    if (auto* panel = UIMgr::ShowUI<PlunderRewardUI>(UIDef::RewardShowUI)) panel->Fill(title, items);
}

void PlunderRewardUI::OnCreate()
{
    rewardList->Rows<PlunderRewardItem>([this](PlunderRewardItem& row, int32_t index) {
        auto one = std::next(byRarity.begin(), index);
        row.Show(one->first, one->second);
    });
}

void PlunderRewardUI::Fill(int32_t title, const Items& items)
{
    titleText->SetText(title);
    byRarity.clear();
    for (const auto& [id, count] : items) {
        byRarity[CommonObjectMessage::GetCommonObjectMessage(id).Rarity()][id] = count;
    }
    rewardList->RefreshWrapContent(int32_t(byRarity.size()), true);
    rewardList->MoveTargetToCenter(0);
}
