#include "engine/Names.h"

// Switches for trials, all off at first. No code reads them at present: to use a switch, read it in the code that
// you are testing.
// ./play --panel DebugUI
class DebugUI : public Component {
public:
    Toggle *FIELD(UseRemoteAssetServer), *FIELD(UseGMAttack), *FIELD(SkipUrgentAnnouncement);
};
COMPONENT(DebugUI)
