#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/map/fights/Fight.h"

class MapObject;
struct BulletData;

// Two squads against each other until one has nobody left. It finds everybody an opponent, shows what each hit does,
// adds up who dealt how much, and judges the end once. Whoever stages it says how, and looks after the fighters
// themselves: they are his to make, to place and to return.
class SquadFight : public Fight, public engine::Owner {
public:
    enum class Target { Nearest, First };  // of those who stand on the other side
    struct Rules {
        Target target = Target::Nearest;
        bool walks = true;
        float shortestPause = 0, longestPause = 0;  // seconds, before each looks for an opponent
    };
    // What a side's handbook and alliance do for it.
    struct Strength {
        float handbook = 0;
        int32_t attack = 0, life = 0;
    };
    struct Member {
        engine::Ref<MapObject> fighter;
        int32_t id = 0;    // of its kind, also once it is gone
        int64_t hurt = 0;  // that it has dealt
        float pause = 0;   // before it looks for an opponent
        bool hasEntered = false;
    };
    using Squad = std::vector<Member>;

    explicit SquadFight(const Rules& rules) : rules(rules) {}
    ~SquadFight() override;

    // ---- who takes part. All squads are empty again after Clear, which leaves the fighters alone.
    void SetStrength(FightingCamp camp, const Strength& strength);
    void Join(MapObject& fighter, FightingCamp camp);  // with the life that its side gives it
    void Enter(MapObject& fighter);                    // from now on it can be attacked
    void Clear();
    const Squad& SquadOf(FightingCamp camp) const { return squads[Place(camp)]; }
    int32_t Living(FightingCamp camp) const;  // those who have not entered yet too

    // ---- its course
    void Begin();
    void Stop();                                   // nobody wins
    FightingCamp CalculateFightingResult() const;  // who has won by now, though the last one may still fall
    engine::Event<FightingCamp> Event_OnEndOfFighting;

    bool IsOn() const override { return isOn; }
    bool Walks() const override { return rules.walks; }
    FightingCamp CampOf(const MapObject& fighter) const override;
    Bonus BonusOf(const MapObject& fighter) const override;
    void Idle(MapObject& fighter) override;
    void Collected(MapObject&, MapObject&) override {}
    void Died(MapObject& fighter) override;

private:
    static size_t Place(FightingCamp camp) { return camp == FightingCamp::EnemyCamp; }
    Member* Find(const MapObject& fighter);
    MapObject* MatchingAttackTargetForOne(const MapObject& fighter, const Squad& others) const;
    float Pause() const;
    void BeAttacked(MapObject& victim, const BulletData& bullet);

    Rules rules;
    Strength strengths[2];
    Squad squads[2];
    bool isOn = false;
};
