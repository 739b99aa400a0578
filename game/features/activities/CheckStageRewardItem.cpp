#include "game/features/activities/CheckStageRewardItem.h"

FIELDS(CheckStageRewardItem, Component, canvas, itemImage, itemCount, whiteImage)
