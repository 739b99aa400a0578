#pragma once
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/ui/UIBase.h"

class FoldOutMenu;
class MonsterBiologicalDetail;
class MonsterTypeTag;

// The list of the player's dragons. It shows their powers and lets dragons merge. Each dragon's details can be opened,
// and there the player can rename it.
class MonsterHandbookUICtrl : public UIBase {
public:
    static void Open(int32_t onlyId);  // shows only the details of the dragon with this number

    // A merge has begun from the list. Panels close, so that the player sees it.
    static inline GameEvent<> Event_UIClose;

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

    Node *FIELD(objectIllustration), *FIELD(noMonster);
    Label *FIELD(illustrationTitleAllMixText), *FIELD(totalDragonPowerText);
    Button *FIELD(helpTipButton), *FIELD(showMergeButton);
    Node* FIELD(showMergeMark);
    ListView* FIELD(monsterList);
    std::vector<MonsterTypeTag*> FIELD(allMonsterTypeTag);

    Button* FIELD(filterButton);
    FoldOutMenu* FIELD(tagContentGroup);  // menu of the sort orders

    MonsterBiologicalDetail* FIELD(monsterBiologicalDetail);
    // The mask behind the dialog for a new name, and the dialog.
    Node *FIELD(changeName), *FIELD(monsterChangeName);
    InputField* FIELD(changeNameInputField);
    Button *FIELD(changeNameOKButton), *FIELD(closeChangeNameButton), *FIELD(clearButton);

    Ref<MapObject> currentOperateObj;  // the dragon whose details are shown
    bool onlyChangeName = false;       // the list is hidden: only the details were asked for
};
