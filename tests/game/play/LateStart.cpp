#include "tests/game/play/LateStart.h"

#include <network.pb.h>

#include <random>

#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/GameServer.h"

namespace {

void CureTheLand()
{
    std::vector<UpdateTerrainInfo> changes;
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() != MapGridState::UnlockButDead) continue;
        cell->SetStatus(MapGridState::UnlockAndCured);
        changes.push_back({.point = cell->point, .state = MapGridState::UnlockAndCured});
    }
    MapMgr::SendGridStatusChange(UpdateTerrainEventType::AllChange, changes);
}

// Gives the player three objects of the highest level, and five of the level below: for all dragons and for some other
// chains. The island is then nearly full of dragons.
void FinishChains(std::minstd_rand& random)
{
    std::vector<const MapObjectData*> beforeTheLast;
    for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
        const MergeEventData* merge = TableDataMgr::GetSingleMergeEventData(row->id);
        if (merge && MergeMgr::IsLevelMax(merge->targetID)) beforeTheLast.push_back(row);
    }
    std::ranges::shuffle(beforeTheLast, random);
    int things = 6;
    for (const MapObjectData* row : beforeTheLast) {
        if (!row->detachGrid && things-- <= 0) continue;
        int32_t last = TableDataMgr::GetSingleMergeEventData(row->id)->targetID;
        std::vector<int32_t> ids(3, last);
        ids.insert(ids.end(), 5, row->id);
        ObjectReport report;
        Deliver(ids, TrophyBallMgr::ViewCenter(), report);
        report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
        Deeds::Tell({Deed::MadeByMerge, last, 30});
    }
}

// Brings the player close to the next level, the last VIP level, and the limits of gold and stone.
void FillThePurse()
{
    constexpr int32_t missing = 30;
    auto add = [](int32_t material, int32_t count) { PlayerModel::Request_UpdatePlayerData(material, 0, count); };
    const auto& levels = TableDataMgr::GetAllVIPDatas();
    int32_t toTheLast = -levels.back()->exp;  // these points would lead to a level after the last one
    for (const VIPData* level : levels) toTheLast += level->exp;
    add(GameProto::MATERIAL_VIP_EXP, toTheLast - missing);
    add(GameProto::MATERIAL_EXP, PlayerModel::NeededExp() - missing);
    add(GameProto::MATERIAL_DIAMOND, 5000);
    for (int32_t material : {GameProto::MATERIAL_MONEY, GameProto::MATERIAL_STONE}) {
        add(material, 1'000'000'000);  // as much as there is room for
        add(material, -missing);
    }
}

// Takes the rewards of the first letters before the purse is filled. The server cuts gifts of gold to the purse's limit
// when it sends them, the client when they arrive. With a nearly full purse the results could differ.
void TakeWhatLettersHold(GameServer& server)
{
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    server.Answer(session, {NetAPIDef::eCTS_MESSAGE_RECEIVED_ALL, 1, {}});
}

std::optional<MsgData> Ask(GameServer& server, int32_t cmd, const google::protobuf::Message& question)
{
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    return server.Answer(session, {cmd, 1, Codec::Encode(question)});
}

void CollectLights(GameServer& server, int lights)
{
    GameProto::Event_update_score_event light;
    light.set_score(50);
    for (; lights > 0; lights--) Ask(server, NetAPIDef::eCTS_EVENT_UPDATE_EXP, light);
}

// Brings the player to one of the festival's islands, one level before the last, which opens the way to all islands.
void NearlyEndTheFestival(GameServer& server, uint32_t island)
{
    auto answer = Ask(server, NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA, GameProto::Game_common_response());
    auto part = Codec::Parse<GameProto::Response_large_festival_event_data>(answer->data.value_or(""));
    if (part->status() != GameProto::LARGE_FESTIVAL_EVENT_STATUS_SUCCESS) return;

    CollectLights(server, 640);
    GameProto::Event_enter_level_event next;
    for (uint32_t left = 1; left < island; left++) {
        next.set_next_level(part->data().current_level() + left);
        Ask(server, NetAPIDef::eCTS_EVENT_ENTER_LEVEL, next);
    }
}

}  // namespace

void HaveComeAMonthAgo(GameServer& server)
{
    auto now = server.Now;
    for (int64_t days : {31, 24, 17}) {  // on one of them a festival was on
        server.Now = [now, days] { return now() - days * 86400000; };
        Ask(server, NetAPIDef::eCTS_GET_SIGNIN_DATA, GameProto::Game_common_response());
        CollectLights(server, 10);
    }
    server.Now = now;
    CheckActivityModel::Requset_CheckActivityData();  // the player is no newcomer any more
}

void PlayForAYear(GameServer& server, uint32_t seed)
{
    std::minstd_rand random(seed);
    CureTheLand();
    FinishChains(random);
    TakeWhatLettersHold(server);
    FillThePurse();
    NearlyEndTheFestival(server, 1 + seed / 4 % 5);
}
