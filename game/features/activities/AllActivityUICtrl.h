#pragma once
#include "game/ui/UIBase.h"

class ActivityTaskUI;
class ChapterChestUI;
class ConsumptionActivityUI;
class CheckActivityPanel;
class PageTab;

// The activity window: check-ins, offers, chapter chests, and market and wheel. To open one of its pages:
//     AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest, true);
class AllActivityUICtrl : public UIBase {
public:
    enum class ContentType { CheckActivity, ActivityTask, ChapterChest, ConsumptionActivity };
    static void Open(ContentType page, bool locked = false);  // locked: the other pages cannot be chosen
    static void OpenActivity(int32_t id);

    void OnCreate() override;
    void OnShow() override;
    void RefreshUI(ContentType page, bool locked);

    std::vector<PageTab*> FIELD(tabs);  // indexed by ContentType
    CheckActivityPanel* FIELD(checkActivityContent);
    ActivityTaskUI* FIELD(activityTaskContent);
    ChapterChestUI* FIELD(chapterChestContent);
    ConsumptionActivityUI* FIELD(consumptionActivityContent);

private:
    std::vector<Component*> Pages() const;  // indexed by ContentType
    void RefreshTabs();

    bool showLock = false;
};
