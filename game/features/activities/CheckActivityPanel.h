#pragma once
#include "engine/Names.h"

class CheckStageGameData;
class CheckStageItem;
class CheckStageRewardItem;
class DailyCheckItem;
class NoviceWelfareContent;
struct CommonRewardData;

// What there is for coming back: a newcomer's days, or the calendar of check-ins with the presents for several of them.
class CheckActivityPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void ShowUI();

    Node* refreshIcon = nullptr;
    Label* refreshTime = nullptr;  // until midnight
    NoviceWelfareContent* noviceContent = nullptr;

    Node *checkContent = nullptr, *nothingYet = nullptr;
    Image* checkAnimationIcon = nullptr;  // the stamp
    ListView* checkWrapContent = nullptr;
    std::vector<Label*> dateDayTexts;
    VeliskSlider* checkStageProgress = nullptr;
    std::vector<CheckStageItem*> checkStageList;
    Node* stageRewardPreview = nullptr;  // what a stage will bring
    std::vector<CheckStageRewardItem*> previewItems;

    Image* todayImage = nullptr;
    Label* todayCount = nullptr;
    Button *checkButton = nullptr, *supplementButton = nullptr;
    Image *checkImage = nullptr, *supplementImage = nullptr;
    Label *checkText = nullptr, *supplementCount = nullptr;

private:
    void RefreshDailyCheckContent();
    void RefreshStages();
    void RefreshButtons();
    void OnCheckButtonClick();
    void OnSupplementButtonClick();
    void CheckIn(int32_t day);
    void PlayCheckAniamtion(int32_t day);
    void PlaySliderAnimation();
    void OnStageClick(const CheckStageItem& item, const CheckStageGameData& stage);
    void ShowPreview(const CheckStageItem& item, const CheckStageGameData& stage);
};
