#pragma once
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Camera;
class Canvas;
class Drawing;
class Node;
class Painter;

// The list of everything that is drawn, from the back to the front. It is rebuilt when the tree changes; in all other
// frames only drawings that have moved in depth are sorted in again.
class DrawOrder {
public:
    static void Enter(Drawing& drawing);
    static void Leave(Drawing& drawing);
    // Canvases, masks and groups call this with 1 when they become active, and with -1 when they cease to be.
    static void CountContainer(const Node& node, int by);
    static void Rebuild();  // has the list rebuilt before its next use

    static void Sort();  // once a frame, before the cameras draw
    static void Draw(const Camera& camera, Painter& painter);

    // The whole list, back to front. Each canvas is followed by the drawings on it.
    struct Place {
        Drawing* drawing;
        const Canvas* canvas;  // the nearest one at the drawing's node or above; null for things in the scene
    };
    static std::vector<Place> All();
};

}  // namespace engine
