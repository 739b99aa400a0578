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
    void OnCreate() override;
    void OnShow() override;
    void Enabled() override;
    void Update() override;

    // Opens a panel as a tap on its button does. False if the panel did not open; when the player's level is too low, a
    // tip says which one is needed.
    bool Go(std::string_view panel);
    static bool IsOpenAtLevel(std::string_view panel);

    AvatarComponent* FIELD(avatarComponent);
    TaskComponent* FIELD(taskComponent);
    ScoreAndExpBar* FIELD(expBar);
    CurrencyBar* FIELD(goldBar);
    CurrencyBar* FIELD(stoneBar);
    GemBar* FIELD(gemBar);

    Button *FIELD(vipButton), *FIELD(chapterButton), *FIELD(shopButton);
    Button *FIELD(handbookButton), *FIELD(monsterButton), *FIELD(activityButton), *FIELD(leagueButton);
    Button *FIELD(plunderUIButton), *FIELD(limitedPackageButton);
    Label* FIELD(limitedPackageTime);
    Image* FIELD(vipButtonImage);
    Node* FIELD(vipAnimTrans);
    Node* FIELD(chapterRedDot);
    Node *FIELD(handbookIcon), *FIELD(activityIcon);  // wobble while their buttons have a badge with a number
    Canvas* FIELD(mergeHint);                         // reminds beginners how to merge

    // The menu that folds out of a button.
    Button *FIELD(expandButton), *FIELD(mailButton), *FIELD(leaderboardButton), *FIELD(hideAllButton);
    Node* FIELD(expandContent);
    Node* FIELD(expandButtonPos);  // the arrow on expandButton, from which the entries slide out
    Node* FIELD(extendRedPoint);
    std::vector<MonthMainContrl*> FIELD(monthMainContrlList);  // the buttons of festivals

    std::vector<Node*> FIELD(hideAllObject);  // what hideAllButton hides, for a free view of the island
    Button* FIELD(showAllButton);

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
