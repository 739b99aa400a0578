#pragma once
#include "engine/Names.h"

// Places and sizes that panels and the map's widgets work out alike.
class UIUtil {
public:
    // Makes a sprite of the scene fit into a box of so many canvas units, never larger than it is. The camera sees
    // twice standardCameraOrthographicSize in uiHeight units.
    static void ScaleSprite(SpriteView* sprite, int32_t width, int32_t height, int32_t uiHeight,
                            float standardCameraOrthographicSize);
    // Fits it into a square of the scene, as large as so many units of a panel at first sight, and hangs it there by
    // its middle: sprites stand on their feet.
    static void HangInside(SpriteView& sprite, int32_t side, Vec2 middle = {});

    // Where a thing that one camera shows lies on a canvas that another one draws, and back.
    static Vec2 WorldToCanvasPosition(Node* canvas, const Camera* camera, Vec3 position);
    static Vec3 CanvasToWorldPosition(Node* canvas, const Camera* camera, Vec2 anchored);

    static void ApplyTexturePivotToImage(Image* image);
    // At the given size, or at its own where the room is larger both ways.
    static void SetSpritePreserveAspectAndSize(Image* image, std::shared_ptr<const Sprite> sprite, Vec2 size);

    // A tab and its words, chosen or not.
    static void ShowTab(Button* tab, Label* words, bool isChosen);

    static void ToText(Label* label, int32_t amount);  // 2500 is 2.5K
};
