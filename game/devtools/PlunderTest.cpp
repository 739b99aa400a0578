#include "game/devtools/PlunderTest.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(PlunderTest, Component)

void PlunderTest::Started() { UIMgr::ShowUI(UIDef::PlunderUI); }
