#pragma once
#include "game/features/squads/LeagueBossInProgressItem.h"

class EventTriggerListener;

// The card of one of the player's dragons during a raid. It slides up when it is selected, and can be dragged onto the
// island. Once the dragon has entered, the card shows a battle icon and, in the battle, the dragon's health.
class PlunderInProgressItem : public LeagueBossInProgressItem {
public:
    void Created() override;

    void SetData(const LineUpDragon& dragon) override;
    void InitUI() override;
    bool IsChioce() const { return isChioce; }
    void SetIsChioce(bool chosen);

    Event<PlunderInProgressItem&> Event_OnClickChoiceButton;
    Event<> Event_OnDragEnd;
    Ref<Node> dragParent;  // the card's parent node while it is dragged

private:
    void Slide(float to);
    void Take();
    void Drag(Vec2 pixels);
    void Drop(Vec2 pixels);
    void ShowChoice();

    Button* FIELD(choiceButton);
    Image* FIELD(choiceImage);
    Node* FIELD(levelBack);
    Label* FIELD(levelText);
    EventTriggerListener* FIELD(dragImage);

    EventToken entered;
    bool isChioce = false, isHeld = false;
    Tween slide;
};
