#include "game/ui/ScreenAdaptationUtil.h"

#include "engine/desktop/Device.h"

COMPONENT(ScreenAdaptationUtil)

constexpr float SCREEN_DESIGN_WIDTH = Canvas::reference.x, SCREEN_DESIGN_HEIGHT = Canvas::reference.y;
constexpr float MAX_ASPECT = 2436.f / 1125, MIN_ASPECT = 4.f / 3;
constexpr float IPHONE_X_SAFE_WIDTH = 2172.f / 1125 * SCREEN_DESIGN_HEIGHT;
constexpr float IPHONE_X_BOTTOM_DANGER_HEIGHT = 60;  // pixels
// By how much the margins are smaller than the unsafe bands at the edges of the screen, in canvas units.
constexpr float IPHONE_X_LEFT_OFFSET = 22, IPHONE_X_RIGHT_OFFSET = 44, IPHONE_X_BOTTOM_OFFSET = 29;

std::optional<ScreenAdaptationUtil::Offsets> ScreenAdaptationUtil::AdjustUILayoutForNotch(Vec2 screen, bool isNotch,
                                                                                          Orientation orientation)
{
    const float longer = std::max(screen.x, screen.y), shorter = std::min(screen.x, screen.y);
    if (isNotch) {
        const float side = (longer * SCREEN_DESIGN_HEIGHT / shorter - IPHONE_X_SAFE_WIDTH) / 2;
        const float bottom = IPHONE_X_BOTTOM_DANGER_HEIGHT * SCREEN_DESIGN_HEIGHT / shorter - IPHONE_X_BOTTOM_OFFSET;
        switch (orientation) {
            case Orientation::LandscapeLeft:
                return Offsets{{side - IPHONE_X_LEFT_OFFSET, bottom}, {IPHONE_X_RIGHT_OFFSET - side, 0}};
            case Orientation::LandscapeRight:
                return Offsets{{side - IPHONE_X_RIGHT_OFFSET, bottom}, {IPHONE_X_LEFT_OFFSET - side, 0}};
            case Orientation::Portrait:
                return {};
        }
    }
    const float aspect = longer / shorter;
    Vec2 band;
    if (aspect > MAX_ASPECT) band.x = (aspect - MAX_ASPECT) * SCREEN_DESIGN_HEIGHT / 2;
    if (aspect < MIN_ASPECT) band.y = (SCREEN_DESIGN_WIDTH / aspect - SCREEN_DESIGN_WIDTH / MIN_ASPECT) / 2;
    return Offsets{band, -band};
}

void ScreenAdaptationUtil::Created() { Update(); }

void ScreenAdaptationUtil::Update()
{
    using engine::Device;
    if (Device::ScreenSize() == adjustedTo) return;
    adjustedTo = Device::ScreenSize();
    bool isPortrait = Device::GetOrientation() == Device::Orientation::Portrait;
    auto offsets =
        AdjustUILayoutForNotch(adjustedTo, isNotchOverwrite, isPortrait ? Orientation::Portrait : testOrientation);
    if (offsets) node->area->SetOffsets(offsets->lowerLeft, offsets->upperRight);
}
