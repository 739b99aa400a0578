#pragma once
#include <vector>

#include "engine/Names.h"

class TypedText;

// The captain's words, with buttons to the next and the previous step, which appear once the text is complete. A tap on
// the words completes them at once.
class TutorialResponse : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnTake() override;

    void StartPlayAnimation(const std::string& words);
    void PopUp();

    Event<> Event_Next, Event_Previous;

    TypedText* megText = nullptr;
    Button* completeButton = nullptr;  // covers the words and the other buttons while the captain speaks
    Group* dialogueMask = nullptr;     // darkens the screen behind the captain
    std::vector<Button*> NextList, PreviousList;
    bool hasPrevious = false;  // else the buttons to the previous step are dimmed

private:
    void ShowButtons(bool shown);
};
