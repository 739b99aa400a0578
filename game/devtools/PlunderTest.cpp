#include "engine/Names.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Opens the lobby of raids without an island: ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override { UIMgr::ShowUI(UIDef::PlunderUI); }
};
FIELDS(PlunderTest, Component)
