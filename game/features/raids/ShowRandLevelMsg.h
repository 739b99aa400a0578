#pragma once
#include "engine/Names.h"

// A place in the ranking: a medal for the first three, a plain sign with the number for all others.
class ShowRandLevelMsg : public Component {
public:
    void Bind(Binder& binder) override;
    void Init(int32_t place);  // from 1; -1 for a player without a place

private:
    Image* defaultImage = nullptr;
    Label* myRandText = nullptr;
    Image* specialImage = nullptr;
};
