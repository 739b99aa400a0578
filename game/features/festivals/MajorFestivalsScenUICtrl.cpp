#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/SharedTexts.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsLevelUpUICtrl.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/handbook/MapObjectDetail.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskComponent.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/input/TapResponse.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/GemBar.h"
#include "game/purse/ItemInfoUI.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ScoreAndExpBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using Model = MajorFestivalsModel;
using Chapter = MajorFestivalsChapterModel;

// Tells which level of the festival opens the gate to its next island.
class MajorFestivalsSceneChallengingLevelInterface : public Component {
public:
    void Created() override;
    void Show();

private:
    Image* FIELD(passportImage);
    Node* FIELD(backGround);
    Label *FIELD(desText), *FIELD(levelText);
    Button *FIELD(okButton), *FIELD(closeButton);
};
COMPONENT(MajorFestivalsSceneChallengingLevelInterface)

void MajorFestivalsSceneChallengingLevelInterface::Created()
{
    for (Button* button : {okButton, closeButton}) {
        button->click.Add(this, [this] { node->SetActive(false); });
    }
}

void MajorFestivalsSceneChallengingLevelInterface::Show()
{
    int32_t needed = Chapter::NextLevelData()->eventLevel;
    levelText->SetText(engine::ToText(needed));
    constexpr int32_t opensAtLevel = 31200042;
    desText->SetText(opensAtLevel, needed);
    passportImage->sprite = Sprites::Get(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    node->SetActive(true);
    // Animated only once, so that players who try the gate again need not wait.
    const bool isFirst = !backGround->Get<UIAnimation>();
    if (isFirst) PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}

// The screen over an island of the large festival. Opening it builds the island's map, and closing it clears the map.
class MajorFestivalsScenUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnSetActiveTrue() override;  // the island has been built
    void Update() override;

    // A ticket flies from a place on the user interface to the button of the lottery, which swells when it arrives.
    void ShowGetTicketFlyAnimation(Vec3 from);

    Node *FIELD(GoloryLevelObjectTran), *FIELD(gloryRewardRedPoint);
    Button *FIELD(buyLevelUpButton), *FIELD(passportButton), *FIELD(backBaseCampButton), *FIELD(shopButton);
    Button* FIELD(majorButton);
    std::vector<Image*> FIELD(passportImage);
    TaskComponent* FIELD(taskComponent);
    Label *FIELD(activityTimeText), *FIELD(levelText), *FIELD(goloryLevelText);
    CurrencyBar* FIELD(goldBar);
    CurrencyBar* FIELD(stoneBar);
    GemBar* FIELD(gemBar);
    ScoreAndExpBar* FIELD(scoreAndExpBar);
    ScoreAndExpBar* FIELD(lotteryInEventTemplate);  // on the button to the lottery
    Image* FIELD(goloryLevelSlider);
    MajorFestivalsSceneChallengingLevelInterface* FIELD(levelUpInterface);
    Node *FIELD(nextChapterInterface), *FIELD(nextChapterBackGround);
    Button *FIELD(nextChapterOKButton), *FIELD(nextChapterCancelButton);
    MapObjectDetail* FIELD(mapObjectDetail);
    Node *FIELD(startInfo), *FIELD(startInfoTipBackGroundTrans), *FIELD(startInfoTipBackGroundDesTrans);
    Label* FIELD(startInfoText);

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
COMPONENT(MajorFestivalsScenUICtrl)

void MajorFestivalsScenUICtrl::OnCreate()
{
    nextChapterOKButton->click.Add(this, &MajorFestivalsScenUICtrl::EnterNextChapter);
    nextChapterCancelButton->click.Add(this, [this] {
        // It is too late to cancel once the server has been asked for the next island.
        if (Chapter::IsEnteringNext()) return;
        Debug::Log("取消进入下一关");
        nextChapterInterface->SetActive(false);
    });

    passportButton->click.Add(this, [] {
        if (!MonthlyActivityModel::Find(MonthlyActivityType::MaojorFestival)) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_SCENE_GLORY_REWARD_BUTTON);
        UIMgr::ShowUI(UIDef::MajorFestivalGloryRewardUI);
    });
    majorButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::BigSceneActivity_Click_Lottery_Button);
        UIMgr::ShowUI(UIDef::MajorFestivalsLotteryUI);
    });
    shopButton->click.Add(this, [] {
        if (!Model::IsActivityOpen()) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_SCENE_SHOP_BUTTON);
        ShopWindow::Open(ShopTag::FestivalShop);
    });
    taskComponent->Event_OnTaskButtonClick.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_SCENE_TASK_BUTTON);
        UIMgr::ShowUI(UIDef::TaskUI);
    });
    buyLevelUpButton->click.Add(this, MajorFestivalsLevelUpUICtrl::Open);
    backBaseCampButton->click.Add(this, &MajorFestivalsScenUICtrl::Leave);
    goldBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model 打开金币说明页面");
        ItemInfoUI::Open(PlayerDataType::CurrentGold);
    });
    stoneBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model Open 进行矿石物品的说明提示页面展示");
        ItemInfoUI::Open(PlayerDataType::CurrentStone);
    });
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model  打开购买钻石页面");
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
    ClickObjectMgr::Event_ClickObject().Add(
        this, [this](Vec2, MapObject* object) { mapObjectDetail->ShowItemDetailInformation(object); });

    Model::Event_MajorFestivalsIntegralChange().Add(this, [this](int32_t) { RefreshScore(); });
    Model::Event_MajorFestivalsLevel().Add(this, [this](int32_t) { RefreshLevel(); });
    MajorFestivalGloryModel::Event_ActivateMajorFestivalGlorySucceed().Add(this,
                                                                           [this](int32_t) { RefreshPassport(); });
    MajorFestivalGloryModel::Event_ActivateMajorFestivalRewardReceive().Add(this,
                                                                            &MajorFestivalsScenUICtrl::RefreshRedPoint);
    MonthlyActivityModel::Event_ClickActivityOverButton().Add(this, [this](MonthlyActivityType) {
        if (InFestival()) Leave();
    });
    TapResponse::Event_PortalBeClick().Add(this, &MajorFestivalsScenUICtrl::OnPortalClick);
    ActiveBars::SetBars(GameState::EventTemplate, node, scoreAndExpBar);
}

