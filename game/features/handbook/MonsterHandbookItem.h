#pragma once
#include "engine/Names.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"

class CommonItemFrame;

// A row in the list of dragons. When the dragon can merge with others, a button for that is shown instead of its
// powers.
class MonsterHandbookItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetMapObject(Ref<MapObject> monster);

    Event<MapObject&> Event_OnItemButtonClick;
    Event<const MonsterIllustrationMsgModel::Monsters&> Event_OnMergeButtonClick;

private:
    void Init();
    void OnItemButtonClick();
    void OnMergeButtonClick();

    Button *itemButton = nullptr, *mergeButton = nullptr;
    CommonItemFrame* commonItemFrame = nullptr;
    Image *monsterImage = nullptr, *raityImage = nullptr, *mergeButtonImage = nullptr;
    Label *nameText = nullptr, *levelText = nullptr, *rarityText = nullptr, *mergeButtonText = nullptr;
    Label *fightingPowerValueText = nullptr, *dragonPowerValueText = nullptr;
    Node* powerPanel = nullptr;

    Ref<MapObject> mapObject;
    MonsterIllustrationMsgModel::Monsters mergeList;
};
