#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"

struct BossAttributesData;

// The battlefield of boss fights and duels, far away from the island. This class creates the fighters of both sides,
// lets them enter one after another and returns them to their pools. They are not registered on the map, so they are
// neither counted nor saved.
class LeagueBossWarMgr : public Component {
public:
    void Created() override;
    void Update() override;

    static void Init(const LineUp& player);  // makes the player's fighters; AddEnemies or BuildBossMapObject follow
    static void AddEnemies(const LineUp& enemy, const SquadFight::SideBonuses& bonuses);
    static MapObject* BuildBossMapObject(const BossAttributesData& boss, int64_t remainLife, int64_t totalLife);
    static void Finghting();             // the fighters enter; the fight begins when all are there
    static void ClearMonsterInstance();  // ends the fight: fills HurtInformationModel and returns all fighters

    static SquadFight& Fight();
    static int32_t StarMount(FightingCamp winner);

private:
    Node* FIELD(leagueWarMask);
    // The parent node of the boss. It carries the boss's size, because the boss's own scale changes when it turns
    // around.
    Node* FIELD(bossParent);
    std::vector<Node*> FIELD(playerPostionList), FIELD(enemyPostionList);
};
