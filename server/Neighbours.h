#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace GameProto {
class Monster_data;
class Player_data;
}  // namespace GameProto

// Another player of this server, whom nobody plays: he stands in rankings, defends his island and is a member of his
// alliance. Real players have numbers below his.
struct Neighbour {
    uint32_t id = 0;
    std::string name;
    int32_t avatar = 0, frame = 0, level = 0;
    int32_t trophies = 0;
    int32_t alliance = 0;          // 0: none
    std::vector<int32_t> dragons;  // his line-up, by their kinds
    int32_t handbookBonus = 0;     // in 1/100000
    std::string map;               // his island, when raiders are sent there
    std::vector<int32_t> online;   // the hour of his daily visit, and how many it lasts
    double attacks = 0;            // on his alliance's bosses, and
    double donations = 0;          // for its technology, in a day

    GameProto::Player_data Shown() const;  // as others see him
    GameProto::Monster_data Dragon(size_t place) const;
    bool IsOnline(int64_t now) const;  // seconds since 1970
};

// How the server plays with its players.
struct Season {
    int32_t days = 7, closedHours = 12;  // of the arena
    int32_t freeRaidsADay = 0;
    int32_t opponentsNotAgain = 0;  // so many others come before the same one again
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
    static const Season& TheSeason();
};
