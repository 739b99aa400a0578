#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Names.h"

// Shows a list of sprites in a picture one after another, once. The last sprite stays.
class FrameAnimation : public Component {
public:
    using SpriteList = std::vector<std::shared_ptr<const Sprite>>;
    static SpriteList Frames(std::string_view name, int32_t count);  // the sprites name_00, name_01 and so on

    void Update() override;

    // frames: how long the whole animation takes, in 1/30 s. The image takes each sprite's own size.
    void PlayFrameAnimation(Image* image, SpriteList sprites, int32_t frames, std::function<void()> callback);
    // The same, but the image keeps its size.
    void PlayFrameAnimationKeepSize(Image* image, SpriteList sprites, int32_t frames, std::function<void()> callback);

    bool IsPlaying() const { return !spriteList.empty(); }
    Event<> Event_AnimationOver;  // each new animation removes all handlers and adds its callback

private:
    void Begin(Image* image, SpriteList sprites, int32_t frames, std::function<void()> callback, bool keepSize);
    void Show(size_t index);

    SpriteList spriteList;
    Ref<Image> animImage;
    float perSpriteTime = 0, timer = 0;
    size_t currentIndex = 0;
    bool keepSize = false;
};
