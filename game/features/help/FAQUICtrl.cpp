#include "game/features/help/FAQUICtrl.h"

#include "game/features/help/FAQModel.h"
#include "game/features/help/FAQView.h"

FIELDS(FAQUICtrl, UIBase, questions, noContentTip)

void FAQUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshContent();
    FAQModel::Init(Alive(this, [this] { RefreshContent(); }));
}

void FAQUICtrl::RefreshContent()
{
    questions->Show(FAQModel::FaqDataList());
    noContentTip->node->SetActive(FAQModel::FaqDataList().empty());
}
