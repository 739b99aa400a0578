#include "game/purse/BackpackModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/storage/Unfinished.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// An item that the player has found and the server has not confirmed yet.
struct Gain {
    // owned: how many the bag held right after the find, less what the player has spent since
    int32_t number = 0, id = 0, count = 0, origin = 0, owned = 0;
    bool isLimited = false;  // counts against the day's limit
};
RECORD(Gain, number, id, count, origin, owned, isLimited)

// Finds are sent as ordinary requests, because the server does not count them among the numbered reports of
// NetMgr::CacheSend. When such an answer is lost, the next bag that comes from the server shows whether the find has
// arrived.
constexpr Unfinished<std::vector<Gain>> unconfirmed("finds");

struct State : Owner {
    std::set<int32_t> underWay;  // numbers of the finds whose answers are still due
    Request loading{BackpackModel::LoadGameDataFromServer};
    bool isOutdated = false;  // the bag has changed since the last request for it
};
PerGame<State> S;

struct Player {
    std::map<int32_t, int32_t> dataDic;
    // How many of an item may still drop for free today. Empty until the server's bag has arrived.
    std::map<int32_t, int32_t> remainMountDic;
};
PerGame<Player, engine::Ends::WithPlayer> P;

void RemoveUnconfirmed(int32_t number)
{
    std::vector<Gain> left = unconfirmed.Noted().value_or(std::vector<Gain>());
    std::erase_if(left, [&](const Gain& gain) { return gain.number == number; });
    left.empty() ? unconfirmed.Forget() : unconfirmed.Note(left);
}

void SendFoundItem(int32_t id, int32_t count, int32_t origin, bool isLimited)
{
    std::vector<Gain> noted = unconfirmed.Noted().value_or(std::vector<Gain>());
    int32_t number = noted.empty() ? 1 : noted.back().number + 1;
    noted.push_back({number, id, count, origin, BackpackModel::GetCount(id), isLimited});
    unconfirmed.Note(noted);
    S().underWay.insert(number);

    GameProto::Update_specail_item_event event;
    event.set_type(GameProto::OBJECT_ACT_TYPE_UPDATE);
    event.set_tagert(uint32_t(origin));
    event.set_limit(isLimited);
    GameProto::Common_item* item = event.add_data_list();
    item->set_id(uint32_t(id));
    item->set_count(uint32_t(count));
    auto answered = [number](const GameProto::Game_common_response&, Outcome outcome) {
        S().underWay.erase(number);
        if (outcome != Outcome::Lost) RemoveUnconfirmed(number);
    };
    // A Request of its own for each find: a single one would send nothing while an earlier answer is due.
    Request(ReloadIfLost::Yes).Send(&S(), NetAPIDef::eCTS_GAMESER_UPDATE_SPECIAL_ITEM, &event, answered);
}

// Compares the server's new bag with the unconfirmed finds, and adds those that it lacks. Finds reach the server in
// order, so the counts show which of them were lost. A find whose answer is still due was sent after the bag was asked
// for, so it is not in the bag yet.
void BringLostFinds()
{
    for (const Gain& gain : unconfirmed.Noted().value_or(std::vector<Gain>())) {
        bool isUnderWay = S().underWay.contains(gain.number);
        if (!isUnderWay) {
            RemoveUnconfirmed(gain.number);
            if (BackpackModel::GetCount(gain.id) >= gain.owned) continue;
        }
        BackpackModel::ChangeCount(gain.id, gain.count);
        auto left = P().remainMountDic.find(gain.id);
        if (gain.isLimited && left != P().remainMountDic.end()) left->second = std::max(left->second - gain.count, 0);
        if (!isUnderWay) SendFoundItem(gain.id, gain.count, gain.origin, gain.isLimited);
    }
}

