#include "game/screen/MainUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/core/TimeUtil.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/features/shop/BackpackModel.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/social/AvatarComponent.h"
#include "game/features/social/LeaderboardModel.h"
#include "game/features/social/MailModel.h"
#include "game/features/vip-tasks/TaskComponent.h"
#include "game/features/vip-tasks/VIPModel.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/screen/GemBar.h"
#include "game/screen/GoldBar.h"
#include "game/screen/ScoreAndExpBar.h"
#include "game/screen/StoneBar.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MainUICtrl, UIBase, avatarComponent, taskComponent, expBar, goldBar, stoneBar, gemBar, vipButton, settingButton,
       chapterButton, shopButton, handbookButton, monsterButton, activityButton, leagueButton, plunderUIButton,
       limitedPackageButton, limitedPackageTime, vipButtonImage, vipAnimTrans, activityBigRedDot,
       checkableRewardCountText, chapterRedDot, shopRedDot, vipRedDot, shopRedDotText, handbookRedDot,
       handbookRedDotText, handbookIcon, monsterRedDot, monsterRedDotText, helpTipText, expandButton, mailButton,
       leaderboardButton, hideAllButton, expandContent, expandButtonPos, hideAllObject, showAllButton, extendRedPoint,
       mailRedDot, mailRedDotText)

namespace {

constexpr int32_t OpenChapterLevel = 5, OpenRightButtonLevel = 6, OpenLeftButtonLevel = 10;
constexpr float arrowDown = -90;

}  // namespace

struct MainUICtrl::Way {
    Button* MainUICtrl::*button;
    std::string_view panel;
    int32_t fromLevel = 0;
    std::optional<SelfEvent> reported = {};
};

const std::vector<MainUICtrl::Way>& MainUICtrl::Ways()
{
    static const std::vector<Way> ways = {
        {&MainUICtrl::settingButton, UIDef::SettingUI},
        {&MainUICtrl::vipButton, UIDef::VIPUI, 0, SelfEvent::MAINUI_CLICK_VIP},
        {&MainUICtrl::shopButton, UIDef::ShopUI, 0, SelfEvent::MAINUI_CLICK_SHOP},
        {&MainUICtrl::handbookButton, UIDef::HandbookUI, 0, SelfEvent::MAINUI_CLICK_HANDBOOK},
        {&MainUICtrl::chapterButton, UIDef::ChapterSelectUI, 0, SelfEvent::MAINUI_CLICK_CHAPTER},
        {&MainUICtrl::monsterButton, UIDef::MonsterHandbookUI, OpenRightButtonLevel, SelfEvent::MAINUI_CLICK_MONSTER},
        {&MainUICtrl::activityButton, UIDef::AllActivityUI, OpenRightButtonLevel, SelfEvent::MAINUI_CLICK_ACTIVITY},
        {&MainUICtrl::limitedPackageButton, UIDef::LimitedTimePackageUI, OpenRightButtonLevel},
        {&MainUICtrl::leagueButton, UIDef::LeagueUI, OpenLeftButtonLevel, SelfEvent::MAINUI_CLICK_LEAGUE},
        {&MainUICtrl::plunderUIButton, UIDef::PlunderUI, OpenLeftButtonLevel, SelfEvent::MAINUI_CLICK_PLUNDER},
        {&MainUICtrl::mailButton, UIDef::MailUI, 0, SelfEvent::MAINUI_CLICK_MAIL},
        {&MainUICtrl::leaderboardButton, UIDef::LeaderboardUI, 0, SelfEvent::RAND_BUTTON_TAP},
    };
    return ways;
}

