#include "game/features/festivals/FestivalScoreBar.h"

#include "game/features/festivals/MajorFestivalsModel.h"

using Model = MajorFestivalsModel;

FIELDS(FestivalScoreBar, ScoreAndExpBar)

void FestivalScoreBar::Refresh(float seconds) { ShowLevel(Model::Integral(), Model::CurrentIntegralLimit(), seconds); }
