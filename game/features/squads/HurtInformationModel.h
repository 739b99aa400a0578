#pragma once
#include <cstdint>
#include <vector>

class SquadFight;

// Who dealt how much in the last fight, kept after its fighters have gone.
class HurtInformationModel {
public:
    struct Entry {
        int32_t id = 0;  // of the dragon's kind
        int64_t hurtValue = 0;
    };

    static void GetHurtInformation(const SquadFight& fight);
    static const std::vector<Entry>& SelfList();
    static const std::vector<Entry>& EnemyList();
    static int64_t MaxValue();    // of both sides
    static int32_t MaxId();       // the player's best
    static bool HaveAllFallen();  // on both sides

    static bool CanShow();  // there was a fight worth telling of
    static void SetCanShow(bool can);
};
