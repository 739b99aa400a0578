#pragma once
#include <vector>

#include "game/ui/UIBase.h"

class AvatarComponent;
class CurrencyBar;
class GemBar;
class MonthMainContrl;
class ScoreAndExpBar;
class TaskComponent;
enum class PlayerDataType;

// The main screen over the island: the player's avatar, level and currencies, and the buttons that open other panels.
// Each button appears when the player reaches its level.
class MainUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Enabled() override;
    void Update() override;

    // Opens a panel as a tap on its button does. False if the panel did not open; when the player's level is too low, a
    // tip says which one is needed.
    bool Go(std::string_view panel);
    static bool IsOpenAtLevel(std::string_view panel);

    AvatarComponent* avatarComponent = nullptr;
    TaskComponent* taskComponent = nullptr;
    ScoreAndExpBar* expBar = nullptr;
    CurrencyBar* goldBar = nullptr;
    CurrencyBar* stoneBar = nullptr;
    GemBar* gemBar = nullptr;

    Button *vipButton = nullptr, *chapterButton = nullptr, *shopButton = nullptr;
    Button *handbookButton = nullptr, *monsterButton = nullptr, *activityButton = nullptr, *leagueButton = nullptr;
    Button *plunderUIButton = nullptr, *limitedPackageButton = nullptr;
    Label* limitedPackageTime = nullptr;
    Image* vipButtonImage = nullptr;
    Node* vipAnimTrans = nullptr;
    Node* chapterRedDot = nullptr;
    Node *handbookIcon = nullptr, *activityIcon = nullptr;  // wobble while their buttons have a badge with a number
    Canvas* mergeHint = nullptr;                            // reminds beginners how to merge

    // The menu that folds out of a button.
    Button *expandButton = nullptr, *mailButton = nullptr, *leaderboardButton = nullptr, *hideAllButton = nullptr;
    Node* expandContent = nullptr;
    Node* expandButtonPos = nullptr;  // the arrow on expandButton, from which the entries slide out
    Node* extendRedPoint = nullptr;
    std::vector<MonthMainContrl*> monthMainContrlList;  // the buttons of festivals

    std::vector<Node*> hideAllObject;  // what hideAllButton hides, for a free view of the island
    Button* showAllButton = nullptr;

private:
    struct PanelButton;
    static const std::vector<PanelButton>& PanelButtons();
    void Open(const PanelButton& pressed);
    void OnAvatarClick();
    void OpenInformation(PlayerDataType currency);
    void OnGemBarClick();
    void OnChapterButtonClick();
    void OnFestivalClick();  // opens the window of the current festival

    void RefreshUserLevel();
    void RefreshVipLevel();
    void RefreshAvatar();
    void ShowButtonsOfLevel();
    void CelebrateLevel();
    void RefreshChapterButton();
    void ShowChapterRedDot(bool allSleep);
    void RefreshLimitedTimePackageEntrance();

    Routine WatchBadges();
    void PaintBadges();
    static void Wobble(Node* icon, Tween& animation, bool wobbles);

    Routine PlayVipAnimation();

    void InitExpandMenu();
    void OnExpandButtonClick();
    void PlayExpandAnimation();
    void CloseMoreFeatures();
    void HideAll(bool hidden);

    std::vector<Node*> expandContents;    // the entries of the menu
    std::vector<Vec2> expandContentsPos;  // where the menu's button is, then where each entry is
    Tween folding;                        // runs while the menu closes
    int32_t maxMailBadgeCount = 0;        // the highest number on the badge for letters
    bool alreadyShowChapterRedDot = false;
    Tween handbookIconAnim, activityIconAnim;
    int32_t seenLevel = 0;  // the level that the player has seen on this screen
};
