#include "game/features/alliance/LeagueData.h"

#include <game_data.pb.h>

using namespace GameProto;

static LanguageTypeEnum LanguageOf(const std::string& name)
{
    auto known = EnumNamesOf(LanguageTypeEnum()).Find(name);
    return known ? LanguageTypeEnum(*known) : L10NMgr::GetGameLanguageType();
}

LeagueBaseData::LeagueBaseData() : language(L10NMgr::GetGameLanguageType()) {}

std::string LeagueBaseData::NameOf(LanguageTypeEnum language)
{
    const std::string* name = EnumNamesOf(language).Find(int64_t(language));
    return name ? *name : "";
}

LeagueBaseData::LeagueBaseData(const Alliance_base_data& record)
    : id(int32_t(record.alliance_id())),
      level(int32_t(record.level())),
      leaderID(int32_t(record.leader_id())),
      memberCount(int32_t(record.member_count())),
      conditionType(record.condition().type()),
      conditionValue(int32_t(record.condition().value())),
      icon(int32_t(record.alliance_icon())),
      leagueName(record.alliance_name()),
      language(LanguageOf(record.language())),
      announcement(record.notice()),
      needApply(record.need_apply())
{
}

Alliance_base_data LeagueBaseData::ConverClientDataToServer(const LeagueBaseData& data)
{
    Alliance_base_data record;
    record.set_alliance_name(data.leagueName);
    record.set_language(NameOf(data.language));
    record.set_alliance_icon(uint32_t(data.icon));
    record.mutable_condition()->set_type(data.conditionType);
    record.mutable_condition()->set_value(uint32_t(data.conditionValue));
    record.set_need_apply(data.needApply);
    record.set_notice(data.announcement);
    return record;
}

LeaguePlayerData::LeaguePlayerData(const Alliance_user_data& record)
    : PlayerBaseData(int32_t(record.user_id()), record.has_player() ? &record.player() : nullptr,
                     record.has_essential() ? &record.essential() : nullptr)
{
    for (const Donate_data& gift : record.donate_list().list()) donateValue += int32_t(gift.count());
}

LeaguePlayerData::LeaguePlayerData(const Alliance_user_data& record, const LeagueBaseData& league)
    : LeaguePlayerData(record)
{
    leagueIcon = league.icon;
    leaderID = league.leaderID;
}
