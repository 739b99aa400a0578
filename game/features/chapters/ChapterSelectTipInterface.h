#pragma once
#include "engine/Names.h"

// The base of the small windows that explain one thing in the panels about chapters.
class ChapterTip : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Node* backGround = nullptr;
    Label *titleText = nullptr, *desText = nullptr;
    Image* iconImage = nullptr;
    Button* closeButton = nullptr;
    Event<> Event_Show, Event_Hide;

protected:
    void Open(const std::string& title, const std::string& text, std::shared_ptr<const Sprite> icon);
};

enum class ScoreAndTimeTipType { Score, Time };

// Explains the player's best score or best time.
class ChapterScoreAndTimeTip : public ChapterTip {
public:
    void Bind(Binder& binder) override;
    void InitData(ScoreAndTimeTipType type, int32_t value);  // points, or seconds
};

// Explains a map object, gold or stone. Lights turn behind its picture.
class ChapterItemTip : public ChapterTip {
public:
    void Bind(Binder& binder) override;
    void FirstEnabled() override;
    void InitData(int32_t objectId);
    // Buttons of the template can call these two, which explain gold and stone.
    void GoldInitData();
    void OreInitData();

    Node *light1 = nullptr, *light2 = nullptr;
};

// Tells how many wins are missing for the next stage reward.
class ChapterStageRewardTip : public ChapterItemTip {
public:
    void Bind(Binder& binder) override;
    void FirstEnabled() override;
    void InitData(int32_t objectId);  // the stage reward of the selected chapter

    Node* light3 = nullptr;
};

// All these windows. One is open at a time.
class ChapterSelectTipInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowScoreTip(int32_t value);
    void ShowTimeTip(int32_t value);
    void ShowItemTip(int32_t objectId);
    void ShowStageRewardTip(int32_t objectId);

    Event<> Event_ShowTip, Event_HideTip;

    ChapterScoreAndTimeTip* scoreAndTimeTipInterface = nullptr;
    ChapterItemTip* chapterItemTipInterface = nullptr;
    ChapterStageRewardTip* chapterStageRewardInterface = nullptr;
};
