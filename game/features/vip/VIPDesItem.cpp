#include "game/features/vip/VIPDesItem.h"

FIELDS(VIPDesItem, engine::VeliskWrapContentItem, desText, tipImage)
