#include "game/presentation/AnimEventTrigger.h"

COMPONENT(AnimEventTrigger)
ACTIONS(AnimEventTrigger, CustomEvent)
