#include "game/screen/ScoreAndExpBar.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"

FIELDS(ScoreAndExpBar, Counter, scoreValueText, scoreTitleText, slider)

// pending: MajorFestivalsModel::Event_MajorFestivalsIntegralChange()
void ScoreAndExpBar::Created()
{
    PlayerData::Event_ExpChanged().Add(this, [this](int32_t) { RefreshValueWithAnimation(); });
    ChapterModel::Event_ChapterScoreChange().Add(this,
                                                 [this](int32_t, int32_t, int32_t) { RefreshValueWithAnimation(); });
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
            return;  // pending: MajorFestivalsModel::Integral()
        default:
            break;
    }
    int32_t needed = PlayerModel::NeededExp();
    float fill = needed ? float(PlayerData::CurrentExp()) / float(needed) : 1;
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    scoreTitleText->SetText(needed ? Format("/{0}", needed) : L10NMgr::GetText(31200016));
    scoreValueText->node->SetActive(needed);
    RollTo(PlayerData::CurrentExp(), seconds);
}

// Towards the score that makes the whole island bloom at the end.
void ScoreAndExpBar::ShowChapterScore(float seconds)
{
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    if (!chapter) return;
    float fill = std::min(float(ChapterModel::ChapterScore()) / float(std::max(chapter->normalLevel3, 1)), 1.0f);
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    scoreTitleText->SetText(L10NMgr::GetText(21100001));
    RollTo(ChapterModel::ChapterScore(), seconds);
}
