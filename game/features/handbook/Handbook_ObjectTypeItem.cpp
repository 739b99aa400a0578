#include "game/features/handbook/Handbook_ObjectTypeItem.h"

FIELDS(Handbook_ObjectTypeItem, HandbookItem, unlockBackground, countText)
