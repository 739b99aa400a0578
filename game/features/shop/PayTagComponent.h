#pragma once
#include "engine/Names.h"

// The page with what is sold for money.
class PayTagComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshContent();

private:
    ListView* wrapContent = nullptr;
};
