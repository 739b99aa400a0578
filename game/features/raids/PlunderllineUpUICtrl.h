#pragma once
#include "engine/Names.h"
#include "game/features/squads/PlunderLineUpData.h"

class PlunderLineItem;

// Where the player lines up his dragons, for attacks or for defence. Closing it saves both.
class PlunderllineUpUICtrl : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Open();  // for the line-up that the lobby says

    Node* plunderMainUI = nullptr;  // the lobby, whose place it takes

private:
    struct Tag;
    std::vector<Tag> Tags() const;
    void RefreshLineUpPanel();
    void RefreshList();
    void Filter(MonsterType type);
    void FoldTags(bool open);
    void Event_ClickItem(const LineUpDragon& dragon);
    void Close();

    Label* lineUpTitleText = nullptr;
    std::vector<PlunderLineItem*> fiveLineUpButton;
    Label *powerMountText = nullptr, *powerAdditionMountText = nullptr;
    Button *attributeButton = nullptr, *helpButton = nullptr, *closeButton = nullptr, *conserveButton = nullptr;
    ListView* monsterList = nullptr;
    Button* filterButton = nullptr;
    Label* filterButtonText = nullptr;
    Image* filterButtonTipImage = nullptr;
    Group* tagContentGroup = nullptr;
    Button *tagAllButton = nullptr, *tagNormalButton = nullptr, *tagHarvesterButton = nullptr;
    Button *tagBuilderButton = nullptr, *tagAttackerButton = nullptr, *tagDefenderButton = nullptr;
};
