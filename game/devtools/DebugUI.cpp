#include "game/devtools/DebugUI.h"

FIELDS(DebugUI, Component, UseRemoteAssetServer, UseGMAttack, SkipUrgentAnnouncement)
