#include "game/features/handbook/HandbookModel.h"

#include <network.pb.h>

#include <cmath>

#include "engine/core/Numbers.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using Status = HandbookStatus;

namespace {

struct State {
    std::vector<HandbookModel::Group> groupDataList;
    Dict<int32_t, HandbookModel::Group> groupDataDic;
    std::vector<ChainScoreData> chainScoreDataList;
    int32_t canClickCount = 0, totalScore = 0;
    float handbookBonus = 0;
};
PerGame<State> S;

void InitializeTableData()
{
    State& s = S();
    s.groupDataList.clear();
    s.groupDataDic.Clear();
    s.chainScoreDataList.clear();
    s.canClickCount = s.totalScore = 0;
    s.handbookBonus = 0;
    for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
        bool isInBook = row->illustration > int32_t(Handbook::None) && row->illustration <= int32_t(Handbook::Other);
        if (isInBook) s.totalScore += row->chainScore;
        // The score of a rarity is that of its first object.
        if (std::ranges::find(s.chainScoreDataList, row->rarity, &ChainScoreData::rarity) == s.chainScoreDataList.end())
            s.chainScoreDataList.push_back({row->rarity, row->chainScore});
    }
    std::ranges::stable_sort(s.chainScoreDataList, std::greater(), &ChainScoreData::rarity);
    for (const ChainGroupData* row : TableDataMgr::GetAllChainGroupDatas()) {
        s.groupDataList.push_back(std::make_shared<Handbook_GroupData>(*row));
        s.groupDataDic[row->id] = s.groupDataList.back();
    }
}

// Adds what a dragon's open card contributes to the strength of all dragons.
void AddBonus(const MapObjectData& row)
{
    if (row.illustration != int32_t(Handbook::Monster) || !row.detachGrid) return;
    double share = std::pow(1.5, row.level - 2) * std::pow(1.8, row.rarity - 2) / 2500;
    S().handbookBonus += float(engine::RoundEven(share, 5));
}

void InitializeIDData(int32_t id, Status status)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    HandbookModel::Entry entry = row ? HandbookModel::EntryOf(*row) : nullptr;
    if (!entry) return;
    entry->InitializeStatus(status);
    Handbook_GroupData& group = *S().groupDataDic.At(row->illustration);
    Handbook_ObjectTypeData& type = *group.ObjectTypeDataDic().At(row->objectType);
    type.SetStatus(std::max(type.Status(), status));
    group.InitializeStatus(std::max(group.Status(), status));
    if (status == Status::Unlocked) AddBonus(*row);
    if (status == Status::UnlockButNoClick) S().canClickCount++;
}

// Raises the status of the object's chain and group, if they still have the old one.
void RaiseGroupStatus(const MapObjectData& row, Status from, Status to)
{
    Handbook_GroupData& group = *S().groupDataDic.At(row.illustration);
    Handbook_ObjectTypeData& type = *group.ObjectTypeDataDic().At(row.objectType);
    if (type.Status() == from) type.SetStatus(to);
    if (group.Status() == from) group.SetStatus(to);
}

void Report(const MapObjectData& row, GameProto::Act_sign_type type)
{
    GameProto::Update_sign_event event;
    event.set_id(uint32_t(row.id));
    event.set_type(type);
    event.set_handbook_bonus(HandbookModel::SeverBonus());
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_SIGN, &event);
}

}  // namespace

// ---- loading and saving

void HandbookModel::LoadGameDataFromServer(const google::protobuf::RepeatedPtrField<GameProto::Sign_data>& dataList)
{
    InitializeTableData();
    for (const GameProto::Sign_data& one : dataList) {
        InitializeIDData(int32_t(one.id()), one.is_view() ? Status::Unlocked : Status::UnlockButNoClick);
    }
    Event_CanClickCountChanged().Raise();
}

void HandbookModel::LoadGameDataFromCache()
{
    InitializeTableData();
    for (const auto& row : LocalCache::LoadTable("hand_book_data")) {
        int32_t status = std::clamp(row["status"].Int(), 0, int32_t(Status::Unlocked));
        InitializeIDData(row["id"].Int(), Status(status));
    }
    Event_CanClickCountChanged().Raise();
}

void HandbookModel::SaveHandbookData()
{
    engine::Database& store = LocalCache::Store();
    store.Execute("DELETE FROM hand_book_data");
    for (const Group& group : S().groupDataList) {
        for (const ObjectType& type : group->ObjectTypeDataList()) {
            for (const Entry& entry : type->GoodsDataList()) {
                const MapObjectData& row = entry->TableData();
                store.Run("INSERT INTO hand_book_data VALUES (?, ?, ?, ?)", row.id, row.illustration, row.objectType,
                          int32_t(entry->Status()));
            }
        }
    }
}

// ---- groups, chains and cards

const std::vector<HandbookModel::Group>& HandbookModel::GroupDataList() { return S().groupDataList; }
const Dict<int32_t, HandbookModel::Group>& HandbookModel::GroupDataDic() { return S().groupDataDic; }
const std::vector<ChainScoreData>& HandbookModel::ChainScoreDataList() { return S().chainScoreDataList; }

