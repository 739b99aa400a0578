#pragma once
#include <optional>

#include "engine/core/Dict.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// The state of a raid. It is stored as JSON with these field names.
struct AbnormalExit {
    int32_t starLevel = 0;                  // the stars won, once the fight is over
    int64_t startTime = 0;                  // seconds of the server's clock; 0 if the player only looked and went home
    int32_t enemyId = 0;                    // 0 when the raid is settled and only its haul is still to be given
    int32_t myTrophy = 0, enemyTrophy = 0;  // before the raid
    int32_t nextMount = 0;                  // how many opponents the player has paid to skip
};

// The raid under way as it is stored on this device, from the first look at the opponent until its haul has been given.
// When the game ends before the fight does, the player can give the raid up, which brings this haul and a defeat, or
// begin it anew, which drops the haul.
struct CutOffRaid {
    enum class End { None, Fought, GivenUp };

    AbnormalExit exit;
    std::optional<PlunderHistory> entry;    // the raid's history entry; nullopt while the player only looks around
    engine::Dict<int32_t, int32_t> haul{};  // how many of each item, by id, in the order of collection
    End end = End::None;                    // how the raid has ended, until the server has settled it
    bool IsOver() const { return end != End::None; }

    static const std::optional<CutOffRaid>& Kept();
    static void Load();

    // The steps of a raid. Each is stored at once, because the game may end at any time. Without a raid, all but Begin
    // do nothing.
    static void Begin(const AbnormalExit& state);
    static void Postpone();  // the player goes home after looking around, and meets the same opponent next time
    static void SetEntry(PlunderHistory entry);  // from now on the raid counts
    static void AddToHaul(int32_t id, int32_t count);
    static void SetFought(int32_t stars);
    static void SetGivenUp();
    static void Settle(engine::Dict<int32_t, int32_t> haul);  // forgets all but the haul
    static void AddTroplyEnterMainSence();  // gives the player the haul in a loot ball and forgets the raid
    static void Forget();

    static bool HasRoomForHaul();  // false with so many loot balls on the island that the haul would be lost
};
