#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Camera;
class Canvas;
class Drawing;
class Node;
class Painter;

// The one list of everything that is drawn, from the back to the front. It is put together anew when the tree changes;
// in all other frames only what has moved is sorted in again.
class DrawOrder {
public:
    static void Enter(Drawing& drawing);
    static void Leave(Drawing& drawing);
    // A canvas, mask or group came to this node or left it.
    static void CoverChanged(const Node& node, int by);
    static void Rebuild();  // when next needed

    static void Sort();  // once a frame, before its cameras draw
    static void Draw(const Camera& camera, Painter& painter);

    // Back to front; what stands on a canvas follows it.
    struct Place {
        Drawing* drawing;
        const Canvas* canvas;  // on which it stands or above which it was lifted; null for things of the scene
    };
    static std::vector<Place> All();
};

}  // namespace engine
