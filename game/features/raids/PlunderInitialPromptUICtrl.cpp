#include "game/features/raids/PlunderInitialPromptUICtrl.h"

#include "game/features/raids/PlunderInitialPromptItem.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/ui/UIAnimation.h"

FIELDS(PlunderInitialPromptUICtrl, UIBase, panel, gainImage, lossImage, trophySumText, sixPlunderList, confirmButton)

void PlunderInitialPromptUICtrl::OnCreate()
{
    // A report that other code closes was perhaps never in sight, so it opens again on the next way to the island.
    confirmButton->click.Add(this, [this] {
        PlunderInitialPromptUIModel::MarkAsShown(std::exchange(shown, 0));
        HideWith(panel);
    });
}

void PlunderInitialPromptUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(panel, UIAnimationEnum::Appear).SetMaskClickCallBack([this] { confirmButton->Click(); });
    confirmButton->Rest(0.5f);  // the player may already be tapping on the island
    const auto& raids = PlunderInitialPromptUIModel::BothPlunderDic();
    int32_t sum = 0;
    for (size_t i = 0; i < sixPlunderList.size(); i++) {
        sixPlunderList[i]->node->SetActive(i < raids.size());
        if (i >= raids.size()) continue;
        sixPlunderList[i]->Show(raids[i]);
        sum += raids[i].trophy_change;
    }
    constexpr float width = 960, withoutRows = 264, rowHeight = 112;
    shown = std::min(raids.size(), sixPlunderList.size());
    const size_t rows = (shown + 1) / 2;  // two raids stand in a row
    panel->area->SetSize({width, withoutRows + float(rows) * rowHeight});
    gainImage->SetActive(sum >= 0);
    lossImage->SetActive(sum < 0);
    trophySumText->SetText(Format(sum < 0 ? "{0}" : "+{0}", sum));
    trophySumText->SetColor(Color::Hex(sum < 0 ? 0xFE5E5E : 0xF2F3E4));
}
