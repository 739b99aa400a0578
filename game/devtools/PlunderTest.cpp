#include "engine/Names.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Opens the lobby of raids without an island: ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Started() override { UIMgr::ShowUI(UIDef::PlunderUI); }
};
COMPONENT(PlunderTest)
