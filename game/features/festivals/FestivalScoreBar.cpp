#include "game/features/festivals/FestivalScoreBar.h"

#include "game/features/festivals/MajorFestivalsModel.h"

using Model = MajorFestivalsModel;

FIELDS(FestivalScoreBar, ScoreAndExpBar)

void FestivalScoreBar::Created()
{
    ScoreAndExpBar::Created();
    Model::Event_MajorFestivalsIntegralChange().Add(this, [this](int32_t) { RefreshValueWithAnimation(); });
}

void FestivalScoreBar::Refresh(float seconds) { ShowLevel(Model::Integral(), Model::CurrentIntegralLimit(), seconds); }
