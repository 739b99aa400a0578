#pragma once
#include "engine/Names.h"
#include "game/map/grid/Point.h"

namespace engine {
class Skeleton;
}

// Shows a move on the map by doing it, again and again: a hand goes from cell to cell and leaves a line.
class ChapterTipHandObject : public Component {
public:
    void Bind(Binder& binder) override;
    void InitData(Point start, Point end);

    engine::Skeleton* skeleton = nullptr;
    Node* lineTran = nullptr;

private:
    Routine Slide(Vec3 start, Vec3 end);

    RoutineHandle sliding;
    Point from, to;
};
