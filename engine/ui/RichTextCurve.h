#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace engine {

// Bends the text of its label along a curve, as on a banner. The letters stay bent until the label places them anew.
//     txt title 0 4 330 50 style=title class=RichTextCurve VertexCurve=0:0;0.5:1;1:0 CurveScale=12
class RichTextCurve : public Component {
public:
    void RefreshWrapText();  // bends the text at the end of this frame, when layouts have given it its place

    // The height of the letters, in units of CurveScale, from the left end of the text at 0 to the right end at 1.
    Curve FIELD(VertexCurve) = {{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}};
    float FIELD(CurveScale) = 1;

private:
    Routine Bend();
};

}  // namespace engine
