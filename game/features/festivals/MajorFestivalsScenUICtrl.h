#pragma once
#include "game/ui/UIBase.h"

class CurrencyBar;
class GemBar;
class MajorFestivalsSceneChallengingLevelInterface;
class MapObject;
class MapObjectDetail;
class ScoreAndExpBar;
class TaskComponent;

// The screen over an island of the large festival. Opening it builds the island's map, and closing it clears the map.
class MajorFestivalsScenUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnSetActiveTrue() override;  // the island has been built
    void Update() override;

    // A ticket flies from a place on the user interface to the button of the lottery, which swells when it arrives.
    void ShowGetTicketFlyAnimation(Vec3 from);

    Node *GoloryLevelObjectTran = nullptr, *gloryRewardRedPoint = nullptr;
    Button *buyLevelUpButton = nullptr, *passportButton = nullptr, *backBaseCampButton = nullptr, *shopButton = nullptr,
           *majorButton = nullptr;
    std::vector<Image*> passportImage;
    TaskComponent* taskComponent = nullptr;
    Label *activityTimeText = nullptr, *levelText = nullptr, *goloryLevelText = nullptr;
    CurrencyBar* goldBar = nullptr;
    CurrencyBar* stoneBar = nullptr;
    GemBar* gemBar = nullptr;
    ScoreAndExpBar* scoreAndExpBar = nullptr;
    ScoreAndExpBar* lotteryInEventTemplate = nullptr;  // on the button to the lottery
    Image* goloryLevelSlider = nullptr;
    MajorFestivalsSceneChallengingLevelInterface* levelUpInterface = nullptr;
    Node *nextChapterInterface = nullptr, *nextChapterBackGround = nullptr;
    Button *nextChapterOKButton = nullptr, *nextChapterCancelButton = nullptr;
    MapObjectDetail* mapObjectDetail = nullptr;
    Node *startInfo = nullptr, *startInfoTipBackGroundTrans = nullptr, *startInfoTipBackGroundDesTrans = nullptr;
    Label* startInfoText = nullptr;

private:
    void RefreshPassport();
    void RefreshLevel();
    void RefreshScore();
    void RefreshRedPoint();
    void ShowNameOfIsland();
    void UpdateBanner();
    void Leave();
    void OnPortalClick();
    void EnterNextChapter();

    float fraction = 0;           // of the current second
    int32_t secondsOfBanner = 0;  // how many more seconds end before the banner disappears
};
