#pragma once
#include "engine/Names.h"

// The tab of the evolution panel. A mark tells that an evolution is ready.
class EvolutionSelectSwichItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    Node* tip = nullptr;
};
