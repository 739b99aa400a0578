#include "game/features/help/FAQModel.h"
#include "game/features/help/FAQView.h"
#include "game/ui/UIBase.h"

// Common questions and their answers.
class FAQUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnShow() override;

private:
    void RefreshContent();

    FAQView* questions = nullptr;
    Label* noContentTip = nullptr;
};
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
