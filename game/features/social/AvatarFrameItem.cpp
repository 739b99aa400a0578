#include "game/features/social/AvatarFrameItem.h"

FIELDS(AvatarFrameItem, engine::VeliskWrapContentItem, avatarFrameButton, avatarBg, iconImage, avatarFrame,
       iconSelected, iconLocked, iconUnlocked)
