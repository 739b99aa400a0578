#pragma once
#include <string>

#include "engine/Names.h"

// A player's avatar in its frame, with a badge for the player's level if the panel asks for it. In a layout:
//     use AvatarComponent 60 -54 as=avatarComponent
class AvatarComponent : public Component {
public:
    void Created() override;

    // Level 0 shows no badge. avatarAndFrame is the server's number for both: the avatar's id in the upper 16 bits, the
    // frame's in the lower ones.
    void ShowAvatar(int32_t avatarAndFrame, const std::string& avatarUrl, int32_t level = 0);
    void ShowAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl, int32_t level = 0);

    using SpritePtr = std::shared_ptr<const Sprite>;
    static SpritePtr GetGameAvatarSprite(int32_t avatar);
    static SpritePtr GetAvatarFrame(int32_t frame);

    Event<> Event_OnAvatarButtonClick;

    Button* FIELD(avatarButton);
    Image* FIELD(avatarIcon);
    Image* FIELD(avatarFrame);
    Label* FIELD(level);  // its parent is the badge

private:
    void RefreshAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl);

    std::string currentUrl;  // of the picture that is shown or being fetched; empty for an avatar of the game
};
