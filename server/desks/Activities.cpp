#include "server/desks/Activities.h"

#include <network.pb.h>

#include <chrono>
#include <set>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/features/activities/ActivityKind.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/desks/Dragons.h"
#include "server/Purse.h"
#include "server/SavedGame.h"
#include "server/SavedIsland.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// A player's own record of an activity, with what the player has bought and gathered in it.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS activities (user INTEGER, activity INTEGER, record BLOB, PRIMARY KEY (user, activity))
        WITHOUT ROWID;
)";

// ---- what is on

uint32_t IdOf(const Calendar::Entry& entry)
{
    using namespace std::chrono;
    year_month_day begin(floor<days>(sys_seconds(seconds(entry.start))));
    return uint32_t(100 * (12 * (int(begin.year()) - 2000) + entry.month) + entry.id);
}

// The activity's record as it begins for every player. Its name may contain the month's name.
Activity_base_data Describe(const Calendar::Entry& entry)
{
    engine::Json row = Calendar::Book().At("activities").At(entry.name);
    const engine::Json month = Calendar::Book().At("months").At(engine::ToText(entry.month));
    for (auto [name, language] : {std::pair("name_cn", 0), {"name_en", 1}}) {
        row[name] = engine::Format(row.Get<std::string>(name), month.At(size_t(language)).As<std::string>());
    }
    const engine::Json* found = row.Find("any_data");
    const engine::Json content = found ? *found : engine::Json::Object({});
    row.Remove("any_data");

    Activity_base_data record;
    Calendar::Read(entry.name, row, record);
    if (auto* newPayload = ActivityKind::Of(record.activity_type()).payload) {
        auto payload = newPayload();
        Calendar::Read(entry.name, content, *payload);
        if (auto* market = dynamic_cast<Activity_market_data*>(payload.get()))
            market->set_reset_time(uint32_t(entry.end));
        record.mutable_any_data()->PackFrom(*payload);
    }
    record.set_only_id(IdOf(entry));
    record.set_start_time(uint64_t(entry.start));
    record.set_end_time(uint64_t(entry.end));
    return record;
}

std::optional<Activity_base_data> Kept(Visit& visit, uint32_t id)
{
    auto kept = visit.database.Query("SELECT record FROM activities WHERE user = @user AND activity = @activity",
                                     {{"@user", visit.user}, {"@activity", id}});
    if (kept.Size() == 0) return {};
    return Codec::Parse<Activity_base_data>(kept[0][0].Text());
}

// The kinds of rows in the calendar that are activities. Players see them in this order, so those for money come last.
constexpr const char* kinds[] = {"roulette", "market", "trade", "evolution", "pool", "sale"};

std::vector<Activity_base_data> All(Visit& visit, int64_t then)
{
    std::vector<Activity_base_data> all;
    for (const char* kind : kinds) {
        for (const Calendar::Entry& entry : Calendar::At(kind, then)) {
            all.push_back(Kept(visit, IdOf(entry)).value_or(Describe(entry)));
        }
    }
    return all;
}

// Null for an activity that is not on, unless it is just over or the player has taken part in it.
std::optional<Activity_base_data> Find(Visit& visit, uint32_t id)
{
    for (int64_t then : {visit.now, visit.now - Calendar::mayBeLate}) {
        for (Activity_base_data& record : All(visit, then)) {
            if (record.only_id() == id) return std::move(record);
        }
    }
    return Kept(visit, id);
}

bool IsOn(const Visit& visit, const std::optional<Activity_base_data>& record)
{
    return record && int64_t(record->end_time()) + Calendar::mayBeLate > visit.now;
}

int32_t Keep(Visit& visit, const Activity_base_data& record)
{
    visit.database.Run("REPLACE INTO activities (user, activity, record) VALUES (?, ?, ?)", visit.user,
                       record.only_id(), Codec::Encode(record));
    return Yes;
}

// Whether the activity sells land that the player already has, or that the player's island lacks. It is not offered
// then.
bool IsOpenLand(const Visit& visit, const Activity_base_data& record)
{
    return record.activity_type() == ACTIVITY_BUY_RECHARGE_AREA &&
           !saved_island::IsLocked(visit.game, int32_t(record.step_id()));
}

