#include "game/purse/PlayerModel.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// How one amount may change. A sum above the ceiling is cut to the ceiling. A sum below zero is an error, and the
// change is dropped if refusesBelowZero is set.
struct Rule {
    int32_t (*get)();
    void (*set)(int32_t);
    int32_t (*ceiling)() = nullptr;
    const char* tooMuchError = nullptr;
    const char* belowZeroError = nullptr;
    bool refusesBelowZero = false;
    bool onlyGrows = false;
};

const Rule* RuleOf(PlayerDataType type)
{
    using P = PlayerData;
    static const std::map<PlayerDataType, Rule> rules{
        {PlayerDataType::CurrentGold,
         {.get = P::CurrentGold,
          .set = P::SetCurrentGold,
          .ceiling = P::GoldCeiling,
          .tooMuchError = "改变玩家当前金币数量超出上限请检查！",
          .belowZeroError = "减少当前金币数量结果小于0，请检查!",
          .refusesBelowZero = true}},
        {PlayerDataType::CurrentStone,
         {.get = P::CurrentStone,
          .set = P::SetCurrentStone,
          .ceiling = P::StoneCeiling,
          .tooMuchError = "改变玩家当前石砖数量超出上限请检查！",
          .belowZeroError = "减少当前石砖数量结果小于0，请检查!"}},
        {PlayerDataType::CurrentGem,
         {.get = P::CurrentGem, .set = P::SetCurrentGem, .belowZeroError = "减少宝石数量结果小于0，请检查!"}},
        {PlayerDataType::CurrentExp, {.get = P::CurrentExp, .set = P::SetCurrentExp, .onlyGrows = true}},
        {PlayerDataType::TrophyMount,
         {.get = P::TrophyCount, .set = [](int32_t value) { P::SetTrophyCount(std::max(value, 0)); }}},
        {PlayerDataType::VIPScore, {.get = P::VipScore, .set = P::SetVipScore, .onlyGrows = true}},
        {PlayerDataType::GoldCeiling,
         {.get = P::GoldCeiling, .set = P::SetGoldCeiling, .belowZeroError = "减少金币上限结果小于0，请检查!"}},
        {PlayerDataType::StoneCeiling,
         {.get = P::StoneCeiling, .set = P::SetStoneCeiling, .belowZeroError = "减少石砖上限结果小于0，请检查!"}},
        {PlayerDataType::CurrentPhysicalStrength,
         {.get = P::CurrentAP,
          .set = P::SetCurrentAP,
          .belowZeroError = "减少当前体力数量，结果小于0，请检查",
          .refusesBelowZero = true}},
        {PlayerDataType::TaskStar, {.get = P::TaskStar, .set = P::SetTaskStar, .onlyGrows = true}},
    };
    auto found = rules.find(type);
    return found == rules.end() ? nullptr : &found->second;
}

}  // namespace

void PlayerModel::ChangePlayerData(PlayerDataType type, int32_t count)
{
    Event_CurrencyChange().RaiseToAll(type, count);
    if (count == 0) return Debug::Log("GamePlayer", "需要改变的玩家数据数值为0，请检查");
    if (type == PlayerDataType::PhysicalStrengthCeiling && count < 0) {
        return Debug::LogError("体力上限无法减少，请检查！");
    }
    const Rule* rule = RuleOf(type);
    if (!rule || (count < 0 && rule->onlyGrows)) return;

    int64_t sum = int64_t(rule->get()) + count;
    bool tooMuch = count > 0 && rule->ceiling && sum > rule->ceiling();
    bool belowZero = count < 0 && sum < 0 && rule->belowZeroError;
    if (belowZero) Debug::LogError(rule->belowZeroError);
    if (belowZero && rule->refusesBelowZero) return;
    // After the loss of a storehouse the player may have more than the ceiling allows, and keeps it.
    if (tooMuch) sum = std::max(rule->get(), rule->ceiling());
    rule->set(int32_t(std::clamp<int64_t>(sum, INT32_MIN, INT32_MAX)));
    if (tooMuch) Debug::LogError(rule->tooMuchError);
}

void PlayerModel::ChangePlayerDataSendServer(int32_t dataType, int32_t actType, int32_t count)
{
    bool isGoldStoneOrGems = dataType >= GameProto::MATERIAL_MONEY && dataType <= GameProto::MATERIAL_DIAMOND;
    if (isGoldStoneOrGems) ChangePlayerData(PlayerDataType(dataType), count);
    if (dataType == GameProto::MATERIAL_EXP) {
        if (InChapter()) Deeds::Tell({.what = Deed::Scored, .count = count});
        if (!OnIsland()) return;
        ChangePlayerData(PlayerDataType::CurrentExp, count);
    }
    Request_UpdatePlayerData(dataType, actType, count);
}

