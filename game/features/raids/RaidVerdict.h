#pragma once
#include "engine/core/Event.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"

// A fight that is over: a raid, or a duel in the arena.
struct EndedFight {
    PlunderHistory entry;  // as which it will stand in the history
    int32_t stars = 0;
    std::vector<int32_t> collectedIds{};  // one for each piece
    bool isChallenge = false;
    bool isCutOff = false;  // the game ended before it did, or before its verdict: nobody sees its result
    bool counts = false;    // at the server, once that has settled it
};

// What the server makes of fights. It is asked until it answers, and settles each of them once, however the game ends.
class RaidVerdict {
public:
    static void Ask(EndedFight fight);
    static int32_t SelfTrophyMount();  // by how much the last one has changed the player's trophies

    static void TakeUp();  // at each login: what is over is settled, and what it has brought comes home
    static void GiveUp();  // the raid that was cut off is settled as it stands

    // Of a duel the player has paid for. One that ended with the game makes the next one free.
    static void BeginChallenge(const PlunderHistory& entry);
    static bool IsChallengePaid();

    static engine::Event<const EndedFight&>& Event_PlunderResult();
};
