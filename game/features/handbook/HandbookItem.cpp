#include "game/features/handbook/HandbookItem.h"

FIELDS(HandbookItem, engine::VeliskWrapContentItem, unlockContent, itemImage, nameText, canClickContent, unlockTip,
       unlockIcon, canClickText, lockedContent, lockedDescribe)
