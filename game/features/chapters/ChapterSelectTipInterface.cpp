#include "game/features/chapters/ChapterSelectTipInterface.h"

#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterTip, Component, backGround, titleText, desText, iconImage, closeButton)
FIELDS(ChapterScoreAndTimeTip, ChapterTip)
FIELDS(ChapterItemTip, ChapterTip, light1, light2)
ACTIONS(ChapterItemTip, GoldInitData, OreInitData)
FIELDS(ChapterStageRewardTip, ChapterItemTip, light3)
FIELDS(ChapterSelectTipInterface, Component, scoreAndTimeTipInterface, chapterItemTipInterface,
       chapterStageRewardInterface)

constexpr int32_t bestTimeText = 21600005;
constexpr int32_t notWonYetText = 21600006;
constexpr int32_t fastestWinText = 21600007;
constexpr int32_t bestScoreText = 21600001;
constexpr int32_t noScoreYetText = 21600002;
constexpr int32_t yourBestScoreText = 21600003;
constexpr int32_t winsToGoText = 21200002;
constexpr int32_t thisIsGoldText = 21600008;
constexpr int32_t thisIsStoneText = 21600009;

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

// ---- all windows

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

void ChapterSelectTipInterface::ShowItemTip(int32_t objectId) { chapterItemTipInterface->InitData(objectId); }

void ChapterSelectTipInterface::ShowStageRewardTip(int32_t objectId)
{
    chapterStageRewardInterface->InitData(objectId);
}
