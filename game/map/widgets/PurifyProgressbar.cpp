#include "game/map/widgets/PurifyProgressbar.h"

#include "game/core/ComponentPool.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapCamera.h"

COMPONENT(PurifyProgressbar)

namespace {

const Vec3 height{0, 1.7f, 0};

struct State {
    ComponentPool<PurifyProgressbar> pool{"PurifyProgressbar"};
};
PerGame<State> S;

}  // namespace

void PurifyProgressbar::Show(const MapGrid& grid, int32_t from, int32_t to, int32_t max)
{
    std::vector<PurifyProgressbar*> shown = S().pool.GetOutPoolList();
    auto found = std::ranges::find(shown, grid.point, &PurifyProgressbar::showPoint);
    PurifyProgressbar* bar = found != shown.end() ? *found : S().pool.GetInstance();
    if (!bar) return;
    bar->showPoint = grid.point;
    bar->node->SetPosition(MapCells::GetWorldPosByPoint(grid.point) + height);
    bar->LateUpdate();
    bar->SetValue(from, max, false);
    if (to != from) bar->SetValue(to, max, true);
    bar->hiding.Stop();
    bar->hiding = bar->Run(bar->HideLater());
}

void PurifyProgressbar::HideAll()
{
    for (PurifyProgressbar* bar : S().pool.GetOutPoolList()) S().pool.RecycleInstance(bar);
}

void PurifyProgressbar::LateUpdate() { node->SetScale(MapCamera::Instance()->SignScale()); }

void PurifyProgressbar::SetValue(int32_t current, int32_t max, bool isAnimated)
{
    progressText->SetText(Format("{0}/{1}", current, max));
    float part = max > 0 ? float(current) / float(max) : 1;
    if (isAnimated) {
        slider->SetValue(part);
    } else {
        slider->SetValueWithOutAnimation(part);
    }
}

Routine PurifyProgressbar::HideLater()
{
    co_await Seconds(1);
    S().pool.RecycleInstance(this);
}
