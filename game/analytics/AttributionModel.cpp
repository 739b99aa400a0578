#include "game/analytics/AttributionModel.h"

#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Settings.h"
#include "engine/core/Format.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/ReportedEvents.h"
#include "game/core/PlayerData.h"
#include "game/native/ZendraGameCallNative.h"

using engine::Format;
using engine::Settings;

namespace {

// The name that the attribution service uses for an event. The settings list these names in the order of
// AttributionEvent.
const std::string& TokenOf(AttributionEvent event)
{
    static const auto tokens = engine::FromJson<std::vector<std::string>>(
        engine::Resources::Load<engine::TextAsset>("config/attribution")->text);
    return tokens.at(size_t(event));
}

}  // namespace

void AttributionModel::SendAttributionEventNoRepeat(AttributionEvent event)
{
    if (CheckEventRecorded(event)) return;
    SendAttributionEventRepeat(event);
    Settings::Set(TokenOf(event), 1);
    Settings::Save();
}

void AttributionModel::SendAttributionEventRepeat(AttributionEvent event)
{
    ReportedEvents::Add({ReportTo::Attribution, TokenOf(event), {}});
}

void AttributionModel::SendPurchase(AttributionEvent event, float yuan)
{
    ReportedEvents::Add(
        {ReportTo::Attribution, TokenOf(event), {{"revenue", Format("{0}", yuan)}, {"currency", "CNY"}}});
}

bool AttributionModel::CheckEventRecorded(AttributionEvent event) { return Settings::GetInt(TokenOf(event)) != 0; }

void AttributionModel::AttributionPlayerLevelUpEventSend(int32_t level)
{
    if (level == 3) AnalyticsModel::UserDefineEvent(SelfEvent::Player_Level_Up_3);
    if (level == 6) AnalyticsModel::UserDefineEvent(SelfEvent::Player_Level_Up_6);
    if (level >= 2 && level <= 30) {
        SendAttributionEventRepeat(AttributionEvent(int32_t(AttributionEvent::Level2Reached) + level - 2));
        ZendraGameCallNative::EventTouTiaoCustomizeEvent(Format("level_{0}", level), "diamond",
                                                         Format("{0}", PlayerData::CurrentGem()));
    }
    ZendraGameCallNative::EventUserLevelUpgrade(level);
}