HandbookModel::ObjectType HandbookModel::TypeOf(const MapObjectData& row)
{
    const Group* group = S().groupDataDic.Find(row.illustration);
    const ObjectType* type = group ? (*group)->ObjectTypeDataDic().Find(row.objectType) : nullptr;
    return type ? *type : nullptr;
}

HandbookModel::Entry HandbookModel::EntryOf(const MapObjectData& row)
{
    ObjectType type = TypeOf(row);
    const Entry* entry = type ? type->GoodsDataDic().Find(row.id) : nullptr;
    return entry ? *entry : nullptr;
}

void HandbookModel::UnlockOneHandBook(const MapObjectData& row)
{
    if (!OnIsland() && !InChapter()) return;
    // The dragons in an alliance war may not belong to the player.
    if (LeagueWarModel::State() != LeagueWarProgressState::Null) return;
    Entry entry = EntryOf(row);
    if (!entry || entry->Status() != Status::Locked) return;

    Debug::Log("", "HandBook", Format("解锁图鉴：{0}但未点击", row.id));
    entry->SetStatus(Status::UnlockButNoClick);
    RaiseGroupStatus(row, Status::Locked, Status::UnlockButNoClick);

    Report(row, GameProto::ACT_SIGN_TYPE_CREATE);
    SetCanClickCount(CanClickCount() + 1);
}

void HandbookModel::Hear(const Deed& deed)
{
    const MapObjectData* row = deed.what == Deed::Gained ? TableDataMgr::GetSingleMapObjectData(deed.id) : nullptr;
    if (row && !row->detachGrid) UnlockOneHandBook(*row);
}

void HandbookModel::ClickHandBook_Group(Handbook_GroupData& group)
{
    if (group.Status() == Status::UnlockButNoClick) group.SetStatus(Status::Unlocked);
}

void HandbookModel::ClickHandBook_ObjectType(Handbook_ObjectTypeData& type)
{
    if (type.Status() != Status::UnlockButNoClick) return;
    type.SetStatus(Status::Unlocked);
    if (const Group* group = S().groupDataDic.Find(type.TableData().ilustrationID)) ClickHandBook_Group(**group);
}

void HandbookModel::ClickHandBook_IdData(const Entry& entry)
{
    if (entry->Status() != Status::UnlockButNoClick) return;
    entry->SetStatus(Status::Unlocked);
    RaiseGroupStatus(entry->TableData(), Status::UnlockButNoClick, Status::Unlocked);
    SetCanClickCount(CanClickCount() - 1);
    AddBonus(entry->TableData());
    Report(entry->TableData(), GameProto::ACT_SIGN_TYPE_VIEW);
    Event_UnlockOneHandbook().Raise(entry);
}

// ---- what the player knows

HandbookModel::Entry HandbookModel::GetFirstUnlockHandbook()
{
    for (const Group& group : S().groupDataList) {
        if (group->Status() == Status::Locked) continue;
        for (const ObjectType& type : group->ObjectTypeDataList()) {
            if (type->Status() == Status::Locked) continue;
            for (const Entry& entry : type->GoodsDataList()) {
                if (entry->Status() == Status::UnlockButNoClick) return entry;
            }
        }
    }
    return nullptr;
}

HandbookStatus HandbookModel::GetHandbookStatus(int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row || S().groupDataList.empty()) return Status::Locked;  // the handbook is empty before the login
    if (Entry entry = EntryOf(*row)) return entry->Status();
    Debug::LogException(std::runtime_error("获取物品图鉴状态，但是该物品是非图鉴物品"));
    return Status::Locked;
}

bool HandbookModel::IsKnown(int32_t objectId)
{
    return objectId < 1 || GetHandbookStatus(objectId) == Status::Unlocked;
}

int32_t HandbookModel::GetChainScoreValue()
{
    int32_t score = 0;
    for (const Group& group : S().groupDataList) {
        for (const ObjectType& type : group->ObjectTypeDataList()) {
            for (const Entry& entry : type->GoodsDataList()) {
                if (entry->Status() == Status::Unlocked) score += entry->TableData().chainScore;
            }
        }
    }
    return score;
}

int32_t HandbookModel::TotalScore() { return S().totalScore; }
int32_t HandbookModel::CanClickCount() { return S().canClickCount; }

void HandbookModel::SetCanClickCount(int32_t count)
{
    S().canClickCount = count;
    Event_CanClickCountChanged().Raise();
}

// ---- strength

float HandbookModel::HandbookBonus() { return S().handbookBonus; }
uint32_t HandbookModel::SeverBonus() { return uint32_t(S().handbookBonus * 100000.f); }

float HandbookModel::RoundedBonus(float bonus)
{
    // The bonus has five decimals, most of which a float cannot hold exactly.
    double exact = engine::RoundEven(double(bonus) * 100000);
    return float(engine::RoundEven(exact / 10) / 10000);
}
