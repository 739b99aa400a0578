#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/map/fights/Fight.h"

class MapObject;
struct BulletData;

// A fight between two squads until one of them has nobody left. This class finds an opponent for each fighter, shows
// the damage of each hit, adds it up for the report, and reports the winner once. Its owner sets the rules, and
// creates, places and removes the fighters.
class SquadFight : public Fight, public engine::Owner {
public:
    enum class Target { Nearest, First };  // First: the first of the squad who still lives
    struct Rules {
        Target target = Target::Nearest;
        bool walks = true;
        float shortestPause = 0, longestPause = 0;  // seconds between two attacks of a fighter
    };
    // What the handbook and the alliance add to each fighter of a side.
    struct SideBonuses {
        float handbook = 0;
        int32_t attack = 0, life = 0;
    };
    struct Member {
        engine::Ref<MapObject> fighter;
        int32_t id = 0;    // its kind; still needed after the fighter has been returned to its pool
        int64_t hurt = 0;  // the damage that it has done
        float pause = 0;   // seconds until it looks for an opponent
        bool hasEntered = false;
        bool isAlone = false;  // it has found no opponent
    };
    using Squad = std::vector<Member>;

    explicit SquadFight(const Rules& rules) : rules(rules) {}
    ~SquadFight() override;

    // ---- who takes part
    void SetSideBonuses(FightingCamp camp, const SideBonuses& bonuses);  // before the side's fighters join
    void Join(MapObject& fighter, FightingCamp camp);
    void Enter(MapObject& fighter);  // from now on it attacks and can be attacked
    void Clear();                    // empties both squads; the caller returns the fighters
    const Squad& SquadOf(FightingCamp camp) const { return squads[Place(camp)]; }
    int32_t Living(FightingCamp camp) const;  // including those who have not entered yet

    // ---- the course of the fight
    void StartFighting();
    void Stop();                                   // without a winner
    FightingCamp CalculateFightingResult() const;  // the winner so far, None while both sides have living dragons
    engine::Event<FightingCamp> Event_OnEndOfFighting;

    bool IsFighting() const override { return isFighting; }
    bool Walks() const override { return rules.walks; }
    FightingCamp GetMonsterFightingCamp(const MapObject& fighter) const override;
    Bonus GetAttackIncrease(const MapObject& fighter) const override;
    void Idle(MapObject& fighter) override;
    void Collected(MapObject&, MapObject&) override {}
    void Died(MapObject& fighter) override;

private:
    static size_t Place(FightingCamp camp) { return camp == FightingCamp::EnemyCamp; }
    Member* Find(const MapObject& fighter);
    MapObject* MatchingAttackTargetForOne(const MapObject& fighter, const Squad& others) const;
    float Pause() const;
    void CountAndShowDamage(MapObject& victim, const BulletData& bullet);

    Rules rules;
    SideBonuses sideBonuses[2];
    Squad squads[2];
    bool isFighting = false;
};
