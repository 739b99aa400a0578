#pragma once
#include "game/presentation/FrameAnimation.h"

// Plays a list of sprites on any picture, and adds a FrameAnimation to its node if there is none.
//     ImageExpansion::PlayImageFrameAnimation(star, burst, 26, [this] { Refresh(); });
class ImageExpansion {
public:
    static void PlayImageFrameAnimation(Image* image, FrameAnimation::SpriteList spriteList, int32_t frames,
                                        std::function<void()> callback = {});
    static void PlayImageFrameAnimationKeepSize(Image* image, FrameAnimation::SpriteList spriteList, int32_t frames,
                                                std::function<void()> callback = {});
};
