#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"

struct BossAttributesData;

// The field of a war, far away from the island. It makes the fighters of both sides, brings them in one after another
// and takes them away again. They are on none of the map's lists, so the island neither counts nor saves them.
class LeagueBossWarMgr : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    static void Init(const LineUp& player);  // and nobody else so far
    static void AddEnemies(const LineUp& enemy, const SquadFight::Strength& strength);
    static MapObject* AddBoss(const BossAttributesData& boss, int64_t remainLife, int64_t totalLife);
    static void Finghting();  // they enter, and fight as soon as all are there
    static void EndFight();   // reports who dealt how much; whoever has not fallen stands there until all are cleared
    static void ClearMonsterInstance();

    static SquadFight& Fight();
    static int32_t StarMount(FightingCamp winner);

private:
    Node* leagueWarMask = nullptr;
    Node* bossParent = nullptr;  // carries the boss, which turns around by itself
    std::vector<Node*> playerPostionList, enemyPostionList;
};
