#pragma once
#include <cstdint>
#include <vector>

class SquadFight;

// How much damage each dragon has done in the last fight. Kept after the fighters have been returned to their pools.
class HurtInformationModel {
public:
    struct Entry {
        int32_t id = 0;  // of the dragon's kind
        int64_t hurtValue = 0;
    };

    static void GetHurtInformation(const SquadFight& fight);  // replaces both lists
    static const std::vector<Entry>& SelfList();
    static const std::vector<Entry>& EnemyList();
    static int64_t MaxValue();  // the most that one dragon has done, on either side
    static int32_t MaxId();     // the kind of the player's best dragon

    static bool CanShow();  // the last raid or duel came to a fight, so there is something to report
    static void SetCanShow(bool can);
};
