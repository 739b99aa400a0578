#include "server/desks/Alliances.h"

#include <network.pb.h>

#include "engine/assets/Asset.h"
#include "engine/assets/Record.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/desks/Bosses.h"
#include "server/EnglishNames.h"
#include "server/Neighbours.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace alliances;
using enum NetAPIDef::Id;

using League = Alliance_response_data;
using Status = Game_common_status;
using Members = google::protobuf::RepeatedPtrField<Alliance_user_data>;

// An alliance that exists before any player founds one.
struct FirstLeague {
    int32_t id = 0;
    std::string name, notice;
    int32_t badge = 0, level = 0;
    int32_t trophies = 0;  // needed to join
    bool needApply = false;
    int32_t attackLevel = 0, lifeLevel = 0;
};
RECORD(FirstLeague, id, name, notice, badge, level, trophies, needApply, attackLevel, lifeLevel)

namespace {

constexpr int64_t day = 86400;
constexpr int64_t untilAccepted = 20;  // seconds until a simulated leader accepts an application
// Seconds between simulated players who want to join a player's alliance. They come faster while it has few members.
constexpr int64_t betweenApplicants = 4 * 3600, inTheBeginning = 60;
constexpr int32_t fewMembers = 4;
// Something is no longer possible, which the player could not know. After this status the client goes on.
constexpr Status TooLate = GAME_COMMON_STATUS_NIL;

// `lived`: the time up to which the simulated members have donated and fought.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS alliances (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT, record BLOB, lived INTEGER);
    CREATE TABLE IF NOT EXISTS applications (user INTEGER, alliance INTEGER, time INTEGER,
        PRIMARY KEY (user, alliance)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS languages (user INTEGER PRIMARY KEY, language TEXT);
)";

Alliance_user_data* MemberOf(League& league, uint32_t user)
{
    for (Alliance_user_data& member : *league.mutable_user_list()) {
        if (member.user_id() == user) return &member;
    }
    return nullptr;
}

bool IsFull(const League& league) { return league.user_list_size() >= alliances::LevelOf(league).memberCeiling; }

Black_tech_data& TechnologyOf(League& league, Black_tech_type type)
{
    for (Black_tech_data& one : *league.mutable_black_tech()->mutable_list()) {
        if (one.type() == type) return one;
    }
    Black_tech_data& begun = *league.mutable_black_tech()->add_list();
    begun.set_type(type);
    return begun;
}

const AllianceScienceData* RowOf(const Black_tech_data& technology)
{
    for (const AllianceScienceData* row : TableDataMgr::GetAllAllianceScienceDatas()) {
        if (row->type == technology.type() && row->level == int32_t(technology.level())) return row;
    }
    return nullptr;
}

// The level at which a donation costs so much. It may be a former one, because the player does not learn at once that
// other members have raised the technology. Null when there is none.
const AllianceScienceData* OfferOf(const Black_tech_data& technology, int32_t price)
{
    for (const AllianceScienceData* row : TableDataMgr::GetAllAllianceScienceDatas()) {
        bool isKnown = row->type == technology.type() && row->level <= int32_t(technology.level());
        if (isKnown && std::ranges::find(row->singleCost, price) != row->singleCost.end()) return row;
    }
    return nullptr;
}

// ---- the first alliances and their simulated members

void CreateFirstLeagues(Visit& visit)
{
    if (visit.database.Scalar("SELECT COUNT(*) FROM alliances").Int()) return;
    auto file = engine::Resources::Load<engine::TextAsset>("server/alliances");
    if (!file) return;
    for (const FirstLeague& first : engine::FromJson<std::vector<FirstLeague>>(file->text)) {
        League league;
        Alliance_base_data& base = *league.mutable_base_data();
        base.set_alliance_id(uint32_t(first.id));
        base.set_alliance_name(first.name);
        base.set_language("Chinese");
        base.set_alliance_icon(uint32_t(first.badge));
        base.set_notice(first.notice);
        base.set_level(uint32_t(first.level));
        base.set_need_apply(first.needApply);
        base.mutable_condition()->set_type(first.trophies ? CONDITION_TYPE_TROPHY : CONDITION_TYPE_NIL);
        base.mutable_condition()->set_value(uint32_t(first.trophies));
        TechnologyOf(league, BLACK_TECH_TYPE_ATTACK).set_level(uint32_t(first.attackLevel));
        TechnologyOf(league, BLACK_TECH_TYPE_HP).set_level(uint32_t(first.lifeLevel));
        int32_t highest = 0;
        for (const Neighbour& member : Neighbours::All()) {
            if (member.alliance != first.id) continue;
            league.add_user_list()->set_user_id(member.id);
            if (member.level > highest) base.set_leader_id(member.id);
            highest = std::max(highest, member.level);
        }
        // The simulated members then catch up on three days of donations and fights.
        visit.database.Run("INSERT INTO alliances (id, name, lived) VALUES (?, ?, ?)", first.id, first.name,
                           visit.now - 3 * day);
        Save(visit, league);
    }
}

// Earlier versions let the first alliances ask for trophies that no leader can choose today.
void UpdateConditions(Visit& visit)
{
    auto file = engine::Resources::Load<engine::TextAsset>("server/alliances");
    if (!file) return;
    for (const FirstLeague& first : engine::FromJson<std::vector<FirstLeague>>(file->text)) {
        auto league = Find(visit, uint32_t(first.id));
        if (!league || !Neighbours::Find(league->base_data().leader_id())) continue;
        league->mutable_base_data()->mutable_condition()->set_value(uint32_t(first.trophies));
        Save(visit, *league);
    }
}

void Donate(League& league, Alliance_user_data& member, Black_tech_type type, uint64_t amount)
{
    auto& gifts = *member.mutable_donate_list()->mutable_list();
    auto known = std::ranges::find(gifts, type, &Donate_data::type);
    Donate_data& gift = known == gifts.end() ? *gifts.Add() : *known;
    gift.set_type(type);
    gift.set_count(gift.count() + amount);

    Black_tech_data& technology = TechnologyOf(league, type);
    technology.set_count(technology.count() + amount);
    const AllianceScienceData* row = RowOf(technology);
    while (row && row->cost > 0 && technology.count() >= uint64_t(row->cost) &&
           int32_t(technology.level()) < alliances::LevelOf(league).technologyCeiling) {
        technology.set_count(technology.count() - uint64_t(row->cost));
        technology.set_level(technology.level() + 1);
        row = RowOf(technology);
    }
}

// How often something happens between two moments, when it happens `aDay` times a day.
int64_t Times(double aDay, int64_t since, int64_t until)
{
    return int64_t(aDay * double(until) / day) - int64_t(aDay * double(since) / day);
}

void AddMember(Visit& visit, League& league, uint32_t user)
{
    Alliance_user_data& member = *league.add_user_list();
    member.set_user_id(user);
    member.mutable_essential()->set_offline_time(uint64_t(visit.now));  // in the stored record, the joining time
    visit.database.Run("DELETE FROM applications WHERE user = ?", user);
    if (!Neighbours::Find(user)) {
        visit.GameOf(user).mutable_player_data()->set_alliance_id(league.base_data().alliance_id());
    }
}

void RemoveMember(Visit& visit, League& league, uint32_t user);

// Whether simulated members may leave for an alliance that a player leads.
bool CanSpareMembers(const League& league)
{
    constexpr int32_t enough = 8;
    auto isReal = [](const Alliance_user_data& member) { return !Neighbours::Find(member.user_id()); };
    return league.user_list_size() > enough && std::ranges::none_of(league.user_list(), isReal);
}

// A simulated player joins this alliance, which a player leads, or applies if the leader has to agree. Members of other
// alliances come only if hardly anybody else fits.
void LetNeighbourJoin(Visit& visit, League& league, int64_t turn)
{
    constexpr size_t few = 4;
    const Join_condition& condition = league.base_data().condition();
    std::vector<const Neighbour*> free, members;
    for (const Neighbour& one : Neighbours::All()) {
        bool fits =
            condition.type() != CONDITION_TYPE_FORBID && one.TrophiesAt(visit.now) >= int32_t(condition.value());
        auto present = Find(visit, Of(visit, one.id));
        if (fits && !present) free.push_back(&one);
        if (fits && present && CanSpareMembers(*present)) members.push_back(&one);
    }
    if (free.size() < few) free.insert(free.end(), members.begin(), members.end());
    if (free.empty() || IsFull(league)) return;
    uint32_t user = free[size_t(turn) % free.size()]->id;
    if (auto former = Find(visit, Of(visit, user))) RemoveMember(visit, *former, user);
    if (!league.base_data().need_apply()) return AddMember(visit, league, user);
    visit.database.Run("INSERT OR IGNORE INTO applications VALUES (?, ?, ?)", user, league.base_data().alliance_id(),
                       visit.now);
}

// Carries out what the simulated members have done since the last call. Returns true when a simulated player may have
// applied or joined.
bool SimulateMembers(Visit& visit, League& league)
{
    uint32_t id = league.base_data().alliance_id();
    int64_t lived = visit.database.Scalar("SELECT lived FROM alliances WHERE id = @id", {{"@id", id}}).Int64();
    if (lived == visit.now) return false;  // later only if the clock was set back; then the members go on from now
    for (Alliance_user_data& member : *league.mutable_user_list()) {
        const Neighbour* neighbour = Neighbours::Find(member.user_id());
        if (!neighbour) continue;
        // The members act about two hours apart, so that something happens at all times of day.
        int64_t shift = int64_t(neighbour->id) * 131 * 60;
        for (int64_t i = Times(neighbour->donations, lived + shift, visit.now + shift); i > 0; i--) {
            auto type = (member.user_id() + i) % 2 ? BLACK_TECH_TYPE_ATTACK : BLACK_TECH_TYPE_HP;
            const Black_tech_data& technology = TechnologyOf(league, type);
            const AllianceScienceData* row = RowOf(technology);
            if (!row || row->singleCost.empty()) continue;
            // Simulated members pay only half of the last technology level, so that players can complete it.
            bool isLast = int32_t(technology.level()) + 1 >= alliances::LevelOf(league).technologyCeiling;
            bool isEnough = isLast && 2 * technology.count() >= uint64_t(row->cost);
            if (!isEnough) Donate(league, member, type, uint64_t(row->singleCost[0]));
        }
        for (int64_t i = Times(neighbour->attacks, lived + shift, visit.now + shift); i > 0; i--) {
            bosses::Fight(visit, league, *neighbour);
        }
    }
    bool isLedByPlayer = !Neighbours::Find(league.base_data().leader_id());
    int64_t members = league.user_list_size();
    if (league.base_data().need_apply()) {
        members += visit.database.Scalar("SELECT COUNT(*) FROM applications WHERE alliance = @id", {{"@id", id}}).Int();
    }
    // A simulated player comes after each pause, also while the leader was away, until there is no more room.
    bool comes = false;
    for (; isLedByPlayer && members < alliances::LevelOf(league).memberCeiling; members++) {
        int64_t pause = members < fewMembers ? inTheBeginning : betweenApplicants;
        lived = (lived / pause + 1) * pause;
        if (lived > visit.now) break;
        LetNeighbourJoin(visit, league, lived / pause);
        Save(visit, league);  // so that the same player does not join again
        comes = true;
    }
    Save(visit, league);
    visit.database.Run("UPDATE alliances SET lived = ? WHERE id = ?", visit.now, id);
    return comes;
}

// ---- what players see of each other

void Show(Visit& visit, Alliance_user_data& member)
{
    Essential_data& essential = *member.mutable_essential();
    if (const Neighbour* neighbour = Neighbours::Find(member.user_id())) {
        *member.mutable_player() = neighbour->Shown();
        essential.set_level(uint32_t(neighbour->level));
        essential.set_trophy(uint32_t(neighbour->TrophiesAt(visit.now)));
        // The end of the latest daily visit: `online` holds the hour at which the visits begin, and their length.
        int64_t left = visit.now / day * day;
        for (int32_t hours : neighbour->online) left += hours * 3600;
        while (left > visit.now) left -= day;
        left = std::max(left, int64_t(essential.offline_time()));  // but not before the member joined
        essential.set_offline_time(neighbour->IsOnline(visit.now) ? 0 : uint64_t(left));
        return;
    }
    constexpr int64_t silence = 60;
    const Login_data& game = visit.See(member.user_id());
    *member.mutable_player() = game.player_data();
    essential.set_level(game.essential_data().level());
    essential.set_trophy(game.essential_data().trophy());
    int64_t last = visit.LastHere(member.user_id());
    bool isHere = member.user_id() == visit.user || visit.now - last < silence;
    essential.set_offline_time(isHere ? 0 : uint64_t(last));
}

// Only the leader decides about applicants, so only he gets their list.
void AddApplicants(Visit& visit, League& league)
{
    for (auto row : visit.database.Query("SELECT user, time FROM applications WHERE alliance = @id ORDER BY time",
                                         {{"@id", league.base_data().alliance_id()}})) {
        auto user = uint32_t(row[0].Int64());
        if (Of(visit, user)) continue;
        Alliance_user_data& applicant = *league.add_apply_list();
        applicant.set_user_id(user);
        applicant.mutable_essential()->set_offline_time(uint64_t(row[1].Int64()));
    }
}

Members ShownMembers(Visit& visit, const League& league) { return Shown(visit, league).user_list(); }

// The alliance that the player leads; null for players who lead none.
std::optional<League> Led(Visit& visit)
{
    auto league = Find(visit, visit.game.player_data().alliance_id());
    return league && league->base_data().leader_id() == visit.user ? league : std::nullopt;
}

void Push(Visit& visit, uint32_t user, Active_push_type type, League league)
{
    // Translate before packing, because names in a packed record are not found.
    if (visit.ReadsEnglish(user)) EnglishNames::Translate(league);
    Active_push_response push;
    push.set_type(type);
    push.mutable_any_data()->PackFrom(league);
    visit.Tell(user, eSTC_GAMESER_ACTIVE_PUSH, &push);
}

void TellLeaderOfApplicants(Visit& visit, League league)
{
    AddApplicants(visit, league);
    Push(visit, league.base_data().leader_id(), ACTIVE_PUSH_TYPE_APPLY_LIST, Shown(visit, league));
}

// ---- finding an alliance

// Lists alliances to join. Players without an alliance ask for this at each login, which tells the server their
// language. Members keep the one of their last such login.
void Recommend(Visit& visit, const Recommend_alliance_event& event, Recommend_alliance_response& answer)
{
    visit.database.Run("REPLACE INTO languages VALUES (?, ?)", visit.user, event.language());
    CreateFirstLeagues(visit);
    UpdateConditions(visit);
    std::vector<Alliance_base_data> open, others;
    for (auto row : visit.database.Query("SELECT record FROM alliances ORDER BY id")) {
        auto league = Codec::Parse<League>(row[0].Text());
        if (!league || IsFull(*league)) continue;
        const Join_condition& condition = league->base_data().condition();
        if (condition.type() == CONDITION_TYPE_FORBID) continue;
        bool isOpen = visit.game.essential_data().trophy() >= condition.value();
        (isOpen ? open : others).push_back(league->base_data());
    }
    for (const auto* list : {&open, &others}) {
        for (const Alliance_base_data& base : *list) *answer.add_base_list() = base;
    }
}

void Search(Visit& visit, const Search_alliance_event& event, Search_alliance_response& answer)
{
    constexpr int32_t most = 30;
    CreateFirstLeagues(visit);
    std::string wanted = engine::text::Lower(event.name());
    auto isCalledSo = [&](const std::string& name) { return engine::text::Lower(name).find(wanted) != name.npos; };
    for (auto row : visit.database.Query("SELECT name, record FROM alliances")) {
        std::string name = row["name"].Text();
        if (answer.base_list_size() == most || (!isCalledSo(name) && !isCalledSo(EnglishNames::Of(name)))) continue;
        if (auto league = Codec::Parse<League>(row["record"].Text())) *answer.add_base_list() = league->base_data();
    }
}

Status Tell(Visit& visit, const Alliance_data_event& event, Alliance_data_response& answer)
{
    auto league = Find(visit, event.alliance_id());
    if (!league) return GAME_COMMON_STATUS_NOT_EXIST;
    SimulateMembers(visit, *league);
    if (league->base_data().leader_id() == visit.user) AddApplicants(visit, *league);
    *answer.mutable_data() = Shown(visit, *league);
    bool isMember = event.alliance_id() == visit.game.player_data().alliance_id();
    answer.set_display_level_up(isMember && bosses::HasGrown(visit, *league));
    return GAME_COMMON_STATUS_SUCCESS;
}

// ---- founding, joining and leaving

bool IsGoodName(const std::string& name) { return !engine::text::Trim(name).empty() && name.size() <= 50; }
// Lists of alliances contain all of this.
bool IsShort(const Alliance_base_data& data) { return data.ByteSizeLong() <= 1000; }

Status Create(Visit& visit, const Create_alliance_event& event, Create_alliance_response& answer)
{
    CreateFirstLeagues(visit);
    const int64_t cost = ConstValueMgr::Constant(302);
    bool hasAlliance = visit.game.player_data().alliance_id() != 0;
    const std::string& name = event.base_data().alliance_name();
    if (hasAlliance || !IsGoodName(name) || !IsShort(event.base_data())) return GAME_COMMON_STATUS_FAILED;
    if (visit.game.essential_data().diamond() < uint64_t(cost)) return GAME_COMMON_STATUS_LESS_DIAMOND;
    if (visit.database.Scalar("SELECT COUNT(*) FROM alliances WHERE name = @name", {{"@name", name}}).Int()) {
        return GAME_COMMON_STATUS_ALLIANCE_NAME_EXIST;
    }
    visit.database.Run("INSERT INTO alliances (name, lived) VALUES (?, ?)", name, visit.now);
    League league;
    *league.mutable_base_data() = event.base_data();
    league.mutable_base_data()->set_alliance_id(uint32_t(visit.database.Scalar("SELECT last_insert_rowid()").Int64()));
    league.mutable_base_data()->set_leader_id(visit.user);
    league.mutable_base_data()->set_level(1);
    TechnologyOf(league, BLACK_TECH_TYPE_ATTACK);
    TechnologyOf(league, BLACK_TECH_TYPE_HP);
    AddMember(visit, league, visit.user);
    Save(visit, league);
    purse::AddDiamonds(visit.game, -cost);
    *answer.mutable_data() = Shown(visit, league);
    return GAME_COMMON_STATUS_SUCCESS;
}

Status MayJoin(Visit& visit, const League& league)
{
    const Join_condition& condition = league.base_data().condition();
    if (visit.game.player_data().alliance_id()) return GAME_COMMON_STATUS_ALREADY_IN_ALLIANCE;
    if (condition.type() == CONDITION_TYPE_FORBID) return GAME_COMMON_STATUS_FORBID_JOIN;
    bool isGoodEnough = visit.game.essential_data().trophy() >= condition.value();
    return isGoodEnough ? GAME_COMMON_STATUS_SUCCESS : GAME_COMMON_STATUS_FORBID_JOIN;
}

Status Join(Visit& visit, const Join_alliance_event& event, Join_alliance_response& answer)
{
    auto league = Find(visit, event.alliance_id());
    if (!league) return GAME_COMMON_STATUS_FORBID_JOIN;
    if (SimulateMembers(visit, *league)) TellLeaderOfApplicants(visit, *league);
    if (Status status = MayJoin(visit, *league); status != GAME_COMMON_STATUS_SUCCESS) return status;
    if (IsFull(*league)) return GAME_COMMON_STATUS_MORE_THAN_MAX_MEMBER;
    if (league->base_data().need_apply()) return GAME_COMMON_STATUS_NEED_APPLY;
    AddMember(visit, *league, visit.user);
    Save(visit, *league);
    *answer.mutable_data() = Shown(visit, *league);
    return GAME_COMMON_STATUS_SUCCESS;
}

Status ApplyTo(Visit& visit, const Apply_alliance_event& event)
{
    auto league = Find(visit, event.alliance_id());
    if (!league) return GAME_COMMON_STATUS_FORBID_JOIN;
    if (Status status = MayJoin(visit, *league); status != GAME_COMMON_STATUS_SUCCESS) return status;
    if (!league->base_data().need_apply()) return GAME_COMMON_STATUS_NOT_NEED_APPLY;
    visit.database.Run("REPLACE INTO applications VALUES (?, ?, ?)", visit.user, event.alliance_id(), visit.now);
    if (!Neighbours::Find(league->base_data().leader_id())) TellLeaderOfApplicants(visit, *league);
    return GAME_COMMON_STATUS_SUCCESS;
}

// When the leader goes, the member who has donated most becomes the leader, a real player before all simulated ones.
// Without members the alliance is deleted.
void RemoveMember(Visit& visit, League& league, uint32_t user)
{
    RemoveIf(*league.mutable_user_list(), [&](const Alliance_user_data& member) { return member.user_id() == user; });
    if (!Neighbours::Find(user)) visit.GameOf(user).mutable_player_data()->set_alliance_id(0);
    uint32_t id = league.base_data().alliance_id();
    if (league.user_list().empty()) {
        visit.database.Run("DELETE FROM alliances WHERE id = ?", id);
        visit.database.Run("DELETE FROM applications WHERE alliance = ?", id);
        return;
    }
    auto given = [](const Alliance_user_data& member) {
        uint64_t sum = 0;
        for (const Donate_data& gift : member.donate_list().list()) sum += gift.count();
        return std::pair(!Neighbours::Find(member.user_id()), sum);
    };
    if (league.base_data().leader_id() == user) {
        league.mutable_base_data()->set_leader_id(std::ranges::max_element(league.user_list(), {}, given)->user_id());
    }
    Save(visit, league);
}

Status Quit(Visit& visit, const Alliance_quit_event&)
{
    auto league = Find(visit, visit.game.player_data().alliance_id());
    if (league) RemoveMember(visit, *league, visit.user);
    visit.game.mutable_player_data()->set_alliance_id(0);
    return GAME_COMMON_STATUS_SUCCESS;
}

// ---- what leaders do

Status Update(Visit& visit, const Alliance_update_event& event, Alliance_update_response& answer)
{
    auto league = Led(visit);
    if (!league) return TooLate;
    const Alliance_base_data& wanted = event.base_data();
    if (!IsShort(wanted)) return GAME_COMMON_STATUS_FAILED;
    Alliance_base_data& base = *league->mutable_base_data();
    base.set_alliance_icon(wanted.alliance_icon());
    base.set_notice(wanted.notice());
    base.set_need_apply(wanted.need_apply());
    base.set_language(wanted.language());
    *base.mutable_condition() = wanted.condition();
    Save(visit, *league);
    *answer.mutable_base_data() = base;
    return GAME_COMMON_STATUS_SUCCESS;
}

Status Agree(Visit& visit, const Alliance_agree_apply_event& event, Alliance_agree_apply_response& answer)
{
    auto league = Led(visit);
    if (!league || IsFull(*league)) return TooLate;
    uint32_t user = event.user_id();
    bool hasApplied = visit.database
                          .Scalar("SELECT COUNT(*) FROM applications WHERE user = @user AND alliance = @id",
                                  {{"@user", user}, {"@id", league->base_data().alliance_id()}})
                          .Int();
    bool canJoin = hasApplied && !Of(visit, user);
    if (canJoin) {
        AddMember(visit, *league, user);
        Save(visit, *league);
        if (!Neighbours::Find(user)) Push(visit, user, ACTIVE_PUSH_TYPE_AGREE_APPLY, Shown(visit, *league));
    }
    *answer.mutable_user_list() = ShownMembers(visit, *league);
    return canJoin ? GAME_COMMON_STATUS_SUCCESS : GAME_COMMON_STATUS_ALREADY_IN_ALLIANCE;
}

Status Refuse(Visit& visit, const Alliance_delete_apply_event& event, Alliance_delete_apply_response& answer)
{
    auto league = Led(visit);
    if (!league) return TooLate;
    visit.database.Run("DELETE FROM applications WHERE alliance = ? AND (? OR user = ?)",
                       league->base_data().alliance_id(), event.delete_all_apply(), event.user_id());
    AddApplicants(visit, *league);
    *answer.mutable_apply_list() = Shown(visit, *league).apply_list();
    return GAME_COMMON_STATUS_SUCCESS;
}

Status Appoint(Visit& visit, const Alliance_appoint_leader_event& event, Alliance_appoint_leader_response& answer)
{
    auto league = Led(visit);
    if (!league || !MemberOf(*league, event.user_id())) return TooLate;
    league->mutable_base_data()->set_leader_id(event.user_id());
    Save(visit, *league);
    *answer.mutable_base_data() = league->base_data();
    return GAME_COMMON_STATUS_SUCCESS;
}

Status Kick(Visit& visit, const Alliance_kickout_user_event& event, Alliance_kickout_user_response& answer)
{
    auto league = Led(visit);
    if (!league || event.user_id() == visit.user) return TooLate;
    if (MemberOf(*league, event.user_id())) RemoveMember(visit, *league, event.user_id());
    *answer.mutable_user_list() = ShownMembers(visit, *league);
    return GAME_COMMON_STATUS_SUCCESS;
}

// ---- what members do

Status DonateFor(Visit& visit, const Alliance_donate_event& event, Alliance_donate_response& answer)
{
    auto league = Find(visit, visit.game.player_data().alliance_id());
    Alliance_user_data* member = league ? MemberOf(*league, visit.user) : nullptr;
    if (!member) return TooLate;
    const AllianceScienceData* row = OfferOf(TechnologyOf(*league, event.black_type()), int32_t(event.count()));
    if (!row) return GAME_COMMON_STATUS_FAILED;
    if (purse::Held(visit.game, row->currency) < event.count()) return GAME_COMMON_STATUS_LESS_MATERIAL;
    purse::AddMaterial(visit.game, row->currency, -int64_t(event.count()));
    Donate(*league, *member, event.black_type(), event.count());
    Save(visit, *league);
    *answer.mutable_black_tech() = league->black_tech();
    *answer.mutable_user_list() = ShownMembers(visit, *league);
    return GAME_COMMON_STATUS_SUCCESS;
}

void Trade(Visit& visit, const Alliance_shop_event& event)
{
    constexpr int64_t week = 7 * day;
    Alliance_shop_data& shop = *visit.game.mutable_game_data()->mutable_extend_data()->mutable_alliance_shop();
    auto& places = *shop.mutable_state_list()->mutable_list();
    if (event.type() == ACT_ALLIANCE_SHOP_TYPE_REFRESH) {
        purse::AddMaterial(visit.game, DirectModificationDataID::UnionCurrency, -int64_t(event.cost_mount()));
        places = event.shop_state_list().list();
        // A paid refresh does not put off the next free one.
        if (event.cost_mount() == 0) shop.set_next_refresh_time(uint64_t(visit.now + week));
        return;
    }
    if (event.index() >= uint32_t(places.size()) || places[int(event.index())].sell_flag()) return;
    Item_state& place = places[int(event.index())];
    const LeagueShopData* row = TableDataMgr::GetSingleLeagueShopData(int32_t(place.id()));
    if (!row) return;
    place.set_sell_flag(true);
    purse::AddMaterial(visit.game, row->currency, -row->basePrice);
    saved_island::AddLootBall(visit.game, event.data());
}

// ---- what happens while the player is here

// Simulated leaders accept the player's application after some seconds.
void AcceptApplications(Visit& visit)
{
    for (auto row : visit.database.Query("SELECT alliance FROM applications WHERE user = @user AND time <= @time",
                                         {{"@user", visit.user}, {"@time", visit.now - untilAccepted}})) {
        auto league = Find(visit, uint32_t(row[0].Int64()));
        if (!league || !Neighbours::Find(league->base_data().leader_id()) || IsFull(*league)) continue;
        SimulateMembers(visit, *league);
        AddMember(visit, *league, visit.user);
        Save(visit, *league);
        return Push(visit, visit.user, ACTIVE_PUSH_TYPE_AGREE_APPLY, Shown(visit, *league));
    }
}

void Heartbeat(Visit& visit)
{
    if (!visit.game.player_data().alliance_id()) return AcceptApplications(visit);
    auto league = Led(visit);
    if (league && SimulateMembers(visit, *league)) TellLeaderOfApplicants(visit, *league);
}

}  // namespace

