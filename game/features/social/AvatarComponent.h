#pragma once
#include <string>

#include "engine/Names.h"

// A player's face in its frame, with their level on a badge where the panel wants it:
//     use AvatarComponent 60 -54 as=avatarComponent
class AvatarComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // Level 0 shows no badge. The first form takes avatar and frame in one number, as the server keeps them.
    void ShowAvatar(int32_t avatarAndFrame, const std::string& avatarUrl, int32_t level = 0);
    void ShowAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl, int32_t level = 0);

    using SpritePtr = std::shared_ptr<const Sprite>;
    static SpritePtr GetGameAvatarSprite(int32_t avatar);
    static SpritePtr GetAvatarFrame(int32_t frame);

    Event<> Event_OnAvatarButtonClick;

    Button* avatarButton = nullptr;
    Image* avatarIcon = nullptr;
    Image* avatarFrame = nullptr;
    Label* level = nullptr;  // its parent is the badge

private:
    void RefreshAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl);

    std::string currentUrl;  // whose face is shown or awaited; empty for a figure of the game
};
