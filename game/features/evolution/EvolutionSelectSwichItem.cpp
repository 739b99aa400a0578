#include "game/features/evolution/EvolutionSelectSwichItem.h"

#include "game/features/evolution/EvolutionModel.h"

FIELDS(EvolutionSelectSwichItem, Component, tip)

void EvolutionSelectSwichItem::Created()
{
    EvolutionModel::Event_EvolutionTipStatus().Add(this, [this] {
        tip->SetActive(std::ranges::any_of(EvolutionModel::CurrentSelectTagList(), EvolutionModel::IsReady));
    });
}
