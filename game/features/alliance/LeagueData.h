#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/features/alliance/PlayerBaseData.h"
#include "game/tables/L10NMgr.h"

namespace engine {
struct Sprite;
}

namespace GameProto {
class Alliance_base_data;
class Alliance_user_data;
enum Condition_type : int;
}  // namespace GameProto

// What every player may know about an alliance. The forms for founding and editing one also keep what the player has
// entered in such a record.
struct LeagueBaseData {
    LeagueBaseData();  // an empty draft in the player's language
    explicit LeagueBaseData(const GameProto::Alliance_base_data& record);

    static std::string NameOf(LanguageTypeEnum language);  // the language's name in the server's records of alliances
    static GameProto::Alliance_base_data ConverClientDataToServer(const LeagueBaseData& data);

    int32_t id = 0;
    int32_t level = 0;
    int32_t leaderID = 0;
    int32_t memberCount = 0;
    GameProto::Condition_type conditionType{};
    int32_t conditionValue = 0;  // trophies that an applicant needs
    int32_t icon = 0;
    std::string leagueName;
    LanguageTypeEnum language;
    std::string announcement;
    bool needApply = false;  // the leader decides about each player who wants to join
};

// A member of an alliance, or a player who has applied to one.
struct LeaguePlayerData : PlayerBaseData {
    explicit LeaguePlayerData(const GameProto::Alliance_user_data& record);
    LeaguePlayerData(const GameProto::Alliance_user_data& record, const LeagueBaseData& league);

    bool IsLeader() const { return userID == leaderID; }

    int32_t leagueIcon = 0;
    int32_t leaderID = 0;
    int32_t donateValue = 0;
};

// A badge that an alliance can choose.
struct LeagueIconItemData {
    int32_t index = 0;
    std::shared_ptr<const engine::Sprite> sprite;
    bool isSelected = false;
};

// A condition for joining that an alliance can choose.
struct LeagueConditionItemData {
    GameProto::Condition_type conditionType{};
    int32_t conditionValue = 0;
    std::string describe;
    bool isSelected = false;
};
