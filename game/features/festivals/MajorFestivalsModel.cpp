#include "game/features/festivals/MajorFestivalsModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/features/festivals/FestivalDeals.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalPopUpsUICtrl.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/PaidRequest.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/CommonRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

struct State : Owner {
    int32_t integral = 0, festivalsLevel = 0, maxLevel = 0, gloryMonth = 1;
    PaidRequest levelPurchase;
    std::map<std::string_view, engine::Sprite> ofJanuary;
};
PerGame<State> S;

struct Player {
    float runTime = 0;  // seconds on the festival's islands that are not stored yet
};
PerGame<Player, engine::Ends::WithPlayer> P;

const Currency::Kept pointCurrency(Currency{
    .id = DirectModificationDataID::ActivityScore,
    .held = [](int32_t) -> std::optional<int32_t> { return MajorFestivalsModel::Integral(); },
    .change = [](int32_t, int32_t amount) { MajorFestivalsModel::AddEventScore(amount); },
});

// Gives the festival's pictures the colours and emblem of the month. A month without a picture of its own uses that of
// January.
void UsePicturesOf(int32_t month)
{
    constexpr std::string_view pictures[] = {// on the festival's panels
                                             "festival_emblem", "festival_banner", "festival_garland", "festival_pine",
                                             "MF_BG2", "MF_enter_glory", "MF_enter_island", "MF_enter_lottery",
                                             "MF_icon", "MF_icon2", "MF_icon3", "MF_lottery_machine",
                                             // on the festival's islands: lights and gates
                                             "80001", "80002", "80003", "80401", "80401_no", "80401_off"};
    for (std::string_view name : pictures) {
        const engine::Sprite& first = S().ofJanuary.try_emplace(name, *Sprites::Get(name)).first->second;
        std::string ofMonth = Format("{0}_{1:D2}", name, month);
        engine::Sprite sprite = Sprites::Exists(ofMonth) ? *Sprites::Get(ofMonth) : first;
        sprite.name = name;
        Sprites::Add(std::move(sprite));
    }
}

void ReportTheTimeItTook()
{
    int32_t hours = int32_t(PlayerProfile::LoadKeyMajorFestivalsRunTime() / 3600) + 1;
    AnalyticsModel::UserDefineEvent(SelfEvent::MAJORFESTIVALS_CHAPTER_TOTALTIME_CHAPTER_RUN_TIME,
                                    engine::ToText(hours));
    PlayerProfile::SaveKeyMajorFestivalsRunTime(0);
}

}  // namespace

bool MajorFestivalsModel::IsActivityOpen()
{
    return MonthlyActivityModel::GetState(MonthlyActivityType::MaojorFestival);
}

bool MajorFestivalsModel::MayBeOn()
{
    const MonthlyActivityBaseData* festival = MonthlyActivityModel::Find(MonthlyActivityType::MaojorFestival);
    return festival && festival->isHaveFestivals;
}

int32_t MajorFestivalsModel::Integral() { return S().integral; }
int32_t MajorFestivalsModel::FestivalsLevel() { return S().festivalsLevel; }
int32_t MajorFestivalsModel::MaxLevel() { return S().maxLevel; }
int32_t MajorFestivalsModel::GloryMonth() { return S().gloryMonth; }

void MajorFestivalsModel::SetIntegral(int32_t value)
{
    State& s = S();
    s.integral = value;
    while (s.festivalsLevel < s.maxLevel && CurrentPassportData() && s.integral >= CurrentIntegralLimit()) {
        s.integral -= CurrentIntegralLimit();
        SetFestivalsLevel(s.festivalsLevel + 1);
    }
    Event_MajorFestivalsIntegralChange().Raise(value);
}

void MajorFestivalsModel::SetFestivalsLevel(int32_t level)
{
    State& s = S();
    s.festivalsLevel = std::min(level, s.maxLevel);
    if (level < s.maxLevel && InFestival()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_LEVEL, level);
    }
    if (s.festivalsLevel == s.maxLevel) ReportTheTimeItTook();
    MajorFestivalGloryModel::RefreshRewardState(s.festivalsLevel);
    Event_MajorFestivalsLevel().Raise(s.festivalsLevel);
    MajorFestivalPopUpsUICtrl::Open(MajorFestivalGloryModel::GloryPlayer());
}