void List(Visit& visit, Get_all_activity_data_response& answer)
{
    for (Activity_base_data& record : All(visit, visit.now)) {
        if (!IsOpenLand(visit, record)) *answer.add_data() = std::move(record);
    }
}

void Tell(Visit& visit, const Get_single_activity_data_event& event, Get_single_activity_data_response& answer)
{
    if (auto record = Find(visit, event.only_id())) *answer.mutable_data() = std::move(*record);
}

// ---- prize pools, which fill by playing: every `max_count` actions add a share, up to a limit

void Fill(Visit& visit, const Activity_data_update_event& event, Act_activity_data_response& answer)
{
    auto record = Find(visit, event.only_id());
    if (!IsOn(visit, record) || record->activity_type() != ACTIVITY_PRIZE_POOL) return;
    Activity_prize_pool_data& pool = *record->mutable_prizepool_data();
    const uint32_t actionsPerShare = std::max(record->max_count(), 1u), count = record->count() + event.count();
    pool.set_finish_count(std::min(pool.finish_count() + count / actionsPerShare, pool.save_times()));
    record->set_count(pool.finish_count() < pool.save_times() ? count % actionsPerShare : 0);
    Keep(visit, *record);
    *answer.mutable_data() = *record;
}

// ---- exchanges

bool Pay(Login_data& game, uint32_t currency, uint32_t price)
{
    if (purse::Held(game, int32_t(currency)) < price) return false;
    purse::AddMaterial(game, int32_t(currency), -int64_t(price));
    return true;
}

template <class Payload>
int32_t KeepAndAnswer(Visit& visit, Activity_base_data& record, const Payload& payload,
                      Act_activity_data_response& answer)
{
    record.mutable_any_data()->PackFrom(payload);
    *answer.mutable_data() = record;
    return Keep(visit, record);
}

int32_t BuyInMarket(Visit& visit, const Request_deal_item_event& event, Act_activity_data_response& answer)
{
    auto record = Find(visit, event.activity_id());
    if (!IsOn(visit, record) || record->activity_type() != ACTIVITY_MARKET) return No;
    auto market = *Codec::Payload<Activity_market_data>(record->any_data());
    if (event.index() >= uint32_t(market.item_data_list_size())) return No;
    Activity_market_item_data& item = *market.mutable_item_data_list(int32_t(event.index()));
    if (item.total_count() != -1 && int64_t(item.buy_count()) >= item.total_count()) return No;
    if (!Pay(visit.game, item.cost_item().id(), uint32_t(item.cost_item().count()))) return No;
    item.set_buy_count(item.buy_count() + 1);
    google::protobuf::RepeatedPtrField<Common_item> bought;
    *bought.Add() = item.item();
    SavedGame::Give(visit.game, bought, true);
    return KeepAndAnswer(visit, *record, market, answer);
}

bool Exchange(Visit& visit, Activity_basic_exchange_data& offer)
{
    if (offer.count() >= offer.max_count()) return false;
    if (!Pay(visit.game, uint32_t(offer.currency_type()), offer.currency_count())) return false;
    offer.set_count(offer.count() + 1);
    SavedGame::Give(visit.game, offer.reward_list(), true);
    return true;
}

int32_t ExchangeOne(Visit& visit, const Request_deal_item_event& event, Act_activity_data_response& answer)
{
    auto record = Find(visit, event.activity_id());
    if (!IsOn(visit, record) || record->activity_type() != ACTIVITY_DIAMOND_EXCHANGE) return No;
    auto offer = *Codec::Payload<Activity_basic_exchange_data>(record->any_data());
    return Exchange(visit, offer) ? KeepAndAnswer(visit, *record, offer, answer) : No;
}

