#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;
class EventTriggerListener;

// A dragon of the squad during a raid. Its card slides up when it is chosen, follows the finger over the island, and
// tells how the dragon is once that has entered.
class PlunderInProgressItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void SetData(const LineUpDragon& dragon);  // null: an empty place
    const LineUpDragon& Data() const { return data; }
    void InitUI();
    bool IsChioce() const { return isChioce; }
    void SetIsChioce(bool chosen);

    Event<PlunderInProgressItem&> Event_OnClickChoiceButton;
    Event<> Event_OnDragStart, Event_OnDragEnd;
    Ref<Node> dragParent;  // where the card is while a finger holds it

private:
    void Slide(float to);
    void Drag(Vec2 pixels);
    void Drop(Vec2 pixels);
    void ShowDeath(bool died);
    void ShowBlood();
    void ShowChoice();

    Node* card = nullptr;
    Image* whiteBg = nullptr;
    Button* choiceButton = nullptr;
    Image* choiceImage = nullptr;
    CommonItemFrame* gradeImage = nullptr;
    Image* iconImage = nullptr;
    Node* levelBack = nullptr;
    Label* levelText = nullptr;
    VeliskSlider* bloodVolume = nullptr;
    Node* battleImage = nullptr;
    Image* maskImage = nullptr;
    Node* dieImage = nullptr;
    EventTriggerListener* dragImage = nullptr;

    LineUpDragon data;
    EventToken entered, died;
    bool isChioce = false, isHeld = false;
    Tween slide;
};
