#pragma once
#include "game/ui/UIBase.h"

class AvatarComponent;
class CurrencyBar;
class GemBar;
class MapObject;
class PlunderEntureNext;
class PlunderInProgressItem;
enum class PlunderInProgressUIState;

// The panel over a raid: the opponent and the trophies at stake, the cards of the player's dragons, the clock, the
// stars so far, and the buttons to fight, to look for another opponent and to go home.
class PlunderInProgressUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

private:
    void InitUI();
    void InitNextPlayerButton();
    void ShowSquad();
    void ShowCheckGetData();
    void Event_PlunderProgressChange(PlunderInProgressUIState period);
    void Event_UpdatePlunderInProgressUITime(int32_t seconds, float progress);
    void Event_UpdateScore(int32_t starsBefore);
    Routine PlayCrownFlyInAnimationFromMap(size_t star, float delay);
    void PlayStarAnimation(Image* star);
    void PlayRedLight(bool on);
    void PlayBattleTip();
    void PlayFlyInAnimationFromMap(const MapObject& source, int32_t item, int32_t count);

    void Event_OnClickChoiceButton(PlunderInProgressItem& card);
    void Deselect();
    void Follow(MapObject* dragon);

    void OnDeclareWarButtonClick();
    void OnNextPlayerButtonClick();
    void ReportFirstExit();
    void OnRetreatButtonClick();
    void GoHome();

    AvatarComponent* avatarComponent = nullptr;
    Label *enemyNameText = nullptr, *enemyTrophyText = nullptr, *enemySegmentText = nullptr;
    Label *selfTrophyText = nullptr, *selfSegmentText = nullptr;
    Image *enemySegmentImage = nullptr, *selfSegmentImage = nullptr;
    Label *winText = nullptr, *failureText = nullptr;
    std::vector<Image*> progressStarBar;
    Label* scoreText = nullptr;
    Node *observationClock = nullptr, *otherClock = nullptr;
    Label *oTimePeriodText = nullptr, *otherTimePeriodText = nullptr;
    Node *observationPeriod = nullptr, *otherPeriod = nullptr;
    Label* otherPeriodText = nullptr;
    VeliskSlider* safetySlider = nullptr;
    Button* helpButton = nullptr;
    Node* powerImage = nullptr;
    Label *powerText = nullptr, *powerAdditionText = nullptr;
    Button* collectObjectFG = nullptr;
    Image* collectObjectImage = nullptr;
    Node* noSafeHide = nullptr;
    std::vector<PlunderInProgressItem*> allPlunderList;
    Node *observation = nullptr, *otherPhases = nullptr;
    Button *returnButton = nullptr, *startPlunderButton = nullptr, *nextPlayerButton = nullptr;
    Node* nextFree = nullptr;
    Image* nextCostImage = nullptr;
    Label* nextCostText = nullptr;
    CurrencyBar* goldBar = nullptr;
    GemBar* gemBar = nullptr;
    Button *retreatButton = nullptr, *declareWarButton = nullptr;
    Label* retreatText = nullptr;
    Group *redLight = nullptr, *battleTip = nullptr;
    Image* battleTipRed = nullptr;
    Node* dragParent = nullptr;
    PlunderEntureNext* streakWarning = nullptr;
    Curve starCurve;

    Ref<MapObject> fllowMapObject;
    Tween swelling;         // of the picture of what was collected last
    bool isWarned = false;  // the bar has turned red, because the defenders may wake up soon
    int32_t singleRefresh = 0;
};
