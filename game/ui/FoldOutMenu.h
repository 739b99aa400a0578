#pragma once
#include <functional>

#include "engine/Names.h"

// A menu that a button folds out upwards and in again. One choice is always selected, and the button shows its name.
class FoldOutMenu : public Component {
public:
    // Call it once. The choices are the buttons among the menu's children, counted from 0.
    void Begin(Button& filterButton, std::function<void(size_t choice)> chosen);
    void Show(size_t choice);  // marks this choice as the selected one
    void Close();              // without an animation

    float FIELD(foldedWidth) = 0;  // how wide the menu is when it begins to fold out; 1: as wide as at the end

private:
    void Fold(bool out);

    Button* opener = nullptr;
    std::vector<Button*> choices;
    bool isOpen = false;
    Tween folding;
};
