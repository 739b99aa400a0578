#pragma once
#include "engine/Names.h"

// The shop's page with the goods that are sold for money.
class PayTagComponent : public Component {
public:
    void Created() override;

    void RefreshContent();

private:
    ListView* FIELD(wrapContent);
};
