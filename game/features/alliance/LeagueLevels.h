#pragma once
#include <cstdint>
#include <functional>

namespace GameProto {
class Alliance_black_tech;
}  // namespace GameProto
struct AllianceScienceData;

// What the player's alliance has reached: the levels of its two technologies, which make the dragons of all members
// stronger, and the limits that come with the alliance's own level. Without an alliance both are at level 0.
class LeagueLevels {
public:
    static int32_t HPLevel();
    static int32_t AttackLevel();
    static int32_t HPDonateCount();  // what members have donated towards the next level
    static int32_t AttackDonateCount();

    // These take the technology as a Black_tech_type. They return null or 0 when it has no such level.
    static int32_t TechnologyLevel(int32_t type);
    static const AllianceScienceData* GetTechnologyTableData(int32_t type, int32_t level);
    static int32_t GetTechnologyAddOn(int32_t type, int32_t level);
    static int32_t GetOwnerTechnologyAddon(int32_t type);
    static int32_t GetOtherTechnologyAddon(int32_t type, int32_t level) { return GetTechnologyAddOn(type, level); }

    // Donates to a technology. `offer` is the index of the amount in the technology's table row: 0 or 1. Once the
    // server has accepted the donation, `donated` is called with the level that the technology had before. A player who
    // cannot pay is told so.
    static void DonateCurrencyForTechnology(int32_t type, size_t offer,
                                            std::function<void(int32_t levelBefore)> donated);

    // ---- limits that come with the level of the player's alliance
    static int32_t MaxMember();
    static int32_t MaxMember(int32_t level);  // for an alliance of that level
    static int32_t MaxTechnologyLevel();
    static int32_t MaxBossLevel();

    static int32_t GetUnlockLevel(int32_t bossLevel);  // the alliance level that unlocks this boss
    static bool GetPlayAnimation(int32_t bossLevel);   // this boss was unlocked by the alliance's latest level
    // The last boss that was already unlocked before the alliance's latest level, as an index in the list of bosses.
    static int32_t GetMoveIndex();

    // The alliance has reached a new level, which the player has not seen yet. LeagueModel::ConfirmLevelUp resets this.
    static bool DisplayLevelUp();
    static void SetDisplayLevelUp(bool value);

protected:
    static void InitializeTechnologyData(const GameProto::Alliance_black_tech& record);
    static void ResetTechnology();
};
