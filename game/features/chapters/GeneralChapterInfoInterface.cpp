#include "game/features/chapters/GeneralChapterInfoInterface.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

// The base of the small windows that open over the dialog about a chapter. Each explains one thing.
class ChapterTip : public Component {
public:
    void Created() override;

    Node* FIELD(backGround);
    Label *FIELD(titleText), *FIELD(desText);
    Image* FIELD(iconImage);
    Button* FIELD(closeButton);
    Event<> Event_Show, Event_Hide;

protected:
    void Open(const std::string& title, const std::string& text, std::shared_ptr<const Sprite> icon);
};
COMPONENT(ChapterTip)

void ChapterTip::Created()
{
    closeButton->click.Add(this, [this] {
        node->SetActive(false);
        Event_Hide.Raise();
    });
}

void ChapterTip::Open(const std::string& title, const std::string& text, std::shared_ptr<const Sprite> icon)
{
    titleText->SetText(title);
    desText->SetText(text);
    iconImage->sprite = std::move(icon);
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
    Event_Show.Raise();
}

enum class ScoreAndTimeTipType { Score, Time };

// Explains the player's best score or best time.
class ChapterScoreAndTimeTip : public ChapterTip {
public:
    void InitData(ScoreAndTimeTipType type, int32_t value);  // points, or seconds
};
COMPONENT(ChapterScoreAndTimeTip)

constexpr int32_t bestTimeText = 21600005;
constexpr int32_t notWonYetText = 21600006;
constexpr int32_t fastestWinText = 21600007;
constexpr int32_t bestScoreText = 21600001;
constexpr int32_t noScoreYetText = 21600002;
constexpr int32_t yourBestScoreText = 21600003;

void ChapterScoreAndTimeTip::InitData(ScoreAndTimeTipType type, int32_t value)
{
    struct Contents {
        const char* icon;
        int32_t title, none, best;
    };
    bool isTime = type == ScoreAndTimeTipType::Time;
    const Contents shown = isTime ? Contents{"icon_hourglass", bestTimeText, notWonYetText, fastestWinText}
                                  : Contents{"icon_score", bestScoreText, noScoreYetText, yourBestScoreText};
    std::string best = isTime ? TimeUtil::ConvertSecondsToDateTimeString(value) : engine::ToText(value);
    std::string text = value < 1 ? L10NMgr::GetText(shown.none)
                                 : L10NMgr::GetText(shown.best, "<color=#F2F3E4FF>" + best + "</color>");
    Open(L10NMgr::GetText(shown.title), text, UISpriteAtlasMgr::LoadSprite(shown.icon));
}

// Explains a map object, gold or stone. Lights turn behind its picture.
class ChapterItemTip : public ChapterTip {
public:
    void FirstEnabled() override;
    void InitData(int32_t objectId);
    // Buttons of the template can call these two, which explain gold and stone.
    void GoldInitData();
    void OreInitData();

    Node *FIELD(light1), *FIELD(light2);
};
COMPONENT(ChapterItemTip)
ACTIONS(ChapterItemTip, GoldInitData, OreInitData)

constexpr int32_t thisIsGoldText = 21600008;
constexpr int32_t thisIsStoneText = 21600009;

void ChapterItemTip::FirstEnabled()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light2 = light2, .item = iconImage->node});
}

void ChapterItemTip::InitData(int32_t objectId)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(objectId);
    if (!row) return;
    Open(L10NMgr::GetText(row->name), L10NMgr::GetText(row->describe), UISpriteAtlasMgr::LoadSprite(objectId));
}

void ChapterItemTip::GoldInitData()
{
    Open(L10NMgr::GetText(Words::Gold), L10NMgr::GetText(thisIsGoldText), UISpriteAtlasMgr::LoadSprite("icon_coin"));
}

void ChapterItemTip::OreInitData()
{
    Open(L10NMgr::GetText(Words::Stone), L10NMgr::GetText(thisIsStoneText), UISpriteAtlasMgr::LoadSprite("icon_stone"));
}

// Tells how many wins are missing for the next stage reward.
class ChapterStageRewardTip : public ChapterItemTip {
public:
    void FirstEnabled() override;
    void InitData(int32_t objectId);  // the stage reward of the selected chapter

    Node* FIELD(light3);
};
COMPONENT(ChapterStageRewardTip)

constexpr int32_t winsToGoText = 21200002;

void ChapterStageRewardTip::FirstEnabled()
{
    ChapterItemTip::FirstEnabled();
    AnimMgr::PlayRayRotationAnimation({.light3 = light3});
}

void ChapterStageRewardTip::InitData(int32_t objectId)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(objectId);
    const ChapterModel::Record chapter = ChapterModel::CurrentChapterInfo();
    if (!row || !chapter) return;
    int32_t missing = ChapterModel::WinsForStageReward(*chapter) - chapter->chest_stage_count;
    Open(L10NMgr::GetText(row->name), L10NMgr::GetText(winsToGoText, missing), UISpriteAtlasMgr::LoadSprite(objectId));
}

// Holds the small windows, of which one is open at a time.
class ChapterSelectTipInterface : public Component {
public:
    void Created() override;

    void ShowScoreTip(int32_t value);
    void ShowTimeTip(int32_t value);
    void ShowItemTip(int32_t objectId) { chapterItemTipInterface->InitData(objectId); }
    void ShowStageRewardTip(int32_t objectId);

    Event<> Event_ShowTip, Event_HideTip;

