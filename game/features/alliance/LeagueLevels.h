#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Event.h"

namespace GameProto {
class Alliance_black_tech;
}  // namespace GameProto
struct AllianceScienceData;

// How far the player's alliance has come: its two technologies, which make all members' dragons stronger, and what its
// level lets it do. Without an alliance the technologies are at level 0.
class LeagueLevels {
public:
    static int32_t HPLevel();
    static int32_t AttackLevel();
    static int32_t TechnologyLevel(int32_t type);  // by Black_tech_type
    static int32_t HPDonateCount();                // towards the next level
    static int32_t AttackDonateCount();

    // By Black_tech_type; null or 0 for what is neither, or has no such level.
    static const AllianceScienceData* GetTechnologyTableData(int32_t type, int32_t level);
    static int32_t GetTechnologyAddOn(int32_t type, int32_t level);
    static int32_t GetOwnerTechnologyAddon(int32_t type);
    static int32_t GetOtherTechnologyAddon(int32_t type, int32_t level) { return GetTechnologyAddOn(type, level); }

    // Pays one of the two amounts that the technology's row offers, and calls donated with the level before it once the
    // server has booked the gift. A player who cannot pay is told so.
    static void Donate(int32_t type, size_t offer, std::function<void(int32_t levelBefore)> donated);

    // Of the alliance's level.
    static int32_t MaxMember();
    static int32_t MaxMember(int32_t level);  // of any alliance's
    static int32_t MaxTechnologyLevel();
    static bool IsHighestLevel();
    static int32_t MaxBossLevel();

    // The boss levels that came with the last level: by which one a boss comes, whether it is one of the new, and the
    // place of the last one before them.
    static int32_t GetUnlockLevel(int32_t bossLevel);
    static bool GetPlayAnimation(int32_t bossLevel);
    static int32_t GetMoveIndex();

    // The server wants the new level to be shown, until the list of bosses has done so.
    static bool DisplayLevelUp();
    static void SetDisplayLevelUp(bool value);

protected:
    static void InitializeTechnologyData(const GameProto::Alliance_black_tech& record);
    static void ResetTechnology();
};
