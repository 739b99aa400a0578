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

// The screen over the island: who the player is, what they own, and the ways into everything else. A button stands
// there once the player has reached its level.
class MainUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Enabled() override;
    void Update() override;

    // What a tap on the panel's button does. False, with a tip, when the player's level does not open it yet.
    bool Go(std::string_view panel);
    static bool IsOpenAtLevel(std::string_view panel);

    AvatarComponent* avatarComponent = nullptr;
    TaskComponent* taskComponent = nullptr;
    ScoreAndExpBar* expBar = nullptr;
    CurrencyBar* goldBar = nullptr;
    CurrencyBar* stoneBar = nullptr;
    GemBar* gemBar = nullptr;

    Button *vipButton = nullptr, *settingButton = nullptr, *chapterButton = nullptr, *shopButton = nullptr;
    Button *handbookButton = nullptr, *monsterButton = nullptr, *activityButton = nullptr, *leagueButton = nullptr;
    Button *plunderUIButton = nullptr, *limitedPackageButton = nullptr;
    Label* limitedPackageTime = nullptr;
    Image* vipButtonImage = nullptr;
    Node* vipAnimTrans = nullptr;
    Node *chapterRedDot = nullptr, *chapterLock = nullptr;
    Node *handbookIcon = nullptr, *activityIcon = nullptr;  // wobble while something waits there
    Canvas* hint = nullptr;                                 // for beginners

    // The menu that folds out of a button.
    Button *expandButton = nullptr, *mailButton = nullptr, *leaderboardButton = nullptr, *hideAllButton = nullptr;
    Node *expandContent = nullptr, *expandButtonPos = nullptr;
    Node* extendRedPoint = nullptr;
    std::vector<MonthMainContrl*> monthMainContrlList;  // of festivals

    std::vector<Node*> hideAllObject;  // what makes room for the view
    Button* showAllButton = nullptr;

private:
    struct Way;
    static const std::vector<Way>& Ways();
    void Open(const Way& way);
    void OnAvatarClick();
    void OpenInformation(PlayerDataType currency);
    void OnGemBarClick();
    void OnChapterButtonClick();
    void OnFestivalClick();  // opens the window of the one that is on

    void RefreshUserLevel();
    void RefreshVipLevel();
    void RefreshAvatar();
    void TurorialControlButton();
    void RefreshChapterButton();
    void RefreshLimitedPackage();

    Routine WatchBadges();
    void PaintBadges();
    static void Wobble(Node* icon, Tween& animation, bool wobbles);

    Routine PlayVipAnimation();

    void MakeExpandMenu();
    void OnExpandButtonClick();
    void PlayExpandAnimation();
    void CloseMoreFeatures();
    void HideAll(bool hidden);

    std::vector<Node*> expandContents;    // the entries
    std::vector<Vec2> expandContentsPos;  // of the button, then of each entry
    bool isMenuClosing = false;
    bool alreadyShowChapterRedDot = false;
    Tween handbookIconAnim, activityIconAnim;
};
