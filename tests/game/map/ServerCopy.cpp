#include "tests/game/map/ServerCopy.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/purse/BackpackModel.h"
#include "server/GameServer.h"
#include "server/Neighbours.h"

using engine::Format;

// Describes an object in a loot ball. Special balls also differ by what they offer.
static std::string Floating(int32_t id, int32_t offered, int32_t status)
{
    bool isSpecial = id == MapObject::OBJECT_ID_SPECIAL_BALL;
    return Format("{0} floats{1}", id, isSpecial ? Format(" for {0}, state {1}", offered, status) : "");
}

std::multiset<std::string> ThingsOnTheIsland()
{
    std::multiset<std::string> all;
    for (const auto& [id, objects] : MapMgr::EntityMapObjectDic()) {
        for (const MapObject* one : MapMgr::ObjectList(objects)) {
            if (TrophyBallMgr::IsTrophyBall(id)) continue;
            if (one->ObjectType() == MapObject::OBJECT_TYPE_BATTER_BALL) continue;  // the server does not know these
            all.insert(one->staticMapGridList.empty() ? Format("{0} roams", id)
                                                      : Format("{0} at {1}", id, one->StaticPos().ToString()));
        }
    }
    for (const MapObjectGameData& ball : TrophyBallMgr::BaseCampTrophyBallList()) {
        for (const MapObjectGameData& inside : ball.object_list)
            all.insert(Floating(inside.id, inside.shop_id, inside.status));
    }
    return all;
}

static std::optional<GameProto::Login_data> GameAt(GameServer& server)
{
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    auto answer = server.Answer(session, {NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, 1, {}});
    return Codec::Parse<GameProto::Login_data>(answer->data.value_or(""));
}

// What an object can still give, and whether it is locked. A difference would let the player take something twice, lose
// it or pay for it again.
static std::string Holds(const GameProto::Map_object_data& thing)
{
    std::string held = Format("{0} taps, {1} harvests, {2} offspring, {3} inside", thing.left_tap_count(),
                              thing.left_collect_count(), thing.left_spawn_count(), thing.remain_amount());
    if (thing.id() == MapObject::OBJECT_ID_SPECIAL_BALL) held += Format(", a {0}", thing.shop_id());
    return held + (thing.status() == GameProto::MAP_OBJECT_STATUS_LOCK ? ", locked" : "");
}

std::string DifferenceAtTheServer(GameServer& server)
{
    auto game = GameAt(server);
    std::multiset<std::string> there;
    std::string differences;
    for (const auto& cell : game->game_data().camp_data().grid()) {
        if (!cell.has_entity()) continue;
        Point place(int32_t(cell.coord().x()), int32_t(cell.coord().y()));
        std::string thing = Format("{0} at {1}", cell.entity().id(), place.ToString());
        there.insert(thing);
        const MapGrid* here = MapMgr::GetMapGridData(place);
        if (!here || !here->entity || uint32_t(here->entity->Id()) != cell.entity().id()) continue;
        std::string held = Holds(DataConvert::GetMapObjectData(*here->entity)), heldThere = Holds(cell.entity());
        if (held != heldThere)
            differences += Format("{0}: {1} at the client, {2} at the server\n", thing, held, heldThere);
    }
    for (const auto& kind : game->game_data().monster_list()) {
        for (int i = 0; i < kind.list_size(); i++) there.insert(Format("{0} roams", kind.monster_id()));
    }
    for (const auto& ball : game->game_data().camp_data().floating()) {
        for (const auto& inside : ball.include_objects())
            there.insert(Floating(int32_t(inside.id()), int32_t(inside.shop_id()), inside.status()));
    }

    const std::multiset<std::string> here = ThingsOnTheIsland();
    std::vector<std::string> only;
    std::ranges::set_difference(here, there, std::back_inserter(only));
    for (const std::string& one : std::exchange(only, {})) differences += "only at the client: " + one + "\n";
    std::ranges::set_difference(there, here, std::back_inserter(only));
    for (const std::string& one : only) differences += "only at the server: " + one + "\n";
    return differences;
}

