#include "game/features/chapters/ChallengeChapterInfoInterface.h"

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/ImageExpansion.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A stage of a challenge that the player has not won yet, with its prize and its time limit.
class ChallengeStage : public Component {
public:
    void Enabled() override;
    void Show(int32_t prize, int32_t seconds, bool isNext);

    Button* FIELD(button);
    Image* FIELD(icon);
    Image* FIELD(kuangImage);  // frame around the next stage to win
    Image* FIELD(lightImage);  // light that runs over the prize now and then
    Node* FIELD(pointer);      // hand of the stopwatch
    Label* FIELD(needTimeText);

private:
    Routine PlayLight();
    Routine PointerMove();

    bool isNext = false;
};
COMPONENT(ChallengeStage)

constexpr Color nextStageColor = Color::Hex(0x914477), normalColor = Color::Hex(0x7D5526);

void ChallengeStage::Enabled()
{
    pointer->SetAngles({});
    Run(PlayLight());
    if (isNext) Run(PointerMove());
}

void ChallengeStage::Show(int32_t prize, int32_t seconds, bool isNext)
{
    this->isNext = isNext;
    icon->sprite = UISpriteAtlasMgr::LoadSprite(prize);
    kuangImage->node->SetActive(isNext);
    needTimeText->SetText(SharedTexts::GetTimeStr(seconds));
    needTimeText->SetColor(isNext ? nextStageColor : normalColor);
    Tweens::Kill(button->node);
    button->node->SetScale(1);
    if (isNext) Tweens::To(button->node, Scale, 0.9f, 1).Loops(-1, Loop::BackAndForth);
    node->SetActive(true);
}

Routine ChallengeStage::PlayLight()
{
    while (true) {
        lightImage->node->SetActive(true);
        ImageExpansion::PlayImageFrameAnimationKeepSize(lightImage, FrameAnimation::Frames("sheild", 19), 10);
        co_await Seconds(float(engine::Random::Shared().Int(3, 5)));
        lightImage->node->SetActive(false);
    }
}

// The stopwatch's hand moves on by a quarter turn at a time.
Routine ChallengeStage::PointerMove()
{
    while (true) {
        Tweens::To(pointer, engine::RotationMode::Added, -90, 0.3f).Ease(Ease::OutElastic);
        co_await Seconds(1.3f);
    }
}

COMPONENT(ChallengeChapterInfoInterface)

// In the table, each stage's prize is followed by the gems for doubling it.
static int32_t PrizeOf(const LevelData& chapter, size_t stage) { return chapter.challengeReward.at(2 * stage); }

void ChallengeChapterInfoInterface::Created()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = light1});
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) {
        if (cacheData) ColorPrice();
    });
    closeButton->click.Add(this, [this] {
        Debug::Log("点击了关闭按钮 返回关卡选择页面");
        node->SetActive(false);
    });
    startButton->click.Add(this, [this] {
        Debug::Log("点击了开始按钮 进入关卡开始游戏");
        node->SetActive(false);
        Event_OnPlayGameButtonClick.Raise(cacheData);
    });
    for (size_t i = 0; i < stages.size(); i++) {
        stages[i]->button->click.Add(this, [this, i] {
            Debug::Log("点击了显示奖励物品Icon的按钮，显示点击物品的详细信息说明");
            MapObjectMsgUI::Open(PrizeOf(*tableData, i));
        });
    }
}

void ChallengeChapterInfoInterface::ColorPrice()
{
    PriceLook::GreenButton.Show(*needApCountText, PlayerData::CurrentAP() >= ChapterModel::NeedAp(*cacheData));
}

void ChallengeChapterInfoInterface::InitData(int32_t level)
{
    cacheData = ChapterModel::ChapterDBDataDict().At(level);
    tableData = TableDataMgr::GetSingleLevelData(level);
    constexpr int32_t islandChallengeText = 21700001;
    titleText->SetText(islandChallengeText, level);
    needApCountText->SetText(Format("x{0}", ChapterModel::NeedAp(*cacheData)));
    ColorPrice();
    const int32_t limits[] = {tableData->challengeLevel1, tableData->challengeLevel2, tableData->challengeLevel3};
    auto next = size_t(cacheData->str_count);
    for (size_t i = 0; i < stages.size(); i++) {
        wonStages[i]->SetActive(i < next);
        int32_t withoutHours = limits[i] % 3600;
        winTimeTexts[i]->SetText(TimeUtil::ConvertSecondsToDateTimeString(withoutHours, true));
        stages[i]->node->SetActive(false);
        if (i >= next) stages[i]->Show(PrizeOf(*tableData, i), limits[i], i == next);
    }
    node->SetActive(true);
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}
