#include "game/presentation/AnimEventTrigger.h"

FIELDS(AnimEventTrigger, Component)
ACTIONS(AnimEventTrigger, CustomEvent)
