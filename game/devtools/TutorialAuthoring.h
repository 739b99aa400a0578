#pragma once
#include "engine/Names.h"

class TutorialUIDataEditor;
struct TutorialUIData;

// Arranges the tutorial's steps in the running game. F8 keeps touches from the map and lets the left mouse button drag
// the hole in the mask, the hands and the captain. Keys change the step that was moved last: 1 to 6 set its type, 7
// makes the hole round or square, and 0 lets the player touch the rest of the screen or not. F8 again asks whether to
// write the step into the layouts of assets/guide. A new step first needs a line there, or else it is not shown.
class TutorialAuthoring : public Component {
public:
    void Update() override;

    // Returns the text of a section's file without an earlier form of this step, and with the step at the end.
    static std::string DataInput(const std::string& file, const TutorialUIData& step);

private:
    void Drag();
    void ChangeStepByKeys();
    void OpenTip();
    static void Serialize(const TutorialUIData& step);

    bool isOn = false;
    Ref<TutorialUIDataEditor> overlay;  // the step that was moved last
    Ref<Node> held;                     // its part that is being dragged
    Vec2 pointer;                       // the pointer's last place on the overlay's canvas
};
