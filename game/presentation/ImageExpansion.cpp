#include "game/presentation/ImageExpansion.h"

void ImageExpansion::PlayImageFrameAnimation(Image* image, FrameAnimation::SpriteList spriteList, int32_t frames,
                                             std::function<void()> callback)
{
    auto* animation = image->node->GetOrAdd<FrameAnimation>();
    animation->PlayFrameAnimation(image, std::move(spriteList), frames, std::move(callback));
}

void ImageExpansion::PlayImageFrameAnimationKeepSize(Image* image, FrameAnimation::SpriteList spriteList,
                                                     int32_t frames, std::function<void()> callback)
{
    auto* animation = image->node->GetOrAdd<FrameAnimation>();
    animation->PlayFrameAnimationKeepSize(image, std::move(spriteList), frames, std::move(callback));
}
