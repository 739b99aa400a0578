#pragma once
#include "game/features/chapters/ChapterGuide.h"
#include "game/ui/UIBase.h"

class ChapterSceneTipInterface;
class CountdownObject;
class CurrencyBar;
class GemBar;
class MapObjectDetail;
class ScoreAndExpBar;
class TaskComponent;
enum class ShopTag;

// The screen of a chapter in play. It leads the player through the run: from the banner with the name of the chapter,
// or the countdown of a challenge, to the result page.
class ChapterSceneUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnSetActiveTrue() override;  // the map has been loaded
    void OnHide() override;
    bool GoBack() override;
    void Update() override;
    void Quit() override;

    Node* FIELD(sceneContent);
    Button *FIELD(backBaseCampButton), *FIELD(passTaskButton), *FIELD(shopButton), *FIELD(actionPowerButton);
    Label* FIELD(actionPowerText);
    ScoreAndExpBar* FIELD(scoreBar);
    CurrencyBar* FIELD(goldBar);
    CurrencyBar* FIELD(stoneBar);
    GemBar* FIELD(gemBar);
    TaskComponent* FIELD(taskComponent);
    Node* FIELD(challengeTimeContent);
    CountdownObject* FIELD(countdownObject);
    MapObjectDetail* FIELD(mapObjectDetail);
    Node *FIELD(startBanner), *FIELD(startBannerBack), *FIELD(startBannerGlow);
    Label* FIELD(startBannerText);
    ChapterSceneTipInterface* FIELD(chapterSceneTipInterface);  // all dialogs of the chapter

private:
    void OnPanelShown(const UIBase& panel);
    void OnPanelHidden(const UIBase& panel);
    void OpenShop(ShopTag page);

    void ShowBanner(int32_t text, std::function<void()> whenRead);
    void BeginChallenge();
    void EnterStartCountDown();
    void SetButtonsEnabled(bool isEnabled);  // those around the island
    void UpdateStartCountDown();
    void EndRun();
    void GivePendingRewards();
    Routine ShowResultLater();

    ChapterGuide guide;
    bool isChapterFinish = false;
    bool isPlayingEnding = false;   // the final animation of a won run is playing
    bool awaitsChallenge = false;   // the player has not closed the dialog with the goal yet
    bool reopensTimeOffer = false;  // the player's last visit to the shop was for gems to buy more time
    float mTime = 0;                // seconds since the countdown last moved on
    int32_t startCountDown = 0;
};
