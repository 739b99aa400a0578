#include "game/screen/MainUICtrl.h"

#include "engine/scene/Area.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimeUtil.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/MonthlyCardModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/festivals/MonthMainContrl.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/handbook/MonsterIllustrationMsgModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskComponent.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/GemBar.h"
#include "game/purse/ItemInfoUI.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ScoreAndExpBar.h"
#include "game/purse/ShopWindow.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/LayerDef.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(MainUICtrl)

namespace {

constexpr int32_t OpenChapterLevel = TutorialMgr::unlockChapterLevel;
constexpr int32_t OpenRightButtonLevel = 6, OpenLeftButtonLevel = 10;
constexpr float arrowLeft = 180, arrowRight = 0;

// ---- what the badges of the buttons show: how much waits for the player there, or 0 for no badge

constexpr int32_t uncounted = -1;      // a badge without a number
constexpr int32_t maxBadgeCount = 99;  // the highest number for which a badge has room

int32_t FreeVipRefresh()
{
    int32_t secondsToWait = VIPModel::CurrentTime();
    return secondsToWait == 0 ? uncounted : 0;
}

int32_t MonstersToMerge() { return std::min(MonsterIllustrationMsgModel::GetMergeMount(), maxBadgeCount); }

int32_t NewGoods()
{
    bool isAny = ShopUIModel::GetEggShopCanClickCount() + ShopUIModel::GetBuildingShopCanClickCount() > 0;
    return isAny ? uncounted : 0;  // without a number, for many goods come at once and none is urgent
}

int32_t CardsAndRewards()
{
    int32_t count = 0;
    HandBookRewardModel::CheckHaveReward(count);
    return count + HandbookModel::CanClickCount();
}

int32_t Activities()
{
    int32_t count = CheckActivityModel::CheckableRewardCount() + ActivityTaskUIModel::GetActivityShowMount();
    bool isNews = ActivityTaskUIModel::HaveActivity() || MonthlyCardModel::CanReceive() ||
                  ActivityTaskUIModel::ShowLottryRedDot() || ChapterChestModel::HasUnlockableChest();
    if (count == 0 && isNews) return uncounted;
    return std::min(count, maxBadgeCount);
}

int32_t Alliance()
{
    bool isNews = !LeagueModel::ApplyList().empty() || LeagueBossUIModel::ShowTip();
    return LeagueModel::LeaguePlayer() && isNews ? uncounted : 0;
}

int32_t Raids() { return PlunderUIModel::ShowBattleRedDot() || PlunderUIModel::ShowDefensiveRedDot() ? uncounted : 0; }

}  // namespace

// A button and the panel that it opens. `badge` says what the button's badge shows. The badge is the button's child
// "badge", and its number the badge's child "count".
struct MainUICtrl::PanelButton {
    Button* MainUICtrl::* button;
    std::string_view panel;
    int32_t fromLevel = 0;
    std::optional<SelfEvent> reported = {};
    int32_t (*badge)() = nullptr;
};

const std::vector<MainUICtrl::PanelButton>& MainUICtrl::PanelButtons()
{
    static const std::vector<PanelButton> buttons = {
        {&MainUICtrl::vipButton, UIDef::VIPUI, 0, SelfEvent::MAINUI_CLICK_VIP, FreeVipRefresh},
        {&MainUICtrl::shopButton, UIDef::ShopUI, 0, SelfEvent::MAINUI_CLICK_SHOP, NewGoods},
        {&MainUICtrl::handbookButton, UIDef::HandbookUI, 0, SelfEvent::MAINUI_CLICK_HANDBOOK, CardsAndRewards},
        {&MainUICtrl::chapterButton, UIDef::ChapterSelectUI, 0, SelfEvent::MAINUI_CLICK_CHAPTER},
        {&MainUICtrl::monsterButton, UIDef::MonsterHandbookUI, OpenRightButtonLevel, SelfEvent::MAINUI_CLICK_MONSTER,
         MonstersToMerge},
        {&MainUICtrl::activityButton, UIDef::AllActivityUI, OpenRightButtonLevel, SelfEvent::MAINUI_CLICK_ACTIVITY,
         Activities},
        {&MainUICtrl::limitedPackageButton, UIDef::LimitedTimePackageUI, OpenRightButtonLevel},
        {&MainUICtrl::leagueButton, UIDef::LeagueUI, OpenLeftButtonLevel, SelfEvent::MAINUI_CLICK_LEAGUE, Alliance},
        {&MainUICtrl::plunderUIButton, UIDef::PlunderUI, TutorialMgr::unlockPlunderLevel,
         SelfEvent::MAINUI_CLICK_PLUNDER, Raids},
        {&MainUICtrl::mailButton, UIDef::MailUI, 0, SelfEvent::MAINUI_CLICK_MAIL, MailModel::UnReadMailCount},
        {&MainUICtrl::leaderboardButton, UIDef::LeaderboardUI, 0, SelfEvent::RAND_BUTTON_TAP},
    };
    return buttons;
}