std::optional<League> alliances::Find(Visit& visit, uint32_t id)
{
    CreateFirstLeagues(visit);
    auto stored = visit.database.Query("SELECT record FROM alliances WHERE id = @id", {{"@id", id}});
    return stored.Size() ? Codec::Parse<League>(stored[0][0].Text()) : std::nullopt;
}

const LeagueLevelData& alliances::LevelOf(const League& league)
{
    static const LeagueLevelData none;
    const auto* row = TableDataMgr::GetSingleLeagueLevelData(int32_t(std::max(league.base_data().level(), 1u)));
    return row ? *row : none;
}

std::vector<League> alliances::All(Visit& visit)
{
    CreateFirstLeagues(visit);
    for (auto row : visit.database.Query("SELECT id FROM alliances")) {
        if (auto league = Find(visit, uint32_t(row[0].Int64()))) SimulateMembers(visit, *league);
    }
    std::vector<League> all;
    for (auto row : visit.database.Query("SELECT record FROM alliances ORDER BY id")) {
        if (auto league = Codec::Parse<League>(row[0].Text())) all.push_back(std::move(*league));
    }
    return all;
}

uint32_t alliances::Of(Visit& visit, uint32_t user)
{
    CreateFirstLeagues(visit);
    for (auto row : visit.database.Query("SELECT record FROM alliances")) {
        auto league = Codec::Parse<League>(row[0].Text());
        if (league && MemberOf(*league, user)) return league->base_data().alliance_id();
    }
    return 0;
}

