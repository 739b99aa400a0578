#include "game/features/chapters/GeneralChapterInfoInterface.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterSelectTipInterface.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(GeneralChapterInfoInterface, Component, backGround, titilText, needApCountText, startButton, closeButton,
       storeRewardsGroup, storeRewardsIconImage1, storeRewardsIconImage2, storeRewardsIconImage3, rewardIcons,
       noneStoreRewardText, noneChestRewardText, chestRewardGroup, chestProgressGroup, boxIcon, boxButton,
       boxSliderText, boxSliderValue, scoreButton, timeButton, scoreText, timeText, lighting_L, lighting_S, particle,
       chapterTipInterface)

constexpr std::string_view Default_Show = "-";

void GeneralChapterInfoInterface::FirstEnabled()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = lighting_L, .light2 = lighting_S, .item = chestRewardGroup});
}

void GeneralChapterInfoInterface::Created()
{
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) {
        if (cacheData) ColorPrice();
    });
    closeButton->click.Add(this, [this] {
        Debug::Log("点击了关闭按钮 关闭这个UI界面返回选关页面！！");
        node->SetActive(false);
    });
    startButton->click.Add(this, [this] {
        node->SetActive(false);
        Event_OnPlayGameButtonClick.Raise(cacheData);
        Debug::Log("点击开始按钮 进入关卡进行游戏  需要判断是否体力足够！");
    });
    scoreButton->click.Add(this, [this] {
        Debug::Log("展示分数说明页面");
        chapterTipInterface->ShowScoreTip(cacheData->maximum_pass_count);
    });
    timeButton->click.Add(this, [this] {
        Debug::Log("展示最快通关时间提示界面");
        chapterTipInterface->ShowTimeTip(cacheData->fastest_pass_time);
    });
    boxButton->click.Add(this, [this] {
        Debug::Log("展示宝箱进度提示页面");
        chapterTipInterface->ShowStageRewardTip(tableData->stageReward);
    });
    chapterTipInterface->Event_ShowTip.Add(this, [this] { SetChestShown(false); });
    chapterTipInterface->Event_HideTip.Add(this, [this] { SetChestShown(true); });
    size_t place = 0;
    for (Button* reward : {storeRewardsIconImage1, storeRewardsIconImage2, storeRewardsIconImage3}) {
        reward->click.Add(this, [this, place] {
            Debug::Log("展示奖励物品说明页面");
            chapterTipInterface->ShowItemTip(tableData->rewardShow.at(place));
        });
        place++;
    }
}

// Hides the picture and the sparkles of the stage reward while a tip lies over them.
void GeneralChapterInfoInterface::SetChestShown(bool isShown)
{
    for (Node* one : {boxIcon->node, particle}) one->SetActive(isShown && tableData->stageReward != 0);
}

void GeneralChapterInfoInterface::ColorPrice()
{
    PriceLook::GreenButton.Show(*needApCountText, PlayerData::CurrentAP() >= ChapterModel::NeedAp(*cacheData));
}

void GeneralChapterInfoInterface::InitData(int32_t level)
{
    cacheData = ChapterModel::ChapterDBDataDict().At(level);
    tableData = TableDataMgr::GetSingleLevelData(level);
    titilText->SetText(tableData->name);
    needApCountText->SetText(Format("x{0}", ChapterModel::NeedAp(*cacheData)));
    ColorPrice();

    bool hasStageReward = tableData->stageReward != 0;
    for (Node* one : {chestRewardGroup, chestProgressGroup, lighting_L, lighting_S}) one->SetActive(hasStageReward);
    SetChestShown(true);
    noneChestRewardText->SetActive(!hasStageReward);
    if (hasStageReward) boxIcon->sprite = UISpriteAtlasMgr::LoadSprite(tableData->stageReward);
    int32_t neededWins = ChapterModel::WinsForStageReward(*cacheData);
    boxSliderText->SetText(Format("{0}/{1}", cacheData->chest_stage_count, neededWins));
    boxSliderValue->SetValueWithOutAnimation(float(cacheData->chest_stage_count) / float(neededWins));

    bool hasRewards = tableData->freeReward1.defaultLoot && tableData->freeReward1.defaultLoot->itemIndex > 0;
    storeRewardsGroup->SetActive(hasRewards);
    noneStoreRewardText->SetActive(!hasRewards);
    for (size_t i = 0; i < rewardIcons.size(); i++) {
        int32_t id = i < tableData->rewardShow.size() ? tableData->rewardShow[i] : -1;
        rewardIcons[i]->node->Parent()->SetActive(id > 0);
        if (id > 0) rewardIcons[i]->sprite = UISpriteAtlasMgr::LoadSprite(id);
    }

    int32_t score = cacheData->maximum_pass_count, seconds = cacheData->fastest_pass_time;
    scoreText->SetText(score < 1 ? std::string(Default_Show) : engine::ToText(score));
    timeText->SetText(seconds < 1 ? std::string(Default_Show) : TimeUtil::ConvertSecondsToDateTimeString(seconds));
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}
