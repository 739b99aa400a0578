#include "game/features/vip/VIPModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/mail/MailModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"

using namespace GameProto;

namespace {

constexpr int32_t morePointsText = 28200010;
constexpr int32_t moreOffersText = 28200009;
constexpr int32_t moreChestPlacesText = 28200007;
constexpr int32_t fasterPointsText = 28200011;
constexpr int32_t lessSleepText = 28200012;
constexpr int32_t fasterHousesText = 28200013;
constexpr int32_t fasterChestsText = 28200008;
constexpr int32_t moreGoldText = 28200014;
constexpr int32_t moreStoneText = 28200015;
constexpr int32_t pictureFrameText = 28200016;
constexpr int32_t strongerRivalsText = 28200018;
constexpr int32_t fasterBossFightsText = 28200019;

struct State : Owner {
    Dict<int32_t, int32_t> unAccalimedDataDic;  // gifts that the player has not received yet: count by map object
    Request initRequest;
};
PerGame<State> S;

// Asks for the gifts of a new level. The request belongs to the player, because its answer must not reach another
// player who logs in meanwhile.
struct Player : Owner {
    Request request;
    bool asksAgain = false;  // there are more gifts to ask for after the present answer
};
PerGame<Player, engine::Ends::WithPlayer> P;

// The gifts fall from the sky onto free cells near the middle of the view, as soon as the player can see that. Those
// that find no room come in one loot ball.
Routine DistributeReward()
{
    // The answer to a request that is under way contains the same gifts once more.
    auto isReady = [] { return CameraGestureMgr::IsFree() && !P().request.IsUnderWay() && !VIPModel::IsShopAsked(); };
    co_await Until(isReady);
    bool islandStands = OnIsland() && !MapMgr::IsMapInitialzeLoading();
    if (!islandStands || S().unAccalimedDataDic.Empty()) co_return;
    auto rewards = std::exchange(S().unAccalimedDataDic, {});

    Receive_vip_reward_event event;
    std::vector<int32_t> withoutRoom;
    Vec3 view = CameraGestureMgr::Instance()->CameraPosition();
    for (const auto& [id, count] : rewards) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        const size_t pieces = row ? CommonRewardData(id, count).Pieces() : 0;  // count, but limited if it is absurd
        for (size_t i = 0; i < pieces; i++) {
            std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(MapMgr::NearestCell(view), *row);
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
    Ref<MapObject> ball =
        withoutRoom.empty() ? nullptr : TrophyBallMgr::AddTrophyBall(TrophyBallMgr::INIT_POS, withoutRoom);
    if (ball) *event.mutable_add_floating() = DataConvert::GetMapObjectData(*ball);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_GET_VIP_REWARD, &event);
    co_await Seconds(1);  // until the player has seen the other gifts fall
    ComUtil::ShowPlaceOf(ball.Get());
}

void GetUnAccalimedDataFromServer(const Login_data& reply)
{
    if (!reply.has_vip_data()) return;
    S().unAccalimedDataDic = {};
    for (const Common_item& item : reply.vip_data().reward_data().list()) {
        S().unAccalimedDataDic[int32_t(item.id())] += int32_t(item.count());
    }
    S().Run(DistributeReward());
}

// The server prepares the gifts of a new level as soon as it knows of the VIP points. The points are reported in the
// frame in which the level changes, so this waits for the next frame.
Routine AskForGifts(int32_t failures = 0)
{
    co_await engine::NextFrame{};
    co_await RealSeconds(NetMgr::PauseAfter(failures));
    co_await Until(NetMgr::IsOnline);
    // The answer to an earlier request may not contain the new gifts yet.
    if (P().request.IsUnderWay()) {
        P().asksAgain = true;
        co_return;
    }
    auto answered = [failures](const Login_data& reply, Outcome outcome) {
        const bool isLost = outcome == Outcome::Lost;
        GetUnAccalimedDataFromServer(reply);
        if (std::exchange(P().asksAgain, false) || isLost) P().Run(AskForGifts(isLost ? failures + 1 : 0));
    };
    P().request.Send(&P(), NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr, answered);
}

}  // namespace

// Without VIP data in the reply the shop stays empty. Loading an empty shop would fill it with new goods and replace
// those that the server has saved.
void VIPModel::RequestMsgIDFinish(const Login_data& reply)
{
    if (reply.has_vip_data()) LoadFromServer(reply.vip_data().shop_data());
    GetUnAccalimedDataFromServer(reply);
}

void VIPModel::VIPLevelChange()
{
    MailModel::RequestMailList();
    P().Run(AskForGifts());
    CommonObjectMgr::AddUIToList(UIDef::VIPLevelUpUI);
    if (!RefreshList().empty()) OpenPlaces();  // an empty list has not been loaded from the server yet
    Event_VIPRefresh().Raise(false);
    Event_LevelChange().Raise();
}

void VIPModel::RegistrationEvent()
{
    State& s = S();
    s.CancelAll();
    P().CancelAll();
    s.unAccalimedDataDic = {};  // the server sends them again
    PlayerData::Event_VIPLevelChange().Add(&s, [](int32_t) { VIPLevelChange(); });
    MapMgr::Event_MapInitialzeLoadFinish().Add(&s, [] { S().Run(DistributeReward()); });
}

void VIPModel::InitDataFromServer()
{
    S().initRequest.Send(&S(), NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr,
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
    constexpr int32_t hour = 3600;
    int32_t faster = (hour - row->apRecoverTime) * 100 / hour;  // in percent, compared with one point an hour
    int32_t chests = row->chestField - base->chestField;

    struct Line {
        bool isThere;
        int32_t text;
        std::string value;
    };
    const Line lines[] = {
        {row->apLimit != 0, morePointsText, engine::ToText(row->apLimit - base->apLimit)},
        {row->storeField != 0, moreOffersText, engine::ToText(row->storeField - base->storeField)},
        {chests > 0, moreChestPlacesText, engine::ToText(chests)},
        {row->apRecoverTime != 0, fasterPointsText, Format("{0}%", faster)},
        {row->sleepTimeReduceRate != 0, lessSleepText,
         SharedTexts::Percent(row->sleepTimeReduceRate - base->sleepTimeReduceRate)},
        {row->builtReduceTimeRate != 0, fasterHousesText,
         SharedTexts::Percent(row->builtReduceTimeRate - base->builtReduceTimeRate)},
        {row->chestReduceRate != 0, fasterChestsText,
         SharedTexts::Percent(row->chestReduceRate - base->chestReduceRate)},
        {resources != 0, moreGoldText, engine::ToText(resources)},
        {resources != 0, moreStoneText, engine::ToText(resources)},
        {row->avatarFrame != 0, pictureFrameText, ""},
        {vipLevel >= 3, strongerRivalsText, ""},
        {vipLevel >= 4, fasterBossFightsText, ""},
    };
    std::vector<std::string> told;
    for (const Line& line : lines) {
        if (!line.isThere) continue;
        std::string words = L10NMgr::GetText(line.text, line.value);
        told.push_back(Format("<color=#914444FF>{0}.</color>{1}", told.size() + 1, words));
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
