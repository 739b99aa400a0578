#include "game/features/social/AvatarItem.h"

FIELDS(AvatarItem, engine::VeliskWrapContentItem, itemButton, avatarImage, selectedBg, iconSelected, iconLocked,
       iconUnlocked, thirdPartyIcon)
