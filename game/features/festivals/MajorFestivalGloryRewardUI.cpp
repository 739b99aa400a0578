#include "game/analytics/AnalyticsModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsLevelUpUICtrl.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/Words.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

using Model = MajorFestivalsModel;
using Glory = MajorFestivalGloryModel;

// Shows one reward of the glory pass, which has a free and a paid row of them. May be empty.
class MajorFestivalGloryRewardItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void SetData(const MajorGloryRewardData& data);

private:
    Image *FIELD(bgImage), *FIELD(bgLight), *FIELD(itemImage), *FIELD(itemMask), *FIELD(receivedBG);
    Button* FIELD(itemButton);
    Label *FIELD(itemCount), *FIELD(dayText);
    Node *FIELD(receivedIcon), *FIELD(dayParent), *FIELD(line);

    int32_t rewardID = 0;
};
COMPONENT(MajorFestivalGloryRewardItem)

void MajorFestivalGloryRewardItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(rewardID); });
}

void MajorFestivalGloryRewardItem::SetData(const MajorGloryRewardData& data)
{
    constexpr Vec2 roomForIcon(75, 75);
    rewardID = data.reward.rewardID;
    bool isEmpty = rewardID == 0, isReceived = data.state == MajorGloryRewardData::State::Received;
    itemButton->node->SetActive(!isEmpty);
    itemButton->node->SetScale(data.gloryReward ? 1 : 0.8f);
    if (!isEmpty) {
        for (Image* image : {itemImage, itemMask}) {
            UIUtil::SetSpritePreserveAspectAndSize(image, ComUtil::GetSprite(rewardID), roomForIcon);
        }
    }
    itemCount->SetText(Format("x{0}", data.reward.rewardCount));
    itemCount->SetColor(Color::Hex(data.gloryReward ? 0xAD3F34 : 0x6B5E4B));
    bgImage->sprite = Sprites::Get(data.gloryReward ? "MF_glory_recive_item_3" : "MF_glory_recive_item_1");
    bgImage->SetNativeSize();
    bgLight->node->SetActive(!isEmpty && data.state == MajorGloryRewardData::State::Waiting);
    bgLight->SetNativeSize();
    if (!data.gloryReward) engine::Size.set(*bgLight->node, {126, 122});
    receivedBG->node->SetActive(isReceived);
    receivedBG->SetColor(Color::Hex(isEmpty ? 0x5A5753 : 0x3C2F37));
    receivedIcon->SetActive(isReceived && !isEmpty);
    dayText->SetText(engine::ToText(data.day));
    dayParent->SetActive(data.showDay);
    line->SetActive(data.showLine);
}

// The window of the glory pass: both lanes of rewards, level by level. Each lane has a button that claims all reached
// rewards. Beside the lanes stand the next great rewards.
class MajorFestivalGloryRewardUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void Refresh();
    void RefreshClaims();
    void RefreshNextSpecialReward();
    void Claim(bool glory);
    void PlayButtonAnimations();

    Label *FIELD(expProgressText), *FIELD(currentLevel);
    Button *FIELD(activateButton), *FIELD(increaseButton);
    VeliskSlider* FIELD(expProgress);
    std::vector<Image*> FIELD(gloryIconArray);
    Node *FIELD(gloryRewardVFX), *FIELD(activateTransform), *FIELD(increaseLevelTransform);
    Image *FIELD(streamerImage), *FIELD(arrowLeftImage), *FIELD(arrowRightImage);
    Label* FIELD(increaseText);
    ListView* FIELD(wrapContent);

    // The next great rewards.
    Label* FIELD(day);
    Button *FIELD(normalRewardButton), *FIELD(advancedReward1Button), *FIELD(advancedReward2Button);
    Image *FIELD(normalRewardImage), *FIELD(normalRewardMask), *FIELD(advancedReward1Image);
    Image *FIELD(advancedReward1Mask), *FIELD(advancedReward2Image), *FIELD(advancedReward2Mask);
    Label *FIELD(normalRewardCount), *FIELD(advancedReward1Count), *FIELD(advancedReward2Count);
    Node *FIELD(normalReceived), *FIELD(advancedReward1Received), *FIELD(advancedReward2Received);

    Button *FIELD(receiveNormalButton), *FIELD(receiveGloryButton);
    Image *FIELD(receiveNormalImage), *FIELD(receiveGloryImage);
    Label *FIELD(normalRedPoint), *FIELD(gloryRedPoint);

    const PassportData* currentData = nullptr;
    Tween breath, streak, arrows;
};
COMPONENT(MajorFestivalGloryRewardUI)

