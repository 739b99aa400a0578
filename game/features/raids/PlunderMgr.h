#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class MapObject;
class SquadFight;

// The field of a raid, on somebody else's island. It makes the dragons of both sides, lets the player's enter one after
// another, wakes the defenders around one of their houses, and shows the beginning and the end of the fight from close
// by. What it shows never decides anything.
class PlunderMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    // What a side's handbook and alliance do for it stands in the model of the raid.
    static void Init(const LineUp& player, const LineUp& enemy);
    static void Enter(PlunderLineUpData& dragon, Vec2 place);
    static bool TimingPause();  // the raid's clocks stand still while the defenders wake up
    static MapObject* FindOneMonster(const MapObject& source);  // who collects there at the player's word, or null
    static void PlayFinghtAnimation();                          // and then they fight
    static void StopEnterFightingAnimation();                   // the island is bright again
    static void ClearMonsterInstance();                         // all dragons go back to their pools

    static SquadFight& Fight();
    static Event<PlunderLineUpData&>& Event_SelfDead();  // one of the player's

private:
    Node* plunderfinghtingMask = nullptr;
};