int32_t ExchangeOneOfMany(Visit& visit, const Request_deal_item_event& event, Act_activity_data_response& answer)
{
    auto record = Find(visit, event.activity_id());
    if (!IsOn(visit, record) || record->activity_type() != ACTIVITY_BASIC_DATA_EXCHANGE) return No;
    auto offers = *Codec::Payload<Activity_basic_exchange_list_data>(record->any_data());
    if (event.index() >= uint32_t(offers.list_data_size())) return No;
    return Exchange(visit, *offers.mutable_list_data(int32_t(event.index())))
               ? KeepAndAnswer(visit, *record, offers, answer)
               : No;
}

int32_t Evolve(Visit& visit, const Evolve_monster_request& request, Act_activity_data_response& answer)
{
    auto record = Find(visit, request.request_id());
    if (!IsOn(visit, record) || record->activity_type() != ACTIVITY_EVOLVE_MONSTER) return No;
    auto offers = *Codec::Payload<Activity_Evolve_Monster_list_data>(record->any_data());
    if (request.index() >= uint32_t(offers.list_size())) return No;
    Activity_Evolve_Monster& offer = *offers.mutable_list(int32_t(request.index()));
    if (offer.count() >= offer.max_count()) return No;
    offer.set_count(offer.count() + 1);
    dragons::Evolve(visit.game, request);
    return KeepAndAnswer(visit, *record, offers, answer);
}

// ---- the wheel of fortune, on which each prize is won once

int32_t Spin(Visit& visit, Act_activity_data_response& answer)
{
    auto wheels = Calendar::StillAt("roulette", visit.now);
    if (wheels.empty()) return No;
    Activity_base_data record = *Find(visit, IdOf(wheels.front()));
    auto wheel = *Codec::Payload<Activity_roulette_data>(record.any_data());
    const uint32_t spins = wheel.roulette_count();
    if (spins >= uint32_t(std::min(wheel.cost_list_size(), wheel.item_data_list_size()))) return No;
    const Common_item& cost = wheel.cost_list(int32_t(spins));
    if (!Pay(visit.game, cost.id(), cost.count())) return No;

    auto chance = [](const auto& prize) { return prize.flag() ? 0 : prize.weight(); };
    int32_t won = engine::Random::Shared().Pick(wheel.item_data_list(), chance);
    if (won < 0) return No;
    wheel.mutable_item_data_list(won)->set_flag(true);
    wheel.set_roulette_count(spins + 1);
    google::protobuf::RepeatedPtrField<Common_item> prize;
    *prize.Add() = wheel.item_data_list(won).item();
    SavedGame::Give(visit.game, prize);
    answer.set_index(uint32_t(won));
    return KeepAndAnswer(visit, record, wheel, answer);
}

}  // namespace

// ---- purchases for money

// Adds an object to the loot ball. A heap of gold or stone gives the whole promised amount with one tap.
static void AddContent(Map_object_data& ball, const Common_item& reward)
{
    Map_object_data& content = *ball.add_include_objects();
    content.set_id(reward.id());
    bool isSpilled =
        reward.id() == MapObjectIds::OBJECT_ID_SPILLING_COIN || reward.id() == MapObjectIds::OBJECT_ID_SPILLING_STONE;
    if (!isSpilled) return;
    content.set_remain_amount(reward.count());
    content.set_left_tap_count(1);
    content.set_tap_max_mount(1);
}

// Throws if the calendar sells, gives or asks for something that does not exist.
static void CheckItems(const engine::Json& part)
{
    if (part.Find("id") && part.Find("count")) {
        const auto id = part.Get<int32_t>("id");
        if (!TableDataMgr::GetSingleMapObjectData(id) && !TableDataMgr::GetSingleVariableData(id)) {
            throw engine::JsonError("the calendar names " + engine::ToText(id) + ", which does not exist");
        }
    }
    for (const engine::Json& element : part.Elements()) CheckItems(element);
    for (const auto& [name, member] : part.Members()) CheckItems(member);
}

