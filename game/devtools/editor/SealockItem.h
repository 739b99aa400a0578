#pragma once
#include "engine/Names.h"

// The label on a locked cell: the area that it belongs to.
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
