#include "engine/assets/Settings.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointer.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderEntureNext.h"
#include "game/features/raids/PlunderInProgressItem.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderSettlementUI.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/RaidRules.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/ImageExpansion.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ItemInfoUI.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/PlunderRewardUI.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/Words.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using Model = PlunderInProgressModel;
using enum PlunderInProgressUIState;

// The panel over a raid: the opponent and the trophies at stake, the cards of the player's dragons, the clock, the
// stars so far, and the buttons to fight, to look for another opponent and to go home.
class PlunderInProgressUICtrl : public UIBase {
public:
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
    void Follow(MapObject* dragon) { fllowMapObject = dragon; }

    void OnDeclareWarButtonClick();
    void OnNextPlayerButtonClick();
    void ReportFirstExit();
    void OnRetreatButtonClick();
    void GoHome();

    AvatarComponent* FIELD(avatarComponent);
    Label *FIELD(enemyNameText), *FIELD(enemyTrophyText), *FIELD(enemySegmentText);
    Label *FIELD(selfTrophyText), *FIELD(selfSegmentText);
    Image *FIELD(enemySegmentImage), *FIELD(selfSegmentImage);
    Label *FIELD(winText), *FIELD(failureText);
    std::vector<Image*> FIELD(progressStarBar);
    Label* FIELD(scoreText);
    Node *FIELD(observationClock), *FIELD(otherClock);
    Label *FIELD(oTimePeriodText), *FIELD(otherTimePeriodText);
    Node *FIELD(observationPeriod), *FIELD(otherPeriod);
    Label* FIELD(otherPeriodText);
    VeliskSlider* FIELD(safetySlider);
    Button* FIELD(helpButton);
    Node* FIELD(powerImage);
    Label *FIELD(powerText), *FIELD(powerAdditionText);
    Button* FIELD(collectObjectFG);
    Image* FIELD(collectObjectImage);
    Node* FIELD(noSafeHide);
    std::vector<PlunderInProgressItem*> FIELD(allPlunderList);
    Node *FIELD(observation), *FIELD(otherPhases);
    Button *FIELD(returnButton), *FIELD(startPlunderButton), *FIELD(nextPlayerButton);
    Node* FIELD(nextFree);
    Image* FIELD(nextCostImage);
    Label* FIELD(nextCostText);
    CurrencyBar* FIELD(goldBar);
    GemBar* FIELD(gemBar);
    Button *FIELD(retreatButton), *FIELD(declareWarButton);
    Label* FIELD(retreatText);
    Group *FIELD(redLight), *FIELD(battleTip);
    Image* FIELD(battleTipRed);
    Node* FIELD(dragParent);
    PlunderEntureNext* FIELD(streakWarning);
    Curve FIELD(starCurve);

    Ref<MapObject> fllowMapObject;
    Tween swelling;         // of the picture of what was collected last
    bool isWarned = false;  // the bar has turned red, because the defenders may wake up soon
    int32_t singleRefresh = 0;
};
COMPONENT(PlunderInProgressUICtrl)

const Color NORMAL_COLOR = Color::Hex(0x409261), WARNING_COLOR = Color::Hex(0x88204C);
constexpr const char* streakSetting = "PlunderWinning";
constexpr int32_t notWarned = 1, warned = 2;  // its values
constexpr float collectedSize = 0.7f;

