#include "game/map/widgets/MonsterBiologicalDetail.h"

#include "game/map/entities/MapObject.h"
#include "game/map/widgets/MonsterShowcase.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(MonsterBiologicalDetail)

void MonsterBiologicalDetail::Created()
{
    changeNameButton->click.Add(this, [this] { Event_OnChangeNameButtonClick.Raise(); });
    okButton->click.Add(this, &MonsterBiologicalDetail::OnBiologicalDetailOKButtonClick);
}

void MonsterBiologicalDetail::Init(const MapObject& monster)
{
    node->SetActive(true);
    monsterPanel->Show(monster.Id(), monster.KnownAs());
    PlayUIAnimation(monsterPanel->node, UIAnimationEnum::Appear).SetMaskEnable(false);
}

void MonsterBiologicalDetail::InitName(const MapObject& monster) { monsterPanel->SetTitle(monster.KnownAs()); }

// MonsterDetailUI shows nothing but this dragon, so it closes as well.
void MonsterBiologicalDetail::OnBiologicalDetailOKButtonClick()
{
    if (UIMgr::IsOpen(UIDef::MonsterDetailUI)) return UIMgr::HideUI(UIDef::MonsterDetailUI);
    node->SetActive(false);
    Event_OnBiologicalDetailOKButtonClick.Raise();
}
