#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class MapObject;
class SquadFight;

// The battlefield of a raid, on the opponent's island. This class creates the dragons of both sides, lets the player's
// dragons enter, wakes the defenders at one of their houses, and zooms in on the beginning and the end of the fight.
// Its animations do not affect the result.
class PlunderMgr : public Component {
public:
    void Created() override;
    void Update() override;
    void Focused(bool focused) override;

    // Makes the dragons of both sides. The opponent's bonuses come from PlunderInProgressModel::EnemyBonuses.
    static void Init(const LineUp& player, const LineUp& enemy);
    static void Enter(PlunderLineUpData& dragon, Vec2 place);
    static bool TimingPause();  // true while the defenders wake up; the raid's clocks stand still
    static MapObject* FindOneMonster(const MapObject& source);  // a dragon that can collect there, or null
    static void PlayFinghtAnimation();                          // wakes the defenders; then the fight begins
    static void StopEnterFightingAnimation();                   // makes the island bright again
    static void ClearMonsterInstance();                         // returns all dragons to their pools

    static SquadFight& Fight();
    static inline GameEvent<PlunderLineUpData&> Event_SelfDead;  // one of the player's dragons has fallen

private:
    Node* FIELD(plunderfinghtingMask);
};
