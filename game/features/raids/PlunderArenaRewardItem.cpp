#include "game/features/raids/PlunderArenaRewardItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/RaidGrades.h"

FIELDS(PlunderArenaRewardItem, engine::VeliskWrapContentItem, defaultImage, specialImage, randText, randDesText,
       randDes2Text, itemList)
FIELDS(PlunderArenaRewardDesItem, engine::VeliskWrapContentItem, itemButton, frameImage, iconImage, mountText)

void PlunderArenaRewardItem::Created()
{
    itemList->Rows<PlunderArenaRewardDesItem>(
        [this](PlunderArenaRewardDesItem& row, int32_t index) { row.Show(data.items[size_t(index)]); });
}

void PlunderArenaRewardItem::Show(const PlunderArenaUIModel::Reward& reward, int32_t place)
{
    data = reward;
    const RankRewardData* row = TableDataMgr::GetSingleRankRewardData(reward.id);
    if (!row || row->range.size() != 2) return;
    bool isMedal = row->range[0] <= 3;
    specialImage->node->SetActive(isMedal);
    defaultImage->node->Parent()->SetActive(!isMedal);
    randText->SetText(std::to_string(place));
    if (isMedal) specialImage->sprite = RaidGrades::GetRankSprite(row->range[0]);
    randDesText->SetText(RaidGrades::GetRankingString({row->range[0], row->range[1]})[0]);
    randDes2Text->SetText(row->rangeText);
    itemList->RefreshWrapContent(int32_t(data.items.size()), true);
}

void PlunderArenaRewardDesItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void PlunderArenaRewardDesItem::Show(const CommonRewardData& item)
{
    id = item.rewardID;
    frameImage->RefreshUI(id, {.playAnimation = true});
    iconImage->sprite = ComUtil::GetSprite(id);
    mountText->SetText(Format("x{0}", item.rewardCount));
}
