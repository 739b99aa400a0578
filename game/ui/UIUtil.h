#pragma once
#include "engine/Names.h"

// Calculations of positions and sizes that panels and the map's widgets share.
class UIUtil {
public:
    // Scales a sprite of the scene down until it fits into a box of width x height canvas units; never scales it up.
    // The height of the camera's view, twice standardCameraOrthographicSize, counts as uiHeight canvas units.
    static void ScaleSprite(SpriteView* sprite, int32_t width, int32_t height, int32_t uiHeight,
                            float standardCameraOrthographicSize);
    // Scales a sprite of the scene down until it fits into a square of `side` canvas units in a view of camera size 5,
    // and puts the sprite's middle at the given point. (The pivot of sprites is at their feet.)
    static void FitIntoSquare(SpriteView& sprite, int32_t side, Vec2 middle = {});

    // Converts a position that one camera shows into a position on a canvas that another camera draws, and back.
    static Vec2 WorldToCanvasPosition(Node* canvas, const Camera* camera, Vec3 position);
    static Vec3 CanvasToWorldPosition(Node* canvas, const Camera* camera, Vec2 anchored);

    static void ApplyTexturePivotToImage(Image* image);
    // Shows the sprite with its own proportions, at the given size. A sprite that is smaller in both directions keeps
    // its own size.
    static void SetSpritePreserveAspectAndSize(Image* image, std::shared_ptr<const Sprite> sprite, Vec2 size);

    // Gives a button and its label one of the colours green, gold, blue and grey.
    static void Paint(Button* button, Label* words, const char* color);

    // Tints a button of the sprite btn_light. Its green and blue are as bright as those of the other buttons.
    static void Tint(Image* button, const Color& color);

    // Makes a tab and its label look selected or not.
    static void ShowTab(Button* tab, Label* words, bool isChosen);

    // For buttons of the sprite btn_light, which can be tapped also when they are not available.
    static void ShowAvailable(Image* button, Label* words, bool isAvailable);
    static constexpr Color Button_Enable_Color = Color::Hex(0x86A15C), Button_Disable_Color = Color::Hex(0x6B5664);

    static void ToText(Label* label, int32_t amount);  // 2500 is 2.5K
};
