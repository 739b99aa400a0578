#include "game/features/stamina/APEnoughUICtrl.h"

FIELDS(APEnoughUICtrl, UIBase)
