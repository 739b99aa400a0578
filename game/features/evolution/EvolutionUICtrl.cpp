#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/evolution/EvolutionModel.h"
#include "game/features/evolution/EvolutionShowMonsterInterface.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIUtil.h"

// A row in the list of evolutions: what results from the evolution.
class EvolutionListItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetData(const EvolutionMonsterData& data);

    Event<int32_t> Event_SelectEvolutionItem;  // its place in the list

private:
    Button* FIELD(selectButton);
    CommonItemFrame* FIELD(avatarBox);
    Image* FIELD(icon);
    Node *FIELD(selectTip), *FIELD(readyTip);
};
COMPONENT(EvolutionListItem)

void EvolutionListItem::Created()
{
    selectButton->click.Add(this, [this] { Event_SelectEvolutionItem.Raise(Index()); });
}

void EvolutionListItem::SetData(const EvolutionMonsterData& data)
{
    avatarBox->RefreshUI(data.evolveData->icon);
    UIUtil::SetSpritePreserveAspectAndSize(icon, ComUtil::GetSprite(data.evolveData->icon), {100, 100});
    selectTip->SetActive(Index() == EvolutionModel::CurrentSelectIndex());
    readyTip->SetActive(EvolutionModel::IsReady(data));
}

// The evolution panel: on the left the list of evolutions, on the right the selected one.
class EvolutionUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void RefreshUI();
    void RefreshList();
    void Select(int32_t index);

    Button *FIELD(closeButton), *FIELD(matTipButton), *FIELD(monsterTipButton);
    Label* FIELD(matCountText);
    ListView* FIELD(monsterContent);
    EvolutionShowMonsterInterface* FIELD(showMonsterInterface);
};
COMPONENT(EvolutionUICtrl)

constexpr int32_t evolutionCrystalsText = 31400005;
constexpr int32_t whereCrystalsComeFromText = 31400006;

void EvolutionUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] {
        if (!showMonsterInterface->IsEvolving()) ShrinkAway();
    });
    matTipButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_CLICK_MAT_TIP);
        Debug::Log("展示材料获取说明页面");
        DescribeUI::Open(evolutionCrystalsText, whereCrystalsComeFromText);
    });
    monsterTipButton->click.Add(this, [] {
        const EvolutionMonsterData* chosen = EvolutionModel::CurrentEvolution();
        if (!chosen) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_CLICK_MONSTER_TIP, "普通提示");
        MapObjectMsgUI::Open(chosen->objData->id);
    });

    monsterContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<EvolutionListItem>()->Event_SelectEvolutionItem.Add(this, &EvolutionUICtrl::Select);
    });
    monsterContent->Rows<EvolutionListItem>([](EvolutionListItem& row, int32_t index) {
        row.SetData(EvolutionModel::CurrentSelectTagList()[size_t(index)]);
    });
    auto refresh = [this](auto&&...) {
        if (node->IsActiveInTree()) RefreshList();
    };
    BackpackModel::Event_OneBackpackItemChanged().Add(this, refresh);
    MapMgr::Event_AddMonsterWhenGameProgress().Add(this, refresh);
    MapMgr::Event_RemoveMonsterWhenGameProgress().Add(this, refresh);
}

void EvolutionUICtrl::OnShow()
{
    UIBase::OnShow();
    EvolutionModel::InitDataFromTableData();
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_SHOW_UI);
    RefreshUI();
    RefreshList();
}

void EvolutionUICtrl::RefreshUI()
{
    const EvolutionMonsterData* chosen = EvolutionModel::CurrentEvolution();
    if (!chosen) return;
    showMonsterInterface->InitData(NetAPIDef::eCTS_GAMESER_EVOLVE_MONSTER,
                                   EvolutionModel::RecipeOf(*chosen->evolveData));
}

void EvolutionUICtrl::RefreshList()
{
    matCountText->SetText(engine::ToText(BackpackModel::GetCount(DirectModificationDataID::EvolutionaryMaterial)));
    monsterContent->RefreshWrapContent(int32_t(EvolutionModel::CurrentSelectTagList().size()), false);
    EvolutionModel::EvolutionStateChange();
}

void EvolutionUICtrl::Select(int32_t index)
{
    EvolutionModel::SetCurrentSelectIndex(index);
    RefreshList();
    RefreshUI();
}