void MainUICtrl::OnCreate()
{
    for (const PanelButton& one : PanelButtons()) {
        (this->*one.button)->click.Add(this, [this, &one] { Open(one); });
    }
    expandButton->click.Add(this, &MainUICtrl::OnExpandButtonClick);
    hideAllButton->click.Add(this, [this] { HideAll(true); });
    showAllButton->click.Add(this, [this] { HideAll(false); });
    avatarComponent->Event_OnAvatarButtonClick.Add(this, &MainUICtrl::OnAvatarClick);
    goldBar->Event_OnClick.Add(this, [this] { OpenInformation(PlayerDataType::CurrentGold); });
    stoneBar->Event_OnClick.Add(this, [this] { OpenInformation(PlayerDataType::CurrentStone); });
    gemBar->Event_OnClick.Add(this, &MainUICtrl::OnGemBarClick);
    taskComponent->Event_OnTaskButtonClick.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_TASK);
        UIMgr::ShowUI(UIDef::TaskUI);
    });
    mergeHint->SetOn(false);  // the hint's own canvas; Update switches it on during the first lesson
    InitExpandMenu();

    FingerMgr::Event_CloseMoreFeatures().Add(this, &MainUICtrl::CloseMoreFeatures);
    UIMgr::Event_UIShow().Add(this, [this](UIBase*) { CloseMoreFeatures(); });
    PlayerData::Event_LevelChanged().Add(this, [this](int32_t) { RefreshUserLevel(); });
    PlayerData::Event_VIPLevelChange().Add(this, [this](int32_t) { RefreshVipLevel(); });
    PlayerData::Event_AvatarDataChanged().Add(this, &MainUICtrl::RefreshAvatar);
    PlayerData::Event_AvatarUrlChanged().Add(this, [this](const std::string&) { RefreshAvatar(); });
    BackpackModel::Event_BuyBackPackArticle().Add(this, [this](Vec3 from, int32_t id) {
        AnimMgr::PlayTipFlyAnimation({.startPos = from,
                                      .iconName = Format("{0}", id),
                                      .startFromMap = true,
                                      .endPos = activityButton->node->WorldPosition()});
    });
    for (auto* change :
         {&LimitedTimePackageModel::Event_LoadGameDataOver(), &LimitedTimePackageModel::Event_ExchangeSuccessed(),
          &LimitedTimePackageModel::Event_EndOfCountdown()}) {
        change->Add(this, &MainUICtrl::RefreshLimitedTimePackageEntrance);
    }
    // The badge for letters shows 99 at most, but the exact number after a letter has come or been read.
    MailModel::Event_MailUnReadCountChange().Add(this, [this](int32_t) { maxMailBadgeCount = INT32_MAX; });
    for (Event<>* change : {&Event_Show, &Event_BecameTopCauseByOtherUIClose}) {
        change->Add(this, [this] { maxMailBadgeCount = maxBadgeCount; });
    }
    MapMgr::Event_AllMonsterSleep().Add(this, [this] { ShowChapterRedDot(true); });
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) { RefreshChapterButton(); });
    for (MonthMainContrl* festival : monthMainContrlList) {
        festival->Event_ActivityButtonClick.Add(this, &MainUICtrl::OnFestivalClick);
    }
    ActiveBars::SetBars(GameState::MainSceneMode, node, expBar);
}

void MainUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshUserLevel();
    seenLevel = PlayerData::Level();
    RefreshVipLevel();
    goldBar->RefreshValueWithoutAnimation();
    stoneBar->RefreshValueWithoutAnimation();
    gemBar->RefreshValueWithoutAnimation();
    expBar->RefreshValueWithoutAnimation();
    taskComponent->RefreshAllTask();
    RefreshChapterButton();
    // The panel of rankings, which opens from the menu, requests no rankings itself.
    if (PlayerData::Level() >= OpenRightButtonLevel) LeaderboardModel::RequestAllRankData();
}

// Runs when the screen opens, and after a war, during which the screen is switched off.
void MainUICtrl::Enabled()
{
    Run(PlayVipAnimation());
    Run(WatchBadges());
}

// ---- opening other panels

bool MainUICtrl::Go(std::string_view panel)
{
    auto found = std::ranges::find(PanelButtons(), panel, &PanelButton::panel);
    if (found == PanelButtons().end()) return false;
    if (PlayerData::Level() < found->fromLevel) {
        AnimMgr::PlayOpensAtLevelTip(found->fromLevel);
        return false;
    }
    Open(*found);
    return UIMgr::IsOpen(panel);
}

bool MainUICtrl::IsOpenAtLevel(std::string_view panel)
{
    auto found = std::ranges::find(PanelButtons(), panel, &PanelButton::panel);
    return found != PanelButtons().end() && PlayerData::Level() >= found->fromLevel;
}

void MainUICtrl::Open(const PanelButton& pressed)
{
    if (pressed.reported) AnalyticsModel::UserDefineEvent(*pressed.reported);
    if (pressed.button == &MainUICtrl::chapterButton) return OnChapterButtonClick();
    if (pressed.button == &MainUICtrl::leagueButton) LeagueBossUIModel::SetShowTip(false);
    if (pressed.button == &MainUICtrl::plunderUIButton) {
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
        TutorialMgr::RaidsOpened();
    }
    UIMgr::ShowUI(pressed.panel);
}

void MainUICtrl::OnAvatarClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_AVATAR);
    UIMgr::ShowUI(UIDef::UserInforUI);
}

void MainUICtrl::OpenInformation(PlayerDataType currency) { ItemInfoUI::Open(currency); }

void MainUICtrl::OnGemBarClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::MAINUI_CLICK_PURCHASE);
    ShopWindow::Open(ShopTag::PaidGoodsShop);
}

void MainUICtrl::OnChapterButtonClick()
{
    bool isOpen = PlayerData::Level() >= OpenChapterLevel && TutorialModel::IsTutorialComplete(TutorialSection::Save);
    if (!isOpen) return AnimMgr::PlayOpensAtLevelTip(OpenChapterLevel);
    if (MapMgr::IsPurifying()) return;  // orbs of life power are still in the air
    constexpr int32_t adventuresStep = 20250;
    TutorialModel::NextStep(TutorialSection::DailyChest, adventuresStep);
    chapterRedDot->SetActive(false);
    Hide();
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
}

void MainUICtrl::OnFestivalClick()
{
    constexpr int32_t notYetText = 22900016;
    constexpr std::pair<MonthlyActivityType, std::string_view> panels[] = {
        {MonthlyActivityType::MaojorFestival, UIDef::MajorFestivalsEntranceUI},
        {MonthlyActivityType::Exchange, UIDef::ExchangeActivityRewardUI},
        {MonthlyActivityType::Task, UIDef::MergeMonsterActivityUI},
    };
    for (auto [type, panel] : panels) {
        if (MonthlyActivityModel::GetState(type)) return void(UIMgr::ShowUI(panel));
    }
    AnimMgr::PlayThirdLevelTip(notYetText);
}

void MainUICtrl::ShowButtonsOfLevel()
{
    int32_t level = PlayerData::Level();
    for (const PanelButton& one : PanelButtons()) {
        (this->*one.button)->node->SetActive(level >= one.fromLevel);
    }
    SharedLooks::ChangeALLTextMaterial(chapterButton->node, level < OpenChapterLevel);
    // Only visible images change, and the dot is hidden when the button gets its colours back.
    chapterRedDot->Get<Image>()->look = nullptr;
    RefreshLimitedTimePackageEntrance();
    expandButton->node->SetActive(level >= OpenRightButtonLevel);
    mergeHint->node->SetActive(level < OpenRightButtonLevel);
}