void MainUICtrl::OnCreate()
{
    for (const Way& way : Ways()) {
        (this->*way.button)->click.Add(this, [this, &way] { Open(way); });
    }
    expandButton->click.Add(this, &MainUICtrl::OnExpandButtonClick);
    hideAllButton->click.Add(this, [this] { HideAll(true); });
    showAllButton->click.Add(this, [this] { HideAll(false); });
    avatarComponent->Event_OnAvatarButtonClick.Add(this, &MainUICtrl::OnAvatarClick);
    goldBar->Event_OnClick.Add(this, [this] { OpenInformation(PlayerDataType::CurrentGold); });
    stoneBar->Event_OnClick.Add(this, [this] { OpenInformation(PlayerDataType::CurrentStone); });
    gemBar->Event_OnClick.Add(this, &MainUICtrl::OnGemBarClick);
    taskComponent->Event_OnTaskButtonClick.Add(this, [this] {
        CheckChatUI();
        AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_TASK);
        UIMgr::ShowUI(UIDef::TaskUI);
    });
    helpTipText->SetText(L10NMgr::GetText(30300119));
    MakeExpandMenu();

    FingerMgr::Event_CloseMoreFeatures().Add(this, &MainUICtrl::CloseMoreFeatures);
    UIMgr::Event_UIShow().Add(this, [this](UIBase*) { CloseMoreFeatures(); });
    PlayerData::Event_LevelChanged().Add(this, [this](int32_t) { RefreshUserLevel(); });
    PlayerData::Event_VIPLevelChange().Add(this, [this](int32_t) { RefreshVipLevel(); });
    VIPModel::Event_RefreshTimeChange().Add(this, &MainUICtrl::RefreshVipRedDot);
    PlayerData::Event_AvatarDataChanged().Add(this, &MainUICtrl::RefreshAvatar);
    PlayerData::Event_AvatarUrlChanged().Add(this, [this](const std::string&) { RefreshAvatar(); });
    MapMgr::Event_AllMonsterSleep().Add(this, &MainUICtrl::RefreshChapterButton);
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) { RefreshChapterButton(); });
    BackpackModel::Event_BuyBackPackArticle().Add(this, [this](Vec3 from, int32_t id) {
        AnimMgr::PlayTipFlyAnimation({.startPos = from,
                                      .iconName = Format("{0}", id),
                                      .startFromMap = true,
                                      .endPos = activityButton->node->WorldPosition()});
    });
    ShopUIModel::Event_RefreshRedPoint().Add(this, &MainUICtrl::RefreshShopRedDot);
    CheckActivityModel::Event_CheckableRewardCountChanged().Add(this, &MainUICtrl::RefreshCheckableRewardCount);
    HandbookModel::Event_CanClickCountChanged().Add(this, &MainUICtrl::RefreshHandbookButton);
    HandbookModel::Event_UnlockOneHandbook().Add(this,
                                                 [this](const HandbookModel::Entry&) { RefreshHandbookButton(); });
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::HandbookUI) RefreshHandbookButton();
    });
    MailModel::Event_MailUnReadCountChange().Add(this,
                                                 [this](int32_t) { RefreshExtendRedPoint(expandContent->IsActive()); });
    for (auto* change : {&MapMgr::Event_AddMonsterWhenGameProgress(), &MapMgr::Event_RemoveMonsterWhenGameProgress()}) {
        change->Add(this, [this](MapObject*) { RefreshMonsterCanMergeCount(); });
    }
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, &MainUICtrl::RefreshMonsterCanMergeCount);
    for (auto* change :
         {&LimitedTimePackageModel::Event_LoadGameDataOver(), &LimitedTimePackageModel::Event_ExchangeSuccessed(),
          &LimitedTimePackageModel::Event_EndOfCountdown()}) {
        change->Add(this, &MainUICtrl::RefreshLimitedPackage);
    }
    GlobalVariable::SetBars(GameState::MainSceneMode, goldBar, stoneBar, gemBar, expBar);
}

void MainUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshUserLevel();
    RefreshVipLevel();
    PlayVipButtonAnim();
    goldBar->RefreshValueWithoutAnimation();
    stoneBar->RefreshValueWithoutAnimation();
    gemBar->RefreshValueWithoutAnimation();
    expBar->RefreshValueWithoutAnimation();
    taskComponent->RefreshAllTask();
    RefreshMonsterCanMergeCount();
    RefreshCheckableRewardCount();
    RefreshHandbookButton();
    RefreshShopRedDot();
    RefreshExtendRedPoint(expandContent->IsActive());
    // pending: LeagueModel::ApplyList()
    // pending: PlunderUIModel::ShowBattleRedDot()
    RefreshVipRedDot();
    // pending: MonthMainContrl::Event_MonthlyActivityStatueChange()
    RefreshChapterButton();
}

// ---- the ways into other panels

void MainUICtrl::Open(const Way& way)
{
    CheckChatUI();
    if (way.reported) AnalyticsModel::UserDefineEvent(*way.reported);
    if (way.button == &MainUICtrl::chapterButton) return OnChapterButtonClick();
    UIMgr::ShowUI(way.panel);
}

