#pragma once
#include "engine/Names.h"

// Operations on the plaques that describe the selected object. A plaque folds away towards its button, and unfolds when
// the button is pressed again. The arrow on the button shows which of the two comes next.
class FoldingPlaque {
public:
    // Folds or unfolds the plaque. Returns false, and does nothing, during the animation of the last press.
    static bool Turn(Group* plaque, Node* arrow);

    // Makes the plaque high while an object is selected, and low otherwise, so that it covers less of the map.
    static void SetTall(const Group* plaque, bool isTall);

    // Lines up the visible buttons from the plaque's right end, the first one outermost, and gives the text the rest of
    // the width. The text and the buttons must be children of the plaque.
    static void FitWords(Node* words, std::initializer_list<const Button*> buttons);

    // Writes a description in plain brown, but a dragon's stamina with an outline, because its number is bright green.
    static void Describe(Label* label, const std::string& words, bool isStamina);
};
