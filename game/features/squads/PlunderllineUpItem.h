#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/squads/PlunderLineUpData.h"

class CommonItemFrame;

// A cell in the list of dragons on a line-up page. Dragons that stand in the line-up are darkened; a cell may be empty.
class PlunderllineUpItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(const LineUpDragon& dragon, bool isMember);
    Event<const LineUpDragon&> Event_ClickItem;

private:
    Button* itemButton = nullptr;
    Node* itemTransform = nullptr;
    CommonItemFrame* gradeImage = nullptr;
    Image* iconImage = nullptr;
    Label *nameText = nullptr, *levelText = nullptr;
    Image* maskImage = nullptr;
    LineUpDragon data;
    bool isMember = false;
};
