#include "game/features/evolution/EvolutionShowMonsterInterface.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Demonstrates an evolution in a loop: first the dragons and materials that it takes, then the resulting dragon.
class EvolutionGudeUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    bool GoBack() override { return UIBase::GoBack(), true; }  // the button comes and goes

    Button* FIELD(CloseButton);
    EvolutionShowMonsterInterface* FIELD(showMonsterInterface);
    Label *FIELD(monster2NameText), *FIELD(monster2LevelText);
    Node *FIELD(outLine), *FIELD(outLine2);

private:
    Routine Demonstrate();
    static void Swap(Node& next, Node& last);

    RoutineHandle demonstration;
};
COMPONENT(EvolutionGudeUICtrl)

constexpr int32_t moonDragon = 50808;
const EvolutionMonsterShowInterfaceData shown{.biologicalList = {{50208, 2}, {55008, 2}, {50608, 1}},
                                              .materailList = {{9, 120}},
                                              .tableIndex = -1,
                                              .addItem = {moonDragon, 1}};

void EvolutionGudeUICtrl::OnCreate()
{
    CloseButton->click.Add(this, [this] {
        Hide();
        UIMgr::ShowUI(UIDef::EvolutionaryUI);
    });
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(moonDragon);
    if (!row) return;
    monster2NameText->SetText(row->name);
    monster2LevelText->SetText(Format("Lv.{0}", row->level));
}

void EvolutionGudeUICtrl::OnShow()
{
    demonstration.Stop();
    demonstration = Run(Demonstrate());
}

void EvolutionGudeUICtrl::Swap(Node& next, Node& last)
{
    last.SetActive(false);
    PlayUIAnimation(&next, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet, 0.25f, false);
}

Routine EvolutionGudeUICtrl::Demonstrate()
{
    while (true) {
        CloseButton->node->SetActive(false);
        Swap(*outLine, *outLine2);
        showMonsterInterface->InitData(0, shown);
        co_await Seconds(2);
        showMonsterInterface->GuideAnimation();
        co_await Seconds(2);
        CloseButton->node->SetActive(true);
        showMonsterInterface->GuideHide();
        Swap(*outLine2, *outLine);
        co_await Seconds(2);
    }
}
