#pragma once
#include "engine/Names.h"

// Keeps the nodes below it clear of a notch, and limits them to the widest and the highest shape of screen for which
// the panels are laid out. It belongs on a rectangle that fills its panel.
class ScreenAdaptationUtil : public Component {
public:
    void Created() override;
    void Update() override;

    enum class Orientation { LandscapeLeft, LandscapeRight, Portrait };
    struct Offsets {
        Vec2 lowerLeft, upperRight;  // from the corners of the screen, in canvas units
    };
    // Returns nullopt if the rectangle is to stay as it is.
    static std::optional<Offsets> AdjustUILayoutForNotch(Vec2 screen, bool isNotch, Orientation orientation);

    bool FIELD(isNotchOverwrite) = false;  // the screen has a notch
    // The orientation to assume unless the screen is upright. In a template 0 means a notch on the left, 1 on the
    // right.
    Orientation FIELD(testOrientation) = Orientation::LandscapeLeft;

private:
    Vec2 adjustedTo;  // the screen's size in pixels at the last adjustment
};
