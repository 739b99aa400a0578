#include "game/purse/ScoreAndExpBar.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"

FIELDS(ScoreAndExpBar, Counter, scoreValueText, scoreTitleText, slider)

void ScoreAndExpBar::Created()
{
    numberPlace = Anchored.x.get(*scoreValueText->node);
    titlePlace = Anchored.x.get(*scoreTitleText->node);
    PlayerData::Event_ExpChanged().Add(this, [this](int32_t) { RefreshValueWithAnimation(); });
    ChapterModel::Event_ChapterScoreChange().Add(this,
                                                 [this](int32_t, int32_t, int32_t) { RefreshValueWithAnimation(); });
    MajorFestivalsModel::Event_MajorFestivalsIntegralChange().Add(this,
                                                                  [this](int32_t) { RefreshValueWithAnimation(); });
    GlobalVariable::Event_GameStateChange().Add(this, [this](GameState) { RefreshValueWithoutAnimation(); });
    RefreshValueWithoutAnimation();
}

void ScoreAndExpBar::RefreshValueWithoutAnimation() { Refresh(0); }

void ScoreAndExpBar::RefreshValueWithAnimation() { Refresh(0.3f); }

void ScoreAndExpBar::Refresh(float seconds)
{
    switch (GlobalVariable::GameState()) {
        case GameState::LevelModel:
        case GameState::TestChapter:
            return ShowChapterScore(seconds);
        case GameState::EventTemplate:
            return ShowLevel(MajorFestivalsModel::Integral(), MajorFestivalsModel::CurrentIntegralLimit(), seconds);
        default:
            break;
    }
    ShowLevel(PlayerData::CurrentExp(), PlayerModel::NeededExp(), seconds);
}

void ScoreAndExpBar::ShowLevel(int32_t reached, int32_t needed, float seconds)
{
    if (std::exchange(limit, needed) != needed) {  // a new level begins with an empty bar
        slider->SetValueWithOutAnimation(0);
        scoreValueText->SetText("0");
    }
    float fill = needed ? std::min(float(reached) / float(needed), 1.f) : 1;
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    scoreTitleText->SetText(needed ? Format("/{0}", needed) : L10NMgr::GetText(Words::LevelMax));
    scoreValueText->node->SetActive(needed);
    PlaceInTheMiddle(needed ? engine::ToText(reached) : "");
    RollTo(reached, seconds);
}

// Two texts that meet, for only the first one rolls; together they stand in the middle.
void ScoreAndExpBar::PlaceInTheMiddle(const std::string& reached)
{
    const bool areInLine = Anchored.y.get(*scoreValueText->node) == Anchored.y.get(*scoreTitleText->node);
    if (!areInLine) return;  // a chapter's bar, which is made on the island, has its title below
    const std::string shown = scoreValueText->Text();
    scoreValueText->SetText(reached);
    const float left = scoreValueText->PreferredSize().x, right = scoreTitleText->PreferredSize().x;
    scoreValueText->SetText(shown);
    const float meeting = (left - right) / 2;
    Anchored.x.set(*scoreValueText->node, meeting - Size.x.get(*scoreValueText->node) / 2);
    Anchored.x.set(*scoreTitleText->node, meeting + Size.x.get(*scoreTitleText->node) / 2);
}

// Towards the score that makes the whole island bloom at the end.
void ScoreAndExpBar::ShowChapterScore(float seconds)
{
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    if (!chapter) return;
    float fill = std::min(float(ChapterModel::ChapterScore()) / float(std::max(chapter->normalLevel3, 1)), 1.0f);
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    scoreTitleText->SetText(L10NMgr::GetText(21100001));
    // The screen is made while the player is still on the island, whose level has moved both.
    Anchored.x.set(*scoreValueText->node, numberPlace);
    Anchored.x.set(*scoreTitleText->node, titlePlace);
    RollTo(ChapterModel::ChapterScore(), seconds);
}
