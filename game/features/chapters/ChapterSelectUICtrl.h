#pragma once
#include "game/features/chapters/ChapterRecords.h"
#include "game/ui/UIBase.h"

class ChallengeChapterInfoInterface;
class ChapterChest;
class ChapterItem;
class GemBar;
class GeneralChapterInfoInterface;

// The chart of all chapters, on which the player chooses one and sets out for it. What a won chapter opens is unlocked
// before the player's eyes.
class ChapterSelectUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    bool IsChapterOpen() const;  // its information lies over the chart

    ListView* selectContent = nullptr;
    Button *goLastChapterButton = nullptr, *checkStaminaButton = nullptr, *checkStrButton = nullptr;
    Button* backBaseCampButton = nullptr;
    Node* clickHand = nullptr;  // points home
    Node* staminaIconTrans = nullptr;
    Label *staminaCountText = nullptr, *staminaDesText = nullptr, *strCountText = nullptr;
    ChapterChest* chapterChest = nullptr;
    GemBar* gemBar = nullptr;
    Node* touchMask = nullptr;
    GeneralChapterInfoInterface* generalChapterInterface = nullptr;
    ChallengeChapterInfoInterface* challengeChapterInterface = nullptr;

private:
    void FillRow(ChapterItem& row, const ChapterRecords::Record& chapter);
    void RefreshRows();
    Tween ScrollTo(int32_t chapter);

    void EventChapterBeSelect(const ChapterItem& row);
    void ShowInformation();
    void EventPlayGameButtonClick(const ChapterRecords::Record& chapter);
    Routine SetOut();
    Routine UnlockChapters(std::vector<int32_t> opened);

    void OnCheckStaminaButtonClick();
    Routine CelebrateStamina();
    void OnBackCampButtonClick();
    void RefreshCounters();

    int32_t selectedChapterIndex = -1;
    bool isInformationDue = false;  // about the selected one, to which the list scrolls
    int32_t tooDearChapter = 0;     // for which the player was offered stamina
    bool isUnlocking = false;
    float lastPlace = 0;  // of the list
    Tween scrolling;
};