std::string PurseDifferenceAtTheServer(GameServer& server)
{
    auto game = GameAt(server);
    const auto& purse = game->essential_data();
    // Amounts beyond the purse's limit are not compared. Only goods that were paid for exceed it, and they may arrive
    // before other gains here but after them at the server.
    const int64_t roomForGold = game->game_data().limit_money(), roomForStone = game->game_data().limit_stone();
    struct {
        const char* name;
        int64_t here, there;
    } counts[] = {
        {"room for gold", PlayerData::GoldCeiling(), roomForGold},
        {"room for stone", PlayerData::StoneCeiling(), roomForStone},
        {"gold", std::min<int64_t>(PlayerData::CurrentGold(), roomForGold),
         std::min<int64_t>(purse.coin(), roomForGold)},
        {"stone", std::min<int64_t>(PlayerData::CurrentStone(), roomForStone),
         std::min<int64_t>(purse.stone(), roomForStone)},
        {"gems", PlayerData::CurrentGem(), int64_t(purse.diamond())},
        {"level", PlayerData::Level(), int64_t(purse.level())},
        {"experience", PlayerData::CurrentExp(), int64_t(purse.exp())},
        {"trophies", PlayerData::TrophyCount(), int64_t(purse.trophy())},
        {"stars", PlayerData::TaskStar(), int64_t(game->game_data().camp_data().star())},
        {"VIP points", PlayerData::VipScore(), int64_t(game->player_data().vip_score())},
        {"VIP level", PlayerData::VipLevel(), int64_t(game->player_data().vip_level())},
    };
    std::string differences;
    for (const auto& [name, here, there] : counts) {
        if (here != there) differences += Format("{0}: {1} at the client, {2} at the server\n", name, here, there);
    }
    for (const auto& chapter : game->game_data().chapter_data()) {
        const ChapterModel::Record* here = ChapterModel::ChapterDBDataDict().Find(int32_t(chapter.level()));
        bool isSame = here && (*here)->pass_count == int32_t(chapter.info().finish_count()) &&
                      (*here)->str_count == int32_t(chapter.info().star_count());
        if (isSame) continue;
        differences += Format("chapter {0}: {1} wins and {2} stars at the client, {3} and {4} at the server\n",
                              chapter.level(), here ? (*here)->pass_count : 0, here ? (*here)->str_count : 0,
                              chapter.info().finish_count(), chapter.info().star_count());
    }
    for (const auto& task : game->game_data().camp_data().task_data()) {
        auto here = TaskModel::AllTaskDic().Find(int32_t(task.id()));
        bool isSame = here && (*here)->CurrentCount() == int32_t(task.finish_count()) &&
                      (*here)->IsCompleted() == task.is_completed();
        if (isSame) continue;
        differences += Format("task {0}: {1} done at the client, {2} at the server (completed: {3})\n", task.id(),
                              here ? (*here)->CurrentCount() : 0, task.finish_count(), task.is_completed());
    }
    for (const auto& item : game->game_data().extend_data().bag()) {
        int32_t here = BackpackModel::GetCount(int32_t(item.id()));
        if (here != int32_t(item.count())) {
            differences +=
                Format("{0} in the bag: {1} at the client, {2} at the server\n", item.id(), here, item.count());
        }
    }
    return differences;
}

std::string LandThatDiffersAtTheServer(GameServer& server)
{
    std::string differences;
    auto game = GameAt(server);
    for (const auto& there : game->game_data().camp_data().grid()) {
        const MapGrid* here = MapMgr::GetMapGridData(int32_t(there.coord().x()), int32_t(there.coord().y()));
        if (!here) continue;
        bool isDead = there.state() == GameProto::GRID_STATE_UNLOCK_AND_DEAD;
        bool isSame = isDead == (here->Status() == MapGridState::UnlockButDead) &&
                      (!isDead || int32_t(there.cure_count()) == here->CurPurificationValue());
        if (isSame) continue;
        differences += Format("land at {0}: cured by {1} points here, {2} there\n", here->point.ToString(),
                              here->CurPurificationValue(), there.cure_count());
    }
    return differences;
}

std::string AllianceDifferenceAtTheServer(GameServer& server)
{
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    GameProto::Alliance_data_event question;
    question.set_alliance_id(GameAt(server)->player_data().alliance_id());
    auto answer = server.Answer(session, {NetAPIDef::eCTS_ALLIANCE_GET_DATA, 1, Codec::Encode(question)});
    auto league = Codec::Parse<GameProto::Alliance_data_response>(answer->data.value_or(""))->data();
    auto describe = [](const LeagueBaseData& base) {
        auto record = LeagueBaseData::ConverClientDataToServer(base);
        return Format("{0}, led by {1}: {2}", base.id, base.leaderID, Codec::ToJson(record, Codec::Json::Diagnostic));
    };
    // A player who was sent away from the alliance learns it with the next request.
    bool isAway = !question.alliance_id() && LeagueModel::LeaguePlayer() && !LeagueModel::IsLeader();
    if (isAway) LeagueModel::ClientRequest_OwnerLeagueData();
    const LeagueBaseData none;
    std::string here = describe(LeagueModel::BaseData() ? *LeagueModel::BaseData() : none);
    std::string there = describe(question.alliance_id() ? LeagueBaseData(league.base_data()) : none);
    std::string differences =
        here == there ? "" : Format("alliance: {0} at the client, {1} at the server\n", here, there);
    for (const LeaguePlayerData& member : LeagueModel::MemberList()) {
        const auto& all = league.user_list();
        if (std::ranges::find(all, uint32_t(member.userID), &GameProto::Alliance_user_data::user_id) == all.end())
            differences += Format("only at the client: member {0} of the alliance\n", member.userID);
    }
    auto gives = [](const auto& member) { return Neighbours::Find(member.user_id()) != nullptr; };
    if (isAway || std::ranges::any_of(league.user_list(), gives)) return differences;
    for (const GameProto::Black_tech_data& one : league.black_tech().list()) {
        bool isAttack = one.type() == GameProto::BLACK_TECH_TYPE_ATTACK;
        int32_t level = isAttack ? LeagueModel::AttackLevel() : LeagueModel::HPLevel();
        int32_t count = isAttack ? LeagueModel::AttackDonateCount() : LeagueModel::HPDonateCount();
        if (level == int32_t(one.level()) && count == int32_t(one.count())) continue;
        differences += Format("technology: level {0} and {1} donated at the client, {2} and {3} at the server\n", level,
                              count, one.level(), one.count());
    }
    return differences;
}

std::string MonstersThatDifferAtTheServer(GameServer& server)
{
    std::string differences;
    for (const std::string& line : engine::text::Split(DifferenceAtTheServer(server), '\n')) {
        if (line.find(" at [") == line.npos) differences += line;
    }
    return differences;
}
