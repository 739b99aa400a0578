#include "engine/desktop/Device.h"
#include "engine/Names.h"

// Fits the loading screen's picture to the shape of the device.
class LoadingScreenImage : public Component {
public:
    void Started() override;

private:
    Node* FIELD(bgTransform);
};
COMPONENT(LoadingScreenImage)

void LoadingScreenImage::Started()
{
    Vec2 screen = engine::Device::ScreenSize();
    float ratio = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    if (std::abs(ratio - 16 / 9.0f) <= 0.1f) {
        bgTransform->SetScale(0.83f);
    } else if (ratio > 2.1f) {
        bgTransform->SetPosition(bgTransform->Position() + Vec3(0, 30, 0));
    }
}
