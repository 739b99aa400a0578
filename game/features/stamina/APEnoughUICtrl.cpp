#include "game/ui/UIBase.h"

// Encourages the player to begin an adventure when there are enough action points for it.
class APEnoughUICtrl : public UIBase {};
COMPONENT(APEnoughUICtrl)
