#include "game/purse/Currency.h"

#include <network.pb.h>

#include "engine/core/Event.h"
#include "engine/core/Format.h"
#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/FirstLevelTip.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using ID = DirectModificationDataID;

namespace {

using Amount = std::optional<int32_t>;
using Changed = std::function<void(bool isGain)>;
using engine::GameEvent, engine::Owner;

constexpr int32_t noRoomForGoldText = 22900005, noRoomForStoneText = 22900006, notEnoughStoneText = 24400004,
                  notEnoughGemsText = 24200001;

// Turns a getter such as PlayerData::CurrentGold into a function for Currency::held.
template <int32_t (*count)()>
Amount Count(int32_t)
{
    return count();
}

// For currencies that PlayerData keeps.
void Change(int32_t id, int32_t amount) { PlayerModel::ChangePlayerData(PlayerDataType(id), amount); }
void Report(int32_t id, int32_t amount)
{
    PlayerModel::Request_UpdatePlayerData(id, GameProto::ECMT_BUY_LEVEL_TIME, amount);
}

// The event `amount` must pass the difference, which is negative for a loss. If it passed the new value, the bar would
// take every change for a gain.
template <GameEvent<int32_t>& amount>
void Watch(int32_t, const Owner* listener, Changed changed)
{
    amount().Add(listener, [changed = std::move(changed)](int32_t difference) { changed(difference >= 0); });
}

template <GameEvent<int32_t>& amount, GameEvent<int32_t>& ceiling>
void Watch(int32_t id, const Owner* listener, Changed changed)
{
    Watch<amount>(id, listener, changed);
    ceiling().Add(listener, [changed = std::move(changed)](int32_t) { changed(false); });
}

void WatchBackpack(int32_t id, const Owner* listener, Changed changed)
{
    BackpackModel::Event_LoadGameDataOver().Add(listener, [changed] { changed(false); });
    BackpackModel::Event_OneBackpackItemChanged().Add(listener, [id, changed](int32_t item, int32_t difference) {
        if (item == id) changed(difference >= 0);
    });
}

void DropIntoBackpack(int32_t id, int32_t amount, const MapObject& from)
{
    BackpackModel::BackPackArticleAdd(id, amount, MapMgr::GetWorldPosByPointCenter(from.StaticPos()), from.Id());
}

Currency InBackpack(int32_t id, std::string icon)
{
    return {.id = id,
            .icon = std::move(icon),
            .held = [](int32_t item) -> Amount { return BackpackModel::GetCount(item); },
            .change = BackpackModel::ChangeCount,
            .report = BackpackModel::RequestServerUpdate,
            .drop = DropIntoBackpack,
            .isInBackpack = true,
            .watch = WatchBackpack,
            .sound = SoundMgr::PlayGetResource};
}

const Currency currencies[] = {
    {.id = ID::Gold,
     .icon = "icon_coin",
     .held = Count<PlayerData::CurrentGold>,
     .change = Change,
     .report = Report,
     .ceiling = PlayerData::GoldCeiling,
     .noRoomText = noRoomForGoldText,
     .spilledObject = MapObjectIds::OBJECT_ID_SPILLING_COIN,
     .notEnoughText = Words::NotEnoughGold,
     .watch = Watch<PlayerData::Event_GoldChange, PlayerData::Event_GoldCeilingChanged>,
     .sound = SoundMgr::PlayGetResource},
    {.id = ID::Stone,
     .icon = "icon_stone",
     .held = Count<PlayerData::CurrentStone>,
     .change = Change,
     .report = Report,
     .ceiling = PlayerData::StoneCeiling,
     .noRoomText = noRoomForStoneText,
     .spilledObject = MapObjectIds::OBJECT_ID_SPILLING_STONE,
     .gainColor = FirstLevelTip::OreStone_MapTip_Color,
     .notEnoughText = notEnoughStoneText,
     .watch = Watch<PlayerData::Event_StoneChange, PlayerData::Event_StoneCeilingChanged>,
     .sound = SoundMgr::PlayGetResource},
    {.id = ID::Gem,
     .icon = "icon_diamond",
     .held = Count<PlayerData::CurrentGem>,
     .change = Change,
     .report = Report,
     .gainColor = FirstLevelTip::Diamond_MapTip_Color,
     .notEnoughText = notEnoughGemsText,
     .watch = Watch<PlayerData::Event_DiamondChange>,
     .sound = SoundMgr::PlayGetCrystal},
    {.id = ID::Exp, .held = Count<PlayerData::CurrentExp>, .change = Change, .report = Report},
    {.id = ID::Trophy,
     .icon = "icon_trophy",
     .held = Count<PlayerData::TrophyCount>,
     .change = Change,
     .report = Report},
    {.id = ID::VIPExp, .icon = "add_vip_exp", .held = Count<PlayerData::VipScore>, .change = Change, .report = Report},
    {.id = ID::BigSceneActivityScore},  // kept nowhere; without this row the backpack would keep this score
    {.id = ID::ExchangeActivityScore, .icon = "special_item_icon_12"},
    InBackpack(ID::UnionCurrency, "League_Currency"),
    {.id = ID::QitianleActivePoint, .icon = "qitianle_icon_active_samll"},
};

std::map<int32_t, Currency>& KeptByFeatures()
{
    static std::map<int32_t, Currency> all;
    return all;
}

}  // namespace

Currency::Kept::Kept(Currency currency) { KeptByFeatures()[currency.id] = std::move(currency); }

std::optional<Currency> Currency::Find(int32_t id)
{
    const Currency* found = std::ranges::find(currencies, id, &Currency::id);
    if (found != std::end(currencies)) return *found;
    if (auto kept = KeptByFeatures().find(id); kept != KeptByFeatures().end()) return kept->second;
    if (!TableDataMgr::GetSingleVariableData(id)) return {};
    return InBackpack(id, engine::Format("special_item_icon_{0}", id));
}

void Currency::TellIfNoRoom(int32_t id, int32_t gain)
{
    std::optional<Currency> currency = Find(id);
    if (!currency || !currency->ceiling) return;
    int32_t room = std::max(currency->ceiling() - *currency->held(id), 0);
    if (gain > room) AnimMgr::PlayThirdLevelTip(currency->noRoomText);
}

void Currency::GiveBeyondCeiling(int32_t id, int32_t amount)
{
    if (id == ID::Gold || id == ID::Stone) PlayerModel::Event_CurrencyChange().RaiseToAll(PlayerDataType(id), amount);
    if (id == ID::Gold) return PlayerData::SetCurrentGold(PlayerData::CurrentGold() + amount);
    if (id == ID::Stone) return PlayerData::SetCurrentStone(PlayerData::CurrentStone() + amount);
    ComUtil::ChangeDirectModificationData(id, amount);
}
