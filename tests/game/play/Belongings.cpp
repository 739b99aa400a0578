#include "tests/game/play/Belongings.h"

#include <game_data.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/social/MailModel.h"
#include "game/features/vip-tasks/DailyRewardModel.h"
#include "game/features/vip-tasks/VIPModel.h"
#include "game/map/MapMgr.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

struct List {
    std::string text;

    template <class... Counts>
    void Add(std::string_view what, const Counts&... counts)
    {
        text += what;
        ((text += engine::Format(" {0}", counts)), ...);
        text += '\n';
    }
};

void AddRaids(List& list)
{
    list.Add("free raids", RaidPrivileges::PlunderFreeTimes());
    for (const PlunderHistory& raid : PlunderBattleCombatRecordModel::PlunderHistoryAttackList())
        list.Add("raid on", raid.enemy_id, raid.trophy_change, int(raid.win_flag));
}

void AddChapters(List& list)
{
    for (const auto& [place, chest] : ChapterChestModel::ChapterChestDic())
        if (chest.Data()) list.Add("chest", place, chest.id, int(chest.state));
    for (const auto& [index, chapter] : ChapterModel::ChapterDBDataDict()) {
        if (chapter->pass_count == 0 && chapter->has_cache == 0) continue;
        list.Add("chapter", index, chapter->pass_count, chapter->str_count, chapter->maximum_pass_count,
                 chapter->fastest_pass_time, chapter->chest_stage, chapter->chest_stage_count, chapter->has_cache);
        if (chapter->has_cache)
            list.Add("its run", chapter->cache_time, chapter->cache_score, chapter->cache_add_time,
                     chapter->add_time_count, chapter->continuous_cache_count, chapter->get_diamond_count);
    }
}

void AddLargeFestival(List& list)
{
    int32_t level = MajorFestivalsModel::FestivalsLevel();
    // Points no longer count at the last level, so the server stores none.
    bool isLast = level == MajorFestivalsModel::MaxLevel();
    list.Add("festival", level, isLast ? 0 : MajorFestivalsModel::Integral(), MajorFestivalsLotteryModel::TicketMount(),
             MajorFestivalsLotteryModel::LotteryCount(), MajorFestivalsLotteryModel::StageReceivedCount());
    list.Add("pass", int(MajorFestivalGloryModel::GloryPlayer()), MajorFestivalGloryModel::ReceiveFreeLevel(),
             MajorFestivalGloryModel::ReceiveGloryLevel());
    for (const auto& [offer, count] : MajorFestivalsChapterModel::ServerRecordShop())
        list.Add("bought at the festival", offer, count);
}

// Festivals that are over are left out, because their data may stay until the next one.
void AddFestivals(List& list)
{
    using enum MonthlyActivityType;
    if (MonthlyActivityModel::GetState(MaojorFestival)) AddLargeFestival(list);
    if (MonthlyActivityModel::GetState(Exchange))
        list.Add("wishes", ExchangeActivityModel::CurrentScore(), ExchangeActivityModel::ReceivedID());
    if (!MonthlyActivityModel::GetState(Task)) return;
    for (const MonsterMergeData& task : MonsterMergeActivityModel::MonsterMergeDataList())
        list.Add("nursery", task.rewardLevel, task.completeCount, task.receiveIndex);
}

void AddSevenDays(List& list)
{
    if (QitianleModel::IsOver()) return;
    for (const auto& day : QitianleModel::DailyItemList()) {
        list.Add("day of seven", day.id, day.activePoint);
        for (const auto& task : day.tasks) {
            // These tasks go on while the program starts again: dragons harvest, and minutes pass.
            bool goesOn = task->type == Qitianle_TaskType::Colect || task->type == Qitianle_TaskType::Online10Min;
            list.Add("its task", task->taskId, goesOn ? 0 : task->curCount, int(task->isRecieve));
        }
        for (const auto& stage : day.stageRewards) list.Add("its stage", int(stage.isRecieve));
    }
}

void AddActivities(List& list)
{
    for (const auto& activities :
         {ActivityTaskUIModel::UntimedActivityData(), ActivityTaskUIModel::ResidentActivityData()}) {
        for (const auto& one : activities)
            list.Add("activity", one->Id(), Codec::ToJson(*one->data, Codec::Json::Diagnostic));
    }
    list.Add("check-ins", CheckActivityModel::CumulativeCheckDays(), CheckActivityModel::SupplementCount(),
             CheckActivityModel::NoviceBank(), CheckActivityModel::CheckableRewardCount());
    const LimitedTimePackageData* parcel = LimitedTimePackageModel::CurrentData();
    list.Add("parcel", parcel ? parcel->id : 0);
}

