#include "game/map/widgets/PurifyProgressbar.h"

#include "game/core/ComponentPool.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/tables/L10NMgr.h"

FIELDS(PurifyProgressbar, Component, tipText, slider, progressText)

namespace {

const Vec3 height{0, 1.7f, 0};
constexpr int32_t healingText = 22900013, asleepText = 22900034;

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
    HangBelowCounters();
    bar->LateUpdate();
    bar->tipText->SetText(L10NMgr::GetText(to != from ? healingText : asleepText));
    bar->SetValue(from, max, false);
    if (to != from) bar->SetValue(to, max, true);
    bar->hiding.Stop();
    bar->hiding = bar->Run(bar->HideLater());
    ShowWords();
}

// Moves the bars down until the counters at the top of the screen do not cover the highest one. All bars move by the
// same distance, for otherwise they would overlap. None moves further down than onto its cell.
void PurifyProgressbar::HangBelowCounters()
{
    std::vector<PurifyProgressbar*> shown = S().pool.GetOutPoolList();
    auto over = [](const PurifyProgressbar* bar) { return MapCells::GetWorldPosByPoint(bar->showPoint) + height; };
    float lower = 0;
    for (const PurifyProgressbar* bar : shown) {
        lower = std::max(lower, over(bar).y - CameraGestureMgr::BelowCounters(over(bar)).y);
    }
    lower = std::min(lower, height.y);
    for (PurifyProgressbar* bar : shown) bar->node->SetPosition(over(bar) - Vec3(0, lower));
}

// Of neighbouring bars, only the one farthest behind shows its text. The texts of the others would lie under the bar
// behind them.
void PurifyProgressbar::ShowWords()
{
    std::vector<PurifyProgressbar*> shown = S().pool.GetOutPoolList();
    for (PurifyProgressbar* bar : shown) {
        auto isJustBehind = [bar](const PurifyProgressbar* other) {
            Vec3 away = other->node->Position() - bar->node->Position();
            return std::abs(away.x) < MapCells::MAP_GRID_WIDTH && away.y > 0 && away.y <= MapCells::MAP_GRID_HEIGHT;
        };
        bar->tipText->node->SetActive(std::ranges::none_of(shown, isJustBehind));
    }
}

void PurifyProgressbar::HideAll()
{
    for (PurifyProgressbar* bar : S().pool.GetOutPoolList()) S().pool.RecycleInstance(bar);
}

void PurifyProgressbar::LateUpdate() { node->SetScale(CameraGestureMgr::Instance()->SignScale()); }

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
