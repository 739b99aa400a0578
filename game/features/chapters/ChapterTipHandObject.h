#pragma once
#include "engine/Names.h"
#include "game/map/grid/Point.h"

namespace engine {
class Skeleton;
}

// Shows the player a move on the map: a hand goes from one cell to another, again and again, and draws a line.
class ChapterTipHandObject : public Component {
public:
    void InitData(Point start, Point end);

    engine::Skeleton* FIELD(skeleton);
    Node* FIELD(lineTran);

private:
    Routine Slide(Vec3 start, Vec3 end);

    RoutineHandle sliding;
    Point from, to;
};