void MainUICtrl::RefreshLimitedTimePackageEntrance()
{
    bool isOffered = LimitedTimePackageModel::CurrentData() && PlayerData::Level() >= OpenRightButtonLevel;
    limitedPackageButton->node->SetActive(isOffered);
    Tweens::Kill(limitedPackageButton->node);
    if (isOffered) AnimMgr::PlayBreathAnimation(limitedPackageButton->node);
}

// The star with the new level swells and sparkles, and the buttons that came with the level sparkle, too.
void MainUICtrl::CelebrateLevel()
{
    const int32_t before = std::exchange(seenLevel, PlayerData::Level());
    Node* star = avatarComponent->level->node->Parent();
    std::vector<const Node*> changed = {star};
    for (const PanelButton& one : PanelButtons()) {
        if (one.fromLevel > before && one.fromLevel <= seenLevel) changed.push_back((this->*one.button)->node);
    }
    if (before < OpenRightButtonLevel && seenLevel >= OpenRightButtonLevel) changed.push_back(expandButton->node);
    SoundMgr::PlayStarAppear();
    // Three times, or hardly anybody sees it.
    Tweens::To(star, Scale, 1.6f, 0.25f).From(1).Loops(6, Loop::BackAndForth);
    for (const Node* one : changed) {
        if (one->IsActiveInTree()) VFXMgr::PlayGetResourceVFX(one->WorldPosition(), SortingLayerDef::UI_EFFECT);
    }
}

void MainUICtrl::Update()
{
    if (UIMgr::CurrentUI() == this && seenLevel < PlayerData::Level()) CelebrateLevel();
    // During the first lesson the hint has a canvas of its own, so that it shines through the lesson's dark cover. At
    // other times it is drawn with the rest of the screen, below other windows and below the cover of an island that
    // loads.
    mergeHint->SetOn(UIMgr::CurrentUI() == this && TutorialUIModel::IsUIActive(TutorialSection::Save));
    const LimitedTimePackageData* package = LimitedTimePackageModel::CurrentData();
    if (package) limitedPackageTime->SetText(TimeUtil::ConvertSecondsToDateTimeString(package->RemainingTime()));
}

void MainUICtrl::RefreshChapterButton()
{
    // While the island is being built, the list of awake dragons is not complete.
    ShowChapterRedDot(OnIsland() && !MapMgr::IsMapInitialzeLoading() && MapMgr::ActiveMonsterList().empty());
}

// The button to the chapters gets its red dot only once: when no dragon is awake and the player has any stamina. The
// next call hides the dot.
void MainUICtrl::ShowChapterRedDot(bool allSleep)
{
    bool isShown =
        allSleep && PlayerData::CurrentAP() > 0 && PlayerData::Level() >= OpenChapterLevel && !alreadyShowChapterRedDot;
    alreadyShowChapterRedDot |= isShown;
    chapterRedDot->SetActive(isShown);
}

// ---- badges

// Looks at all badges twice a second. That is cheaper than listening to everything that may change a badge, and no
// change can be forgotten.
Routine MainUICtrl::WatchBadges()
{
    while (true) {
        PaintBadges();
        co_await Seconds(0.5f);
    }
}

void MainUICtrl::PaintBadges()
{
    bool isInMenu = false;
    for (const PanelButton& one : PanelButtons()) {
        if (!one.badge) continue;
        Node* button = (this->*one.button)->node;
        Node* badge = button->Find("badge");
        int32_t count = one.badge();
        if (one.button == &MainUICtrl::mailButton) count = std::min(count, maxMailBadgeCount);
        badge->SetActive(count != 0);
        if (Node* text = badge->Find("count")) {
            constexpr float small = 24, withNumber = 34;
            text->SetActive(count != uncounted);
            badge->area->SetSize(count == uncounted ? Vec2(small, small) : Vec2(withNumber, withNumber));
            text->Get<Label>()->SetText(engine::ToText(count));
        }
        isInMenu |= count != 0 && std::ranges::find(expandContents, button) != expandContents.end();
        if (one.button == &MainUICtrl::handbookButton) Wobble(handbookIcon, handbookIconAnim, count > 0);
        if (one.button == &MainUICtrl::activityButton) Wobble(activityIcon, activityIconAnim, count > 0);
    }
    // While the menu is folded, its button tells that an entry has a badge.
    extendRedPoint->SetActive(isInMenu && !expandContent->IsActive());
}

