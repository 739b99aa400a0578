#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"

struct BossAttributesData;

// The field on which line-ups fight bosses and duels, far away from the island. This class makes the fighters of both
// sides, brings them in one after another and returns them to their pools. The map does not know them, so they are
// neither counted nor saved.
class LeagueBossWarMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    static void Init(const LineUp& player);  // makes the player's fighters; AddEnemies or AddBoss follow
    static void AddEnemies(const LineUp& enemy, const SquadFight::Strength& strength);
    static MapObject* AddBoss(const BossAttributesData& boss, int64_t remainLife, int64_t totalLife);
    static void Finghting();  // the fighters enter; the fight begins when all are there
    static void EndFight();   // fills HurtInformationModel; survivors stay until ClearMonsterInstance
    static void ClearMonsterInstance();

    static SquadFight& Fight();
    static int32_t StarMount(FightingCamp winner);

private:
    Node* leagueWarMask = nullptr;
    // The parent node of the boss. It has the boss's scale, because the boss's own node changes scale to turn around.
    Node* bossParent = nullptr;
    std::vector<Node*> playerPostionList, enemyPostionList;
};
