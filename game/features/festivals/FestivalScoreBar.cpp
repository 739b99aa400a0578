#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/purse/ScoreAndExpBar.h"

using Model = MajorFestivalsModel;

// The bar with the points towards the next level of the large festival.
class FestivalScoreBar : public ScoreAndExpBar {
public:
    void Created() override;

protected:
    // New points are shown at once, without counting up.
    void Refresh(float) override { ShowLevel(Model::Integral(), Model::CurrentIntegralLimit(), 0); }
};
COMPONENT(FestivalScoreBar)

void FestivalScoreBar::Created()
{
    ScoreAndExpBar::Created();
    Model::Event_MajorFestivalsIntegralChange().Add(this, [this](int32_t) { RefreshValueWithoutAnimation(); });
}