void MajorFestivalsModel::BuyLevels(const PassportLevelData& offer, std::function<void()> bought)
{
    GameProto::Event_increase_level_event event;
    event.set_id(uint32_t(offer.id));
    event.set_diamond_count(uint32_t(offer.costGem));
    auto answered = [&offer, bought = std::move(bought)](const GameProto::Large_festival_event_common_response&,
                                                         Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_BUY_LEVEL_UI_CLICK_BUY_LEVEL_SUCCEES_COUNT,
                                        engine::ToText(offer.id));
        SetFestivalsLevel(FestivalsLevel() + offer.num);
        bought();
    };
    S().levelPurchase.Send(&S(), NetAPIDef::eCTS_EVENT_INCREASE_LEVEL, &event,
                           {DirectModificationDataID::Gem, offer.costGem}, std::move(answered));
}

bool MajorFestivalsModel::IsBuyingLevels() { return S().levelPurchase.IsUnderWay(); }

const PassportData* MajorFestivalsModel::CurrentPassportData()
{
    return TableDataMgr::GetSinglePassportData(GetPassportDataID(S().festivalsLevel));
}

int32_t MajorFestivalsModel::CurrentIntegralLimit()
{
    const PassportData* row = CurrentPassportData();
    return row ? row->needExp : 0;
}

const NonObjectData* MajorFestivalsModel::FreeTickets()
{
    return TableDataMgr::GetSingleNonObjectData(DirectModificationDataID::ActivityTicket);
}

void MajorFestivalsModel::CountRunTime() { P().runTime += Time::Delta(); }

void MajorFestivalsModel::SaveRunTime()
{
    float& unsaved = P().runTime;
    if (unsaved <= 1) return;
    PlayerProfile::SaveKeyMajorFestivalsRunTime(PlayerProfile::LoadKeyMajorFestivalsRunTime() +
                                                std::exchange(unsaved, 0.f));
}

int32_t MajorFestivalsModel::AllPoints()
{
    int32_t points = S().integral;
    for (int32_t level = 0; level < S().festivalsLevel; level++) {
        const PassportData* row = TableDataMgr::GetSinglePassportData(GetPassportDataID(level));
        if (row) points += row->needExp;
    }
    return points;
}

void MajorFestivalsModel::RequestAddMajorIntegral(const TapEventData& data, std::function<void(Outcome)> answered)
{
    if (S().festivalsLevel >= S().maxLevel) return answered(Outcome::Yes);
    GameProto::Event_update_score_event event;
    event.set_id(uint32_t(data.id));
    event.set_score(uint32_t(data.outputCount.back()));
    // A new request each time, because several may be under way together.
    Request().Send(
        &S(), NetAPIDef::eCTS_EVENT_UPDATE_EXP, &event,
        [answered](const GameProto::Large_festival_event_common_response&, Outcome outcome) { answered(outcome); });
}

void MajorFestivalsModel::RequestCallBack(const GameProto::Response_large_festival_event_data& response)
{
    if (response.status() != GameProto::LARGE_FESTIVAL_EVENT_STATUS_SUCCESS) return;
    const GameProto::Large_festival_event_data& data = response.data();
    auto start = int64_t(data.open_data().start_time());
    // Only this device has the land, so an impossible start must not delete it.
    constexpr int64_t year = 366 * 86400;
    if (std::abs(start - TimerMgr::GetSeconds()) < year) {
        // Despite its name, ActivityEndTime holds the start of the latest festival.
        if (PlayerProfile::LoadActivityEndTime() < start) PlayerProfile::DeleteMajorfestivalData();
        PlayerProfile::SaveActivityEndTime(start);
    }

    State& s = S();
    constexpr int32_t months = 12;  // each has its own rows, from level 0 on
    s.maxLevel = int32_t(TableDataMgr::GetAllPassportDatas().size()) / months - 1;
    s.festivalsLevel = std::min(int32_t(data.level()), s.maxLevel);
    s.integral = int32_t(data.score());
    s.gloryMonth = int32_t(data.glory_activity_month());
    UsePicturesOf(s.gloryMonth);
    MajorFestivalsLotteryModel::InitData(data);
    MajorFestivalsChapterModel::LoadGameDataFromLocaCache();
    MajorFestivalsChapterModel::LoadGameDataFromServer(int32_t(data.current_level()), data.task_record(),
                                                       data.bought_list());
    MajorFestivalGloryModel::LoadGameDataFromServer(data.level(), data.glory_type(), data.reward_record());
    FestivalDeals::Settle();
    // These events are raised once more, because listeners can read the new data only now.
    MonthlyActivityModel::OpenTime(MonthlyActivityType::MaojorFestival, data.open_data().end_time());
    Event_MajorFestivalsLevel().Raise(s.festivalsLevel);
    Event_MajorFestivalsIntegralChange().Raise(s.integral);
}