void activities::CheckCalendar(int64_t now)
{
    CheckItems(Calendar::Book());
    std::set<int32_t> ids;
    for (const engine::Json& row : Calendar::Book().At("calendar").Elements()) {
        const auto id = row.Get<int32_t>("id");
        if (id < 0 || id > 99 || !ids.insert(id).second) {
            throw engine::JsonError("a row of the calendar has the id " + engine::ToText(id) +
                                    ", which is taken or not between 0 and 99");
        }
        const auto kind = row.Get<std::string>("kind");
        const bool hasOwnDesk = kind == "festival" || kind == "seven_days" || kind == "eggs";
        if (!hasOwnDesk && !std::ranges::count(kinds, kind)) {
            throw engine::JsonError("the calendar has a row of the unknown kind " + kind);
        }
        if (row.Get<int32_t>("from") > row.Get<int32_t>("to")) {
            throw engine::JsonError("the calendar has a row of the kind " + kind + " that ends before it begins");
        }
    }
    constexpr int64_t day = 86400;
    for (int64_t then = now; then < now + 366 * day; then += day) {
        for (const char* kind : kinds) {
            for (const Calendar::Entry& entry : Calendar::At(kind, then)) Describe(entry);
        }
        Calendar::Festival(then);
        for (const Calendar::Entry& entry : Calendar::At("seven_days", then)) {
            Get_activity_task_config_response sevenDays;
            Calendar::Read(entry.name, Calendar::Book().At(entry.name), sevenDays);
        }
    }
    for (const auto& [name, hunt] : Calendar::Book().At("easter_eggs").Members()) {
        Easter_egg_response eggs;
        Calendar::Read(name, hunt, eggs);
    }
}

static bool HasStock(const Visit& visit, const Activity_base_data& record)
{
    if (record.activity_type() == ACTIVITY_PRIZE_POOL) return record.prizepool_data().finish_count() > 0;
    if (IsOpenLand(visit, record)) return false;
    return record.max_count() == 0 || record.count() < record.max_count();
}

// The receipt may come after the activity's end, so its record is stored from now on.
bool activities::BeginPurchase(Visit& visit, uint32_t activity, uint32_t product)
{
    auto record = Find(visit, activity);
    if (!IsOn(visit, record) || record->recharge_code() != engine::ToText(product)) return false;
    if (!HasStock(visit, *record)) return false;
    Keep(visit, *record);
    return true;
}

// A prize pool gives its rewards once for each share, and is then empty.
void activities::Deliver(Visit& visit, uint32_t activity)
{
    auto record = Find(visit, activity);
    if (!record) return;
    const bool isPool = record->activity_type() == ACTIVITY_PRIZE_POOL;
    const uint32_t times = isPool ? record->prizepool_data().finish_count() : 1;
    Map_object_data ball;
    for (const Common_item& reward : record->reward_data_list()) {
        const auto id = int32_t(reward.id());
        purse::AddBeyondLimit(visit.game, id, reward.count() * times);
        if (!TableDataMgr::GetSingleMapObjectData(id)) continue;
        for (uint32_t i = 0; i < reward.count() * times; i++) AddContent(ball, reward);
    }
    if (ball.include_objects_size()) saved_island::AddLootBall(visit.game, ball);
    purse::AddVipPoints(visit.game, record->vip_exp());
    if (record->activity_type() == ACTIVITY_BUY_RECHARGE_AREA) {
        saved_island::Unlock(visit.game, int32_t(record->step_id()));
    }
    if (isPool) {
        record->mutable_prizepool_data()->set_finish_count(0);
    } else {
        record->set_count(record->count() + 1);
    }
    Keep(visit, *record);
}

const Subject desks::Activities = {{
                                       {eCTS_GET_ACTIVITY_INFO, On(List)},
                                       {eCTS_GET_SINGLE_ACTIVITY, On(Tell)},
                                       {eCTS_UPDATE_ACTIVITY_INFO, On(Fill)},
                                       {eCTS_DEAL_MARKET, On(BuyInMarket)},
                                       {eCTS_DEAL_ROULETTE, On(Spin)},
                                       {eCTS_CMD_ACT_DIAMOND_EXCHANGE, On(ExchangeOne)},
                                       {eCTS_CMD_ACT_BASIC_DATA_EXCHANGE, On(ExchangeOneOfMany)},
                                       {eCTS_CMD_ACT_EVOLVE_MONSTER, On(Evolve)},
                                   },
                                   Tables};