void TakeOver(const GameProto::Extend_data& data)
{
    P().dataDic.clear();
    for (const auto& item : data.bag()) P().dataDic[int32_t(item.id())] = int32_t(item.count());
    for (const NonObjectData* row : TableDataMgr::GetAllNonObjectDatas()) {
        P().remainMountDic[row->id] = row->maxDailyFreeOutput;
    }
    for (const auto& given : data.limit().list()) {
        auto left = P().remainMountDic.find(int32_t(given.id()));
        if (left != P().remainMountDic.end()) left->second = std::max(left->second - int32_t(given.count()), 0);
    }
    BringLostFinds();
    BackpackModel::Event_ExtendDataArrived().Raise(data);
    BackpackModel::Event_LoadGameDataOver().Raise();
}

// Lowers the counts that unconfirmed finds expect in the bag. Otherwise an item that the player spent would look like a
// lost find.
void NoteSpending(int32_t id, int32_t count)
{
    std::vector<Gain> noted = unconfirmed.Noted().value_or(std::vector<Gain>());
    for (Gain& gain : noted) gain.owned -= gain.id == id ? count : 0;
    if (!noted.empty()) unconfirmed.Note(noted);
}

void AddFoundItem(int32_t id, int32_t count, Vec3 position, int32_t origin, bool isLimited)
{
    BackpackModel::ChangeCount(id, count);
    BackpackModel::Event_BuyBackPackArticle().RaiseToAll(position, id);
    SendFoundItem(id, count, origin, isLimited);
}

}  // namespace

void BackpackModel::LoadGameDataFromServer()
{
    P().remainMountDic.clear();
    auto answered = [](const GameProto::Extend_data_response& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) S().isOutdated ? LoadGameDataFromServer() : TakeOver(reply.extend_data());
    };
    bool isAsked = S().loading.Send(&S(), NetAPIDef::eCTS_GAMESER_GET_EXTEND_DATA, nullptr, answered);
    if (isAsked) S().isOutdated = false;
}

void BackpackModel::LoadIfMissing()
{
    if (P().remainMountDic.empty()) LoadGameDataFromServer();
}

void BackpackModel::OutdateAnswer() { S().isOutdated = true; }

int32_t BackpackModel::GetCount(int32_t id)
{
    auto item = P().dataDic.find(id);
    return item == P().dataDic.end() ? 0 : item->second;
}

void BackpackModel::ChangeCount(int32_t id, int32_t changeCount)
{
    if (changeCount < 0) {
        OutdateAnswer();
        NoteSpending(id, -changeCount);
    }
    if (auto item = P().dataDic.find(id); item != P().dataDic.end()) {
        item->second += changeCount;
        if (id == DirectModificationDataID::Chip && changeCount != 0) {
            bool isIncome = changeCount > 0;
            AnalyticsModel::UserDefineEvent(
                isIncome ? SelfEvent::LotteryActivity_Chip_Income : SelfEvent::LotteryActivity_Chip_Expend,
                Format("{0}", std::abs(changeCount)));
        }
    } else if (changeCount > 0) {
        P().dataDic[id] = changeCount;
    } else {
        Debug::LogErrorFormat("错误，，背包字典中不存在此ID:{0}，同时还要减少此物品的数量", id);
    }
    if (changeCount == 0) return Debug::Log("changeCount 的数量为0  或 未有任何位置注册此事件");
    Event_OneBackpackItemChanged().RaiseToAll(id, changeCount);
}

void BackpackModel::BackPackArticleAdd(int32_t id, int32_t changeCount, Vec3 position, int32_t origin)
{
    auto left = P().remainMountDic.find(id);
    int32_t count = left == P().remainMountDic.end() ? 0 : std::min(changeCount, left->second);
    if (count < 1) return;
    left->second -= count;
    AddFoundItem(id, count, position, origin, true);
}

void BackpackModel::BackPackAddNoCheck(int32_t id, int32_t changeCount, Vec3 position, int32_t origin)
{
    if (changeCount > 0) AddFoundItem(id, changeCount, position, origin, false);
}

void BackpackModel::RequestServerUpdate(int32_t id, int32_t count) { SendFoundItem(id, count, 0, false); }
