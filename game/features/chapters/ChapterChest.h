#pragma once
#include "engine/Names.h"

// The row of chests that chapters brought, as it looks from afar: which slots there are, and what lies in them.
class ChapterChest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Refresh();

    std::vector<Node*> slots;
    std::vector<Image*> slotImages;
};
