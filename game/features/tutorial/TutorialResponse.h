#pragma once
#include <vector>

#include "engine/Names.h"

class TypedText;

// The captain's words and the buttons that lead on, which come once all is said. A tap on the words lets him finish at
// once, another leads on.
class TutorialResponse : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OnTake() override;

    void StartPlayAnimation(const std::string& words);
    void PopUp();

    Event<> Event_Next, Event_Previous;

    TypedText* megText = nullptr;
    Image* outLine = nullptr;
    Group* dialogueMask = nullptr;  // the dark behind him
    std::vector<Button*> NextList, PreviousList;
    bool hasPrevious = false;  // or the way back is only there to be seen

private:
    void OnWordsTap();
    void ShowButtons(bool shown);
};
