#include "engine/Names.h"
#include "engine/ui/Graphic.h"

// An invisible area that stops touches. Templates use it by this name.
class Empty4Raycast : public engine::Catcher {};
COMPONENT(Empty4Raycast)
