#include "game/analytics/AnalyticsModel.h"

#include <game_data.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "game/analytics/AttributionModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/analytics/ReportedEvents.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/PlayerData.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/proto/Codec.h"

using engine::Format;

namespace {

struct State : engine::Owner {
    std::optional<AnalyticsModel::Account> myAccount;
};
engine::PerGame<State> S;

void Send(std::string_view event, std::string_view key, std::string_view value)
{
    ReportedEvent report{ReportTo::Analytics, std::string(event), {}};
    if (!key.empty()) report.values.emplace_back(key, value);
    ReportedEvents::Add(std::move(report));
}

void SendTreasureChest(SelfEvent event, int32_t type, int32_t id)
{
    static constexpr int32_t paid[] = {720, 721, 722, 723, 724, 408, 409, 733};
    if (std::ranges::find(paid, type) == std::end(paid)) return;
    AnalyticsModel::UserDefineEvent(event, Format("宝箱类型：{0}宝箱ID：{1}", type, id));
}

}  // namespace

const std::optional<AnalyticsModel::Account>& AnalyticsModel::MyAccount() { return S().myAccount; }

// ---- the account

void AnalyticsModel::AnalyticsInit()
{
    Debug::LogFormat("Analytics start, key {0}, channel {1}", GameConfig::Get().AnalyticsAppKey,
                     Codec::ShortName(ZendraGameCallNative::GetChannelID()));
    S().myAccount = Account{.device = engine::Device::Get().id};
    Debug::Log("Analytics started");
    PlayerData::Event_UserNameChange().Add(&S(), [](const std::string& name) {
        if (!name.empty()) UserDefineEvent(SelfEvent::MODIFY_NAME);  // empty until a new player has a name
    });
    PlayerData::Event_VIPLevelChange().Add(&S(), [](int32_t level) { UserDefineEvent(SelfEvent::VIP_LEVEL, level); });
    PlayerData::Event_LevelChanged().Add(&S(), [](int32_t level) {
        AttributionModel::AttributionPlayerLevelUpEventSend(level);
        GuideLogUpLoad::SaveFile();
        RecordUserLevel(level);
    });
}

void AnalyticsModel::RecordLoadCount(GameProto::Platform_type type)
{
    auto& account = S().myAccount;
    if (!account) return;
    if (!PlayerData::UserName().empty()) account->name = PlayerData::UserName();
    account->type = ConverGameAccountTypeToAnalytics(type);
}

void AnalyticsModel::RecordUserLevel(int32_t level)
{
    if (S().myAccount) S().myAccount->level = level;
}

int32_t AnalyticsModel::ConverGameAccountTypeToAnalytics(GameProto::Platform_type type)
{
    using namespace GameProto;
    switch (type) {
        case PLATFORM_TYPE_GUEST_ANDRIOD:
            return 11;
        case PLATFORM_TYPE_GUEST_PAD:
            return 12;
        case PLATFORM_TYPE_GUEST_IPHONE:
            return 13;
        case PLATFORM_TYPE_GUEST_IPAD:
            return 14;
        case PLATFORM_TYPE_FACEBOOK:
            return 15;
        case PLATFORM_TYPE_TWITTER:
            return 16;
        case PLATFORM_TYPE_WECHAT:
            return 6;
        case PLATFORM_TYPE_WEIBO:
            return 2;
        case PLATFORM_TYPE_QQ:
            return 3;
        default:
            return 1;
    }
}

// ---- events

void AnalyticsModel::UserDefineEvent(SelfEvent event, std::string_view info)
{
    Send(NameOf(event), NameOf(event), info);
}

void AnalyticsModel::UserDefineEvent(SelfEvent event, int64_t number)
{
    UserDefineEvent(event, engine::ToText(number));
}

void AnalyticsModel::UserErrorEvent(SelfEvent event, std::string_view info)
{
    UserDefineEvent(event, info);
    GuideLogUpLoad::ErrorLogGuideEvent(std::string(info));
}

void AnalyticsModel::UserRightEvent(SelfEvent event, std::string_view key, std::string_view value)
{
    Send(NameOf(event), key, value);
}

void AnalyticsModel::UserRightEvent(std::string_view event, std::string_view key, std::string_view value)
{
    Send(event, key, value);
}

void AnalyticsModel::DownLoadEvent(std::string_view name, std::string_view info) { Send("DownLoadEvent", name, info); }

void AnalyticsModel::StatisticalGuidance(int32_t guideId)
{
    std::string name = Format("Trigger_Guide_ID_{0}", guideId);
    Send(name, name, "");
}

void AnalyticsModel::OutPutPayTreasureChest(int32_t type, int32_t id)
{
    SendTreasureChest(SelfEvent::PURCHASE_CHEST_PRODUCE, type, id);
}

void AnalyticsModel::BuyPayTreasureChest(int32_t type, int32_t id)
{
    SendTreasureChest(SelfEvent::PURCHASE_CHEST_BUY, type, id);
}

// Reports the difference in trophies as a range. The event's name ends in the range's upper bound, or in 0 for a
// difference above all bounds.
void AnalyticsModel::PlunderMatchCupRecording(int32_t self, int32_t enemy)
{
    static constexpr int32_t CupRecord[] = {-2500, -2000, -1500, -1000, -500, -250, -100,
                                            100,   250,   500,   1000,  1500, 2000, 2500};
    const std::string& name = NameOf(SelfEvent::PLUNDER_MATCH_CUP_RECORDING);
    int32_t difference = self - enemy;
    const int32_t* bound = std::ranges::lower_bound(CupRecord, difference);
    Send(Format("{0}{1}", name, bound == std::end(CupRecord) ? 0 : *bound), name,
         Format("Difference:{0}     self cup:{1}  enemyMount cup:{2}", difference, self, enemy));
}

void AnalyticsModel::OnChargeRequest(std::string_view orderId, std::string_view type, double realMoney,
                                     int32_t virtualMoney, std::string_view paymentType)
{
    ReportedEvents::Add({ReportTo::Analytics,
                         "OnChargeRequest",
                         {{"orderId", std::string(orderId)},
                          {"type", std::string(type)},
                          {"realMoney", engine::ToText(realMoney)},
                          {"currency", ""},
                          {"virtualMoney", engine::ToText(virtualMoney)},
                          {"paymentType", std::string(paymentType)}}});
}

void AnalyticsModel::OnChargeSuccess(std::string_view orderId) { Send("OnChargeSuccess", "orderId", orderId); }
