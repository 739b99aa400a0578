#pragma once
#include "engine/Names.h"

// A plaque that folds away towards its button, and out again when that is pressed once more. The button's arrow tells
// which is next.
class FoldingPlaque {
public:
    // False while the last press is still under way.
    static bool Turn(Group* plaque, Node* arrow);

    // With nothing to show it covers less of the island. Else the way back lets go what it tells of.
    static void ShowWhole(const Group* plaque, const Button* folds, bool isWhole);

    // What stands there while nothing is chosen: another tip each time.
    static std::string NextTip();

    // The words begin at their left edge and end before the first button that is shown. Each is a child of the plaque.
    static void FitWords(Node* words, std::initializer_list<const Button*> buttons);
};
