#pragma once
#include <functional>

#include "engine/Names.h"

// A menu that a button folds out, upwards. One of its choices always holds, and the button says which. It stays open
// until any other button is touched, which does its own work too.
class FoldOutMenu : public Component {
public:
    void Bind(Binder& binder) override;

    // The choices are the menu's buttons, in their order.
    void Begin(Button& filterButton, std::function<void(size_t choice)> chosen);
    void Show(size_t choice);  // as the one that holds
    void Close();              // at once

private:
    void Fold(bool out);

    Button* opener = nullptr;
    std::vector<Button*> choices;
    bool isOpen = false;
};