void AddShops(List& list)
{
    for (const auto& offers : {ShopUIModel::EggShopList(), ShopUIModel::BuildingShopList()}) {
        for (const auto& one : offers)
            list.Add("offer", one->ShopID(), one->buyCount, int(one->state >= ShopItemState::Unlocked));
    }
    ShopUIModel::GetLimitShopTime();  // opening the shop brings the offers of today
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) list.Add("offer of the day", id, goods.buyCount);
    for (const auto& place : VIPModel::RefreshList())
        list.Add("VIP offer", place.data ? place.data->id : 0, int(place.isBuy));
}

template <ShopTag tag>
void OpenShop()
{
    UIMgr::DestoryUI(UIDef::ShopUI);
    ShopUICtrl::Open(tag);
}

template <const std::string_view& name>
void Show()
{
    UIMgr::DestoryUI(name);  // so that it opens at its first page
    UIMgr::ShowUI(name);
}

constexpr void (*windows[])() = {
    Show<UIDef::UserInforUI>,
    Show<UIDef::VIPUI>,
    [] {
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderBattleUI);
        Show<UIDef::PlunderUI>();
    },
    // Only for members who do not lead: players without an alliance see random ones, and leaders get new applicants.
    [] { LeagueModel::LeaguePlayer() && !LeagueModel::IsLeader() ? Show<UIDef::LeagueUI>() : void(); },
    Show<UIDef::SettingUI>,
    OpenShop<ShopTag::LimitShop>,
    OpenShop<ShopTag::EggShop>,
    OpenShop<ShopTag::CommonShop>,
    OpenShop<ShopTag::PaidGoodsShop>,
    [] { AllActivityUICtrl::OpenActivity(ActivityTaskUIModel::REDEEM_ACTIVITY_ID); },
};

// Whether a label changes by itself, with the time, with what dragons bring, or with what other members do.
bool GoesOn(const std::string& label)
{
    std::string name = engine::text::Lower(label);
    constexpr std::string_view moving[] = {"time", "exp",   "rank",    "score",  "value",
                                           "gold", "stone", "offline", "online", "contribution"};
    if (name == "text") return true;  // counters
    return std::ranges::any_of(moving, [&](auto word) { return name.find(word) != name.npos; });
}

}  // namespace

std::string WhatWindowsSay(engine::Driver& driver)
{
    std::string all;
    for (auto open : windows) {
        open();
        driver.Step(1);
        const UIBase* window = UIMgr::CurrentUI();
        if (window->Name() == UIDef::MainUI) continue;  // the panel opens only at a higher level
        for (const Label* label : window->node->GetAllWithin<Label>(Node::Hidden::Skip)) {
            const std::string& name = label->node->Name();
            std::string text = engine::text::Replace(label->Text(), "\n", " ");
            if (!text.empty() && text.find(':') == text.npos && !GoesOn(name))
                all += engine::Format("{0}/{1} {2}\n", window->Name(), name, text);
        }
        UIMgr::BackwardToUI(UIDef::MainUI);
        MapMgr::AllEntityTimerPause();  // again, because closing the shop lets time go on
        driver.Step(0.3);
    }
    return all;
}

std::string Belongings()
{
    List list;
    list.Add("player", PlayerData::UserName(), PlayerData::AvatarAndAvatarBox(), PlayerData::ChangeNameCount());
    list.Add("daily gift", DailyRewardModel::Data().boxId, DailyRewardModel::Data().finishTime);
    list.Add("handbook", HandbookModel::TotalScore());
    for (const auto& line : HandBookRewardModel::HandBookRewardList())
        list.Add("handbook's rewards", line->recievedList.size(), line->unRecievedList.size());
    list.Add("alliance", PlayerData::LeagueId());
    for (const MailData& letter : MailModel::MailDataList())
        list.Add("letter", letter.title, int(letter.isReceive), letter.rewardList.size());
    AddRaids(list);
    AddChapters(list);
    AddFestivals(list);
    AddActivities(list);
    AddSevenDays(list);
    AddShops(list);
    return list.text;
}
