#pragma once
#include <optional>

#include "engine/core/Dict.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// Stored by these names.
struct AbnormalExit {
    int32_t starLevel = 0;                  // once it is over
    int32_t startTime = 0;                  // seconds of the server's clock; 0 once the player has looked and gone home
    int32_t enemyId = 0;                    // 0 once it is settled and only the haul is left
    int32_t myTrophy = 0, enemyTrophy = 0;  // before it
    int32_t nextMount = 0;                  // how many opponents were passed over for a price
    bool isOver = false;                    // and the server has still to settle it
};

// The raid under way as this device remembers it, so that whoever is cut off neither loses nor escapes it. There is one
// at most, kept from the first look at the opponent until its haul has come home.
struct CutOffRaid {
    AbnormalExit exit;
    std::optional<PlunderHistory> entry;    // as a defeat; there is none while the player only looks around
    engine::Dict<int32_t, int32_t> haul{};  // the items by their ids, in the order of their coming

    static std::optional<CutOffRaid>& Kept();
    static void Load();
    static void Save();                     // after each change, for the game may end without a warning
    static void AddTroplyEnterMainSence();  // home with its haul
};
