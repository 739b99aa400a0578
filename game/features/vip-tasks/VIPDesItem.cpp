#include "game/features/vip-tasks/VIPDesItem.h"

FIELDS(VIPDesItem, engine::VeliskWrapContentItem, desText, tipImage)