void alliances::Save(Visit& visit, const League& changed)
{
    League league = changed;
    league.clear_apply_list();
    league.mutable_base_data()->set_member_count(uint32_t(league.user_list_size()));
    visit.database.Run("UPDATE alliances SET record = ? WHERE id = ?", Codec::Encode(league),
                       league.base_data().alliance_id());
}

League alliances::Shown(Visit& visit, League league)
{
    league.mutable_base_data()->set_member_count(uint32_t(league.user_list_size()));
    for (Members* list : {league.mutable_user_list(), league.mutable_apply_list()}) {
        for (Alliance_user_data& one : *list) Show(visit, one);
    }
    return league;
}

const Subject desks::Alliances = {
    {
        {eCTS_ALLIANCE_RECOMMEND, On(Recommend)},
        {eCTS_ALLIANCE_SEARCH, On(Search)},
        {eCTS_ALLIANCE_GET_DATA, On(Tell)},
        {eCTS_ALLIANCE_CREATE, On(Create)},
        {eCTS_ALLIANCE_JOIN, On(Join)},
        {eCTS_ALLIANCE_APPLY, On(ApplyTo)},
        {eCTS_ALLIANCE_QUIT, On(Quit)},
        {eCTS_ALLIANCE_UPDATE, On(Update)},
        {eCTS_ALLIANCE_AGREE_APPLY, On(Agree)},
        {eCTS_ALLIANCE_DELETE_APPLY, On(Refuse)},
        {eCTS_ALLIANCE_APPOINT_LEADER, On(Appoint)},
        {eCTS_ALLIANCE_KICKOUT, On(Kick)},
        {eCTS_ALLIANCE_DONATE, On(DonateFor)},
        {eCTS_GAMESER_ALLIANCE_SHOP, On(Trade)},
    },
    Tables,
    Heartbeat,
};
