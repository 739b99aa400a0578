#include "game/purse/ComUtil.h"

#include <network.pb.h>

#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/Currency.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

namespace {

PerGame<RoutineHandle> showing;  // the place of the latest new object

void AddLootBall(const std::vector<int32_t>& ids, const Giving& how)
{
    MapObjectGameData ball = TrophyBallMgr::GetNewTrophyBallData(ids);
    // An empty ball is not added to the map, so it is not reported either.
    if (how.tellsServer && !ball.object_list.empty()) {
        GameProto::Update_object_event event;
        event.set_type(GameProto::OBJECT_ACT_TYPE_ADD);
        *event.add_add_floating() = DataConvert::GetMapObjectData(ball);
        NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT, &event);
        auto what = how.isHaul ? GuideLog_MapObjectType::Plunder : GuideLog_MapObjectType::Merge;
        GuideLogUpLoad::GuideLogMapObjectEvent(what, engine::ToText(ball.id));
    }
    MapObject* made = TrophyBallMgr::BringHome(std::move(ball), how.place.value_or(TrophyBallMgr::ViewCenter()));
    // The fixed place may be out of view.
    if (how.isPaid || how.place == TrophyBallMgr::INIT_POS) ComUtil::ShowPlaceOf(made);
}

// Waits until the player has closed the panel that gave him the object.
Routine BringIntoView(const Node* object)
{
    co_await Until(CameraGestureMgr::IsFree);
    CameraGestureMgr::Instance()->BringIntoView(object->WorldPosition(), 0.2f);
}

// How much of a currency the player has. nullopt if the id is no currency, or the currency does not exist at the
// moment.
std::optional<int32_t> Held(int32_t id)
{
    std::optional<Currency> currency = Currency::Find(id);
    return currency && currency->held ? currency->held(id) : std::nullopt;
}

}  // namespace

bool DirectModificationDataID::Has(int32_t id) { return Currency::Find(id).has_value(); }

void ComUtil::AddPlayerData(const std::vector<CommonRewardData>& data, Giving how)
{
    std::vector<int32_t> objects;
    std::vector<ShowObjectData> shown = ShowObjectData::ConverFromCommonRewardData(data);
    for (const CommonRewardData& reward : data) {
        if (std::optional<Currency> currency = Currency::Find(reward.rewardID)) {
            if (!how.isPaid) Currency::TellIfNoRoom(reward.rewardID, reward.rewardCount);
            auto* give = how.isPaid ? &Currency::GiveBeyondCeiling : &ChangeDirectModificationData;
            give(reward.rewardID, reward.rewardCount);
            if (how.tellsServer && currency->report) currency->report(reward.rewardID, reward.rewardCount);
            continue;
        }
        if (reward.rewardCount < 1) Debug::LogError("添加战利品时发现添加物体数量为负值");
        objects.insert(objects.end(), reward.Pieces(), reward.rewardID);
    }
    if (!objects.empty()) AddLootBall(objects, how);
    if (!how.isShown) return;
    CommonObjectMgr::GetObjectCtrl()->ShowUI(shown, {}, GetObjectUICtrl::Rarity::Ignore, how.look);
}

void ComUtil::ShowPlaceOf(MapObject* object)
{
    if (!object) return;
    object->mapObjectSourcesType = MapObejctSourcesType::ShopBuy;
    object->animation.InitEffect();
    showing().Stop();  // otherwise the view jumps from one to the next when several lie far apart
    showing() = object->Run(BringIntoView(object->node));
}

void ComUtil::ChangeDirectModificationData(int32_t id, int32_t amount)
{
    std::optional<Currency> currency = Currency::Find(id);
    if (currency && currency->change) currency->change(id, amount);
}

int32_t ComUtil::GetDirectModificationDataCount(int32_t id) { return Held(id).value_or(0); }

bool ComUtil::JugeDirectModificationEnough(int32_t id, int32_t amount)
{
    std::optional<int32_t> held = Held(id);
    return held && *held >= amount;
}

