#include "tests/game/play/Belongings.h"

#include <game_data.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/DailyRewardModel.h"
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
#include "game/features/mail/MailModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

struct List {
    std::string text;

    template <class... Values>
    void Add(std::string_view fact, const Values&... values)
    {
        text += engine::Format(fact, values...) + "\n";
    }
};

void AddRaids(List& list)
{
    list.Add("free raids: {0}", RaidPrivileges::PlunderFreeTimes());
    for (const PlunderHistory& raid : PlunderBattleCombatRecordModel::PlunderHistoryAttackList())
        list.Add("raid on player {0}: {1} trophies, won: {2}", raid.enemy_id, raid.trophy_change, raid.win_flag);
}

void AddChapters(List& list)
{
    for (const auto& [place, chest] : ChapterChestModel::ChapterChestDic())
        if (chest.Data()) list.Add("chest in slot {0}: id {1}, state {2}", place, chest.id, chest.state);
    for (const auto& [index, chapter] : ChapterModel::ChapterDBDataDict()) {
        if (chapter->pass_count == 0 && chapter->has_cache == 0) continue;
        list.Add("chapter {0}: won {1} times, {2} stars, best score {3}, best time {4} s", index, chapter->pass_count,
                 chapter->str_count, chapter->maximum_pass_count, chapter->fastest_pass_time);
        list.Add("chapter {0}: {1} stage rewards taken, {2} wins since then", index, chapter->chest_stage,
                 chapter->chest_stage_count);
        if (!chapter->has_cache) continue;
        list.Add("chapter {0}: unfinished run (state {1}) with {2} s, score {3}, {4} gems found, left {5} times", index,
                 chapter->has_cache, chapter->cache_time, chapter->cache_score, chapter->get_diamond_count,
                 chapter->continuous_cache_count);
        list.Add("chapter {0}: {1} s bought for this run in {2} purchases", index, chapter->cache_add_time,
                 chapter->add_time_count);
    }
}

void AddLargeFestival(List& list)
{
    int32_t level = MajorFestivalsModel::FestivalsLevel();
    // Points no longer count at the last level, so the server stores none.
    bool isLast = level == MajorFestivalsModel::MaxLevel();
    list.Add("festival: level {0}, {1} points, {2} tickets, {3} points of the lottery, {4} of its stages reached",
             level, isLast ? 0 : MajorFestivalsModel::Integral(), MajorFestivalsLotteryModel::TicketMount(),
             MajorFestivalsLotteryModel::LotteryCount(), MajorFestivalsLotteryModel::StageReceivedCount());
    list.Add("glory pass: {0}, rewards taken up to level {1}, those of the pass up to {2}",
             MajorFestivalGloryModel::GloryPlayer(), MajorFestivalGloryModel::ReceiveFreeLevel(),
             MajorFestivalGloryModel::ReceiveGloryLevel());
    for (const auto& [offer, count] : MajorFestivalsChapterModel::ServerRecordShop())
        list.Add("festival's offer {0}: bought {1} times", offer, count);
}

// Festivals that are over are left out, because their data may stay until the next one.
void AddFestivals(List& list)
{
    using enum MonthlyActivityType;
    if (MonthlyActivityModel::GetState(MaojorFestival)) AddLargeFestival(list);
    if (MonthlyActivityModel::GetState(Exchange))
        list.Add("market of wishes: {0} points, {1} rewards taken", ExchangeActivityModel::CurrentScore(),
                 ExchangeActivityModel::ReceivedID());
    if (!MonthlyActivityModel::GetState(Task)) return;
    for (const MonsterMergeData& task : MonsterMergeActivityModel::MonsterMergeDataList())
        list.Add("dragon nursery, level {0}: {1} dragons, {2} rewards taken", task.rewardLevel, task.completeCount,
                 task.receiveIndex);
}

void AddSevenDays(List& list)
{
    if (QitianleModel::IsOver()) return;
    for (const auto& day : QitianleModel::DailyItemList()) {
        list.Add("seven days, day {0}: {1} points", day.id, day.activePoint);
        for (const auto& task : day.tasks) {
            // These tasks go on while the program starts again: dragons harvest, and minutes pass.
            bool goesOn = task->type == Qitianle_TaskType::Colect || task->type == Qitianle_TaskType::Online10Min;
            list.Add("seven days, day {0}, task {1}: {2} done, reward taken: {3}", day.id, task->taskId,
                     goesOn ? 0 : task->curCount, task->isRecieve);
        }
        for (const auto& stage : day.stageRewards)
            list.Add("seven days, day {0}: reward of a stage taken: {1}", day.id, stage.isRecieve);
    }
}

