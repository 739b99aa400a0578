#include "game/features/activities/NoviceWelfareItem.h"

FIELDS(NoviceWelfareItem, Component, itemButton, lighting_1, lighting_3, itemImage, count, day, vipScore,
       canReceiveImage, receivedBG, receivedIcon)
