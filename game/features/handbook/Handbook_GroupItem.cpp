#include "game/features/handbook/Handbook_GroupItem.h"

FIELDS(Handbook_GroupItem, HandbookItem, unlockBackground, countText)
