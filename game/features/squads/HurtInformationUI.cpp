#include "game/features/squads/HurtInformationItem.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/ui/UIBase.h"

// The report of a fight: how much damage each dragon has done, with both sides next to each other.
class HurtInformationUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    Label *FIELD(resultSelfText), *FIELD(resultEnemyText);
    Node *FIELD(selfLayout), *FIELD(enemyLayout);
    HurtInformationItem *FIELD(selfHurtInformationItem), *FIELD(enemyHurtInformationItem);
    std::vector<HurtInformationItem*> selfRows, enemyRows;
};
COMPONENT(HurtInformationUI)

void HurtInformationUI::OnCreate()
{
    auto fill = [](HurtInformationItem::Rows& rows, HurtInformationItem* first, Node* column) {
        rows.push_back(first);
        while (rows.size() < size_t(squadSize)) {
            rows.push_back(Templates::Copy(first->node, column)->Get<HurtInformationItem>());
        }
    };
    fill(selfRows, selfHurtInformationItem, selfLayout);
    fill(enemyRows, enemyHurtInformationItem, enemyLayout);
}

void HurtInformationUI::OnShow()
{
    UIBase::OnShow();
    HurtInformationItem::ShowSide(HurtInformationModel::SelfList(), selfRows, resultSelfText);
    HurtInformationItem::ShowSide(HurtInformationModel::EnemyList(), enemyRows, resultEnemyText);
}