void PlayerModel::Request_UpdatePlayerData(int32_t dataType, int32_t actType, int32_t count)
{
    GameProto::Update_material_event message;
    GameProto::Update_material* change = message.add_list();
    change->set_count(count);
    change->set_data_type(GameProto::MATERIAL_TYPE(dataType));
    change->set_act_type(GameProto::AFFECT_MATERIAL_TYPE(actType));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, &message);
}

void PlayerModel::UpdateTrophyMount(int32_t trophy) { PlayerData::SetTrophyCount(trophy); }

void PlayerModel::ModifyName(const std::string& name, int32_t changeCount)
{
    if (name == PlayerData::UserName()) return;
    PlayerData::SetUserName(name);
    if (changeCount == 1) {
        if (int32_t price = NewNamePrice()) ChangePlayerData(PlayerDataType::CurrentGem, -price);
        PlayerData::SetChangeNameCount(PlayerData::ChangeNameCount() + 1);
    }
    GameProto::Modify_base_info_event message;
    message.set_name(name);
    message.set_pay_flag(changeCount != 0);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MODIFY_BASE_INFO, &message);
}

int32_t PlayerModel::NewNamePrice() { return PlayerData::ChangeNameCount() < 1 ? 0 : ModifyNameExpand(); }

bool PlayerModel::ChangeAvatarOrAvatarFrame(int32_t avatarID, int32_t frameID)
{
    int32_t packed = avatarID << 16 | frameID;
    if (packed == PlayerData::AvatarAndAvatarBox()) return false;
    PlayerData::SetAvatarAndAvatarBox(packed);
    AnalyticsModel::UserDefineEvent(SelfEvent::Avatar_Modify, engine::Format("{0}", avatarID));
    return true;
}

void PlayerModel::ModifyAvatarUrl(const std::string& url)
{
    if (url.empty()) return Debug::LogException(std::invalid_argument("第三方头像链接为空，请检查"));
    PlayerData::SetAvatarUrl(url);
}

void PlayerModel::LoadGameDataFromServer(int32_t goldCeiling, int32_t stoneCeiling,
                                         const GameProto::Player_data& playerData,
                                         const GameProto::Essential_data& essentialData,
                                         const GameProto::AP_data& apData, uint32_t taskStar)
{
    PlayerData::InitializeServerData(goldCeiling, stoneCeiling, playerData, essentialData, apData, int32_t(taskStar));
}

void PlayerModel::LoadGameDataFromCache() { PlayerData::InitializeCacheData(LocalCache::LoadTable("user_data")); }

void PlayerModel::SaveUserData()
{
    engine::Database& store = LocalCache::Store();
    store.Run("DELETE FROM user_data");
    store.Run("INSERT INTO user_data VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
              PlayerData::UserName(), PlayerData::AvatarAndAvatarBox(), PlayerData::AvatarUrl(),
              PlayerData::CurrentExp(), PlayerData::Level(), PlayerData::VipScore(), PlayerData::VipLevel(),
              PlayerData::ChangeNameCount(), PlayerData::LeagueId(), PlayerData::CurrentAP(), PlayerData::CurrentGold(),
              PlayerData::GoldCeiling(), PlayerData::CurrentStone(), PlayerData::StoneCeiling(),
              PlayerData::CurrentGem(), PlayerData::TaskStar(), PlayerData::ApRecoverTimestamp());
}

int32_t PlayerModel::NeededExp()
{
    const auto& rows = TableDataMgr::GetAllRoleExpDatas();
    if (rows.empty() || PlayerData::Level() >= rows.back()->id) return 0;
    const RoleExpData* row = TableDataMgr::GetSingleRoleExpData(PlayerData::Level());
    return row ? row->exp : 0;
}

int32_t PlayerModel::MonsterLimit() { return ConstValueMgr::Constant(101); }
int32_t PlayerModel::PhysicalDiamond() { return ConstValueMgr::Constant(405); }
int32_t PlayerModel::ModifyNameExpand() { return ConstValueMgr::Constant(1301); }
int32_t PlayerModel::TotalTaskStar() { return ConstValueMgr::Constant(805); }
