#include "game/ui/LoadingScreenImage.h"

#include "engine/desktop/Device.h"

FIELDS(LoadingScreenImage, Component, bgTransform)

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
