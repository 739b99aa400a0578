#pragma once
#include "engine/Names.h"

// The editor's label on a locked cell, which shows the id of the cell's area.
class SealockItem : public Component {
public:
    void Bind(Binder& binder) override;

    void SetTextIndex(int32_t id);
    void SetInitColor();
    void SetSelectColor();

private:
    SpriteView* background = nullptr;
    Label* indexText = nullptr;
};
