#include "game/features/handbook/EvolutionSelectSwichItem.h"

#include "game/features/handbook/EvolutionModel.h"

FIELDS(EvolutionSelectSwichItem, MonsterTypeTag, tip)

void EvolutionSelectSwichItem::Created()
{
    MonsterTypeTag::Created();
    EvolutionModel::Event_EvolutionTipStatus().Add(this, &EvolutionSelectSwichItem::InitData);
}

void EvolutionSelectSwichItem::InitData()
{
    const std::vector<EvolutionMonsterData> all = EvolutionModel::ListOf(Type());
    node->SetActive(!all.empty());
    SetIsClick(Type() == EvolutionModel::CurrentSelectType());
    tip->SetActive(std::ranges::any_of(all, EvolutionModel::IsReady));
}