void AddActivities(List& list)
{
    for (const auto& activities :
         {ActivityTaskUIModel::UntimedActivityData(), ActivityTaskUIModel::ResidentActivityData()}) {
        for (const auto& one : activities) {
            auto record = *one->data;
            if (one->isPersonalityActivity)
                record.clear_end_time();  // such an offer's time begins anew with each login
            list.Add("activity {0}: {1}", one->Id(), Codec::ToJson(record, Codec::Json::Diagnostic));
        }
    }
    list.Add("check-ins: {0} days, {1} catch-ups, {2} gems saved, {3} rewards to take",
             CheckActivityModel::CumulativeCheckDays(), CheckActivityModel::SupplementCount(),
             CheckActivityModel::NoviceBank(), CheckActivityModel::CheckableRewardCount());
    const LimitedTimePackageData* parcel = LimitedTimePackageModel::CurrentData();
    list.Add("parcel on offer: {0}", parcel ? parcel->id : 0);
}

void AddShops(List& list)
{
    for (const auto& offers : {ShopUIModel::EggShopList(), ShopUIModel::BuildingShopList()}) {
        for (const auto& one : offers)
            list.Add("shop's offer {0}: bought {1} times, unlocked: {2}", one->ShopID(), one->buyCount,
                     one->state >= ShopItemState::Unlocked);
    }
    ShopUIModel::GetLimitShopTime();  // opening the shop brings the offers of today
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic())
        list.Add("offer {0} of the day: bought {1} times", id, goods.buyCount);
    for (const auto& place : VIPModel::RefreshList())
        list.Add("VIP offer {0}: bought: {1}", place.data ? place.data->id : 0, place.isBuy);
}

template <ShopTag tag>
void OpenShop()
{
    UIMgr::DestoryUI(UIDef::ShopUI);
    ShopWindow::Open(tag);
}

template <const std::string_view& name>
void Show()
{
    UIMgr::DestoryUI(name);  // so that it opens at its first page
    UIMgr::ShowUI(name);
}

constexpr void (*panels[])() = {
    Show<UIDef::UserInforUI>,
    [] {
        VIPModel::SeeNewPlaces();  // otherwise the shop scrolls to new places, which it does after each restart
        Show<UIDef::VIPUI>();
    },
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
bool ChangesByItself(const std::string& label)
{
    std::string name = engine::text::Lower(label);
    constexpr std::string_view moving[] = {"time", "exp",   "rank",    "score",  "value",
                                           "gold", "stone", "offline", "online", "contribution"};
    if (name == "text") return true;  // counters and prices
    return std::ranges::any_of(moving, [&](auto word) { return name.find(word) != name.npos; });
}

}  // namespace

std::string TextsOfPanels(engine::Driver& driver)
{
    std::string all;
    for (auto open : panels) {
        open();
        driver.Step(1);
        const UIBase* panel = UIMgr::CurrentUI();
        if (panel->Name() == UIDef::MainUI) continue;  // the panel opens only at a higher level
        for (const Label* label : panel->node->GetAllWithin<Label>(Node::Hidden::Skip)) {
            const std::string& name = label->node->Name();
            std::string text = engine::text::Replace(label->Text(), "\n", " ");
            if (!text.empty() && text.find(':') == text.npos && !ChangesByItself(name))
                all += engine::Format("{0}/{1} shows \"{2}\"\n", panel->Name(), name, text);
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
    list.Add("player: name {0}, avatar and frame {1}, {2} changes of name", PlayerData::UserName(),
             PlayerData::AvatarAndAvatarBox(), PlayerData::ChangeNameCount());
    list.Add("daily gift: chest {0}, ready at {1}", DailyRewardModel::Data().boxId,
             DailyRewardModel::Data().finishTime);
    list.Add("handbook: {0} points", HandbookModel::GetChainScoreValue());
    for (const MapObject* dragon : MapMgr::GetAllMonster())
        list.Add("dragon {0}, a {1}, is called {2}", dragon->monsterOnlyId, dragon->Id(), dragon->monsterName);
    for (const auto& line : HandBookRewardModel::HandBookRewardList())
        list.Add("line of the handbook's rewards: {0} taken, {1} not taken", line->recievedList.size(),
                 line->unRecievedList.size());
    list.Add("alliance: {0}", PlayerData::LeagueId());
    for (const MailData& letter : MailModel::MailDataList())
        list.Add("letter \"{0}\": {1} rewards, taken: {2}", letter.title, letter.rewardList.size(), letter.isReceive);
    AddRaids(list);
    AddChapters(list);
    AddFestivals(list);
    AddActivities(list);
    AddSevenDays(list);
    AddShops(list);
    return list.text;
}
