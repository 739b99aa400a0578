#pragma once
#include "engine/Names.h"

// The base of all dialogs in a chapter. The run pauses while a dialog is open.
class ChapterSceneDialog : public Component {
public:
    void Open();
    void Close();                             // also resumes the run
    void HandOver(ChapterSceneDialog& next);  // closes this dialog and opens the next one

    Node* FIELD(background);
};

// ClickButton: the player asks for more time. ChallengeFaile: the time has run out, or the player wants to leave.
enum class ChapterSceneAddTimeType { ClickButton, ChallengeFaile };

// Sells more time for a challenge.
class ChapterSceneAddTimeAndChallengeFaileInterface : public ChapterSceneDialog {
public:
    void Created() override;
    void FirstEnabled() override;
    void Open(ChapterSceneAddTimeType type);

    Event<> Event_AddDiamond;          // the player has too few gems
    Event<const Image&> Event_Bought;  // passes the picture of what was bought

    Label *FIELD(addTimeTitle), *FIELD(challengeFaileTitle), *FIELD(desText), *FIELD(buyText), *FIELD(priceText);
    Button *FIELD(buyButton), *FIELD(closeButton);
    Image* FIELD(iconImage);
    Node *FIELD(light1), *FIELD(light2), *FIELD(light3);

private:
    bool TakesTaps() const { return Time::RealTime() >= tapsFrom; }
    void Buy();
    void ResumeOrFail();

    double tapsFrom = 0;  // real time from which taps count
};

// Lets the player leave for the island or the list of chapters, or begin the chapter again.
class ChapterSceneExitInterface : public ChapterSceneDialog {
public:
    void Created() override;

    Button *FIELD(worldMapButton), *FIELD(returnCampButton), *FIELD(resetButton), *FIELD(cancelButton);

private:
    void KeepAndLeave(void (*leave)());
};

// Offers more time and helpful things before the player leaves a challenge.
class ChapterSceneChallengeAskExitInterface : public ChapterSceneDialog {
public:
    void Created() override;

    Button *FIELD(exitButton), *FIELD(addTimeButton), *FIELD(addItemButton);
    Node *FIELD(timeLight1), *FIELD(boxLight1), *FIELD(timeIcon), *FIELD(boxIcon);
};

// Asks whether to give up this run and begin the chapter again.
class ChapterSceneResetInterface : public ChapterSceneDialog {
public:
    void Created() override;

    Button *FIELD(resetButton), *FIELD(cancelButton);
};

// Shows the goal of the chapter and, for a challenge, the time limit.
class ChapterSceneCheckPassingTaskInterface : public ChapterSceneDialog {
public:
    void Created() override;
    void FirstEnabled() override;
    void Enabled() override;

    Event<> Event_HideUI;

    Label *FIELD(desText), *FIELD(countText), *FIELD(timeText);
    Node* FIELD(timeGroup);
    Image* FIELD(iconImage);
    Button* FIELD(closeButton);
    Node *FIELD(light1), *FIELD(light3);
};

// All dialogs of a chapter, and how one leads to another.
class ChapterSceneTipInterface : public Component {
public:
    void Created() override;

    void Initialze();  // closes all dialogs
    bool IsAnyOpen() const;
    void ShowCheckTaskView() { checkTaskInterface->Open(); }
    void ShowBackBaseCampInterface();

    ChapterSceneAddTimeAndChallengeFaileInterface* FIELD(addTimeInterface);
    ChapterSceneExitInterface* FIELD(exitInterface);
    ChapterSceneChallengeAskExitInterface* FIELD(challengeAskExitInterface);
    ChapterSceneResetInterface* FIELD(resetInterface);
    ChapterSceneCheckPassingTaskInterface* FIELD(checkTaskInterface);

private:
    std::array<const ChapterSceneDialog*, 5> All() const;
};