bool ComUtil::JugeDirectModificationListEnough(const std::vector<CommonRewardData>& costs)
{
    return !costs.empty() && std::ranges::all_of(costs, [](const CommonRewardData& cost) {
        return !Held(cost.rewardID) || JugeDirectModificationEnough(cost.rewardID, cost.rewardCount);
    });
}

// ---- icons and prices

std::shared_ptr<const Sprite> ComUtil::GetSprite(int32_t id)
{
    std::optional<Currency> currency = Currency::Find(id);
    if (currency && currency->month) {
        return UISpriteAtlasMgr::LoadSprite(Format("{0}_{1:D2}", currency->icon, currency->month()));
    }
    bool hasIcon = currency && !currency->icon.empty();
    return hasIcon ? UISpriteAtlasMgr::LoadSprite(currency->icon) : UISpriteAtlasMgr::LoadSprite(id);
}

std::shared_ptr<const Sprite> ComUtil::GetSprite(std::string_view name)
{
    std::optional<int32_t> id = engine::text::ToInt(name);
    return id ? GetSprite(*id) : UISpriteAtlasMgr::LoadSprite(name);
}

const PriceLook PriceLook::GoldButton{"gold", ComUtil::Currency_Enough_Color, ComUtil::Currency_Insufficient_Color};
const PriceLook PriceLook::GreenButton{"green", ComUtil::Currency_Enough_Color, ComUtil::Currency_Insufficient_Color};
const PriceLook PriceLook::TintedButton{"number", ComUtil::Currency_Enough_Color, ComUtil::Currency_Insufficient_Color};
const PriceLook PriceLook::Raid{"gold", Color::Hex(0xF2F3F8), ComUtil::Currency_Insufficient_Color};
const PriceLook PriceLook::Shop{"number", Color::Hex(0xB3DD5A), Color::Hex(0xEA4583)};
const PriceLook PriceLook::VIPShop{"number", Color::Hex(0xB3D35A), Color::Hex(0xED4685)};
const PriceLook PriceLook::Market{"number", Color::Hex(0xB3DD5A), Color::Hex(0xED4671)};
const PriceLook PriceLook::Exchange{"blue", Color::Hex(0xFFCA28), Color::Hex(0xED4685)};

void PriceLook::Show(Label& price, bool canPay) const
{
    price.style = canPay ? style : "gold_short";
    price.SetColor(ColorFor(canPay));
}

void ComUtil::SetCurrencyCount(int32_t id, int32_t showCount, Label* price, const PriceLook& look)
{
    look.Show(*price, GetDirectModificationDataCount(id) >= showCount);
}

void ComUtil::ShowPrice(int32_t type, int32_t price, Label* label, const PriceLook& look)
{
    label->SetText(PriceText(type, price));
    SetCurrencyCount(type, price, label, look);
}

std::string ComUtil::PriceText(int32_t type, int32_t price)
{
    constexpr int32_t freeText = 21500002;
    return price > 0 ? Format("{0} {1}", GetCurrencyExpression(type), price) : L10NMgr::GetText(freeText);
}

std::string ComUtil::GetCurrencyExpression(int32_t type)
{
    std::optional<Currency> currency = Currency::Find(type);
    return currency && !currency->icon.empty() ? Format("<sprite name={0}>", GetSprite(type)->name) : "";
}

void ComUtil::ShowTimeText(Label* label, int64_t time)
{
    constexpr int32_t minute = 60, hour = 60 * minute, day = 24 * hour;
    constexpr int32_t justNowText = 28300002, minutesAgoText = 28300003, halfAnHourAgoText = 28300004;
    constexpr int32_t hoursAgoText = 28300005, daysAgoText = 28300006, overAMonthAgoText = 28300007;
    int64_t ago = TimerMgr::GetSeconds() - time;
    // The present text leaves the number out.
    if (ago / day > 30) return label->SetText(overAMonthAgoText, ago / day % 30);
    if (ago >= day) return label->SetText(daysAgoText, ago / day);
    if (ago >= hour) return label->SetText(hoursAgoText, ago / hour);
    if (ago < minute) return label->SetText(justNowText);
    if (ago / minute > 30) return label->SetText(halfAnHourAgoText);
    label->SetText(minutesAgoText, ago / minute);
}
