#pragma once
#include <cstdint>
#include <set>
#include <string_view>

#include "engine/assets/Database.h"

namespace GameProto {
class Login_data;
class Novice_reward_request;
class Recive_check_reward_event;
class Response_get_check_activity;
}  // namespace GameProto

// What players get for coming back: a week of presents for newcomers, then a calendar of four weeks that begins again
// and again. Each thing taken is a line in the database, so none is given twice.
class CheckIns {
public:
    explicit CheckIns(engine::Database& database);

    void Tell(GameProto::Response_get_check_activity& answer, uint32_t user, int64_t now);  // seconds

    // Whether this kind of message takes something. What is not due is not given; false from Apply when the message
    // cannot be read.
    static bool Concerns(int32_t cmd);
    bool Apply(GameProto::Login_data& game, uint32_t user, int32_t cmd, std::string_view report, int64_t now);

private:
    enum Taken { Begun, Newcomers, OnTime, Late, Stage };
    using Numbers = std::set<int64_t>;

    int64_t DaysHere(uint32_t user, int64_t now);
    Numbers Find(uint32_t user, Taken kind, int64_t from, int64_t count);
    bool Take(uint32_t user, Taken kind, int64_t number);  // false when it is gone

    void CheckIn(GameProto::Login_data& game, uint32_t user, const GameProto::Recive_check_reward_event& event,
                 int64_t now);
    void Welcome(GameProto::Login_data& game, uint32_t user, const GameProto::Novice_reward_request& event);

    engine::Database& database;
};
