#include "game/features/help/FAQModel.h"
#include "game/features/help/FAQView.h"
#include "game/ui/UIBase.h"

// Common questions and their answers.
class FAQUICtrl : public UIBase {
public:
    void OnShow() override;

private:
    void RefreshContent();

    FAQView* FIELD(questions);
    Label* FIELD(noContentTip);
};
COMPONENT(FAQUICtrl)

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
