#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {

// Makes the node of a wrapped text as high as the text, so that a scroll view can scroll it. The view shows the
// beginning of the text whenever the text changes or is shown again.
//     node view 0 0 700 300 class=ScrollView mask scrollContent=/view/words
//       txt words 0 0 700 300 class=TextFit wrap=true align=0,1
class TextFit : public Component {
public:
    void Created() override;
    void Enabled() override { ResetScrollPosition(); }
    void LateUpdate() override;

    void ResetScrollPosition() { fittedText.clear(); }

private:
    std::string fittedText;  // LateUpdate fits the node anew when the label's text differs from this
};

}  // namespace engine
