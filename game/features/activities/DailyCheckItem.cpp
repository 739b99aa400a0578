#include "game/features/activities/DailyCheckItem.h"

#include "game/ui/CommonItemFrame.h"

FIELDS(DailyCheckItem, engine::VeliskWrapContentItem, itemButton, itemFrame, itemImage, itemCount, doubleBg,
       canReceiveImage, receivedBG, receivedIcon)