void PlunderInProgressUICtrl::OnCreate()
{
    Model::Event_PlunderProgressChange().Add(this, &PlunderInProgressUICtrl::Event_PlunderProgressChange);
    Model::Event_UpdatePlunderInProgressUITime().Add(this,
                                                     &PlunderInProgressUICtrl::Event_UpdatePlunderInProgressUITime);
    Model::Event_UpdateScore().Add(this, &PlunderInProgressUICtrl::Event_UpdateScore);
    Model::Event_Collected().Add(this, [this](MapObject* source, int32_t item, int32_t count) {
        PlayFlyInAnimationFromMap(*source, item, count);
    });
    Model::Event_Settling().Add(this, [this] {
        if (Model::StarMount() < 1) SoundMgr::PlayFailure2();
        PlayRedLight(false);
    });
    RaidVerdict::Event_PlunderResult().Add(this, [](const EndedFight& fight) {
        if (fight.isDuel || fight.isCutOff) return;
        UIMgr::BackwardToUI(UIDef::PlunderInProgressUI);
        PlunderSettlementUI::Open(PlunderSettlementUI::OpenMode::Raid);
    });
    PlunderSettlementUI::Event_ReturnPlunderUIButtonClick().Add(this, [this](PlunderSettlementUI::OpenMode mode) {
        if (mode != PlunderSettlementUI::OpenMode::Raid) return Debug::LogFormat("openMode:{0}", int32_t(mode));
        Debug::Log("结算界面返回掠夺主界面");
        GoHome();
        if (TutorialModel::IsTutorialLockAndNotComplete(TutorialSection::PlunderWin) ||
            TutorialModel::IsTutorialLockAndNotComplete(TutorialSection::PlunderFail)) {
            AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_21130);
        }
    });
    for (PlunderInProgressItem* card : allPlunderList) {
        card->dragParent = dragParent;
        card->Event_OnClickChoiceButton.Add(this, &PlunderInProgressUICtrl::Event_OnClickChoiceButton);
        card->Event_OnDragEnd.Add(this, &PlunderInProgressUICtrl::Deselect);
        card->Event_OnDragEnd.Add(this, [] { TutorialMgr::OnDragEnd(); });
    }
    // A tap on the land sends all selected dragons in at that place.
    FingerMgr::Event_FingerDown().Add(this, [](FingerMgrOperation, const engine::Gesture& gesture) {
        if (engine::Input::IsButtonHeld(2)) return;                    // the right mouse button only moves the map
        if (engine::Pointers::IsOverInterface(gesture.place)) return;  // a card, while another finger is on the land
        Model::DragEndPutDownMonster(CameraGestureMgr::Instance()->gameCamera->ScreenToWorld(gesture.place).XY());
    });
    FingerMgr::Event_Drag().Add(this, [this](FingerMgrOperation operation, const engine::Gesture&) {
        if (operation != FingerMgrOperation::None) Follow(nullptr);  // None: the player drags a card
    });
    // The player may come back from the shop and can now pay for another opponent.
    UIMgr::Event_UIHide().Add(this, [this](UIBase*) { InitNextPlayerButton(); });
    startPlunderButton->click.Add(this, &PlunderInProgressUICtrl::OnDeclareWarButtonClick);
    declareWarButton->click.Add(this, &PlunderInProgressUICtrl::OnDeclareWarButtonClick);
    nextPlayerButton->click.Add(this, &PlunderInProgressUICtrl::OnNextPlayerButtonClick);
    retreatButton->click.Add(this, &PlunderInProgressUICtrl::OnRetreatButtonClick);
    returnButton->click.Add(this, [this] {
        ReportFirstExit();
        GoHome();
        Debug::Log("返回按钮被点击-退回掠夺主界面");
    });
    helpButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_LINEUP_RESTRAINT_BATTLE);
        UIMgr::ShowUI(UIDef::PlunderAttributeInterUI);
    });
    collectObjectFG->click.Add(this, [] { PlunderRewardUI::Open(Words::Loot, Model::AllCollectData()); });
    goldBar->Event_OnClick.Add(this, [] { ItemInfoUI::Open(PlayerDataType::CurrentGold); });
    gemBar->button->interactable = false;  // only shows the gems
    gemBar->button->node->Find("plus")->SetActive(false);
    ActiveBars::SetBars(GameState::PlunderMode, node);
}

void PlunderInProgressUICtrl::OnShow()
{
    UIBase::OnShow();
    singleRefresh = 0;
    InitUI();
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    camera->ScaleCameraInstant(11);
    camera->MoveCameraInstant({3, 15, 0});
}

void PlunderInProgressUICtrl::OnHide()
{
    PlayRedLight(false);
    Follow(nullptr);
    UIBase::OnHide();
}

void PlunderInProgressUICtrl::Update()
{
    if (!fllowMapObject || PlunderMgr::TimingPause()) return;  // the camera first shows how the defenders wake up
    using enum engine::Key;
    for (auto arrow : {Left, Right, Up, Down}) {
        if (engine::Input::IsHeld(arrow)) return Follow(nullptr);
    }
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    // Stops following the dragon when another animation moves the camera elsewhere.
    if (camera->IsCameraMoving()) return Follow(nullptr);
    // A dragon's id ends with its level. The view rises from level 1 to 5, and again from level 6 to 10.
    const int32_t step = (fllowMapObject->Id() - 1) % 5 + 1;
    camera->MoveCameraInstant(fllowMapObject->node->WorldPosition() + Vec3(0, 0.4f * float(step)));
}

