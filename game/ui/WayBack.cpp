#include "game/ui/WayBack.h"

FIELDS(WayBack, Component)
