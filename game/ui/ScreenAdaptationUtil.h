#pragma once
#include "engine/Names.h"

// Keeps what lies below its node clear of a notch, and no wider or higher than the widest and the highest screen that
// the panels were laid out for. It sits on a rectangle that fills its panel.
class ScreenAdaptationUtil : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    enum class Orientation { LandscapeLeft, LandscapeRight, Portrait };
    struct Offsets {
        Vec2 lowerLeft, upperRight;  // from the corners of the screen, in canvas units
    };
    // Nothing when the rectangle stays as it is.
    static std::optional<Offsets> AdjustUILayoutForNotch(Vec2 screen, bool isNotch, Orientation orientation);

    bool isNotchOverwrite = false;  // the panel is shown on a screen with a notch
    // Of a wide screen. In a template 0 has the notch on the left, 1 on the right.
    Orientation testOrientation = Orientation::LandscapeLeft;

private:
    Vec2 adjustedTo;  // pixels
};
