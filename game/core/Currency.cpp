#include "game/core/Currency.h"

#include <algorithm>
#include <iterator>

#include "game/core/ActiveBars.h"
#include "game/core/ComUtil.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/shop/BackpackModel.h"
#include "game/screen/GemBar.h"
#include "game/screen/GoldBar.h"
#include "game/screen/ScoreAndExpBar.h"
#include "game/screen/StoneBar.h"

using ID = DirectModificationDataID;

namespace {

using Amount = std::optional<int32_t>;

// Of those that the player's own record keeps.
template <int32_t id>
void Change(int32_t amount)
{
    PlayerModel::ChangePlayerData(PlayerDataType(id), amount);
}

template <int32_t id>
Amount InBackpack()
{
    return BackpackModel::GetCount(id);
}

template <int32_t id>
void ChangeBackpack(int32_t amount)
{
    BackpackModel::ChangeCount(id, amount);
}

const Currency currencies[] = {
    {.id = ID::Gold,
     .icon = "icon_coin",
     .held = []() -> Amount { return PlayerData::CurrentGold(); },
     .change = Change<ID::Gold>,
     .inText = ComUtil::Expression_Gold,
     .missing = 24400001,
     .counter = []() -> Counter* { return ActiveBars::ActiveGoldBar(); }},
    {.id = ID::Stone,
     .icon = "icon_stone",
     .held = []() -> Amount { return PlayerData::CurrentStone(); },
     .change = Change<ID::Stone>,
     .inText = ComUtil::Expression_Stone,
     .missing = 24400004,
     .counter = []() -> Counter* { return ActiveBars::ActiveStoneBar(); }},
    {.id = ID::Gem,
     .icon = "icon_diamond",
     .held = []() -> Amount { return PlayerData::CurrentGem(); },
     .change = Change<ID::Gem>,
     .inText = ComUtil::Expression_Gem,
     .missing = 24200001,
     .counter = []() -> Counter* { return ActiveBars::ActiveGemBar(); }},
    {.id = ID::Exp,
     .held = []() -> Amount { return PlayerData::CurrentExp(); },
     .change = Change<ID::Exp>,
     .counter = []() -> Counter* { return ActiveBars::ActiveScoreAndExpBar(); }},
    {.id = ID::Trophy,
     .icon = "icon_trophy",
     .held = []() -> Amount { return PlayerData::TrophyCount(); },
     .change = Change<ID::Trophy>},
    {.id = ID::VIPExp,
     .icon = "add_vip_exp",
     .held = []() -> Amount { return PlayerData::VipScore(); },
     .change = Change<ID::VIPExp>},
    {.id = ID::ActivityScore,
     .held = []() -> Amount { return MajorFestivalsModel::Integral(); },
     .change = MajorFestivalsModel::AddEventScore},
    {.id = ID::ActivityTicket,
     .icon = "4_01",  // each month has its own
     .held = []() -> Amount {
         if (!MajorFestivalsModel::IsActivityOpen()) return {};
         return MajorFestivalsLotteryModel::TicketMount();
     },
     .change = MajorFestivalsLotteryModel::AddTickets},
    {.id = ID::EvolutionaryMaterial,
     .icon = "special_item_icon_9",
     .held = InBackpack<ID::EvolutionaryMaterial>,
     .change = ChangeBackpack<ID::EvolutionaryMaterial>,
     .isInBackpack = true},
    {.id = ID::Chip,
     .icon = "special_item_icon_10",
     .held = InBackpack<ID::Chip>,
     .change = ChangeBackpack<ID::Chip>,
     .isInBackpack = true},
    {.id = ID::BigSceneActivityScore},
    {.id = ID::ExchangeActivityScore, .icon = "special_item_icon_12"},
    {.id = ID::UnionCurrency,
     .icon = "League_Currency",
     .held = InBackpack<ID::UnionCurrency>,
     .change = ChangeBackpack<ID::UnionCurrency>,
     .isInBackpack = true,
     .inText = "<sprite name=League_Currency>"},
    {.id = ID::QitianleActivePoint, .icon = "qitianle_icon_active_samll"},
};

}  // namespace

const Currency* Currency::Find(int32_t id)
{
    const Currency* found = std::ranges::find(currencies, id, &Currency::id);
    return found == std::end(currencies) ? nullptr : found;
}

void Currency::GivePaid(int32_t id, int32_t amount)
{
    if (id == ID::Gold) return PlayerData::SetCurrentGold(PlayerData::CurrentGold() + amount);
    if (id == ID::Stone) return PlayerData::SetCurrentStone(PlayerData::CurrentStone() + amount);
    const Currency* currency = Find(id);
    if (currency && currency->change) currency->change(amount);
}

Counter* Currency::CounterOf(int32_t id)
{
    const Currency* currency = Find(id);
    return currency && currency->counter ? currency->counter() : nullptr;
}
