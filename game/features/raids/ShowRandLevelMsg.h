#pragma once
#include "engine/Names.h"

// A place among the others: a medal, or a plain sign with its number.
class ShowRandLevelMsg : public Component {
public:
    void Bind(Binder& binder) override;
    void Init(int32_t place);  // from 1 on; -1 without any

private:
    Image* defaultImage = nullptr;
    Label* myRandText = nullptr;
    Image* specialImage = nullptr;
};
