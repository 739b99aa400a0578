#pragma once
#include "engine/Names.h"

// The base of all dialogs in a chapter. The run pauses while a dialog is open.
class ChapterSceneDialog : public Component {
public:
    void Bind(Binder& binder) override;

    void Open();
    void Close();                             // also resumes the run
    void HandOver(ChapterSceneDialog& next);  // closes this dialog and opens the next one

    Node* background = nullptr;
};

// ClickButton: the player asks for more time. ChallengeFaile: the time has run out, or the player wants to leave.
enum class ChapterSceneAddTimeType { ClickButton, ChallengeFaile };

// Sells more time for a challenge.
class ChapterSceneAddTimeAndChallengeFaileInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void FirstEnabled() override;
    void Open(ChapterSceneAddTimeType type);

    Event<> Event_AddDiamond;          // the player has too few gems
    Event<const Image&> Event_Bought;  // passes the picture of what was bought

    Label *addTimeTitle = nullptr, *challengeFaileTitle = nullptr, *desText = nullptr, *buyText = nullptr;
    Label* priceText = nullptr;
    Button *buyButton = nullptr, *closeButton = nullptr;
    Image* iconImage = nullptr;
    Node *light1 = nullptr, *light2 = nullptr, *light3 = nullptr;

private:
    bool TakesTaps() const { return Time::RealTime() >= tapsFrom; }
    void Buy();
    void ResumeOrFail();

    double tapsFrom = 0;  // real time from which taps count
};

// Lets the player leave for the island or the list of chapters, or begin the chapter again.
class ChapterSceneExitInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Button *worldMapButton = nullptr, *returnCampButton = nullptr, *resetButton = nullptr, *cancelButton = nullptr;

private:
    void KeepAndLeave(void (*leave)());
};

// Offers more time and helpful things before the player leaves a challenge.
class ChapterSceneChallengeAskExitInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Button *exitButton = nullptr, *addTimeButton = nullptr, *addItemButton = nullptr;
    Node *timeLight1 = nullptr, *boxLight1 = nullptr, *timeIcon = nullptr, *boxIcon = nullptr;
};

// Asks whether to give up this run and begin the chapter again.
class ChapterSceneResetInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Button *resetButton = nullptr, *cancelButton = nullptr;
};

// Shows the goal of the chapter and, for a challenge, the time limit.
class ChapterSceneCheckPassingTaskInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void FirstEnabled() override;
    void Enabled() override;

    Event<> Event_HideUI;

    Label *desText = nullptr, *countText = nullptr, *timeText = nullptr;
    Node* timeGroup = nullptr;
    Image* iconImage = nullptr;
    Button* closeButton = nullptr;
    Node *light1 = nullptr, *light3 = nullptr;
};

// All dialogs of a chapter, and how one leads to another.
class ChapterSceneTipInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Initialze();  // closes all dialogs
    bool IsAnyOpen() const;
    void ShowCheckTaskView() { checkTaskInterface->Open(); }
    void ShowBackBaseCampInterface();

    ChapterSceneAddTimeAndChallengeFaileInterface* addTimeInterface = nullptr;
    ChapterSceneExitInterface* exitInterface = nullptr;
    ChapterSceneChallengeAskExitInterface* challengeAskExitInterface = nullptr;
    ChapterSceneResetInterface* resetInterface = nullptr;
    ChapterSceneCheckPassingTaskInterface* checkTaskInterface = nullptr;

private:
    std::array<const ChapterSceneDialog*, 5> All() const;
};
