#include "game/features/activities/RankChestReceiveUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/screen/MainUICtrl.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(RankChestReceiveUICtrl)

namespace {

constexpr int32_t higherGradeBetterGiftText = 23000014;
constexpr int32_t bestGiftText = 23000027;
constexpr int32_t trophiesToGoText = 23000017;

void Report(SelfEvent event) { AnalyticsModel::UserDefineEvent(event, DailyRewardModel::Data().boxId); }

void ShowChest(int32_t id, Image* icon, Label* name)
{
    const MapObjectData* chest = TableDataMgr::GetSingleMapObjectData(id);
    icon->sprite = chest ? ComUtil::GetSprite(id) : nullptr;
    name->SetText(chest ? L10NMgr::GetText(chest->name) : "");
}

}  // namespace

void RankChestReceiveUICtrl::OnCreate()
{
    receiveButton->click.Add(this, &RankChestReceiveUICtrl::Receive);
    haveNextChest_ReceiveButton->click.Add(this, &RankChestReceiveUICtrl::Receive);
    haveNextChest_RankUpButton->click.Add(this, &RankChestReceiveUICtrl::GoToRaids);
    AnimMgr::PlayRayRotationAnimation({.light1 = alreadyHighest_Light, .item = alreadyHighest_ChestIconImage->node});
}

void RankChestReceiveUICtrl::OnShow()
{
    UIBase::OnShow();
    receive = nullptr;
    const RankData* next = DailyRewardModel::NextRankData();
    int32_t chest = DailyRewardModel::Data().boxId;
    alreadyHighestRank->SetActive(!next);
    haveNextRank->SetActive(next);
    desText->SetText(next ? higherGradeBetterGiftText : bestGiftText);
    if (next) {
        ShowChest(chest, currentIconImage, haveNextChest_CurrentChestText);
        ShowChest(next->rankChest, nextIconImage, haveNextChest_NextChestText);
        haveNextChest_NextTargetText->SetText(trophiesToGoText, next->needScore - PlayerData::TrophyCount());
        haveNextChest_RankUpButton->node->SetActive(MainUICtrl::IsOpenAtLevel(UIDef::PlunderUI));
    } else {
        ShowChest(chest, alreadyHighest_ChestIconImage, alreadyHighest_ChestNameText);
    }
    Report(SelfEvent::DAILY_RANK_CHEST_UI_SHOW_VALUE_CHEST_ID);
}

void RankChestReceiveUICtrl::Receive()
{
    if (auto take = std::exchange(receive, nullptr)) take();
    Report(SelfEvent::DAILY_RANK_CHEST_RECEICE_BUTTON_CLICK_VALUE_CHEST_ID);
    ShrinkAway();
}

void RankChestReceiveUICtrl::GoToRaids()
{
    Report(SelfEvent::DAILY_RANK_CHEST_RANK_UP_BUTTON_CLICK_VALUE_CHEST_ID);
    Hide();
    if (auto* screen = UIMgr::GetUI<MainUICtrl>(UIDef::MainUI)) screen->Go(UIDef::PlunderUI);
}
