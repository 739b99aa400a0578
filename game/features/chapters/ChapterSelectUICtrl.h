#pragma once
#include "game/features/chapters/ChapterRecords.h"
#include "game/ui/UIBase.h"

class ChallengeChapterInfoInterface;
class ChapterChest;
class ChapterItem;
class GemBar;
class GeneralChapterInfoInterface;
class TipFly;

// The list of all chapters, from which the player chooses one and starts it. After a win, it plays the unlock animation
// of each new chapter.
class ChapterSelectUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void TipFlyCallback(TipFly& flying);  // for icons that fly to the counter of stamina, which nods when one arrives

    ListView* selectContent = nullptr;
    Button *goLastChapterButton = nullptr, *checkStaminaButton = nullptr, *checkStrButton = nullptr;
    Button* backBaseCampButton = nullptr;
    Node* clickHand = nullptr;  // points at the button back to the island
    Node *checkStaminaImage = nullptr, *staminaIconTrans = nullptr;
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
    Routine BlockTapsUntilAnswer();
    Routine ScrollToCurrentChapter();
    Routine UnlockChapters(std::vector<int32_t> opened);

    void OnCheckStaminaButtonClick();
    Routine CelebrateStamina();
    void OnBackCampButtonClick();
    void RefreshCounters();

    int32_t selectedChapterIndex = -1;
    // The dialog about the selected chapter opens when the list has scrolled to it.
    bool isInformationDue = false;
    // The chapter for which the player had too little stamina and was offered some.
    int32_t tooDearChapter = 0;
    bool isUnlocking = false;
    Tween scrolling;
};
