#include "game/ui/UIBase.h"

// The window that shows which type of dragon beats which.
class PlunderAttributeInterUI : public UIBase {
public:
    void Bind(Binder& binder) override;
};
FIELDS(PlunderAttributeInterUI, UIBase)
