#pragma once
#include "engine/Names.h"

class CountdownObject;

// A dialog on the island of a chapter. The run waits while one is open.
class ChapterSceneDialog : public Component {
public:
    void Bind(Binder& binder) override;

    void Open();
    void Close();  // and the run goes on
    void HandOver(ChapterSceneDialog& next);

    Node* background = nullptr;
};

// Sells more time: when the player wants some, or when it has run out.
class ChapterSceneAddTimeAndChallengeFaileInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void FirstEnabled() override;
    void Open();

    Event<> Event_AddDiamond;          // the player has not enough
    Event<const Image&> Event_Bought;  // with the picture of what was

    Label *addTimeTitle = nullptr, *challengeFaileTitle = nullptr, *desText = nullptr, *buyText = nullptr;
    Label* priceText = nullptr;
    Button *buyButton = nullptr, *closeButton = nullptr;
    Image* iconImage = nullptr;
    Node *light1 = nullptr, *light2 = nullptr, *light3 = nullptr;

private:
    bool IsSeen() const { return Time::RealTime() >= seenFrom; }
    void Buy();
    void Leave();

    double seenFrom = 0;  // in real time
};

// Home, to the other chapters, or from the beginning.
class ChapterSceneExitInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    Label* desText = nullptr;  // what the way back will cost
    Button *worldMapButton = nullptr, *returnCampButton = nullptr, *resetButton = nullptr, *cancelButton = nullptr;

private:
    void KeepAndLeave(void (*leave)());
};

// What would still help before a challenge is left.
class ChapterSceneChallengeAskExitInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Button *exitButton = nullptr, *addTimeButton = nullptr, *addItemButton = nullptr;
    Node *timeLight1 = nullptr, *boxLight1 = nullptr, *timeIcon = nullptr, *boxIcon = nullptr;
};

class ChapterSceneResetInterface : public ChapterSceneDialog {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Button *resetButton = nullptr, *cancelButton = nullptr;
};

// What the island wants, and of a challenge how soon.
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

// All of them, and how one leads to another.
class ChapterSceneTipInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Initialze();  // none is open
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
