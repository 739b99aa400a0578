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

// One player's entry in a ranking.
struct LeaderboardData {
    std::shared_ptr<const GameProto::Rank_info> info;
    int32_t actualRanking = 0;   // its place in the list
    int32_t displayRanking = 0;  // the rank that is shown: equal scores share one; -1: none
    int32_t rankingChange = 0;   // places gained since the last ranking; negative: lost

    int32_t UserID() const;
    bool IsMine() const;
};

// A player's rank in the previous ranking. In the raid ranking, the order of the list gives the rank, and rankIndex is
// the change of rank that was shown.
struct LastRankData {
    int32_t userID = 0;
    int32_t rankIndex = 0;
};

// The rankings of all players. They are requested at the login, once an hour, and from level 6 on whenever the main
// screen opens. By how much a player's rank has changed is worked out here, from the last ranks, which this device
// stores.
class LeaderboardModel {
public:
    using RANK_TYPE = GameProto::RANK_TYPE;
    using Entry = std::shared_ptr<LeaderboardData>;
    template <class T>
    using ByType = std::map<RANK_TYPE, T>;

    static constexpr int32_t MAX_PLAYER_COUNT = 100;

    static void InitDataFromServer();  // called at each login
    static void SaveRankData();

    static void RequestAllRankData();  // repeats itself every hour
    static void RequestRankData(RANK_TYPE type);
    // Stores the ranking of the raid arena from the reply to the arena's own request. Its ranks start at 0, and players
    // with equal scores have different ranks.
    static void GetRankChange(RANK_TYPE type, const GameProto::Rank_response& reply);

    static const std::vector<Entry>& RankDic(RANK_TYPE type);
    static Entry MyRankData(RANK_TYPE type);        // null before the server's first answer
    static int32_t GetCurrentRank(RANK_TYPE type);  // 0 before the server's first answer
    static bool InitFinish(RANK_TYPE type);         // the server has answered since the login; never true for raids
    static std::string GetCountDownTime();          // the time until the next request
    static inline engine::GameEvent<RANK_TYPE> Event_RefreshRank;
};
