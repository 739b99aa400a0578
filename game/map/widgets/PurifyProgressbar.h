#pragma once
#include "engine/Names.h"
#include "game/map/grid/Point.h"

class MapGrid;

// The bar over a dead cell that shows how far the cell is cured. Each cell has one at most. It disappears a second
// after the last call of Show.
class PurifyProgressbar : public Component {
public:
    static void Show(const MapGrid& grid, int32_t from, int32_t to, int32_t max);
    static void HideAll();

    void LateUpdate() override;

private:
    void SetValue(int32_t current, int32_t max, bool isAnimated);
    Routine HideLater();

    VeliskSlider* FIELD(slider);
    Label* FIELD(progressText);
    Point showPoint;
    RoutineHandle hiding;
};
