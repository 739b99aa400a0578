#pragma once
#include "engine/Names.h"

// A plaque that folds away towards its button, and out again when that is pressed once more. The button's arrow tells
// which is next.
class FoldingPlaque {
public:
    // False while the last press is still under way.
    static bool Turn(Group* plaque, Node* arrow);
};
