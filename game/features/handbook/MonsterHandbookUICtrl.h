#pragma once
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/ui/UIBase.h"

class FoldOutMenu;
class MonsterBiologicalDetail;
class MonsterTypeTag;

// The list of the player's monsters: what they are worth, and which of them could merge, which they do from here. Each
// can be looked at and named.
class MonsterHandbookUICtrl : public UIBase {
public:
    static void Open(int32_t onlyId);  // shows the monster of that number alone

    static Event<>& Event_UIClose();  // a merge has begun on the island: nothing should hide it

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowAlone(int32_t onlyId);

    void RefreshWrap();
    void RefreshillustrationTitleAllMixText();
    void Event_OnTagButtonClick(const MonsterTypeTag& tag);
    void OnShowMergeButtonClick();
    void OnMergeButtonClick(const MonsterIllustrationMsgModel::Monsters& group);

    void ShowSortType();

    void ShowDetail(MapObject& monster);
    void OnBiologicalDetailOKButtonClick();
    void OnChangeNameButtonClick();
    void OnChangeNameOKButtonClick();
    void HideChangeName();

    Node *objectIllustration = nullptr, *noMonster = nullptr;
    Label *illustrationTitleText = nullptr, *illustrationTitleAllMixText = nullptr, *totalDragonPowerText = nullptr;
    Button *closeButton = nullptr, *helpTipButton = nullptr, *showMergeButton = nullptr;
    Node* showMergeMark = nullptr;
    ListView* monsterList = nullptr;
    std::vector<MonsterTypeTag*> allMonsterTypeTag;

    Button* filterButton = nullptr;
    FoldOutMenu* tagContentGroup = nullptr;  // of what the list is sorted by

    MonsterBiologicalDetail* monsterBiologicalDetail = nullptr;
    Node *changeName = nullptr, *monsterChangeName = nullptr;  // its mask, and the dialog
    InputField* changeNameInputField = nullptr;
    Button *changeNameOKButton = nullptr, *closeChangeNameButton = nullptr, *clearButton = nullptr;

    Ref<MapObject> currentOperateObj;  // whose detail is shown
    bool onlyChangeName = false;       // and nothing else
};