void MajorFestivalsScenUICtrl::OnShow()
{
    UIBase::OnShow();
    SoundMgr::PlayEventChapterAnimation();
    nextChapterInterface->SetActive(false);
    levelUpInterface->node->SetActive(false);
    startInfo->SetActive(false);
    RefreshPassport();
}

void MajorFestivalsScenUICtrl::OnSetActiveTrue()
{
    goldBar->RefreshValueWithoutAnimation();
    stoneBar->RefreshValueWithoutAnimation();
    gemBar->RefreshValueWithoutAnimation();
    scoreAndExpBar->RefreshValueWithoutAnimation();
    RefreshLevel();
    ShopUIModel::DeliverFestivalGoods();
    ShowNameOfIsland();
}

void MajorFestivalsScenUICtrl::ShowNameOfIsland()
{
    const EventLevelData* chapter = Chapter::CurrentLevelData();
    if (!chapter) return;
    startInfoText->SetText(chapter->name);
    startInfoText->SetColor(Color());
    startInfoText->node->SetActive(false);
    startInfo->SetActive(true);
    secondsOfBanner = 2;
    auto fade = [this] {
        AnimMgr::PlayColorAnimation(startInfoText->node, Color(1, 0.8235294f, 0.2784314f, 0), 0.5f,
                                    [] { Debug::Log("开始计时"); });
    };
    auto name = [this, fade] {
        startInfoText->node->SetActive(true);
        AnimMgr::PlayChapterSceneTipAnimation2(startInfoText->node, Alive(this, fade));
    };
    AnimMgr::PlayChapterSceneTipAnimation(startInfoTipBackGroundTrans, startInfoTipBackGroundDesTrans,
                                          Alive(this, name));
}

