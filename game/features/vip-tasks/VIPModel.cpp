#include "game/features/vip-tasks/VIPModel.h"

#include <network.pb.h>

#include <cmath>

#include "engine/Names.h"
#include "game/boot/GameMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/social/MailModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"

using namespace GameProto;

namespace {

struct State : Owner {
    Dict<int32_t, int32_t> unAccalimedDataDic;  // map objects that the player has not received yet, with their number
    Request initRequest;
    Event<> levelChange;
};
PerGame<State> S;

// Asks for the gifts of a new level, which nobody else may hear of.
struct Player : Owner {
    Request request;
    bool asksAgain = false;  // for more gifts, once it has heard of these
};
PerGame<Player, engine::Ends::WithPlayer> P;

// Rewards fall from the sky where the player looks, as far as there is room. The others come in one ball.
void DistributeReward()
{
    bool islandStands = OnIsland() && !MapMgr::IsMapInitialzeLoading();
    if (!islandStands || S().unAccalimedDataDic.Empty()) return;
    auto rewards = std::exchange(S().unAccalimedDataDic, {});

    Receive_vip_reward_event event;
    std::vector<int32_t> withoutRoom;
    Vec3 view = CameraGestureMgr::Instance()->CameraPosition();
    for (const auto& [id, count] : rewards) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        for (int32_t i = 0; row && i < count; i++) {
            std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(MapMgr::GetPointByWorldPos(view), *row);
            MapObject* placed = room.empty() ? nullptr : MapMgr::AddMapObjectOnGrid(room[0]->point, id);
            if (!placed) {
                withoutRoom.push_back(id);
                continue;
            }
            *event.add_add_object() = DataConvert::GetAddObjData(*placed);
            Vec3 place = placed->node->WorldPosition();
            AnimMgr::PlayMoveAnimation(*placed, place + Vec3(8, 30), place, 0.5f);
        }
    }
    MapObject* ball = withoutRoom.empty() ? nullptr : TrophyBallMgr::AddTrophyBall(view, withoutRoom);
    if (ball) *event.mutable_add_floating() = DataConvert::GetMapObjectData(*ball);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_GET_VIP_REWARD, &event);
}

void GetUnAccalimedDataFromServer(const Login_data& reply)
{
    if (!reply.has_vip_data()) return;
    S().unAccalimedDataDic = {};
    for (const Common_item& item : reply.vip_data().reward_data().list()) {
        S().unAccalimedDataDic[int32_t(item.id())] += int32_t(item.count());
    }
    DistributeReward();
}

// The server puts the gifts of a new level aside as soon as it knows of the points, which the same frame tells it.
Routine AskForGifts()
{
    co_await engine::NextFrame{};
    co_await Until(GameMgr::IsOnline);
    // Gifts that come while an earlier question is under way may not stand in its answer.
    if (P().request.IsUnderWay()) {
        P().asksAgain = true;
        co_return;
    }
    auto answered = [](const Login_data& reply, Outcome outcome) {
        GetUnAccalimedDataFromServer(reply);
        if (std::exchange(P().asksAgain, false) || outcome == Outcome::Lost) P().Run(AskForGifts());
    };
    P().request.Send<Login_data>(&P(), NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr, answered);
}

std::string Percent(float share) { return Format("{0}%", std::round(share * 1000) / 10); }

}  // namespace

// The shop of a player about whom the server says nothing stays closed, lest an empty one replace what it has saved.
void VIPModel::RequestMsgIDFinish(const Login_data& reply)
{
    if (reply.has_vip_data()) LoadShop(reply.vip_data().shop_data());
    GetUnAccalimedDataFromServer(reply);
}

void VIPModel::VIPLevelChange()
{
    MailModel::RequestMailList();
    P().Run(AskForGifts());
    CommonObjectMgr::AddUIToList(UIDef::VIPLevelUpUI);
    if (!RefreshList().empty()) OpenPlaces();  // else nobody knows yet what the server has in them
    Event_VIPRefresh().Raise(false);
    S().levelChange.Raise();
}

void VIPModel::RegistrationEvent()
{
    State& s = S();
    s.Renew();
    P().Renew();
    s.unAccalimedDataDic = {};  // the server tells them again
    PlayerData::Event_VIPLevelChange().Add(&s, [](int32_t) { VIPLevelChange(); });
    MapMgr::Event_MapInitialzeLoadFinish().Add(&s, DistributeReward);
}

void VIPModel::InitDataFromServer()
{
    S().initRequest.Send<Login_data>(&S(), NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr,
                                     [](const Login_data& reply, Outcome) { RequestMsgIDFinish(reply); });
}

bool VIPModel::IsShopAsked() { return S().initRequest.IsUnderWay(); }

int32_t VIPModel::MaxVipLevel()
{
    const auto levels = TableDataMgr::GetAllVIPDatas();
    return levels.empty() ? 0 : levels.back()->id;
}

std::vector<std::string> VIPModel::VIPPrivilegeDesList(int32_t vipLevel)
{
    const VIPData *base = TableDataMgr::GetSingleVIPData(0), *row = TableDataMgr::GetSingleVIPData(vipLevel);
    if (!base || !row) return {};
    int32_t resources = 0;
    for (const VIPData* level : TableDataMgr::GetAllVIPDatas()) {
        if (level->id > vipLevel) break;
        resources += level->resourcesLimit;
    }
    int32_t saved = base->apRecoverTime - row->apRecoverTime;
    int32_t faster = base->apRecoverTime ? saved * 100 / base->apRecoverTime : 0;
    int32_t chests = row->chestField - base->chestField;

    struct Line {
        bool isThere;
        int32_t text;
        std::string value;
    };
    const Line lines[] = {
        {row->apLimit != 0, 28200010, engine::ToText(row->apLimit - base->apLimit)},
        {row->storeField != 0, 28200009, engine::ToText(row->storeField - base->storeField)},
        {chests > 0, 28200007, engine::ToText(chests)},
        {row->apRecoverTime != 0, 28200011, Format("{0}%", faster)},
        {row->sleepTimeReduceRate != 0, 28200012, Percent(row->sleepTimeReduceRate - base->sleepTimeReduceRate)},
        {row->builtReduceTimeRate != 0, 28200013, Percent(row->builtReduceTimeRate - base->builtReduceTimeRate)},
        {row->chestReduceRate != 0, 28200008, Percent(row->chestReduceRate - base->chestReduceRate)},
        {resources != 0, 28200014, engine::ToText(resources)},
        {resources != 0, 28200015, engine::ToText(resources)},
        {row->avatarFrame != 0, 28200016, ""},
        {vipLevel >= 3, 28200018, ""},
        {vipLevel >= 4, 28200019, ""},
    };
    std::vector<std::string> told;
    for (const Line& line : lines) {
        if (!line.isThere) continue;
        std::string words = Format(L10NMgr::GetText(line.text), line.value);
        told.push_back(Format("<color=#914444FF>{0}.</color> {1}", told.size() + 1, words));
    }
    return told;
}

std::vector<VIPModel::PrivilegeGiftData> VIPModel::VIPPrivilegeGiftList(int32_t vipLevel)
{
    const VIPData* row = TableDataMgr::GetSingleVIPData(vipLevel);
    std::vector<PrivilegeGiftData> gifts;
    if (!row) return gifts;
    for (const std::vector<int32_t>* gift : {&row->eggsReward, &row->reward}) {
        if (gift->size() == 2) gifts.push_back({gift->at(0), gift->at(1)});
    }
    return gifts;
}

Event<>& VIPModel::Event_LevelChange() { return S().levelChange; }
