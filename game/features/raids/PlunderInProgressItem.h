#pragma once
#include "game/features/squads/LeagueBossInProgressItem.h"

class EventTriggerListener;

// A dragon of the squad during a raid. Its card slides up when it is chosen, follows the finger over the island, and
// tells how the dragon is once that has entered.
class PlunderInProgressItem : public LeagueBossInProgressItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const LineUpDragon& dragon) override;
    void InitUI() override;
    bool IsChioce() const { return isChioce; }
    void SetIsChioce(bool chosen);

    Event<PlunderInProgressItem&> Event_OnClickChoiceButton;
    Event<> Event_OnDragStart, Event_OnDragEnd;
    Ref<Node> dragParent;  // where the card is while a finger holds it

private:
    void Slide(float to);
    void Drag(Vec2 pixels);
    void Drop(Vec2 pixels);
    void ShowChoice();

    Button* choiceButton = nullptr;
    Image* choiceImage = nullptr;
    Node *levelBack = nullptr, *battleImage = nullptr;
    EventTriggerListener* dragImage = nullptr;

    EventToken entered;
    bool isChioce = false, isHeld = false;
    Tween slide;
};
