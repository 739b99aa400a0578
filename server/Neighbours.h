#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace GameProto {
class Monster_data;
class Player_data;
}  // namespace GameProto

// A simulated player of this server, who appears in rankings, defends an island and is a member of an alliance. Real
// players have lower ids. All of them stand in assets/server/players.json.
struct Neighbour {
    uint32_t id = 0;
    std::string name;
    int32_t avatar = 0, frame = 0, level = 0;
    int32_t trophies = 0;          // on average
    int32_t alliance = 0;          // at first; 0: none
    std::vector<int32_t> dragons;  // ids of the dragons in the line-up
    int32_t handbookBonus = 0;     // in 1/100000
    std::string map;               // the island's map; empty for neighbours whom no search for opponents finds
    std::vector<int32_t> online;   // the hour (UTC) at which the daily visit begins, and its length in hours
    double attacks = 0;            // attacks a day on the alliance's bosses
    double donations = 0;          // donations a day for the alliance's technology

    GameProto::Player_data Shown() const;  // as other players see the neighbour
    GameProto::Monster_data Dragon(size_t place) const;
    bool IsOnline(int64_t now) const;       // seconds since 1970
    int32_t TrophiesAt(int64_t now) const;  // up to a tenth more or less, by the week
};

// The server's rules for raids, the arena and bosses, from assets/server/season.json.
struct ServerRules {
    int32_t days = 7, closedHours = 12;  // of the arena
    int32_t freeRaidsADay = 0;
    int32_t opponentsNotAgain = 0;  // how many others a newcomer meets before the same opponent comes again
    int32_t shieldHoursAfterADefeat = 0;
    int32_t raidsOnThePlayerADay = 0, onlyWhenAwayHours = 0;
    int32_t bossHours = 0;
    std::string tutorialMap;
    std::vector<int32_t> tutorialDragons;
};

class Neighbours {
public:
    static const std::vector<Neighbour>& All();
    static const Neighbour* Find(uint32_t id);
    static const ServerRules& GetServerRules();
};
