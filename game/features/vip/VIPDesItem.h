#pragma once
#include "engine/Names.h"

// A line that describes one VIP privilege.
class VIPDesItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Label* desText = nullptr;
    Node* tipImage = nullptr;  // marks the first line
};
