#include "game/features/squads/HurtInformationModel.h"

#include "engine/core/Game.h"
#include "game/features/squads/SquadFight.h"

namespace {

constexpr int32_t anyDragon = 50102;  // used if the player's list is empty

struct State {
    std::vector<HurtInformationModel::Entry> selfList, enemyList;
    bool canShow = true;
};
engine::PerGame<State> S;

std::vector<HurtInformationModel::Entry> ListOf(const SquadFight::Squad& squad)
{
    std::vector<HurtInformationModel::Entry> list;
    for (const SquadFight::Member& member : squad) list.push_back({member.id, member.hurt});
    return list;
}

// The dragon with the most damage; the first one if several are equal, null for an empty list.
const HurtInformationModel::Entry* BestOf(const std::vector<HurtInformationModel::Entry>& list)
{
    auto best = std::ranges::max_element(list, {}, &HurtInformationModel::Entry::hurtValue);
    return best == list.end() ? nullptr : &*best;
}

}  // namespace

void HurtInformationModel::GetHurtInformation(const SquadFight& fight)
{
    S().selfList = ListOf(fight.SquadOf(FightingCamp::PlayerCamp));
    S().enemyList = ListOf(fight.SquadOf(FightingCamp::EnemyCamp));
}

const std::vector<HurtInformationModel::Entry>& HurtInformationModel::SelfList() { return S().selfList; }
const std::vector<HurtInformationModel::Entry>& HurtInformationModel::EnemyList() { return S().enemyList; }

int64_t HurtInformationModel::MaxValue()
{
    int64_t most = 0;
    for (const auto* list : {&S().selfList, &S().enemyList}) {
        if (const Entry* best = BestOf(*list)) most = std::max(most, best->hurtValue);
    }
    return most;
}

int32_t HurtInformationModel::MaxId()
{
    const Entry* best = BestOf(S().selfList);
    return best ? best->id : anyDragon;
}

bool HurtInformationModel::CanShow() { return S().canShow; }
void HurtInformationModel::SetCanShow(bool can) { S().canShow = can; }