void MainUICtrl::OnAvatarClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_AVATAR);
    UIMgr::ShowUI(UIDef::UserInforUI);
}

void MainUICtrl::OpenInformation(PlayerDataType currency)
{
    CheckChatUI();
    UIMgr::ShowUI(UIDef::ItemInfoUI, currency);
}

void MainUICtrl::OnGemBarClick()
{
    CheckChatUI();
    AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_PURCHASE);
    ShopUICtrl::Open(ShopTag::PaidGoodsShop);
}

void MainUICtrl::OnChapterButtonClick()
{
    // pending: TutorialModel::IsTutorialComplete()
    if (PlayerData::Level() < OpenChapterLevel) {
        return AnimMgr::PlayThirdLevelTip(Format(L10NMgr::GetText(22900015), OpenChapterLevel));
    }
    if (MapMgr::IsPurifying()) return;
    chapterRedDot->SetActive(false);
    Hide();
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
}

// The chat lies beside the island; other panels take its place.
void MainUICtrl::CheckChatUI()
{
    const UIBase* top = UIMgr::CurrentUI();
    if (top && top->Name() == UIDef::ChatUI) UIMgr::HideUI(UIDef::ChatUI);
}

void MainUICtrl::TurorialControlButton()
{
    int32_t level = PlayerData::Level();
    for (const Way& way : Ways()) {
        (this->*way.button)->node->SetActive(level >= way.fromLevel && Templates::Exists(way.panel));
    }
    RefreshLimitedPackage();
    helpTipText->node->Parent()->SetActive(level < OpenRightButtonLevel);
    expandButton->node->SetActive(level >= OpenRightButtonLevel);
    if (level >= OpenRightButtonLevel) LeaderboardModel::RequestAllRankData();
}

void MainUICtrl::RefreshLimitedPackage()
{
    bool isOffered = LimitedTimePackageModel::CurrentData() && PlayerData::Level() >= OpenRightButtonLevel;
    limitedPackageButton->node->SetActive(isOffered);
}

void MainUICtrl::Update()
{
    const LimitedTimePackageData* package = LimitedTimePackageModel::CurrentData();
    if (package) limitedPackageTime->SetText(TimeUtil::ConvertSecondsToDateTimeString(package->RemainingTime()));
}

// Once, when all monsters sleep and there is still strength for an adventure.
void MainUICtrl::RefreshChapterButton()
{
    bool show =
        !alreadyShowChapterRedDot && MapMgr::ActiveMonsterList().empty() && PlayerData::CurrentAP() >= 1 && OnIsland();
    alreadyShowChapterRedDot |= show;
    chapterRedDot->SetActive(show);
}

void MainUICtrl::RefreshShopRedDot()
{
    int32_t count = ShopUIModel::GetEggShopCanClickCount() + ShopUIModel::GetBuildingShopCanClickCount();
    shopRedDot->SetActive(count > 0);
    shopRedDotText->SetText(Format("{0}", count));
}

// Cards that wait to be opened, and rewards.
void MainUICtrl::RefreshHandbookButton()
{
    int32_t count = 0;
    HandBookRewardModel::CheckHaveReward(count);
    count += HandbookModel::CanClickCount();
    handbookRedDot->SetActive(count > 0);
    handbookRedDotText->SetText(Format("{0}", count));
    if (count < 1) {
        handbookIconAnim.Kill();
        handbookIcon->SetAngles({});
    } else if (!handbookIconAnim.Running()) {
        handbookIconAnim = AnimMgr::PlayHandbookUnlockTipAnimation(handbookIcon);
    }
}

void MainUICtrl::RefreshMonsterCanMergeCount()
{
    int32_t count = std::min(MonsterIllustrationMsgModel::GetMergeMount(), 99);
    monsterRedDot->SetActive(count > 0);
    monsterRedDotText->SetText(Format("{0}", count));
}

void MainUICtrl::RefreshCheckableRewardCount()
{
    int32_t count = CheckActivityModel::CheckableRewardCount();
    // pending: ActivityTaskUIModel::GetActivityShowMount()
    // pending: ActivityTaskUIModel::HaveActivity()
    activityBigRedDot->SetActive(count > 0);
    checkableRewardCountText->SetText(engine::ToText(std::min(count, 99)));
}

// ---- who the player is

void MainUICtrl::RefreshUserLevel()
{
    RefreshAvatar();
    TurorialControlButton();
}

