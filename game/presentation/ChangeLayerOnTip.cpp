#include "game/presentation/ChangeLayerOnTip.h"

FIELDS(ChangeLayerOnTip, Component)
ACTIONS(ChangeLayerOnTip, MoveBehind)
