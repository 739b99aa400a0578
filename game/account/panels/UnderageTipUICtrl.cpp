#include "game/ui/UIBase.h"

// Tells a minor at each login how long and when they may play.
class UnderageTipUICtrl : public UIBase {};
COMPONENT(UnderageTipUICtrl)
