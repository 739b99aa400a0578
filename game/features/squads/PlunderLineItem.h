#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;

// One of the five places of a line-up. A tap takes the dragon out of it.
class PlunderLineItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const LineUpDragon& dragon);  // null for an empty place
    Event<const LineUpDragon&> Event_CancelLineUp;

private:
    Node* plunderlLineItem = nullptr;
    Button* choiceButton = nullptr;
    CommonItemFrame* gradeImage = nullptr;
    Image* iconImage = nullptr;
    Label *nameText = nullptr, *levelText = nullptr;
    LineUpDragon data;
};
