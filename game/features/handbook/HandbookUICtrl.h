#pragma once
#include "game/features/handbook/HandbookModel.h"
#include "game/ui/UIBase.h"

class Handbook_GroupItem;
class Handbook_IdItem;
class Handbook_ObjectTypeItem;

// The handbook: its parts, the chains of one of them or the cards of one chain. It opens at the first card that waits
// for the player, or at the thing that somebody asks about.
class HandbookUICtrl : public UIBase {
public:
    static void Open(int32_t mapObjectId);  // at the card of that thing

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    Node* backGround = nullptr;
    Button *closeButton = nullptr, *backButton = nullptr;
    Label* titleText = nullptr;
    ListView *groupWrapContent = nullptr, *objectWrapContent = nullptr, *idWrapContent = nullptr;

    Button* handBookRewardButton = nullptr;
    Node* mtyRedTip = nullptr;
    Label* handBookRewardCountText = nullptr;
    Button* skipButton = nullptr;  // leads to the first card that waits
    Label* canClickCount = nullptr;
    Button* openAllButton = nullptr;

    Label* chainScoreValueText = nullptr;
    VeliskSlider* progress = nullptr;
    Label* percent = nullptr;
    Button* chainScoreHelpButton = nullptr;
    Node *chainScoreDialog = nullptr, *chainScoreDialogBackGround = nullptr;
    Button* chainScoreDialogCloseButton = nullptr;
    ListView* chainScoreWrapContent = nullptr;

    // What legendary cards are shown with.
    Handbook_IdItem* idUnlockAnimItem = nullptr;
    Node* illustration2OfIdUnlockAnimItemg = nullptr;
    Image* unlockAnimBG = nullptr;

    // How much stronger a dragon's card has made all dragons.
    Group* combatAnimation = nullptr;
    Node* combatAnimationBg = nullptr;
    Label *combatDes = nullptr, *combatBonus = nullptr;
    Image* iconRise = nullptr;

private:
    enum class FormEnum { GroupContent, ObjectContent, IdContent };

    template <class Item>
    void Listen(ListView* list, void (HandbookUICtrl::*tap)(Item&));
    void ShowForm(FormEnum form, const std::string& title);
    void RefreshForm();
    void ShowGroups();
    void ShowTypes(const Handbook_GroupData& group);
    void ShowEntries(const HandbookModel::ObjectType& type, int32_t inTheMiddle = 0);

    void Response_GroupItemClick(Handbook_GroupItem& item);
    void Response_ObjectTypeItemClick(Handbook_ObjectTypeItem& item);
    void Response_IdItemClick(Handbook_IdItem& item);
    void OnBackButtonClick();
    void OnSkipButtonClick();
    void OnOpenAllButtonClick();
    void OnRewardButtonClick();

    void BeginUnlock();
    void EndUnlock();
    Tween RevealLegend(Handbook_IdItem& item);
    void RefreshScore();
    void RefreshSkipButton();
    void PlayHandbookRewardRecieveButtonAnimation();
    void PlayCombatPowerBoostAnimation(float before, float after);
    void PlaceBoost(float bonus);

    FormEnum currentForm = FormEnum::GroupContent;
    std::vector<HandbookModel::ObjectType> objectTypeList;
    std::vector<HandbookModel::Entry> idDataList;
    Tween unlock;  // while it plays, taps do nothing
    Tween combatTween, rewardTween;
};
