#include "game/features/festivals/FestivalScoreBar.h"

#include "game/features/festivals/MajorFestivalsModel.h"

using Model = MajorFestivalsModel;

FIELDS(FestivalScoreBar, ScoreAndExpBar)

void FestivalScoreBar::Created()
{
    ScoreAndExpBar::Created();
    Model::Event_MajorFestivalsIntegralChange().Add(this, [this](int32_t) { RefreshValueWithoutAnimation(); });
}

// New points are shown at once, without counting up.
void FestivalScoreBar::Refresh(float) { ShowLevel(Model::Integral(), Model::CurrentIntegralLimit(), 0); }
