#pragma once
#include "game/features/handbook/HandbookModel.h"
#include "game/ui/UIBase.h"

class Handbook_GroupItem;
class Handbook_IdItem;
class Handbook_ObjectTypeItem;

// The handbook panel. It shows all groups, the chains of one group, or the cards of one chain. It opens at the first
// card that waits to be opened, or at the card that a caller asks for.
class HandbookUICtrl : public UIBase {
public:
    static void Open(int32_t mapObjectId);  // at the card of this map object

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    Node* FIELD(backGround);
    Button* FIELD(backButton);
    Label* FIELD(titleText);
    ListView *FIELD(groupWrapContent), *FIELD(objectWrapContent), *FIELD(idWrapContent);

    Button* FIELD(handBookRewardButton);
    Node* FIELD(mtyRedTip);  // the badge on handBookRewardButton, with handBookRewardCountText
    Label* FIELD(handBookRewardCountText);
    Button* FIELD(skipButton);  // leads to the first card that waits to be opened
    Label* FIELD(canClickCount);

    Label* FIELD(chainScoreValueText);
    VeliskSlider* FIELD(progress);
    Label* FIELD(percent);
    Button* FIELD(chainScoreHelpButton);
    Node *FIELD(chainScoreDialog), *FIELD(chainScoreDialogBackGround);
    Button* FIELD(chainScoreDialogCloseButton);
    ListView* FIELD(chainScoreWrapContent);

    // For the animation that reveals a legendary card.
    Handbook_IdItem* FIELD(idUnlockAnimItem);
    Node* FIELD(illustration2OfIdUnlockAnimItemg);
    Image* FIELD(unlockAnimBG);

    // For the animation that tells how much stronger a dragon's open card has made all dragons.
    Group* FIELD(combatAnimation);
    Node* FIELD(combatAnimationBg);
    Label *FIELD(combatDes), *FIELD(combatBonus);
    Image* FIELD(iconRise);

private:
    enum class FormEnum { GroupContent, ObjectContent, IdContent };

    template <class Item>
    void Listen(ListView* list, void (HandbookUICtrl::*tap)(Item&));
    void SetWrapContentShow(FormEnum form);
    void RefreshShownList();
    void ShowGroups();
    void ShowTypes(const Handbook_GroupData& group);
    void ShowEntries(const HandbookModel::ObjectType& type, int32_t centredId = 0);

    void Response_GroupItemClick(Handbook_GroupItem& item);
    void Response_ObjectTypeItemClick(Handbook_ObjectTypeItem& item);
    void Response_IdItemClick(Handbook_IdItem& item);
    void OnBackButtonClick();
    void OnSkipButtonClick();
    void OnRewardButtonClick();

    void BeginUnlock();
    void EndUnlock();
    Tween RevealLegend(Handbook_IdItem& item);
    void RefreshScore();
    void RefreshSkipButton();
    void PlayHandbookRewardRecieveButtonAnimation();
    void PlayCombatPowerBoostAnimation(float before, float after);
    void PlaceBoost(float bonus);

    FormEnum currentForm = FormEnum::GroupContent;  // which of the three lists is shown
    std::vector<HandbookModel::ObjectType> objectTypeList;
    std::vector<HandbookModel::Entry> idDataList;
    Tween unlock;  // while it plays, taps on entries do nothing, and the buttons complete it
    Tween combatTween, rewardTween;
};
