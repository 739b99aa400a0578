#include "game/features/squads/HurtInformationUI.h"

#include "game/core/SharedTexts.h"
#include "game/features/squads/HurtInformationItem.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/ui/UIAnimation.h"

FIELDS(HurtInformationUI, UIBase, body, closeButton, resultSelfText, resultEnemyText, selfLayout, enemyLayout,
       selfHurtInformationItem, enemyHurtInformationItem)

void HurtInformationUI::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(body); });
    auto fill = [](Rows& rows, HurtInformationItem* first, Node* column) {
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
    PlayUIAnimation(body, UIAnimationEnum::Appear);
    ShowSide(HurtInformationModel::SelfList(), selfRows, resultSelfText);
    ShowSide(HurtInformationModel::EnemyList(), enemyRows, resultEnemyText);
}

void HurtInformationUI::ShowSide(const std::vector<HurtInformationModel::Entry>& entries, const Rows& rows, Label* sum)
{
    int64_t all = 0;
    for (size_t i = 0; i < rows.size(); i++) {
        rows[i]->node->SetActive(i < entries.size());
        if (i >= entries.size()) continue;
        rows[i]->Show(entries[i], HurtInformationModel::MaxValue());
        all += entries[i].hurtValue;
    }
    sum->SetText(SharedTexts::IntToString(float(all)));
}
