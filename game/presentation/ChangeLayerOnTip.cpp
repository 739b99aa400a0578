#include "engine/Names.h"

// Draws its node behind the node's siblings when the node's animator reaches a marked moment:
//     class=ChangeLayerOnTip states=idle:0,open:1!MoveBehind@0
class ChangeLayerOnTip : public Component {
public:
    void MoveBehind() { node->SetFirst(); }
};
COMPONENT(ChangeLayerOnTip)
ACTIONS(ChangeLayerOnTip, MoveBehind)
