#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;

// A place of a line-up with the dragon in it, which a tap sends back.
class PlunderLineItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const LineUpDragon& dragon);  // null: the place is empty
    Event<const LineUpDragon&> Event_CancelLineUp;

private:
    Node* plunderlLineItem = nullptr;
    Button* choiceButton = nullptr;
    CommonItemFrame* gradeImage = nullptr;
    Image *typeImage = nullptr, *iconImage = nullptr;
    Label *nameText = nullptr, *levelText = nullptr;
    LineUpDragon data;
};