void PlunderInProgressUICtrl::InitUI()
{
    const Model::Opponent& enemy = Model::Enemy();
    enemyNameText->SetText(engine::RichText::Escape(enemy.name));
    constexpr int32_t defaultAvatar = 100 << 16 | 100;  // face and frame, for islands without a player
    avatarComponent->ShowAvatar(enemy.icon ? enemy.icon : defaultAvatar, enemy.urlIcon, enemy.level);
    auto showGrade = [](int32_t trophies, Label* count, Image* badge, Label* numeral) {
        auto grade = RaidGrades::GetPlunderGrade(trophies);
        count->SetText(std::to_string(trophies));
        badge->sprite = grade.badge;
        numeral->SetText(grade.numeral);
    };
    showGrade(enemy.trophies, enemyTrophyText, enemySegmentImage, enemySegmentText);
    showGrade(PlayerData::TrophyCount(), selfTrophyText, selfSegmentImage, selfSegmentText);
    for (Image* star : progressStarBar) {
        star->node->SetActive(false);
        // Light runs over the crown as soon as the crown appears.
        ImageExpansion::PlayImageFrameAnimationKeepSize(star, FrameAnimation::Frames("Crown", 16), 48);
    }
    scoreText->SetText("0%");
    collectObjectImage->node->SetScale(collectedSize);
    collectObjectFG->node->SetActive(false);
    streakWarning->node->SetActive(false);
    battleTip->alpha = 0;
    constexpr int32_t retreatWord = 29300011;
    retreatText->SetText(retreatWord);
    InitNextPlayerButton();
    ShowSquad();
    ShowCheckGetData();
    Event_PlunderProgressChange(Model::PlunderProgressState());
}

void PlunderInProgressUICtrl::InitNextPlayerButton()
{
    PlunderUIModel::Price price = PlunderUIModel::NextOpponentPrice();
    bool isGold = price.currency == DirectModificationDataID::Gold;
    nextFree->SetActive(false);
    nextCostImage->sprite = ComUtil::GetSprite(price.currency);
    nextCostText->SetText(std::to_string(price.amount));
    ComUtil::SetCurrencyCount(price.currency, price.amount, nextCostText, PriceLook::Raid);
    goldBar->node->SetActive(isGold);
    gemBar->node->SetActive(!isGold);
    (isGold ? goldBar : gemBar)->RefreshValueWithoutAnimation();
}

void PlunderInProgressUICtrl::ShowSquad()
{
    const LineUp& squad = Model::MonsterList();
    for (size_t i = 0; i < allPlunderList.size() && i < squad.size(); i++) allPlunderList[i]->SetData(squad[i]);
    LineUpPower::Show(squad, powerText, powerAdditionText);
}

// Shows how many trophies a victory would bring and a defeat would cost.
void PlunderInProgressUICtrl::ShowCheckGetData()
{
    for (Label* text : {winText, failureText}) text->SetText("");  // these are still about the previous opponent
    auto told = [this](int32_t victory, int32_t defeat) {
        int32_t streak = 2 * Model::Winnings();
        winText->SetText(
            Format("+{0}<color=#92EB50FF>+{1}</color><sprite name=\"plunder_jiantou\">", victory - streak, streak));
        failureText->SetText(std::to_string(defeat));
    };
    Model::RequestStakes(Alive(this, told));
}

// ---- the periods of the raid

