#pragma once
#include "engine/Names.h"

// A line that tells one of the privileges.
class VIPDesItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Label* desText = nullptr;
};
