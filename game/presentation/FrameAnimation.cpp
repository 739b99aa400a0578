#include "game/presentation/FrameAnimation.h"

#include "game/core/Debug.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(FrameAnimation)

FrameAnimation::SpriteList FrameAnimation::Frames(std::string_view name, int32_t count)
{
    SpriteList sprites;
    for (int32_t i = 0; i < count; i++) {
        sprites.push_back(UISpriteAtlasMgr::LoadSprite(Format("{0}_{1:D2}", name, i)));
    }
    return sprites;
}

void FrameAnimation::PlayFrameAnimation(Image* image, SpriteList sprites, int32_t frames,
                                        std::function<void()> callback)
{
    Begin(image, std::move(sprites), frames, std::move(callback), false);
}

void FrameAnimation::PlayFrameAnimationKeepSize(Image* image, SpriteList sprites, int32_t frames,
                                                std::function<void()> callback)
{
    Begin(image, std::move(sprites), frames, std::move(callback), true);
}

void FrameAnimation::Begin(Image* image, SpriteList sprites, int32_t frames, std::function<void()> callback, bool keep)
{
    if (sprites.empty()) return Debug::LogErrorFormat("{0}: no sprites to play", node->Name());
    constexpr float framesPerSecond = 30;
    Event_AnimationOver.Clear();
    if (callback) Event_AnimationOver.Add(std::move(callback));
    spriteList = std::move(sprites);
    animImage = image;
    keepSize = keep;
    perSpriteTime = float(frames) / framesPerSecond / float(spriteList.size());
    Show(0);
}

void FrameAnimation::Show(size_t index)
{
    currentIndex = index;
    timer = 0;
    animImage->sprite = spriteList[index];
    if (!keepSize) animImage->SetNativeSize();
    if (index + 1 < spriteList.size()) return;
    spriteList.clear();
    Event_AnimationOver.Raise();
}

void FrameAnimation::Update()
{
    if (!IsPlaying()) return;
    timer += Time::Delta();
    if (timer > perSpriteTime) Show(currentIndex + 1);
}