void PlunderInProgressUICtrl::Event_PlunderProgressChange(PlunderInProgressUIState period)
{
    constexpr int32_t names[] = {29300022, 29300023, 29300024, 29300025, 29300026};  // of the periods, in their order
    constexpr int32_t defendersStirText = 29300018, goHomeText = 29300044;
    bool looksAround = period == ObservationPeriod;
    for (Node* part : {observation, observationClock, observationPeriod, powerImage, noSafeHide}) {
        part->SetActive(looksAround);
    }
    for (Node* part : {otherPhases, otherClock, otherPeriod, helpButton->node}) part->SetActive(!looksAround);
    otherPeriodText->SetText(names[size_t(period)]);
    safetySlider->node->SetActive(period == SafetyPeriod);
    declareWarButton->node->SetActive(period == SafetyPeriod || period == ProbabilityTriggerPeriod);
    PlayRedLight(period == ProbabilityTriggerPeriod);
    if (period == SafetyPeriod) {
        safetySlider->foreground->SetColor(NORMAL_COLOR);
        safetySlider->SetValueWithOutAnimation(1);
        isWarned = false;
        retreatButton->Rest();
    }
    if (period == ProbabilityTriggerPeriod) AnimMgr::PlayThirdLevelTip(defendersStirText);
    if (period == BattlePeriod) PlayBattleTip();
    if (period == BattleOverPeriod) retreatText->SetText(goHomeText);
    if (period < BattlePeriod) return;
    for (PlunderInProgressItem* card : allPlunderList) card->InitUI();
}

void PlunderInProgressUICtrl::Event_UpdatePlunderInProgressUITime(int32_t seconds, float progress)
{
    bool looksAround = Model::PlunderProgressState() == ObservationPeriod;
    (looksAround ? oTimePeriodText : otherTimePeriodText)->SetText(std::to_string(seconds));
    if (Model::PlunderProgressState() != SafetyPeriod) return;
    safetySlider->SetValueWithOutAnimation(1 - std::min(progress, 1.f));
    if (progress > 0.7f && !std::exchange(isWarned, true))
        Tweens::To(safetySlider->foreground, Tint, WARNING_COLOR, 0.5f);
}

void PlunderInProgressUICtrl::Event_UpdateScore(int32_t starsBefore)
{
    scoreText->SetText(
        Format("{0}%", int32_t(std::min(Model::ScoreFormula() / RaidRules::STAR_MOUNT_THREE, 1.f) * 100)));
    for (int32_t i = starsBefore; i < Model::StarMount(); i++)
        Run(PlayCrownFlyInAnimationFromMap(size_t(i), 0.2f * float(i - starsBefore)));
    for (size_t i = size_t(Model::StarMount()); i < progressStarBar.size(); i++) {
        progressStarBar[i]->node->SetActive(false);
    }
}

// A crown flies from the middle of the view to its place on the bar.
Routine PlunderInProgressUICtrl::PlayCrownFlyInAnimationFromMap(size_t star, float delay)
{
    if (star >= progressStarBar.size()) co_return;
    Image* place = progressStarBar[star];
    const TipFlyMessage flight{.startPos = CameraGestureMgr::Instance()->CameraPosition().XY(),
                               .iconName = "Crown_00",
                               .startFromMap = true,
                               .endPos = place->node->WorldPosition(),
                               .time = delay};
    AnimMgr::PlayTipFlyAnimation(flight);
    // Crowns that are won at the same time appear one after another.
    co_await Seconds(TipFlyMgr::GetMoveTime(flight) + 0.5f * float(star) - 0.2f);
    if (star < size_t(Model::StarMount())) PlayStarAnimation(place);  // another raid may have begun
}

void PlunderInProgressUICtrl::PlayStarAnimation(Image* star)
{
    SoundMgr::PlayGetCrown();
    star->node->SetActive(true);
    Tweens::To(star->node, Scale, 1, 0.3f).From(10).Ease(starCurve);
    Tweens::To(star, Alpha, 1, 0.3f).From(0);
    Sequence()
        .Append(Tweens::To(star->node, Rotation, -12, 0.2f).Delay(0.2f))
        .Append(Tweens::To(star->node, Rotation, 0, 0.2f));
}

void PlunderInProgressUICtrl::PlayRedLight(bool on)
{
    Tweens::Kill(redLight);
    redLight->alpha = 0;
    redLight->node->SetActive(on);
    if (on) Tweens::To(redLight, Alpha, 1, 1).Loops(6, Loop::BackAndForth);
}

void PlunderInProgressUICtrl::PlayBattleTip()
{
    SoundMgr::PlayWarning();
    Tweens::Kill(battleTip);
    Sequence()
        .Append(Tweens::To(battleTip, Alpha, 1, 0.2f).From(0))
        .Append(Tweens::To(battleTipRed, Alpha, 100 / 255.f, 0.3f).From(0.05f).Loops(6, Loop::BackAndForth))
        .Append(Tweens::To(battleTip, Alpha, 0, 0.2f));
}

