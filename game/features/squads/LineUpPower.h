#pragma once
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}
namespace GameProto {
class Alliance_black_tech;
class Monster_data;
}  // namespace GameProto

namespace engine {
class Label;
}

// The power of a line-up as a number, including the technology of its owner's alliance.
class LineUpPower {
public:
    static int32_t GetOwnerLineupCombat(const LineUp& lineUp);
    static int32_t GetOtherLineupCombat(const google::protobuf::RepeatedPtrField<GameProto::Monster_data>& dragons,
                                        const GameProto::Alliance_black_tech& technology);
    static int32_t WithHandbook(const LineUp& lineUp);  // also with the bonus of the player's own handbook
    // Writes the player's power and, unless it is 0, the bonus of the handbook beside it.
    static void Show(const LineUp& lineUp, engine::Label* power, engine::Label* bonus);

    // What the handbook and the alliance add to the dragons of a side in a fight.
    static SquadFight::SideBonuses OwnBonuses();
    static SquadFight::SideBonuses OpponentBonuses(uint32_t handbookBonus,  // in 1/100000
                                                   const GameProto::Alliance_black_tech& technology);
};
