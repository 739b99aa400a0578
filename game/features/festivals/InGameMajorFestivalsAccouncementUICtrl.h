#pragma once
#include "game/ui/UIBase.h"

enum class MonthlyActivityType;

// Announces the festival that is on, with a button that leads there. Each kind of festival has its own page.
class InGameMajorFestivalsAccouncementUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    struct Page;
    const Page* CurrentPage() const;  // null when no festival is on
    static const std::vector<Page>& Pages();
    void OnConfirm();

    Node *gloryActivity = nullptr, *mDActivity = nullptr, *mergeActivity = nullptr, *exchangeActivity = nullptr;
    Label *gloryTitle = nullptr, *gloryDes_1 = nullptr, *gloryDes_2 = nullptr;
    Label* mergeTitle = nullptr;
    Label* exchangeTitle = nullptr;
    Button *gloryConfirmButton = nullptr, *gloryCloseButton = nullptr, *mergeConfirmButton = nullptr,
           *mergeCloseButton = nullptr, *exchangeConfirmButton = nullptr, *exchangeCloseButton = nullptr;
};
