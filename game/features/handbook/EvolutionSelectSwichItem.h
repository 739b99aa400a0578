#pragma once
#include "game/features/handbook/MonsterTypeTag.h"

// The tab of one kind of monsters that others can become, or of all kinds. A mark tells that one of them is ready; a
// kind that nobody can become has no tab.
class EvolutionSelectSwichItem : public MonsterTypeTag {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void InitData();

    Node* tip = nullptr;
};
