#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"

namespace engine {

// Bends the text of its label along a curve, as banners do. The letters stay so until the text changes.
//     txt title 0 4 330 50 style=title class=RichTextCurve VertexCurve=0:0;0.5:1;1:0 CurveScale=12
class RichTextCurve : public Component {
public:
    void Bind(Binder& binder) override;
    void RefreshWrapText();  // at the end of this frame, when the text has its place

    Curve VertexCurve{
        {0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}};  // how high, from the first letter to the last
    float CurveScale = 1;

private:
    Routine Bend();
};

}  // namespace engine