    ChapterScoreAndTimeTip* FIELD(scoreAndTimeTipInterface);
    ChapterItemTip* FIELD(chapterItemTipInterface);
    ChapterStageRewardTip* FIELD(chapterStageRewardInterface);
};
COMPONENT(ChapterSelectTipInterface)

void ChapterSelectTipInterface::Created()
{
    for (ChapterTip* tip : std::initializer_list<ChapterTip*>{scoreAndTimeTipInterface, chapterItemTipInterface,
                                                              chapterStageRewardInterface}) {
        tip->Event_Show.Add(this, [this] { Event_ShowTip.Raise(); });
        tip->Event_Hide.Add(this, [this] { Event_HideTip.Raise(); });
    }
}

void ChapterSelectTipInterface::ShowScoreTip(int32_t value)
{
    scoreAndTimeTipInterface->InitData(ScoreAndTimeTipType::Score, value);
}

void ChapterSelectTipInterface::ShowTimeTip(int32_t value)
{
    scoreAndTimeTipInterface->InitData(ScoreAndTimeTipType::Time, value);
}

void ChapterSelectTipInterface::ShowStageRewardTip(int32_t objectId)
{
    chapterStageRewardInterface->InitData(objectId);
}

COMPONENT(GeneralChapterInfoInterface)

constexpr std::string_view Default_Show = "-";

void GeneralChapterInfoInterface::FirstEnabled()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = lighting_L, .light2 = lighting_S, .item = chestRewardGroup});
}

void GeneralChapterInfoInterface::Created()
{
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) {
        if (cacheData) ColorPrice();
    });
    closeButton->click.Add(this, [this] {
        Debug::Log("点击了关闭按钮 关闭这个UI界面返回选关页面！！");
        node->SetActive(false);
    });
    startButton->click.Add(this, [this] {
        node->SetActive(false);
        Event_OnPlayGameButtonClick.Raise(cacheData);
        Debug::Log("点击开始按钮 进入关卡进行游戏  需要判断是否体力足够！");
    });
    scoreButton->click.Add(this, [this] {
        Debug::Log("展示分数说明页面");
        chapterTipInterface->ShowScoreTip(cacheData->maximum_pass_count);
    });
    timeButton->click.Add(this, [this] {
        Debug::Log("展示最快通关时间提示界面");
        chapterTipInterface->ShowTimeTip(cacheData->fastest_pass_time);
    });
    boxButton->click.Add(this, [this] {
        Debug::Log("展示宝箱进度提示页面");
        chapterTipInterface->ShowStageRewardTip(tableData->stageReward);
    });
    chapterTipInterface->Event_ShowTip.Add(this, [this] { SetChestShown(false); });
    chapterTipInterface->Event_HideTip.Add(this, [this] { SetChestShown(true); });
    size_t place = 0;
    for (Button* reward : {storeRewardsIconImage1, storeRewardsIconImage2, storeRewardsIconImage3}) {
        reward->click.Add(this, [this, place] {
            Debug::Log("展示奖励物品说明页面");
            chapterTipInterface->ShowItemTip(tableData->rewardShow.at(place));
        });
        place++;
    }
}

// Hides the picture and the sparkles of the stage reward while a tip lies over them.
void GeneralChapterInfoInterface::SetChestShown(bool isShown)
{
    for (Node* one : {boxIcon->node, particle}) one->SetActive(isShown && tableData->stageReward != 0);
}

void GeneralChapterInfoInterface::ColorPrice()
{
    PriceLook::GreenButton.Show(*needApCountText, PlayerData::CurrentAP() >= ChapterModel::NeedAp(*cacheData));
}

void GeneralChapterInfoInterface::InitData(int32_t level)
{
    cacheData = ChapterModel::ChapterDBDataDict().At(level);
    tableData = TableDataMgr::GetSingleLevelData(level);
    titilText->SetText(tableData->name);
    needApCountText->SetText(Format("x{0}", ChapterModel::NeedAp(*cacheData)));
    ColorPrice();

    bool hasStageReward = tableData->stageReward != 0;
    for (Node* one : {chestRewardGroup, chestProgressGroup, lighting_L, lighting_S}) one->SetActive(hasStageReward);
    SetChestShown(true);
    noneChestRewardText->SetActive(!hasStageReward);
    if (hasStageReward) boxIcon->sprite = UISpriteAtlasMgr::LoadSprite(tableData->stageReward);
    int32_t neededWins = ChapterModel::WinsForStageReward(*cacheData);
    boxSliderText->SetText(Format("{0}/{1}", cacheData->chest_stage_count, neededWins));
    boxSliderValue->SetValueWithOutAnimation(float(cacheData->chest_stage_count) / float(neededWins));

    bool hasRewards = tableData->freeReward1.defaultLoot && tableData->freeReward1.defaultLoot->itemIndex > 0;
    storeRewardsGroup->SetActive(hasRewards);
    noneStoreRewardText->SetActive(!hasRewards);
    for (size_t i = 0; i < rewardIcons.size(); i++) {
        int32_t id = i < tableData->rewardShow.size() ? tableData->rewardShow[i] : -1;
        rewardIcons[i]->node->Parent()->SetActive(id > 0);
        if (id > 0) rewardIcons[i]->sprite = UISpriteAtlasMgr::LoadSprite(id);
    }

    int32_t score = cacheData->maximum_pass_count, seconds = cacheData->fastest_pass_time;
    scoreText->SetText(score < 1 ? std::string(Default_Show) : engine::ToText(score));
    timeText->SetText(seconds < 1 ? std::string(Default_Show) : TimeUtil::ConvertSecondsToDateTimeString(seconds));
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}
