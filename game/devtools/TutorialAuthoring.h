#pragma once
#include "engine/Names.h"

class TutorialUIDataEditor;
struct TutorialUIData;

// Arranges steps of the tutorial where they are seen: F8 stops the game's touches and lets the mouse drag the hole, the
// hands and the captain. On what was moved last, 1 to 6 try the types of steps, 7 makes the hole round or square, and 0
// leaves the rest of the screen to the player or takes it away. F8 again asks, and writes the step into the layouts of
// assets/guide. It needs a first line there to be seen at all.
class TutorialAuthoring : public Component {
public:
    void Bind(Binder& binder) override;
    void Update() override;

    // A section's file with this step in place of its earlier form, or as the last one.
    static std::string DataInput(std::string_view file, const TutorialUIData& step);

private:
    void Drag();
    void TryTypes();
    void OpenTip();
    static void Serialize(const TutorialUIData& step);

    bool isOn = false;
    Ref<TutorialUIDataEditor> overlay;  // that was moved last
    Ref<Node> held;
    Vec2 pointer;  // on its canvas
};
