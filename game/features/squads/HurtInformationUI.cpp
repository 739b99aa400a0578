#include "game/features/squads/HurtInformationUI.h"

#include "game/features/squads/HurtInformationItem.h"
#include "game/features/squads/PlunderLineUpData.h"

FIELDS(HurtInformationUI, UIBase, resultSelfText, resultEnemyText, selfLayout, enemyLayout, selfHurtInformationItem,
       enemyHurtInformationItem)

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