void MajorFestivalGloryRewardUI::OnCreate()
{
    activateButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ACTIVATION_GLORY_BUTTON);
        UIMgr::ShowUI(UIDef::MajorFestivalActivateGloryUI);
    });
    increaseButton->click.Add(this, MajorFestivalsLevelUpUICtrl::Open);
    receiveNormalButton->click.Add(this, [this] { Claim(false); });
    receiveGloryButton->click.Add(this, [this] { Claim(true); });
    // A row lists the id and count of each reward, so the id of the second one is in place 2.
    auto explain = [this](Button* button, std::vector<int32_t> PassportData::* rewards, size_t place) {
        button->click.Add(this, [this, rewards, place] { MapObjectMsgUI::Open((currentData->*rewards)[place]); });
    };
    explain(normalRewardButton, &PassportData::ordinaryReward, 0);
    explain(advancedReward1Button, &PassportData::superReward, 0);
    explain(advancedReward2Button, &PassportData::superReward, 2);

    wrapContent->Rows<MajorFestivalGloryRewardItem>(
        [](MajorFestivalGloryRewardItem& row, int32_t index) { row.SetData(Glory::ShowRewardList()[size_t(index)]); });
    wrapContent->Event_OnScrolling.Add(this, &MajorFestivalGloryRewardUI::RefreshNextSpecialReward);
    Glory::Event_OnRewardStateChanged().Add(this, &MajorFestivalGloryRewardUI::Refresh);
    Model::Event_MajorFestivalsIntegralChange().Add(this, [this](int32_t) { Refresh(); });
}

void MajorFestivalGloryRewardUI::OnShow()
{
    UIBase::OnShow();
    Refresh();
    PlayButtonAnimations();
}

void MajorFestivalGloryRewardUI::Refresh()
{
    bool isPlayer = Glory::GloryPlayer(), isHighest = Model::FestivalsLevel() >= Model::MaxLevel();
    activateTransform->SetActive(!isPlayer);
    increaseLevelTransform->SetActive(isPlayer);
    increaseText->SetText(isHighest ? Words::LevelMax : Words::GloryLevel);
    constexpr float sizes[][2] = {{180, 260}, {85, 105}};  // of each badge, without and with the pass
    for (size_t i = 0; i < gloryIconArray.size(); i++) {
        gloryIconArray[i]->sprite = Sprites::Get(isPlayer ? "MF_icon2" : "MF_icon");
        Size.set(*gloryIconArray[i]->node, Vec2(1, 1) * sizes[i][isPlayer]);
    }
    gloryRewardVFX->SetActive(isPlayer);

    currentLevel->SetText(engine::ToText(Model::FestivalsLevel()));
    int32_t needed = Model::CurrentIntegralLimit();
    expProgress->SetValueWithOutAnimation(needed > 0 ? std::min(float(Model::Integral()) / float(needed), 1.f) : 1);
    expProgressText->SetText(isHighest ? "Max" : Format("<color=#EDEEDFFF>{0}</color>/{1}", Model::Integral(), needed));
    wrapContent->RefreshWrapContent(int32_t(Glory::ShowRewardList().size()), true);
    wrapContent->MoveTargetToCenter(Glory::GetCurrentRewardIndex());
    RefreshClaims();
    RefreshNextSpecialReward();
}

void MajorFestivalGloryRewardUI::RefreshClaims()
{
    const std::tuple<int32_t, Label*, Image*> lanes[] = {
        {Glory::GetNormalRedPoint(), normalRedPoint, receiveNormalImage},
        {Glory::GetGloryRedPoint(), gloryRedPoint, receiveGloryImage},
    };
    for (auto [count, dot, image] : lanes) {
        dot->node->Parent()->SetActive(count > 0);
        dot->SetText(engine::ToText(count));
        image->SetColor(Color::Hex(count > 0 ? 0x914477 : 0x6A6A6A));
    }
}

