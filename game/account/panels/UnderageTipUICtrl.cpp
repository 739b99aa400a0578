#include "game/account/panels/UnderageTipUICtrl.h"

FIELDS(UnderageTipUICtrl, UIBase)
