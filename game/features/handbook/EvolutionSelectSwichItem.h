#pragma once
#include "game/features/handbook/MonsterTypeTag.h"

// A tab of the evolution panel, for one kind of dragon or for all kinds. A mark tells that one of its evolutions is
// ready. A kind without evolutions has no tab.
class EvolutionSelectSwichItem : public MonsterTypeTag {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void InitData();

    Node* tip = nullptr;
};
