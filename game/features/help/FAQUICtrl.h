#pragma once
#include "game/ui/UIBase.h"

class FAQView;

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