// Shows the next great rewards after the last level in view.
void MajorFestivalGloryRewardUI::RefreshNextSpecialReward()
{
    const auto items = wrapContent->ItemList();
    const auto& list = Glory::ShowRewardList();
    int32_t last = 0;
    for (const auto* item : items) last = std::max(last, item->Index());
    currentData = list.empty() ? nullptr : Glory::GetCurrentSpecialReward(list[size_t(last)].day);
    Node* greatRewards = normalRewardButton->node->Parent()->Parent();
    greatRewards->SetActive(currentData != nullptr);
    if (!currentData) return;

    int32_t level = currentData->id - Model::GetPassportDataID(0);
    day->SetText(engine::ToText(level));
    auto show = [&](Button* button, Image* icon, Image* mask, Label* count, Node* received,
                    const std::vector<int32_t>& rewards, size_t place, int32_t receivedUpTo, float size) {
        bool isThere = place + 1 < rewards.size();
        button->node->Parent()->SetActive(isThere);
        received->SetActive(receivedUpTo >= level);
        if (!isThere) return;
        for (Image* image : {icon, mask}) {
            UIUtil::SetSpritePreserveAspectAndSize(image, ComUtil::GetSprite(rewards[place]), {size, size});
        }
        count->SetText(Format("x {0}", rewards[place + 1]));
    };
    show(normalRewardButton, normalRewardImage, normalRewardMask, normalRewardCount, normalReceived,
         currentData->ordinaryReward, 0, Glory::ReceiveFreeLevel(), 60);
    show(advancedReward1Button, advancedReward1Image, advancedReward1Mask, advancedReward1Count,
         advancedReward1Received, currentData->superReward, 0, Glory::ReceiveGloryLevel(), 75);
    show(advancedReward2Button, advancedReward2Image, advancedReward2Mask, advancedReward2Count,
         advancedReward2Received, currentData->superReward, 2, Glory::ReceiveGloryLevel(), 75);
}

void MajorFestivalGloryRewardUI::Claim(bool glory)
{
    if (glory && !Glory::GloryPlayer()) return;
    int32_t received = glory ? Glory::ReceiveGloryLevel() : Glory::ReceiveFreeLevel();
    if (received >= Model::MaxLevel()) return AnimMgr::PlayThirdLevelTip(Words::HighestLevel);
    if (received >= Model::FestivalsLevel()) return;
    AnalyticsModel::UserDefineEvent(glory ? SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ADVANCED_REWARD_BUTTON
                                          : SelfEvent::GENERAL_ACTIVITY_GLORY_UI_CLICK_ORDINARY_REWARD_BUTTON);
    Glory::RequestReward(glory, Alive(this, [this](const std::vector<ShowObjectData>& got) {
                             if (!got.empty()) CommonObjectMgr::GetObjectCtrl()->ShowUI(got);
                             RefreshClaims();
                             wrapContent->RefreshWrapContent(int32_t(Glory::ShowRewardList().size()), false);
                             RefreshNextSpecialReward();
                         }));
}

// The button for the pass swells and shrinks while light runs over it. The button for levels sends arrows to both
// sides.
void MajorFestivalGloryRewardUI::PlayButtonAnimations()
{
    breath.Kill();
    streak.Kill();
    activateTransform->SetScale(1);
    breath = AnimMgr::PlayBreathAnimationWithEase(activateTransform, 1.05f, 0.68f);
    Anchored.x.set(*streamerImage->node, -158);
    Sequence run;
    run.Append(Tweens::To(streamerImage->node, Anchored.x, 184, 0.5f)).Wait(2);
    streak = run.Loops(-1);

    if (arrows.Running()) return;
    Sequence all;
    all.Append(Tweens::To(increaseLevelTransform, Scale, 1.05f, 0.68f).Ease(Ease::OutQuad));
    for (auto [arrow, side, start] : {std::tuple(arrowRightImage, 1.f, 0.f), std::tuple(arrowLeftImage, -1.f, 0.1f)}) {
        arrow->node->SetScale({-side, 1, 1});
        Anchored.set(*arrow->node, {side * 144.5f, 0});
        all.Insert(start, Tweens::To(arrow->node, Anchored.x, side * 184, 0.68f));
        all.Insert(start, Tweens::To(arrow, Alpha, 0, 0.58f));
        all.Insert(0.34f, Tweens::To(arrow->node, Scale, 0, 0.34f));
    }
    all.Insert(0.78f, Tweens::To(increaseLevelTransform, Scale, 1, 0.68f).Ease(Ease::InQuad));
    arrows = all.Loops(-1);
}
