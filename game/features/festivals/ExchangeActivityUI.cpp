#include "game/features/festivals/ExchangeActivityUI.h"

#include "game/core/PlayerData.h"
#include "game/core/Timer.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(ExchangeActivityUI)

using Model = ExchangeActivityModel;

static const ExchangeActivityGameData* TaskOf(const Ref<MapObject>& stall)
{
    return stall ? Model::GetExchangeActivityData(stall->exchangeActivityItemID) : nullptr;
}

void ExchangeActivityUI::OnCreate()
{
    deleteButton->click.Add(this, [this] {
        Answer([](MapObject& stall) {
            // The stall vanishes a moment after this window.
            Timer::AddDelayFunc(0.1f, Alive(&stall, [&stall] { Model::DeleteExchangeActivityTask(stall); }));
        });
    });
    completeButton->click.Add(this, [this] { Answer([](MapObject& stall) { Model::Serve(stall, false); }); });
    diamondButton->click.Add(this, [this] {
        const ExchangeActivityGameData* task = TaskOf(activityItem);
        if (task && PlayerData::CurrentGem() < task->NeedDiamond()) {
            CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
        } else {
            Answer([](MapObject& stall) { Model::Serve(stall, true); });
        }
    });
    auto explain = [this](Button* button, int32_t (*id)(const ExchangeActivityGameData&)) {
        button->click.Add(this, [this, id] {
            if (const auto* task = TaskOf(activityItem)) MapObjectMsgUI::Open(id(*task));
        });
    };
    explain(needItem, [](const ExchangeActivityGameData& task) { return task.needItem.rewardID; });
    explain(rewardItem, [](const ExchangeActivityGameData& task) { return task.reward.rewardID; });
    explain(rewardScore, [](const ExchangeActivityGameData&) { return Model::ScoreItem; });

    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { RefreshButton(); });
    Model::Event_OnExchangeActivityCurrentCountChanged().Add(this, &ExchangeActivityUI::RefreshButton);
    MonthlyActivityModel::Event_MonthlyActivityOver().Add(this, [this](MonthlyActivityType type) {
        if (type == MonthlyActivityType::Exchange && UIMgr::IsOpen(Name())) Hide();
    });
}

void ExchangeActivityUI::Open(MapObject& stall)
{
    auto* panel = UIMgr::ShowUI<ExchangeActivityUI>(UIDef::ExchangeActivityUI);
    if (!panel) return;
    panel->activityItem = &stall;
    panel->RefreshUI();
}

void ExchangeActivityUI::RefreshUI()
{
    const ExchangeActivityGameData* task = TaskOf(activityItem);
    if (!task) return;
    const MapObjectData* reward = TableDataMgr::GetSingleMapObjectData(task->reward.rewardID);
    for (Image* icon : needIconArray) icon->sprite = ComUtil::GetSprite(task->needItem.rewardID);
    for (Image* icon : rewardIconArray) icon->sprite = ComUtil::GetSprite(task->reward.rewardID);
    for (Image* icon : scoreIconArray) icon->sprite = ComUtil::GetSprite(Model::ScoreItem);
    rewardRarity->sprite = SharedLooks::GetMapobjectQualityIcon(reward ? reward->rarity : 1);
    rewardCount->SetText(Format("x{0}", task->reward.rewardCount));
    scoreCount->SetText(Format("x{0}", task->tableData->scoreReward));
    RefreshButton();
}

void ExchangeActivityUI::RefreshButton()
{
    const ExchangeActivityGameData* task = TaskOf(activityItem);
    if (!task) return;
    int32_t count = task->CurrentCount(), needed = task->needItem.rewardCount;
    needCount->SetText(Format(count < needed ? "<color=#F45676FF>{0}</color>/{1}" : "{0}/{1}", count, needed));
    completeButton->node->SetActive(count >= needed);
    diamondButton->node->SetActive(count < needed);
    diamondCount->SetText(engine::ToText(task->NeedDiamond()));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, task->NeedDiamond(), diamondCount);
}

// Closes the window and does what the player has chosen, unless the festival has ended meanwhile.
void ExchangeActivityUI::Answer(void (*answer)(MapObject& stall))
{
    Hide();
    if (!MonthlyActivityModel::GetState(MonthlyActivityType::Exchange)) {
        // Until the server has said which festival is on, the market may still be open.
        bool isOver = MonthlyActivityModel::IsKnown();
        return AnimMgr::PlayThirdLevelTip(isOver ? Words::NeighboursLeave : Words::TryAgain);
    }
    if (activityItem) answer(*activityItem);
}