// Hides the banner with the island's name. The first of its seconds may have begun before the banner appeared.
void MajorFestivalsScenUICtrl::UpdateBanner()
{
    fraction += Time::Delta();
    if (fraction < 1) return;
    fraction = 0;
    if (secondsOfBanner == 0) return;
    secondsOfBanner--;
    if (secondsOfBanner > 0) return;
    AnimMgr::PlayColorAnimation(startInfo, Color(1, 1, 1, 0), 0.15f,
                                Alive(this, [this] { startInfo->SetActive(false); }));
}

void MajorFestivalsScenUICtrl::Update()
{
    UpdateBanner();
    const MonthlyActivityBaseData* festival = MonthlyActivityModel::Find(MonthlyActivityType::MaojorFestival);
    if (!festival || !festival->isHaveFestivals) return;
    activityTimeText->SetText(SharedTexts::GetMajorTimeStr(festival->GetRemainTime()));
    Model::CountRunTime();
}

void MajorFestivalsScenUICtrl::ShowGetTicketFlyAnimation(Vec3 from)
{
    auto swell = [button = majorButton->node](TipFly&) {
        if (Tweens::IsTweening(button)) return;
        Tweens::To(button, Scale, 1.1f, 0.2f).OnComplete(button, [button] { Tweens::To(button, Scale, 1, 0.1f); });
    };
    AnimMgr::PlayTipFlyAnimation({.startPos = from,
                                  .iconName = "MF_icon3",
                                  .endPos = majorButton->node->WorldPosition(),
                                  .callback = Alive(this, swell)});
}

// ---- points and levels

void MajorFestivalsScenUICtrl::RefreshPassport()
{
    goloryLevelText->node->SetActive(true);
    for (Image* image : passportImage) {
        image->sprite = Sprites::Get(MajorFestivalGloryModel::GloryPlayer() ? "MF_icon2" : "MF_icon");
    }
    RefreshRedPoint();
}

void MajorFestivalsScenUICtrl::RefreshRedPoint()
{
    gloryRewardRedPoint->SetActive(MajorFestivalGloryModel::GetNormalRedPoint() > 0 ||
                                   MajorFestivalGloryModel::GetGloryRedPoint() > 0);
}

void MajorFestivalsScenUICtrl::RefreshLevel()
{
    levelText->SetText(engine::ToText(Model::FestivalsLevel()));
    scoreAndExpBar->RefreshValueWithAnimation();
    RefreshScore();  // each level needs another number of points
    RefreshRedPoint();
}

void MajorFestivalsScenUICtrl::RefreshScore()
{
    int32_t needed = Model::CurrentIntegralLimit();
    float share = needed > 0 ? float(Model::Integral()) / float(needed) : 1;  // the bar is full at the highest level
    Tweens::Kill(goloryLevelSlider);
    Tweens::Value(
        goloryLevelSlider, [this] { return goloryLevelSlider->amount; },
        [this](float shown) { goloryLevelSlider->amount = shown; }, std::clamp(share, 0.f, 1.f), 0.1f);
}

// ---- leaving the island

void MajorFestivalsScenUICtrl::Leave()
{
    LandKeeper::SettleAndSave();
    Model::SaveRunTime();
    Hide();
    UIMgr::ShowUI(UIDef::MainUI);
}

void MajorFestivalsScenUICtrl::OnPortalClick()
{
    constexpr int32_t lastIsland = 31200064;
    if (!Chapter::NextLevelData()) return AnimMgr::PlaySecondLevelTip(lastIsland);
    if (!Chapter::CanEnterNext()) return levelUpInterface->Show();
    nextChapterInterface->SetActive(true);
    PlayUIAnimation(nextChapterBackGround, UIAnimationEnum::Appear);
}

// This cannot be undone: players cannot return to an earlier island.
void MajorFestivalsScenUICtrl::EnterNextChapter()
{
    if (!Chapter::CanEnterNext()) return nextChapterInterface->SetActive(false);
    auto answered = [this](bool isEntered) {
        MapSceneMgr::CloseFullSceneMask(this);
        if (!isEntered) return;
        Debug::Log("确定进入下一关");
        Hide();
        UIMgr::ShowUI(UIDef::MajorFestivalsUI);
    };
    if (Chapter::EnterNext(Alive(this, answered))) MapSceneMgr::ShowFullSceneMask(this);
}