void MainUICtrl::Wobble(Node* icon, Tween& animation, bool wobbles)
{
    if (!wobbles) {
        animation.Kill();
        icon->SetAngles({});
    } else if (!animation.Running()) {
        animation = AnimMgr::PlayHandbookUnlockTipAnimation(icon);
    }
}

// ---- who the player is

void MainUICtrl::RefreshUserLevel()
{
    RefreshAvatar();
    ShowButtonsOfLevel();
}

void MainUICtrl::RefreshAvatar()
{
    avatarComponent->ShowAvatar(PlayerData::AvatarAndAvatarBox(), PlayerData::AvatarUrl(), PlayerData::Level());
}

void MainUICtrl::RefreshVipLevel() { vipButtonImage->sprite = SharedLooks::GetVipSprite(PlayerData::VipLevel()); }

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

void MainUICtrl::InitExpandMenu()
{
    expandButtonPos->SetAngles({0, 0, arrowLeft});
    expandContents = expandContent->Children();
    expandContentsPos = {Anchored.get(*expandButtonPos)};
    for (const Node* entry : expandContents) expandContentsPos.push_back(Anchored.get(*entry));
}

void MainUICtrl::OnExpandButtonClick()
{
    if (!std::ranges::any_of(expandContents, [](const Node* entry) { return Tweens::IsTweening(entry); })) {
        PlayExpandAnimation();
    }
}

// The entries slide out one after another, the first from the menu's button and each other one from the entry before
// it. They fold back in the opposite order.
void MainUICtrl::PlayExpandAnimation()
{
    constexpr float each = 0.07f;
    bool closing = expandContent->IsActive();
    expandContent->SetActive(true);
    Tweens::To(expandButtonPos, Rotation, closing ? arrowLeft : arrowRight, each * float(expandContents.size()));
    for (size_t k = 0; k < expandContents.size(); k++) {
        size_t i = closing ? expandContents.size() - 1 - k : k;
        Node* entry = expandContents[i];
        auto* group = entry->GetOrAdd<Group>();
        Tweens::Kill(entry);
        Tweens::Kill(group);
        Vec2 folded = expandContentsPos[i], open = expandContentsPos[i + 1];
        Anchored.set(*entry, closing ? open : folded);
        group->alpha = closing ? 1 : 0;
        float wait = each * float(k);
        Tweens::To(entry, Anchored, closing ? folded : open, each).Ease(Ease::Linear).Delay(wait);
        Tween fade = Tweens::To(group, Alpha, closing ? 0 : 1, each).Ease(Ease::Linear).Delay(wait);
        if (k + 1 == expandContents.size()) {
            if (closing) folding = fade;
            fade.OnComplete(this, [this, closing] {
                expandContent->SetActive(!closing);
                maxMailBadgeCount = maxBadgeCount;
                PaintBadges();
                AnalyticsModel::UserDefineEvent(closing ? SelfEvent::MAINUI_CLICK_EXTEND_OFF
                                                        : SelfEvent::MAINUI_CLICK_EXTEND_ON);
            });
        }
    }
}

void MainUICtrl::CloseMoreFeatures()
{
    if (expandContent->IsActive() && !folding.Running()) PlayExpandAnimation();  // also while the menu still unfolds
}

void MainUICtrl::HideAll(bool hidden)
{
    for (Node* one : hideAllObject) one->SetActive(!hidden);
    showAllButton->node->SetActive(hidden);
    AnalyticsModel::UserDefineEvent(hidden ? SelfEvent::MAINUI_CLICK_HIDE_ALL_BUTTON
                                           : SelfEvent::MAINUI_CLICK_SHOW_ALL_BUTTON);
}
