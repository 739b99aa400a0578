#include "game/ui/UIBase.h"

// The window that shows which type of dragon beats which.
class PlunderAttributeInterUI : public UIBase {};
COMPONENT(PlunderAttributeInterUI)