void MainUICtrl::RefreshAvatar()
{
    avatarComponent->ShowAvatar(PlayerData::AvatarAndAvatarBox(), PlayerData::AvatarUrl(), PlayerData::Level());
}

void MainUICtrl::RefreshVipLevel() { vipButtonImage->sprite = GlobalVariable::GetVipSprite(PlayerData::VipLevel()); }

// The VIP shop has new goods for nothing.
void MainUICtrl::RefreshVipRedDot() { vipRedDot->SetActive(VIPModel::CurrentTime() < 1); }

void MainUICtrl::PlayVipButtonAnim()
{
    vipAnimation.Stop();
    vipAnimation = Run(PlayVipAnimation());
}

Routine MainUICtrl::PlayVipAnimation()
{
    while (true) {
        AnimMgr::PlayBreathAnimation(vipAnimTrans);
        co_await Seconds(4);
        Tweens::Kill(vipAnimTrans);
        vipAnimTrans->SetScale(1);
        co_await Seconds(10);
    }
}

// ---- the menu that folds out

void MainUICtrl::MakeExpandMenu()
{
    expandButtonPos->SetAngles({0, 0, arrowDown});
    expandContentsPos = {Anchored.get(*expandButtonPos)};
    for (Button* entry : {mailButton, leaderboardButton, hideAllButton}) {
        expandContentsPos.push_back(Anchored.get(*entry->node));
        // Those that can be used move up to the button.
        auto way = std::ranges::find(Ways(), entry, [this](const Way& one) { return this->*one.button; });
        if (way == Ways().end() || Templates::Exists(way->panel)) expandContents.push_back(entry->node);
    }
}

void MainUICtrl::OnExpandButtonClick()
{
    CheckChatUI();
    if (!std::ranges::any_of(expandContents, [](const Node* entry) { return Tweens::IsTweening(entry); })) {
        PlayExpandAnimation();
    }
}

// The entries slide out of one another, the first out of the button, and back in the other order.
void MainUICtrl::PlayExpandAnimation()
{
    constexpr float each = 0.07f;
    bool closing = expandContent->IsActive();
    expandContent->SetActive(true);
    Tweens::To(expandButtonPos, Rotation, closing ? arrowDown : -arrowDown, each * float(expandContents.size()));
    for (size_t k = 0; k < expandContents.size(); k++) {
        size_t i = closing ? expandContents.size() - 1 - k : k;
        Node* entry = expandContents[i];
        auto* group = entry->GetOrAdd<Group>();
        Vec2 folded = expandContentsPos[i], open = expandContentsPos[i + 1];
        Anchored.set(*entry, closing ? open : folded);
        group->alpha = closing ? 1 : 0;
        float wait = each * float(k);
        Tweens::To(entry, Anchored, closing ? folded : open, each).Ease(Ease::Linear).Delay(wait);
        Tween fade = Tweens::To(group, Alpha, closing ? 0 : 1, each).Ease(Ease::Linear).Delay(wait);
        if (k + 1 == expandContents.size()) {
            fade.OnComplete(this, [this, closing] {
                expandContent->SetActive(!closing);
                AnalyticsModel::UserDefineEvent(closing ? SelfEvent::MAINUI_CLICK_EXTEND_OFF
                                                        : SelfEvent::MAINUI_CLICK_EXTEND_ON);
            });
        }
    }
    RefreshExtendRedPoint(!closing);
}

// Letters are told of on the menu's button while it is folded, and on theirs once it is open.
void MainUICtrl::RefreshExtendRedPoint(bool isOpen)
{
    int32_t count = MailModel::UnReadMailCount();
    extendRedPoint->SetActive(count > 0 && !isOpen);
    mailRedDot->SetActive(count > 0);
    mailRedDotText->SetText(Format("{0}", std::min(count, 99)));
}

void MainUICtrl::CloseMoreFeatures()
{
    if (expandContent->IsActive()) OnExpandButtonClick();
}

void MainUICtrl::HideAll(bool hidden)
{
    for (Node* one : hideAllObject) one->SetActive(!hidden);
    showAllButton->node->SetActive(hidden);
    AnalyticsModel::UserDefineEvent(hidden ? SelfEvent::MAINUI_CLICK_HIDE_ALL_BUTTON
                                           : SelfEvent::MAINUI_CLICK_SHOW_ALL_BUTTON);
}