void PlunderInProgressUICtrl::PlayFlyInAnimationFromMap(const MapObject& source, int32_t item, int32_t count)
{
    AnimMgr::PlayFirstLevelTipFromMap(std::to_string(source.BasicData().harvestScore),
                                      source.TipPosition() + Vec3(0, 1), {.size = 50, .color = Color::Hex(0xFF0000)});
    if (!Model::AllCollectData().Contains(item)) return;  // an orb: it counts for the score, but cannot be taken home
    auto arrived = [this, item](TipFly&) {
        collectObjectFG->node->SetActive(true);
        collectObjectImage->sprite = SharedLooks::GetMapObejctSprite(std::to_string(item));
        if (swelling.Running()) return;
        swelling = Sequence()
                       .Append(Tweens::To(collectObjectImage->node, Scale, 0.9f, 0.2f))
                       .Append(Tweens::To(collectObjectImage->node, Scale, collectedSize, 0.1f));
    };
    AnimMgr::PlayTipFlyAnimation({.startPos = source.EntityNode()->WorldPosition(),
                                  .iconName = std::to_string(item),
                                  .startFromMap = true,
                                  .endPos = collectObjectFG->node->WorldPosition(),
                                  .callback = Alive(this, arrived),
                                  .count = count});
}

// ---- the squad

void PlunderInProgressUICtrl::Event_OnClickChoiceButton(PlunderInProgressItem& card)
{
    const LineUpDragon& dragon = card.Data();
    if (dragon->IsDie() || !dragParent->Children().empty()) return;  // another finger drags a card
    if (dragon->GoToBattle()) {
        card.SetIsChioce(false);
        return Follow(dragon->monsterObject.Get());
    }
    Follow(nullptr);
    card.SetIsChioce(!card.IsChioce());
    if (card.IsChioce()) {
        Model::AddChoiceMonster(dragon);
        return TutorialMgr::PutMonsterIntoScene();
    }
    Model::RemoveChoiceMonster(dragon);
    TutorialMgr::ChoiceBattleMonster(Model::GetPlunderCanOperableMonster());
}

void PlunderInProgressUICtrl::Deselect()
{
    for (PlunderInProgressItem* card : allPlunderList) {
        if (card->IsChioce()) card->SetIsChioce(false);
    }
    Model::RemoveAllChoiceMonster();
}

// ---- the buttons to fight, to look for another opponent and to go home

void PlunderInProgressUICtrl::OnDeclareWarButtonClick()
{
    Deselect();
    Model::EnterBattlePeriod();
}

void PlunderInProgressUICtrl::OnNextPlayerButtonClick()
{
    if (Model::Winnings() > 0 && engine::Settings::GetInt(streakSetting, notWarned) == notWarned) {
        engine::Settings::Set(streakSetting, warned);
        Model::SetPaused(true);
        return streakWarning->Init(winText->Text(), [](bool stays) {
            Model::SetPaused(false);
            if (stays) Model::EndRevenge();
        });
    }
    Model::EndRevenge();
    auto arrived = [this] {
        InitUI();
        nextPlayerButton->Rest();  // one tap too many would pay for yet another opponent
    };
    if (!PlunderUIModel::SearchNextOpponent(Alive(this, arrived))) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_SINGLE_MATCH_REFRESH_COUT,
                                    Format("单次匹配刷新计数:{0}", ++singleRefresh));
}

void PlunderInProgressUICtrl::ReportFirstExit()
{
    if (PlayerProfile::LoadFristPlunderExit()) return;
    PlayerProfile::SaveFristPlunderExit(1);
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_PLUNDER_EXIT, std::to_string(CountOf(Model::MonsterList())));
}

void PlunderInProgressUICtrl::OnRetreatButtonClick()
{
    ReportFirstExit();
    Deselect();
    Model::Retreat();
}

void PlunderInProgressUICtrl::GoHome()
{
    Deselect();
    TutorialMgr::StopFinghtTutorial();
    Model::Leave();
    Hide();
    VFXMgr::Clear();
    PlunderUIModel::ReturnToLobby();
}
