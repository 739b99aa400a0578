#pragma once
#include "game/presentation/FrameAnimation.h"

// Plays sprites on any picture, whether or not its template has a FrameAnimation.
//     ImageExpansion::PlayImageFrameAnimation(star, burst, 26, [this] { Refresh(); });
class ImageExpansion {
public:
    static void PlayImageFrameAnimation(Image* image, FrameAnimation::SpriteList spriteList, int32_t frames,
                                        std::function<void()> callback = {});
    static void PlayImageFrameAnimationKeepSize(Image* image, FrameAnimation::SpriteList spriteList, int32_t frames,
                                                std::function<void()> callback = {});
};
