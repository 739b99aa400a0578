#include "game/features/raids/PlunderAttributeInterUI.h"

FIELDS(PlunderAttributeInterUI, UIBase)
