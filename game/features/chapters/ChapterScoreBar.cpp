#include "game/features/chapters/ChapterScoreBar.h"

#include "game/features/chapters/ChapterModel.h"
#include "game/tables/ChapterRows.h"

FIELDS(ChapterScoreBar, ScoreAndExpBar)

void ChapterScoreBar::Created()
{
    ScoreAndExpBar::Created();
    ChapterModel::Event_ChapterScoreChange().Add(this,
                                                 [this](int32_t, int32_t, int32_t) { RefreshValueWithAnimation(); });
}

void ChapterScoreBar::Refresh(float seconds)
{
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    if (!chapter) return;
    float fill = std::min(float(ChapterModel::ChapterScore()) / float(std::max(chapter->normalLevel3, 1)), 1.0f);
    seconds > 0 ? slider->SetValue(fill) : slider->SetValueWithOutAnimation(fill);
    RollTo(ChapterModel::ChapterScore(), seconds);
}
