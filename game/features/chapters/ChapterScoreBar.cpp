#include "game/features/chapters/ChapterModel.h"
#include "game/purse/ScoreAndExpBar.h"
#include "game/tables/ChapterRows.h"

// Shows the score of a chapter. When the bar is full, trees grow on most free cells at the end.
class ChapterScoreBar : public ScoreAndExpBar {
public:
    void Created() override;

protected:
    void Refresh(float seconds) override;
};
COMPONENT(ChapterScoreBar)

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
