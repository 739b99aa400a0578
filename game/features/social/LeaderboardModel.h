#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Rank_info;
class Rank_response;
enum RANK_TYPE : int;
}  // namespace GameProto

// One line of a ranking.
struct LeaderboardData {
    std::shared_ptr<const GameProto::Rank_info> info;
    int32_t actualRanking = 0;   // its place in the list
    int32_t displayRanking = 0;  // as players read it: equal scores share a rank; -1: none
    int32_t rankingChange = 0;   // against the last time, upwards

    int32_t UserID() const;
    bool IsMine() const;
};

// A rank as it was the last time. Of raids it is the change, and the order of the list says the places.
struct LastRankData {
    int32_t userID = 0;
    int32_t rankIndex = 0;
    int32_t change = 0;  // by which he came there, as long as the game runs
};

// The rankings of all players, as the server sends them once an hour and whenever the player looks at them. Which way
// somebody has moved is worked out here, from the ranks that this device has kept.
class LeaderboardModel {
public:
    using RANK_TYPE = GameProto::RANK_TYPE;
    using Entry = std::shared_ptr<LeaderboardData>;
    template <class T>
    using ByType = std::map<RANK_TYPE, T>;

    static constexpr int32_t MAX_PLAYER_COUNT = 100;

    static void InitDataFromServer();  // with each login
    static void SaveRankData();

    static void RequestAllRankData();  // and again each hour from when this device first asked
    static void RequestRankData(RANK_TYPE type);
    // The raid arena's ranking, which counts places from 0 and shares none.
    static void GetRankChange(RANK_TYPE type, const GameProto::Rank_response& reply);

    static const std::vector<Entry>& RankDic(RANK_TYPE type);
    static Entry MyRankData(RANK_TYPE type);        // null before the first answer
    static int32_t GetCurrentRank(RANK_TYPE type);  // 0 before it
    static bool InitFinish(RANK_TYPE type);         // an answer has come since the login
    static std::string GetCountDownTime();          // to the next request
    static engine::Event<RANK_TYPE>& Event_RefreshRank();
};
